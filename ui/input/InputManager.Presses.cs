namespace Zorvik.Inputs;

// Each press has only one effect: the first code that handles a press consumes it. A press is identified by the tick in which it began.
public static partial class InputManager
{
    private static readonly ulong[] _consumedPresses = new ulong[16];

    private static int _lastConsumedIndex;
    private static ulong _consumedUntil;
    private static ulong _pointerIgnoredUntil;
    private static bool _isPointing;
    private static Listeners<Action<bool>> _pointingChanged;

    /// <summary>Raised with true when the player changes to mouse or touch, and with false when they change to keys or a gamepad.</summary>
    public static event Action<bool> PointingChanged
    {
        add => _pointingChanged.Add(value);
        remove => _pointingChanged.Remove(value);
    }

    /// <summary>Whether the player last used the mouse or a finger.</summary>
    public static bool IsPointing => _isPointing;

    /// <summary>Whether the player selects elements with keys or a gamepad instead of pointing at them.</summary>
    public static bool UsesSelection => !_isPointing && HasMainDevice();

    /// <summary>Consumes the control's current press, or the press that has just ended.</summary>
    public static void ConsumePress(InputControlBase control) => ConsumePress(control.PressTick);

    /// <summary>Consumes all presses that have begun by now.</summary>
    public static void ConsumePresses() => _consumedUntil = CurrentTick;

    public static bool IsPressConsumed(InputControlBase control) =>
        control.PressTick > 0 && (control.PressTick <= _consumedUntil || Array.IndexOf(_consumedPresses, control.PressTick) >= 0);

    /// <summary>Whether menus ignore clicks and touches in this tick.</summary>
    internal static bool IsPointerIgnored => CurrentTick <= _pointerIgnoredUntil;

    /// <summary>Makes menus ignore clicks and touches until the end of the next tick.</summary>
    internal static void IgnorePointer() => _pointerIgnoredUntil = CurrentTick + 1;

    private static void ConsumePress(ulong tick)
    {
        _lastConsumedIndex = (_lastConsumedIndex + 1) % _consumedPresses.Length;
        _consumedPresses[_lastConsumedIndex] = tick;
    }

    private static void UpdatePointing(ulong tick)
    {
        bool isPointing = _isPointing;
        if (Touches.Count > 0 || Mouse.Delta != Vector2.Zero || Mouse.WasPressed(Mouse.Left))
            isPointing = true;
        else if (Keyboard.WasAnyPressed)
            isPointing = false;
        else
        {
            foreach (InputDevice device in _devices)
                if (device is not KeyboardInputDevice && device.LastUseTick == tick)
                    isPointing = false;
        }
        if (isPointing == _isPointing)
            return;
        _isPointing = isPointing;
        _pointingChanged.Alive?.Invoke(isPointing);
    }

    private static void ClearPresses()
    {
        Array.Clear(_consumedPresses);
        _consumedUntil = 0;
        _pointerIgnoredUntil = 0;
        _isPointing = false;
    }
}
