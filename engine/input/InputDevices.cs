namespace Engine;

/// <summary>Collects the events of the input devices, and applies them at the start of the next frame.</summary>
internal static class InputDevices
{
    private static readonly List<InputEvent> _pendingEvents = [];

    public static void Add(in InputEvent what) => _pendingEvents.Add(what);

    public static void Start(GameOptions options)
    {
        if (options.HasWindow)
            NativeInput.Open();
        NativeEvents.Received += NativeInput.Handle;
    }

    /// <summary>Handles the collected events. Called once at the start of a frame.</summary>
    public static void Read()
    {
        Keyboard.BeginFrame();
        Mouse.BeginFrame();
        Touches.BeginFrame();
        Joysticks.BeginFrame();
        foreach (ref readonly InputEvent what in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_pendingEvents))
        {
            Keyboard.Handle(what);
            Mouse.Handle(what);
            Touches.Handle(what);
            Joysticks.Handle(what);
            Motion.Handle(what);
        }
        _pendingEvents.Clear();
    }

    public static void Stop()
    {
        NativeEvents.Received -= NativeInput.Handle;
        _pendingEvents.Clear();
        Keyboard.Reset();
        Mouse.Reset();
        Touches.Reset();
        Joysticks.Reset();
        Motion.Reset();
        NativeInput.Close();
    }
}

/// <summary>
/// The state of a set of buttons. Each button changes at most once per frame, so that quick taps aren't lost. Further changes wait for the next
/// frame.
/// </summary>
internal sealed class ButtonStates(int count)
{
    private readonly bool[] _isDown = new bool[count];
    private readonly bool[] _wasPressed = new bool[count];
    private readonly bool[] _wasReleased = new bool[count];

    // The actual state of the buttons, including the changes that are still postponed.
    private readonly bool[] _isPhysicallyDown = new bool[count];
    private readonly List<int> _pendingChanges = [];

    public bool WasAnyPressed { get; private set; }

    public bool IsHeld(int button) => (uint)button < (uint)count && _isDown[button];

    public bool WasPressed(int button) => (uint)button < (uint)count && _wasPressed[button];

    public bool WasReleased(int button) => (uint)button < (uint)count && _wasReleased[button];

    public void BeginFrame()
    {
        Array.Clear(_wasPressed);
        Array.Clear(_wasReleased);
        WasAnyPressed = false;
        int left = 0;
        for (int i = 0; i < _pendingChanges.Count; i++)
            if (!TryChange(_pendingChanges[i]))
                _pendingChanges[left++] = _pendingChanges[i];
        _pendingChanges.RemoveRange(left, _pendingChanges.Count - left);
    }

    public void Set(int button, bool isDown)
    {
        if ((uint)button >= (uint)count || _isPhysicallyDown[button] == isDown)
            return;
        _isPhysicallyDown[button] = isDown;
        if (!TryChange(button))
            _pendingChanges.Add(button);
    }

    public void ReleaseAll()
    {
        for (int i = 0; i < count; i++)
            Set(i, false);
    }

    public void Reset()
    {
        Array.Clear(_isDown);
        Array.Clear(_isPhysicallyDown);
        _pendingChanges.Clear();
        BeginFrame();
    }

    /// <summary>Changes the state of a button. Returns false if the button has already changed in this frame.</summary>
    private bool TryChange(int button)
    {
        if (_wasPressed[button] || _wasReleased[button])
            return false;
        _isDown[button] = !_isDown[button];
        (_isDown[button] ? _wasPressed : _wasReleased)[button] = true;
        WasAnyPressed |= _isDown[button];
        return true;
    }
}
