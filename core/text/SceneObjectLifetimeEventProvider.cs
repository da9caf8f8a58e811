namespace Zorvik.Common;

public enum LifetimeEvent
{
    OnDestroy = 0,
}

/// <summary>Notifies subscribers when its scene object is destroyed.</summary>
public sealed class SceneObjectLifetimeEventProvider : Component
{
    private readonly EngineEvent _onDestroy = new();
    private int _subscribed;
    private bool _isDestroying;

    /// <summary>Whether this component is removed when it has no subscribers left.</summary>
    public bool Disposable { get; set; }

    public void Subscribe(LifetimeEvent goEvent, Action callback)
    {
        if (goEvent == LifetimeEvent.OnDestroy)
            _onDestroy.AddListener(callback);
        _subscribed++;
    }

    public void UnSubscribe(LifetimeEvent goEvent, Action callback)
    {
        if (goEvent == LifetimeEvent.OnDestroy)
            _onDestroy.RemoveListener(callback);
        _subscribed--;
        if (_subscribed == 0 && Disposable)
            MainThread.Post(DestroyIfUnused);
    }

    protected override void OnDestroy()
    {
        if (!_isDestroying)
            _onDestroy.Invoke();
    }

    /// <summary>Removes the component, unless a subscriber was added in the meantime.</summary>
    private void DestroyIfUnused()
    {
        if (_subscribed != 0)
            return;
        _isDestroying = true;
        DestroyNow(this);
    }
}
