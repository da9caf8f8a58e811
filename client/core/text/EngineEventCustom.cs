/// <summary>
/// An event whose listeners content sets. <see cref="SendEvent"/> gives them a value of the moment, whatever argument was stored with them.
/// </summary>
public abstract class EngineEventCustom<T> : EngineEvent<T>
{
    /// <summary>Calls each stored method by its name, on every component of the listener's object that has it.</summary>
    public void SendEvent(T customValue)
    {
        foreach (StoredListener listener in StoredListeners)
            if (listener.Target is Component target && target != null && listener.Method.Length > 0)
                target.SceneObject.Call(listener.Method, customValue, required: true);
    }
}

public sealed class EngineEventInt : EngineEventCustom<int>;

public sealed class EngineEventBool : EngineEventCustom<bool>;

public sealed class EngineEventString : EngineEventCustom<string>;
