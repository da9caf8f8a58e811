namespace Zorvik.Common;

public enum LifetimeEvent
{
    OnDestroy = 0,
}

/// <summary>Tells subscribers that its scene object is destroyed. One that was added for them leaves with the last of them.</summary>
public sealed class SceneObjectLifetimeEventProvider : Component
{
    private readonly EngineEvent _onDestroy = new();
    private int _subscribed;
    private bool _isDestroying;

    /// <summary>Was added on demand, and leaves again when nobody listens.</summary>
    public bool Disposable { get; set; }

    public void Subscribe(LifetimeEvent goEvent, Action callback)
    {
        if (goEvent == LifetimeEvent.OnDestroy) _onDestroy.AddListener(callback);
        _subscribed++;
    }

    public void UnSubscribe(LifetimeEvent goEvent, Action callback)
    {
        if (goEvent == LifetimeEvent.OnDestroy) _onDestroy.RemoveListener(callback);
        if (_subscribed-- == 1 && Disposable) MainThread.Post(DestroyIfUnused);
    }

    protected override void OnDestroy()
    {
        if (!_isDestroying) _onDestroy.Invoke();
    }

    /// <summary>Someone may have subscribed since the last one left.</summary>
    private void DestroyIfUnused()
    {
        if (_subscribed != 0) return;
        _isDestroying = true;
        DestroyNow(this);
    }
}
