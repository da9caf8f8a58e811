/// <summary>An event whose listeners are set in content. <see cref="SendEvent"/> passes the caller's value instead of the stored arguments.</summary>
public abstract class EngineEventCustom<T> : EngineEvent<T>
{
    /// <summary>Calls each listener's method on all components of its object that have this method, not only on the stored component.</summary>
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
