using SDL;
using Zorvik.Driving;

namespace Zorvik.Tests.Game;

/// <summary>Drives a car by operating the controls of one device, as a good player would.</summary>
public sealed class PlayersHands(LineDriver driver, TouchController controls)
{
    private const int Pad = 1;
    private const int SteeringFinger = 11;
    private const int BrakingFinger = 12;

    private static readonly Vector2 _left = new(40f, 300f);
    private static readonly Vector2 _right = new(1240f, 300f);
    private static readonly Vector2 _middle = new(640f, 300f);

    private readonly HashSet<object> _pressed = [];
    private bool _usesPad;

    public void Use(string device)
    {
        driver.UpdateInputs();
        bool brakes = driver.Brake > 0.1f;
        bool accelerates = driver.Throttle > 0.3f && !brakes;
        float way = driver.Steering;
        float missing = way - controls.SteeringControlPosition;
        switch (device)
        {
            case "keys":
                Hold(Key.W, accelerates);
                Hold(Key.S, brakes);
                Hold(Key.A, missing < -0.02f && way < 0.02f);
                Hold(Key.D, missing > 0.02f && way > -0.02f);
                break;
            case "pad":
                _usesPad = true;
                InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, driver.Throttle);
                InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, driver.Brake);
                InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, Reach(way));
                break;
            case "mouse":
                Vector2 place = new((0.5f + 0.35f * Reach(way)) * Screen.Width, 300f);
                InputDriver.MoveMouse(place);
                Click(Mouse.Left, accelerates || !brakes, place);
                Click(Mouse.Right, brakes, place);
                break;
            case "finger":
                Touch(BrakingFinger, brakes || !accelerates, _middle);
                bool isLeft = missing < -0.02f && way < 0.02f;
                bool isRight = missing > 0.02f && way > -0.02f;
                Touch(SteeringFinger, isLeft, _left);
                Touch(SteeringFinger + 10, isRight, _right);
                break;
        }
    }

    /// <summary>Releases all controls after the race.</summary>
    public void ReleaseAll()
    {
        foreach (Key key in new[] { Key.W, Key.S, Key.A, Key.D })
            Hold(key, false);
        foreach (int button in new[] { Mouse.Left, Mouse.Right })
            Click(button, false, _middle);
        foreach (int finger in new[] { BrakingFinger, SteeringFinger, SteeringFinger + 10 })
            Touch(finger, false, _middle);
        foreach (SDL_GamepadAxis axis in Enum.GetValues<SDL_GamepadAxis>())
            if (_usesPad && axis is > SDL_GamepadAxis.SDL_GAMEPAD_AXIS_INVALID and < SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT)
                InputDriver.Push(Pad, axis, 0f);
    }

    /// <summary>
    /// Returns how far to deflect a stick or the mouse for this steering, from -1 to 1. Assumes high speed, at which full deflection gives only 62%
    /// of the maximum steering angle.
    /// </summary>
    private static float Reach(float way)
    {
        float size = MathF.Min(MathF.Abs(way) / 0.62f, 1f);
        return MathF.CopySign((MathF.Sqrt(0.2025f + 2.2f * size) - 0.45f) / 1.1f, way);
    }

    private void Hold(Key key, bool isHeld)
    {
        if (!HasChanged(key, isHeld))
            return;
        if (isHeld)
            InputDriver.Press(key);
        else
            InputDriver.Release(key);
    }

    private void Click(int button, bool isHeld, Vector2 place)
    {
        if (!HasChanged(button, isHeld))
            return;
        if (isHeld)
            InputDriver.PressMouse(place, button);
        else
            InputDriver.ReleaseMouse(place, button);
    }

    private void Touch(int finger, bool isDown, Vector2 place)
    {
        if (!HasChanged(finger, isDown))
            return;
        if (isDown)
            InputDriver.PutFinger(finger, place);
        else
            InputDriver.LiftFinger(finger, place);
    }

    private bool HasChanged(object what, bool isHeld) => isHeld ? _pressed.Add(what) : _pressed.Remove(what);
}
