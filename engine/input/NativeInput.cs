using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Turns the system's events into the engine's, and speaks with gamepads.</summary>
internal static unsafe class NativeInput
{
    private const float StandardGravity = 9.80665f;
    private const uint RumbleMilliseconds = 1000;
    private const SDL_InitFlags Devices = SDL_InitFlags.SDL_INIT_GAMEPAD | SDL_InitFlags.SDL_INIT_SENSOR;

    private static readonly Key[] _keys = MapKeys();
    private static readonly Dictionary<long, nint> _pads = [];
    private static bool _isOpen;

    public static void Open()
    {
        _isOpen = SDL_InitSubSystem(Devices);
        if (!_isOpen)
        {
            Log.Warning($"NativeInput finds no gamepads: {SDL_GetError()}");
            return;
        }
        using SDLArray<SDL_SensorID>? sensors = SDL_GetSensors();
        for (int i = 0; i < (sensors?.Count ?? 0); i++)
            if (SDL_GetSensorTypeForID(sensors![i]) == SDL_SensorType.SDL_SENSOR_ACCEL) SDL_OpenSensor(sensors[i]);
    }

    public static void Close()
    {
        foreach (nint pad in _pads.Values) SDL_CloseGamepad((SDL_Gamepad*)pad);
        _pads.Clear();
        if (_isOpen) SDL_QuitSubSystem(Devices);
        _isOpen = false;
    }

    public static void Rumble(long pad, Vector2 strength)
    {
        if (_pads.TryGetValue(pad, out nint handle))
            SDL_RumbleGamepad((SDL_Gamepad*)handle, (ushort)(strength.X * ushort.MaxValue), (ushort)(strength.Y * ushort.MaxValue), RumbleMilliseconds);
    }

