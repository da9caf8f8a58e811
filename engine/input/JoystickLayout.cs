/*
 * Translates SDL's buttons and axes into the numbers that the game asks for, which differ between
 * the two layouts. Joysticks picks a layout with Of when a gamepad is plugged in, then sends each
 * button and axis event through it. The results index arrays, so they have to stay below
 * ButtonCount and AxisCount in Joysticks. The directional pad has no button numbers; its four
 * directions become values on the axes PadX and PadY.
 */
using SDL;
using static SDL.SDL_GamepadAxis;
using static SDL.SDL_GamepadButton;
using static SDL.SDL_GamepadType;

namespace Engine;

/// <summary>The name of a type of gamepad, and the numbers of its buttons and axes.</summary>
internal sealed class JoystickLayout
{
    private readonly Dictionary<SDL_GamepadButton, int> _buttons;
    private readonly Dictionary<SDL_GamepadAxis, int> _axes;

    private JoystickLayout(
        string name,
        Dictionary<SDL_GamepadButton, int> buttons,
        Dictionary<SDL_GamepadAxis, int> axes,
        int padX,
        int padY
    )
    {
        Name = name;
        _buttons = buttons;
        _axes = axes;
        PadX = padX;
        PadY = padY;
    }

    public string Name { get; }

    /// <summary>Numbers of the directional pad's axes. Right and up are positive.</summary>
    public int PadX { get; }
    public int PadY { get; }

    /// <summary>
    /// Guide and touchpad have no number here, so pressing them has no effect. Both layouts need
    /// entries for the left stick, because Joysticks.Direction uses its axis numbers without
    /// checking for -1.
    /// </summary>
    public static readonly JoystickLayout Xbox = new(
        "Controller (XBOX One For Windows)",
        new()
        {
            [SDL_GAMEPAD_BUTTON_SOUTH] = 0,
            [SDL_GAMEPAD_BUTTON_EAST] = 1,
            [SDL_GAMEPAD_BUTTON_WEST] = 2,
            [SDL_GAMEPAD_BUTTON_NORTH] = 3,
            [SDL_GAMEPAD_BUTTON_LEFT_SHOULDER] = 4,
            [SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER] = 5,
            [SDL_GAMEPAD_BUTTON_BACK] = 6,
            [SDL_GAMEPAD_BUTTON_START] = 7,
            [SDL_GAMEPAD_BUTTON_LEFT_STICK] = 8,
            [SDL_GAMEPAD_BUTTON_RIGHT_STICK] = 9,
        },
        new()
        {
            [SDL_GAMEPAD_AXIS_LEFTX] = 0,
            [SDL_GAMEPAD_AXIS_LEFTY] = 1,
            [SDL_GAMEPAD_AXIS_RIGHTX] = 3,
            [SDL_GAMEPAD_AXIS_RIGHTY] = 4,
            [SDL_GAMEPAD_AXIS_LEFT_TRIGGER] = 8,
            [SDL_GAMEPAD_AXIS_RIGHT_TRIGGER] = 9,
        },
        padX: 5,
        padY: 6
    );

    /// <summary>
    /// The same number can mean something else here: button 0 is west instead of south, and axis 3
    /// is the left trigger instead of the right stick.
    /// </summary>
    public static readonly JoystickLayout PlayStation = new(
        "Wireless Controller",
        new()
        {
            [SDL_GAMEPAD_BUTTON_WEST] = 0,
            [SDL_GAMEPAD_BUTTON_SOUTH] = 1,
            [SDL_GAMEPAD_BUTTON_EAST] = 2,
            [SDL_GAMEPAD_BUTTON_NORTH] = 3,
            [SDL_GAMEPAD_BUTTON_LEFT_SHOULDER] = 4,
            [SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER] = 5,
            [SDL_GAMEPAD_BUTTON_BACK] = 8,
            [SDL_GAMEPAD_BUTTON_START] = 9,
            [SDL_GAMEPAD_BUTTON_LEFT_STICK] = 10,
            [SDL_GAMEPAD_BUTTON_RIGHT_STICK] = 11,
            [SDL_GAMEPAD_BUTTON_GUIDE] = 12,
            [SDL_GAMEPAD_BUTTON_TOUCHPAD] = 13,
        },
        new()
        {
            [SDL_GAMEPAD_AXIS_LEFTX] = 0,
            [SDL_GAMEPAD_AXIS_LEFTY] = 1,
            [SDL_GAMEPAD_AXIS_RIGHTX] = 2,
            [SDL_GAMEPAD_AXIS_LEFT_TRIGGER] = 3,
            [SDL_GAMEPAD_AXIS_RIGHT_TRIGGER] = 4,
            [SDL_GAMEPAD_AXIS_RIGHTY] = 5,
        },
        padX: 6,
        padY: 7
    );

    /// <summary>
    /// Types other than these three, including unknown ones, get the Xbox numbers.
    /// </summary>
    public static JoystickLayout Of(SDL_GamepadType type) =>
        type is SDL_GAMEPAD_TYPE_PS3 or SDL_GAMEPAD_TYPE_PS4 or SDL_GAMEPAD_TYPE_PS5 ? PlayStation : Xbox;

    /// <summary>
    /// Returns -1 for a button without a number. ButtonStates ignores it, as its range check
    /// rejects negative numbers.
    /// </summary>
    public int ButtonOf(SDL_GamepadButton button) => _buttons.GetValueOrDefault(button, -1);

    /// <summary>
    /// Returns -1 for an axis without a number, which callers must check before they index an array
    /// with it.
    /// </summary>
    public int AxisOf(SDL_GamepadAxis axis) => _axes.GetValueOrDefault(axis, -1);

    /// <summary>
    /// Joysticks multiplies the button's value by the sign: on the Xbox layout, left gives (5, -1),
    /// so pressing it sets axis 5 to -1. It also compares the sign on release, to leave the axis
    /// alone if the opposite direction has taken over. Other buttons give axis -1.
    /// </summary>
    public (int Axis, float Sign) PadAxisOf(SDL_GamepadButton button) =>
        button switch
        {
            SDL_GAMEPAD_BUTTON_DPAD_LEFT => (PadX, -1f),
            SDL_GAMEPAD_BUTTON_DPAD_RIGHT => (PadX, 1f),
            SDL_GAMEPAD_BUTTON_DPAD_DOWN => (PadY, -1f),
            SDL_GAMEPAD_BUTTON_DPAD_UP => (PadY, 1f),
            _ => (-1, 0f),
        };
}
