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

    /// <summary>Calls each listener, also those behind one that fails.</summary>
    public static void InvokeEach(Action? listeners)
    {
        foreach (Action listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception error)
            {
                Log.Exception(error, listener.Target as EngineObject);
            }
        }
    }

    /// <inheritdoc cref="InvokeEach(Action?)"/>
    public static void InvokeEach<T>(Action<T>? listeners, T argument)
    {
        foreach (Action<T> listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(argument);
            }
            catch (Exception error)
            {
                Log.Exception(error, listener.Target as EngineObject);
            }
        }
    }
}
