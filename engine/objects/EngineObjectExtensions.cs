namespace Engine;

/// <summary>Lets `?.` and `??` treat destroyed objects as null.</summary>
public static class EngineObjectExtensions
{
    extension<T>(T? target)
        where T : EngineObject
    {
        /// <summary>The object. Null if it is null or destroyed.</summary>
        public T? Alive => target != null ? target : null;
    }
}
