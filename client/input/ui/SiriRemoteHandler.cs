namespace Zorvik.Inputs;

/// <summary>Tells what fingers do on whichever remote is there, so that listeners needn't follow the devices.</summary>
public sealed class SiriRemoteHandler
{
    private Action? _tapEvent, _doubleTapEvent;
    private Action<Vector2>? _moveEvent;
    private Action<Vector2, Vector2, TouchPhase>? _touchEvent;
    private Action<Vector2, Vector2, float>? _swipeEvent, _swipeNavigationEvent;

    public event Action OnTap
    {
        add => _tapEvent = _tapEvent - value + value;
        remove => _tapEvent -= value;
    }

    public event Action OnDoubleTap
    {
        add => _doubleTapEvent = _doubleTapEvent - value + value;
        remove => _doubleTapEvent -= value;
    }

    public event Action<Vector2> OnMove
    {
        add => _moveEvent = _moveEvent - value + value;
        remove => _moveEvent -= value;
    }

    /// <summary>Place, motion and phase.</summary>
    public event Action<Vector2, Vector2, TouchPhase> OnTouch
    {
        add => _touchEvent = _touchEvent - value + value;
        remove => _touchEvent -= value;
    }

    /// <summary>Start, movement and seconds.</summary>
    public event Action<Vector2, Vector2, float> OnSwipe
    {
        add => _swipeEvent = _swipeEvent - value + value;
        remove => _swipeEvent -= value;
    }

    public event Action<Vector2, Vector2, float> OnSwipeNavigation
    {
        add => _swipeNavigationEvent = _swipeNavigationEvent - value + value;
        remove => _swipeNavigationEvent -= value;
    }

    public void OnCenterTap() => _tapEvent?.Invoke();
    public void OnDoubleCenterTap() => _doubleTapEvent?.Invoke();
    public void OnTouchMove(Vector2 direction) => _moveEvent?.Invoke(direction);
    public void OnSiriTouch(Vector2 position, Vector2 motion, TouchPhase phase) => _touchEvent?.Invoke(position, motion, phase);
    public void OnSiriSwipe(Vector2 start, Vector2 movement, float duration) => _swipeEvent?.Invoke(start, movement, duration);
    public void OnSiriSwipeNavigation(Vector2 start, Vector2 movement, float duration) => _swipeNavigationEvent?.Invoke(start, movement, duration);

    public void Delete()
    {
        _tapEvent = _doubleTapEvent = null;
        _moveEvent = null;
        _touchEvent = null;
        _swipeEvent = _swipeNavigationEvent = null;
    }
}