    public static void Take(in SDL_Event what)
    {
        switch (what.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                Key key = _keys[(int)what.key.scancode & (_keys.Length - 1)];
                if (key == Key.None) return;
                Add(what.key.repeat ? InputKind.KeyRepeat : what.key.down ? InputKind.KeyDown : InputKind.KeyUp, (int)key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                InputDevices.Add(new InputEvent(InputKind.Text, Text: what.text.GetText() ?? ""));
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Add(InputKind.MouseMove, 0, InWindow(what.motion.x, what.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                int button = what.button.Button switch { SDLButton.SDL_BUTTON_RIGHT => Mouse.Right, SDLButton.SDL_BUTTON_MIDDLE => Mouse.Middle, _ => what.button.button - 1 };
                Add(what.button.down ? InputKind.MouseDown : InputKind.MouseUp, button, InWindow(what.button.x, what.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Add(InputKind.Wheel, 0, new Vector3(what.wheel.x, what.wheel.y, 0f));
                break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
            case SDL_EventType.SDL_EVENT_FINGER_UP:
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TakeFinger(what.tfinger, what.Type);
                break;

            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                SDL_Gamepad* pad = SDL_OpenGamepad(what.gdevice.which);
                if (pad == null) return;
                _pads[(long)what.gdevice.which] = (nint)pad;
                Add(InputKind.PadAdded, (int)SDL_GetGamepadType(pad), source: (long)what.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                if (_pads.Remove((long)what.gdevice.which, out nint gone)) SDL_CloseGamepad((SDL_Gamepad*)gone);
                Add(InputKind.PadRemoved, 0, source: (long)what.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                Add(InputKind.PadButton, what.gbutton.button, value: what.gbutton.down ? 1f : 0f, source: (long)what.gbutton.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                Add(InputKind.PadAxis, what.gaxis.axis, value: what.gaxis.value / (float)short.MaxValue, source: (long)what.gaxis.which);
                break;

            case SDL_EventType.SDL_EVENT_SENSOR_UPDATE:
                // A sensor at rest feels the push that holds it up, which points away from gravity.
                Add(InputKind.Tilt, 0, new Vector3(what.sensor.data[0], what.sensor.data[1], what.sensor.data[2]) * (-1f / StandardGravity));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Add(InputKind.FocusLost, 0);
                break;
        }
    }

    private static void TakeFinger(in SDL_TouchFingerEvent finger, SDL_EventType type)
    {
        // A trackpad's fingers already move the mouse.
        if (_isOpen && SDL_GetTouchDeviceType(finger.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT) return;
        InputKind kind = type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => InputKind.FingerDown,
            SDL_EventType.SDL_EVENT_FINGER_MOTION => InputKind.FingerMove,
            SDL_EventType.SDL_EVENT_FINGER_UP => InputKind.FingerUp,
            _ => InputKind.FingerCancel,
        };
        Add(kind, (int)TouchKind.Direct, new Vector3(finger.x * Screen.Width, (1f - finger.y) * Screen.Height, 0f), source: (long)finger.fingerID);
    }

    private static void Add(InputKind kind, int code, Vector3 place = default, float value = 0f, long source = 0) =>
        InputDevices.Add(new InputEvent(kind, code, place, value, source));

    private static Vector3 InWindow(float x, float y)
    {
        float density = NativeWindow.IsOpen ? SDL_GetWindowPixelDensity(NativeWindow.Handle) : 1f;
        return new Vector3(x * density, Screen.Height - y * density, 0f);
    }

    private static Key[] MapKeys()
    {
        var keys = new Key[(int)SDL_Scancode.SDL_SCANCODE_COUNT];
        Run(SDL_Scancode.SDL_SCANCODE_A, Key.A, 26);
        Run(SDL_Scancode.SDL_SCANCODE_1, Key.Alpha1, 9);
        Run(SDL_Scancode.SDL_SCANCODE_F1, Key.F1, 12);
        Run(SDL_Scancode.SDL_SCANCODE_KP_1, Key.Keypad1, 9);
        foreach ((SDL_Scancode code, Key key) in (ReadOnlySpan<(SDL_Scancode, Key)>)
        [
            (SDL_Scancode.SDL_SCANCODE_0, Key.Alpha0), (SDL_Scancode.SDL_SCANCODE_RETURN, Key.Return), (SDL_Scancode.SDL_SCANCODE_ESCAPE, Key.Escape),
            (SDL_Scancode.SDL_SCANCODE_BACKSPACE, Key.Backspace), (SDL_Scancode.SDL_SCANCODE_TAB, Key.Tab), (SDL_Scancode.SDL_SCANCODE_SPACE, Key.Space),
            (SDL_Scancode.SDL_SCANCODE_MINUS, Key.Minus), (SDL_Scancode.SDL_SCANCODE_EQUALS, Key.Equals),
            (SDL_Scancode.SDL_SCANCODE_LEFTBRACKET, Key.LeftBracket), (SDL_Scancode.SDL_SCANCODE_RIGHTBRACKET, Key.RightBracket),
            (SDL_Scancode.SDL_SCANCODE_BACKSLASH, Key.Backslash), (SDL_Scancode.SDL_SCANCODE_SEMICOLON, Key.Semicolon),
            (SDL_Scancode.SDL_SCANCODE_APOSTROPHE, Key.Quote), (SDL_Scancode.SDL_SCANCODE_GRAVE, Key.BackQuote), (SDL_Scancode.SDL_SCANCODE_COMMA, Key.Comma),
            (SDL_Scancode.SDL_SCANCODE_PERIOD, Key.Period), (SDL_Scancode.SDL_SCANCODE_SLASH, Key.Slash), (SDL_Scancode.SDL_SCANCODE_CAPSLOCK, Key.CapsLock),
            (SDL_Scancode.SDL_SCANCODE_PRINTSCREEN, Key.Print), (SDL_Scancode.SDL_SCANCODE_PAUSE, Key.Pause), (SDL_Scancode.SDL_SCANCODE_INSERT, Key.Insert),
            (SDL_Scancode.SDL_SCANCODE_HOME, Key.Home), (SDL_Scancode.SDL_SCANCODE_PAGEUP, Key.PageUp), (SDL_Scancode.SDL_SCANCODE_DELETE, Key.Delete),
            (SDL_Scancode.SDL_SCANCODE_END, Key.End), (SDL_Scancode.SDL_SCANCODE_PAGEDOWN, Key.PageDown), (SDL_Scancode.SDL_SCANCODE_RIGHT, Key.RightArrow),
            (SDL_Scancode.SDL_SCANCODE_LEFT, Key.LeftArrow), (SDL_Scancode.SDL_SCANCODE_DOWN, Key.DownArrow), (SDL_Scancode.SDL_SCANCODE_UP, Key.UpArrow),
            (SDL_Scancode.SDL_SCANCODE_KP_DIVIDE, Key.KeypadDivide), (SDL_Scancode.SDL_SCANCODE_KP_MULTIPLY, Key.KeypadMultiply),
            (SDL_Scancode.SDL_SCANCODE_KP_MINUS, Key.KeypadMinus), (SDL_Scancode.SDL_SCANCODE_KP_PLUS, Key.KeypadPlus),
            (SDL_Scancode.SDL_SCANCODE_KP_ENTER, Key.KeypadEnter), (SDL_Scancode.SDL_SCANCODE_KP_0, Key.Keypad0),
            (SDL_Scancode.SDL_SCANCODE_KP_PERIOD, Key.KeypadPeriod), (SDL_Scancode.SDL_SCANCODE_APPLICATION, Key.Menu), (SDL_Scancode.SDL_SCANCODE_MENU, Key.Menu),
            (SDL_Scancode.SDL_SCANCODE_LCTRL, Key.LeftControl), (SDL_Scancode.SDL_SCANCODE_LSHIFT, Key.LeftShift), (SDL_Scancode.SDL_SCANCODE_LALT, Key.LeftAlt),
            (SDL_Scancode.SDL_SCANCODE_RCTRL, Key.RightControl), (SDL_Scancode.SDL_SCANCODE_RSHIFT, Key.RightShift), (SDL_Scancode.SDL_SCANCODE_RALT, Key.RightAlt),
        ]) keys[(int)code] = key;
        return keys;

        void Run(SDL_Scancode first, Key key, int count)
        {
            for (int i = 0; i < count; i++) keys[(int)first + i] = key + i;
        }
    }
}
