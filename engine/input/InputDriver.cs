/*
 * Turns each call into input events and adds them to the list in InputDevices, so they pass
 * through the regular handlers. Nothing changes until InputDevices.Read runs, which applies them
 * in the order of the calls. A gamepad has to be plugged in before its buttons and axes count,
 * because Joysticks ignores events from an unknown source.
 */
using SDL;

namespace Engine;

/// <summary>Simulates key presses, clicks and gamepads for tests and demonstrations. Takes effect in the next frame.</summary>
public static class InputDriver
{
    public static void Press(Key key) => Add(new InputEvent(InputKind.KeyDown, (int)key));

    public static void Release(Key key) => Add(new InputEvent(InputKind.KeyUp, (int)key));

    public static void Tap(Key key)
    {
        Press(key);
        Release(key);
    }

    public static void Type(string text) => Add(new InputEvent(InputKind.Text, Text: text));

    public static void MoveMouse(Vector2 position) => Add(new InputEvent(InputKind.MouseMove, Place: position));

    public static void PressMouse(Vector2 position, int button = Mouse.Left) => Add(new InputEvent(InputKind.MouseDown, button, position));

    public static void ReleaseMouse(Vector2 position, int button = Mouse.Left) => Add(new InputEvent(InputKind.MouseUp, button, position));

    public static void Scroll(Vector2 notches) => Add(new InputEvent(InputKind.Wheel, Place: notches));

    public static void Click(Vector2 position, int button = Mouse.Left)
    {
        MoveMouse(position);
        PressMouse(position, button);
        ReleaseMouse(position, button);
    }

    public static void PutFinger(int finger, Vector2 position, TouchKind kind = TouchKind.Direct) =>
        Add(new InputEvent(InputKind.FingerDown, (int)kind, position, Source: finger));

    public static void MoveFinger(int finger, Vector2 position) =>
        Add(new InputEvent(InputKind.FingerMove, Place: position, Source: finger));

    public static void LiftFinger(int finger, Vector2 position) => Add(new InputEvent(InputKind.FingerUp, Place: position, Source: finger));

    /// <summary>
    /// The pad is only an identifier for later calls. Joysticks gives it the first free number, so
    /// PlugIn(7) without other gamepads creates gamepad 1. A repeated identifier or an eleventh
    /// gamepad is ignored.
    /// </summary>
    public static void PlugIn(int pad, SDL_GamepadType type = SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOXONE) =>
        Add(new InputEvent(InputKind.PadAdded, (int)type, Source: pad));

    public static void Unplug(int pad) => Add(new InputEvent(InputKind.PadRemoved, Source: pad));

    public static void Press(int pad, SDL_GamepadButton button) =>
        Add(new InputEvent(InputKind.PadButton, (int)button, Value: 1f, Source: pad));

    /// <summary>
    /// Value stays 0, which Joysticks takes as released. If a numbered button was pressed in the
    /// same frame, ButtonStates postpones the release to the next one.
    /// </summary>
    public static void Release(int pad, SDL_GamepadButton button) => Add(new InputEvent(InputKind.PadButton, (int)button, Source: pad));

    /// <summary>
    /// Joysticks limits the value to the range -1 to 1. For a stick's vertical axis, positive is
    /// down.
    /// </summary>
    public static void Push(int pad, SDL_GamepadAxis axis, float value) =>
        Add(new InputEvent(InputKind.PadAxis, (int)axis, Value: value, Source: pad));

    public static void LoseFocus() => Add(new InputEvent(InputKind.FocusLost));

    private static void Add(in InputEvent what) => InputDevices.Add(what);
}
