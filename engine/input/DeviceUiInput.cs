/*
 * Answers the UI's questions from the state of keyboard, mouse, touches and gamepads, and keeps no
 * state of its own. InputDevices.Read updates that state at the start of a frame, so it has to run
 * before the UI asks. Moving, submitting and cancelling accept keys and gamepads alike.
 */
using SDL;

namespace Engine;

/// <summary>Input devices for the UI. While the player types, keys only enter text, except Escape, which cancels.</summary>
public sealed class DeviceUiInput : UiInput
{
    public static readonly DeviceUiInput Instance = new();

    public override bool HasMouse => true;
    public override bool HasTouch => Touches.IsSupported;
    public override Vector2 MousePosition => Mouse.Position;
    public override Vector2 MouseScroll => Mouse.Scroll;
    public override int TouchCount => Touches.Count;

    public override Vector2 Move
    {
        get
        {
            Vector2 move = Joysticks.Direction;
            if (!Keyboard.IsTyping)
                move += new Vector2(Side(Key.LeftArrow, Key.RightArrow), Side(Key.DownArrow, Key.UpArrow));
            // Keys and gamepads add up: a stick at 0.6 plus the right arrow gives 1.6, which is
            // cut to 1. Each axis is limited on its own, so a diagonal can reach (1, 1).
            return new Vector2(Math.Clamp(move.X, -1f, 1f), Math.Clamp(move.Y, -1f, 1f));

            static float Side(Key less, Key more) => (Keyboard.IsHeld(more) ? 1f : 0f) - (Keyboard.IsHeld(less) ? 1f : 0f);
        }
    }

    /// <summary>
    /// Space and Return also belong to text entry, so they don't submit while the player types. The
    /// gamepad button still does.
    /// </summary>
    public override bool IsSubmitPressed =>
        (!Keyboard.IsTyping && IsSubmitKeyPressed) || Joysticks.WasAnyPressed(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);

    public override bool IsCancelPressed =>
        Keyboard.WasPressed(Key.Escape) || Joysticks.WasAnyPressed(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);

    private static bool IsSubmitKeyPressed =>
        Keyboard.WasPressed(Key.Return) || Keyboard.WasPressed(Key.KeypadEnter) || Keyboard.WasPressed(Key.Space);

    public override bool IsMousePressed(int button) => Mouse.WasPressed(button);

    public override bool IsMouseReleased(int button) => Mouse.WasReleased(button);

    public override UiTouch GetTouch(int index)
    {
        Touch touch = Touches.Get(index);
        // A cancelled touch sets Ended too, so Canceled has to be checked to tell it from a lifted
        // finger.
        return new UiTouch
        {
            Id = touch.FingerId,
            Position = touch.Position,
            Began = touch.Phase == TouchPhase.Began,
            Ended = touch.Phase is TouchPhase.Ended or TouchPhase.Canceled,
            Canceled = touch.Phase == TouchPhase.Canceled,
            IsIndirect = touch.Kind == TouchKind.Indirect,
        };
    }
}
