namespace Engine;

/// <summary>Runs a hook so that one failing object never stops the others.</summary>
internal static class Guard
{
    public static void Run<T>(T target, Action<T> hook) where T : EngineObject
    {
        try
        {
            hook(target);
        }
        catch (Exception error)
        {
            Log.Exception(error, target);
        }
    }
}
