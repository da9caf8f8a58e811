using SDL;

namespace Engine;

/// <summary>
/// The gamepads, numbered from 1. A gamepad keeps its number until it is unplugged. Each appears to the game as one of two common types.
/// </summary>
public static class Joysticks
{
    public const int MaxCount = 10;
    public const int ButtonCount = 20;
    public const int AxisCount = 20;
    public const int LeftMotor = 0;
    public const int RightMotor = 1;

    /// <summary>Raised when a gamepad was connected or disconnected.</summary>
    public static event Action? Changed;

    private sealed class Joystick(long source, JoystickLayout layout)
    {
        public readonly long Source = source;
        public readonly JoystickLayout Layout = layout;
        public readonly ButtonStates Buttons = new(ButtonCount);
        public readonly float[] Axes = new float[AxisCount];
        public Vector2 WantedRumble;
        public Vector2 SentRumble;
        public double SentAt;
    }

    /// <summary>Interval at which a lasting rumble is sent again. Otherwise, the rumble would end after a second.</summary>
    private const double RumbleRepeatSeconds = 0.5;

    private static readonly Joystick?[] _slots = new Joystick?[MaxCount];
    private static string[] _names = [];

    /// <summary>The names of the gamepads, starting with gamepad 1. Empty where a gamepad was unplugged.</summary>
    public static IReadOnlyList<string> Names => _names;

    public static bool IsHeld(int joystick, int button) => Find(joystick)?.Buttons.IsHeld(button) ?? false;

    /// <summary>Returns -1 to 1 for a stick, and 0 to 1 for a trigger. Sticks are positive to the right and down.</summary>
    public static float GetAxis(int joystick, int axis) => (uint)axis < AxisCount && Find(joystick) is { } found ? found.Axes[axis] : 0f;

    /// <summary>Sets the strength of a motor, from 0 to 1, for the current frame. Must be repeated every frame.</summary>
    public static void SetRumble(int joystick, int motor, float strength)
    {
        if (Find(joystick) is not { } found)
            return;
        strength = Math.Clamp(strength, 0f, 1f);
        if (motor == LeftMotor)
            found.WantedRumble.X = strength;
        else
            found.WantedRumble.Y = strength;
    }

    /// <summary>Returns the strengths last sent to the left and the right motor.</summary>
    internal static Vector2 GetRumble(int joystick) => Find(joystick)?.SentRumble ?? Vector2.Zero;

    /// <summary>Returns whether a button was pressed on any gamepad in this frame.</summary>
    internal static bool WasAnyPressed(SDL_GamepadButton button)
    {
        foreach (Joystick? pad in _slots)
            if (pad is not null && pad.Buttons.WasPressed(pad.Layout.ButtonOf(button)))
                return true;
        return false;
    }

    /// <summary>Sum of the left sticks and directional pads of all gamepads; right and up are positive.</summary>
    internal static Vector2 Direction
    {
        get
        {
            Vector2 sum = Vector2.Zero;
            foreach (Joystick? pad in _slots)
            {
                if (pad is null)
                    continue;
                sum.X += pad.Axes[pad.Layout.AxisOf(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX)] + pad.Axes[pad.Layout.PadX];
                sum.Y += pad.Axes[pad.Layout.PadY] - pad.Axes[pad.Layout.AxisOf(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY)];
            }
            return sum;
        }
    }

    internal static void BeginFrame()
    {
        foreach (Joystick? joystick in _slots)
        {
            if (joystick is null)
                continue;
            joystick.Buttons.BeginFrame();
            bool isStale = joystick.WantedRumble != Vector2.Zero && Clock.RealTimeExact > joystick.SentAt + RumbleRepeatSeconds;
            if (isStale || joystick.WantedRumble != joystick.SentRumble)
            {
                joystick.SentRumble = joystick.WantedRumble;
                joystick.SentAt = Clock.RealTimeExact;
                NativeInput.Rumble(joystick.Source, joystick.SentRumble);
            }
            joystick.WantedRumble = Vector2.Zero;
        }
    }

    internal static void Handle(in InputEvent what)
    {
        if (what.Kind == InputKind.PadAdded)
            Add(what.Source, JoystickLayout.Of((SDL_GamepadType)what.Code));
        if (what.Kind is not (InputKind.PadRemoved or InputKind.PadButton or InputKind.PadAxis))
            return;

        int slot = SlotOf(what.Source);
        if (slot < 0)
            return;
        Joystick pad = _slots[slot]!;
        switch (what.Kind)
        {
            case InputKind.PadRemoved:
                _slots[slot] = null;
                ListNames();
                break;
            case InputKind.PadButton:
                var button = (SDL_GamepadButton)what.Code;
                pad.Buttons.Set(pad.Layout.ButtonOf(button), what.Value > 0f);
                (int padAxis, float sign) = pad.Layout.PadAxisOf(button);
                // Releasing one direction must not cancel the opposite one.
                if (padAxis >= 0 && (what.Value > 0f || pad.Axes[padAxis] == sign))
                    pad.Axes[padAxis] = what.Value * sign;
                break;
            case InputKind.PadAxis:
                int axis = pad.Layout.AxisOf((SDL_GamepadAxis)what.Code);
                if (axis >= 0)
                    pad.Axes[axis] = Math.Clamp(what.Value, -1f, 1f);
                break;
        }
    }

    internal static void Reset()
    {
        Array.Clear(_slots);
        _names = [];
    }

    private static Joystick? Find(int number) => (uint)(number - 1) < MaxCount ? _slots[number - 1] : null;

    private static int SlotOf(long source)
    {
        for (int i = 0; i < MaxCount; i++)
            if (_slots[i] is { } joystick && joystick.Source == source)
                return i;
        return -1;
    }

    private static void Add(long source, JoystickLayout layout)
    {
        int slot = Array.IndexOf(_slots, null);
        if (slot < 0 || SlotOf(source) >= 0)
            return;
        _slots[slot] = new Joystick(source, layout);
        ListNames();
    }

    private static void ListNames()
    {
        int count = Array.FindLastIndex(_slots, joystick => joystick is not null) + 1;
        _names = [.. _slots.Take(count).Select(joystick => joystick?.Layout.Name ?? "")];
        Changed?.Invoke();
    }
}
