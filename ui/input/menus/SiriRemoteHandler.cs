/*
 * Relays the events of TV remotes to listeners that subscribe once, here. AttachDevice hooks the
 * forwarding methods to a remote, and each of them invokes the listeners of the matching event.
 * DetachDevice undoes this for the same remote, while Delete drops only the listeners.
 */
namespace Zorvik.Inputs;

/// <summary>Forwards touches on any attached TV remote, so that listeners needn't track the devices.</summary>
public sealed class SiriRemoteHandler
{
    private Listeners<Action> _tapEvent;
    private Listeners<Action> _doubleTapEvent;
    private Listeners<Action<Vector2>> _moveEvent;
    private Listeners<Action<Vector2, Vector2, TouchPhase>> _touchEvent;
    private Listeners<Action<Vector2, Vector2, float>> _swipeEvent;
    private Listeners<Action<Vector2, Vector2, float>> _swipeNavigationEvent;

    /// <summary>
    /// Comes about 0.2 seconds after a tap near the centre, because the remote first waits for a
    /// second tap. A double tap raises OnDoubleTap instead.
    /// </summary>
    public event Action OnTap
    {
        add => _tapEvent.Add(value);
        remove => _tapEvent.Remove(value);
    }

    public event Action OnDoubleTap
    {
        add => _doubleTapEvent.Add(value);
        remove => _doubleTapEvent.Remove(value);
    }

    /// <summary>
    /// Raised for a step in a menu. A finger's motion gives a vector of length 1, but a tap near an
    /// edge may not: a tap at (0.9, 0.2) gives (1, 0.2).
    /// </summary>
    public event Action<Vector2> OnMove
    {
        add => _moveEvent.Add(value);
        remove => _moveEvent.Remove(value);
    }

    /// <summary>Raised with the position, motion and phase of a finger on the remote.</summary>
    public event Action<Vector2, Vector2, TouchPhase> OnTouch
    {
        add => _touchEvent.Add(value);
        remove => _touchEvent.Remove(value);
    }

    /// <summary>Raised with a swipe's start, movement and duration in seconds.</summary>
    public event Action<Vector2, Vector2, float> OnSwipe
    {
        add => _swipeEvent.Add(value);
        remove => _swipeEvent.Remove(value);
    }

    /// <summary>
    /// Takes the place of OnSwipe while the menus allow swipe navigation, so one swipe raises only
    /// one of the two.
    /// </summary>
    public event Action<Vector2, Vector2, float> OnSwipeNavigation
    {
        add => _swipeNavigationEvent.Add(value);
        remove => _swipeNavigationEvent.Remove(value);
    }

    /// <summary>Forwards the touches on a TV remote from now on. Ignores other types of devices.</summary>
    public void AttachDevice(InputDevice? device)
    {
        if (device is not SiriRemoteInputDevice remote)
            return;
        remote.OnTap += OnCenterTap;
        remote.OnDoubleTap += OnDoubleCenterTap;
        remote.OnMove += OnTouchMove;
        remote.OnTouch += OnSiriTouch;
        remote.OnSwipe += OnSiriSwipe;
        remote.OnSwipeNavigation += OnSiriSwipeNavigation;
    }

    public void DetachDevice(InputDevice? device)
    {
        // Also returns on null. The list below must mirror AttachDevice, or a detached remote
        // would go on raising the event left out.
        if (device is not SiriRemoteInputDevice remote)
            return;
        remote.OnTap -= OnCenterTap;
        remote.OnDoubleTap -= OnDoubleCenterTap;
        remote.OnMove -= OnTouchMove;
        remote.OnTouch -= OnSiriTouch;
        remote.OnSwipe -= OnSiriSwipe;
        remote.OnSwipeNavigation -= OnSiriSwipeNavigation;
    }

    public void OnCenterTap() => _tapEvent.Alive?.Invoke();

    public void OnDoubleCenterTap() => _doubleTapEvent.Alive?.Invoke();

    public void OnTouchMove(Vector2 direction) => _moveEvent.Alive?.Invoke(direction);

    public void OnSiriTouch(Vector2 position, Vector2 motion, TouchPhase phase) => _touchEvent.Alive?.Invoke(position, motion, phase);

    public void OnSiriSwipe(Vector2 start, Vector2 movement, float duration) => _swipeEvent.Alive?.Invoke(start, movement, duration);

    public void OnSiriSwipeNavigation(Vector2 start, Vector2 movement, float duration) =>
        _swipeNavigationEvent.Alive?.Invoke(start, movement, duration);

    /// <summary>
    /// Remotes still attached go on calling the forwarding methods, which then find no listener and
    /// do nothing.
    /// </summary>
    public void Delete()
    {
        _tapEvent = default;
        _doubleTapEvent = default;
        _moveEvent = default;
        _touchEvent = default;
        _swipeEvent = default;
        _swipeNavigationEvent = default;
    }
}
