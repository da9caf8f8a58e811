namespace Engine;

/// <summary>Calls hooks and listeners and logs their exceptions, so that one failure doesn't stop the others.</summary>
internal static class Guard
{
    public static void Run<T>(T target, Action<T> hook)
        where T : EngineObject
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

    /// <summary>Calls each listener, even if an earlier one throws.</summary>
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
