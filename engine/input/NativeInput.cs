using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Engine;

/// <summary>Converts SDL events to the engine's, and controls the gamepads.</summary>
internal static unsafe class NativeInput
{
    private const float StandardGravity = 9.80665f;
    private const uint RumbleMilliseconds = 1000;
    private const SDL_InitFlags Devices = SDL_InitFlags.SDL_INIT_GAMEPAD | SDL_InitFlags.SDL_INIT_SENSOR;

    private static readonly Dictionary<long, nint> _pads = [];
    private static bool _isOpen;

    public static void Open()
    {
        _isOpen = SDL_InitSubSystem(Devices);
        if (!_isOpen)
        {
            Log.Warning($"NativeInput can't access gamepads: {SDL_GetError()}");
            return;
        }
        using SDLArray<SDL_SensorID>? sensors = SDL_GetSensors();
        for (int i = 0; i < (sensors?.Count ?? 0); i++)
            if (SDL_GetSensorTypeForID(sensors![i]) == SDL_SensorType.SDL_SENSOR_ACCEL)
                SDL_OpenSensor(sensors[i]);
    }

    public static void Close()
    {
        foreach (nint pad in _pads.Values)
            SDL_CloseGamepad((SDL_Gamepad*)pad);
        _pads.Clear();
        if (_isOpen)
            SDL_QuitSubSystem(Devices);
        _isOpen = false;
    }

    public static void Rumble(long pad, Vector2 strength)
    {
        if (!_pads.TryGetValue(pad, out nint handle))
            return;
        Vector2 force = strength * ushort.MaxValue;
        SDL_RumbleGamepad((SDL_Gamepad*)handle, (ushort)force.X, (ushort)force.Y, RumbleMilliseconds);
    }

    public static void Handle(in SDL_Event what)
    {
        switch (what.Type)
        {
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP:
                Key key = KeyMap.Of(what.key.scancode);
                if (key == Key.None)
                    return;
                InputKind kind = what.key.down ? InputKind.KeyDown : InputKind.KeyUp;
                Add(what.key.repeat ? InputKind.KeyRepeat : kind, (int)key);
                break;
            case SDL_EVENT_TEXT_INPUT:
                InputDevices.Add(new InputEvent(InputKind.Text, Text: what.text.GetText() ?? ""));
                break;

            case SDL_EVENT_MOUSE_MOTION:
                Add(InputKind.MouseMove, 0, ToWindowPosition(what.motion.x, what.motion.y));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP:
                int button = what.button.Button switch
                {
                    SDLButton.SDL_BUTTON_RIGHT => Mouse.Right,
                    SDLButton.SDL_BUTTON_MIDDLE => Mouse.Middle,
                    _ => what.button.button - 1,
                };
                Add(what.button.down ? InputKind.MouseDown : InputKind.MouseUp, button, ToWindowPosition(what.button.x, what.button.y));
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                Add(InputKind.Wheel, 0, new Vector3(what.wheel.x, what.wheel.y, 0f));
                break;

            case SDL_EVENT_FINGER_DOWN:
            case SDL_EVENT_FINGER_MOTION:
            case SDL_EVENT_FINGER_UP:
            case SDL_EVENT_FINGER_CANCELED:
                HandleFinger(what.tfinger, what.Type);
                break;

            case SDL_EVENT_GAMEPAD_ADDED:
                SDL_Gamepad* pad = SDL_OpenGamepad(what.gdevice.which);
                if (pad == null)
                    return;
                _pads[(long)what.gdevice.which] = (nint)pad;
                Add(InputKind.PadAdded, (int)SDL_GetGamepadType(pad), source: (long)what.gdevice.which);
                break;
            case SDL_EVENT_GAMEPAD_REMOVED:
                if (_pads.Remove((long)what.gdevice.which, out nint gone))
                    SDL_CloseGamepad((SDL_Gamepad*)gone);
                Add(InputKind.PadRemoved, 0, source: (long)what.gdevice.which);
                break;
            case SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EVENT_GAMEPAD_BUTTON_UP:
                Add(InputKind.PadButton, what.gbutton.button, value: what.gbutton.down ? 1f : 0f, source: (long)what.gbutton.which);
                break;
            case SDL_EVENT_GAMEPAD_AXIS_MOTION:
                Add(InputKind.PadAxis, what.gaxis.axis, value: what.gaxis.value / (float)short.MaxValue, source: (long)what.gaxis.which);
                break;

            case SDL_EVENT_SENSOR_UPDATE:
                // An accelerometer at rest measures the opposite of gravity.
                var push = new Vector3(what.sensor.data[0], what.sensor.data[1], what.sensor.data[2]);
                Add(InputKind.Tilt, 0, push * (-1f / StandardGravity));
                break;
            case SDL_EVENT_WINDOW_FOCUS_LOST:
                Add(InputKind.FocusLost, 0);
                break;
        }
    }

    private static void HandleFinger(in SDL_TouchFingerEvent finger, SDL_EventType type)
    {
        // Ignore touchpads, as they already move the mouse.
        if (_isOpen && SDL_GetTouchDeviceType(finger.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
            return;
        InputKind kind = type switch
        {
            SDL_EVENT_FINGER_DOWN => InputKind.FingerDown,
            SDL_EVENT_FINGER_MOTION => InputKind.FingerMove,
            SDL_EVENT_FINGER_UP => InputKind.FingerUp,
            _ => InputKind.FingerCancel,
        };
        var place = new Vector3(finger.x * Screen.Width, (1f - finger.y) * Screen.Height, 0f);
        Add(kind, (int)TouchKind.Direct, place, source: (long)finger.fingerID);
    }

    private static void Add(InputKind kind, int code, Vector3 place = default, float value = 0f, long source = 0) =>
        InputDevices.Add(new InputEvent(kind, code, place, value, source));

    private static Vector3 ToWindowPosition(float x, float y)
    {
        float density = NativeWindow.IsOpen ? SDL_GetWindowPixelDensity(NativeWindow.Handle) : 1f;
        return new Vector3(x * density, Screen.Height - y * density, 0f);
    }
}
