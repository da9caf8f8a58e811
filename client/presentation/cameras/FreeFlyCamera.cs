/*
 * Turns gamepad, keyboard and mouse input into camera motion once per frame. OnFrame feeds both
 * input paths into the shared Move and Turn helpers, which scale by the smoothed frame time.
 * Heading and pitch are kept in two separate quaternions, and Turn rebuilds the local rotation
 * from them, so a rotation written elsewhere is overwritten; callers place the camera through
 * Reposition instead.
 */
using Zorvik.Inputs;

namespace ZorvikCommon.Debug;

/// <summary>Lets developers fly freely through the scene, with keyboard and mouse or with a gamepad.</summary>
public sealed class FreeFlyCamera : Component
{
    public enum Action
    {
        Forward = 0,
        Backwards = 1,
        Left = 2,
        Right = 3,
        Up = 4,
        Down = 5,
        DeactivateOrientation = 6,
        Accelerate = 7,
    }

    /// <summary>Metres per second.</summary>
    [Authored]
    internal float _speed = 10f;

    [Authored]
    internal float _accelerationFactor = 3f;

    [Authored]
    internal float _rotAccelerationFactor = 2f;

    /// <summary>Degrees per second at full deflection of the stick.</summary>
    [Authored]
    internal float _sensitivity = 90f;

    private readonly Dictionary<Action, Key> _keymapKeyboard = new()
    {
        [Action.Forward] = Key.W,
        [Action.Backwards] = Key.S,
        [Action.Left] = Key.A,
        [Action.Right] = Key.D,
        [Action.Up] = Key.R,
        [Action.Down] = Key.F,
        [Action.DeactivateOrientation] = Key.O,
        [Action.Accelerate] = Key.Space,
    };

    /// <summary>
    /// Holds only the heading, about the Y axis. It is kept apart from the pitch so that
    /// accumulated turns add no roll.
    /// </summary>
    private Quaternion _rotationX = Quaternion.Identity;
    private Quaternion _rotationY = Quaternion.Identity;
    private bool _previousCursorMode;
    private bool _repositioned;

    /// <summary>Moves the camera to another place and ignores input for one frame.</summary>
    public void Reposition(Vector3 position, Quaternion rotation)
    {
        Transform.SetPositionAndRotation(position, rotation);
        // Turn writes the local rotation, so the local angles are read back here, after the world
        // rotation is set. The Z angle is not kept, so any roll disappears at the next Turn.
        Vector3 angles = Transform.LocalEulerAngles;
        _rotationX = Quaternion.Euler(0f, angles.Y, 0f);
        _rotationY = Quaternion.Euler(angles.X, 0f, 0f);
        _repositioned = true;
    }

    protected override void OnEnable()
    {
        _previousCursorMode = Mouse.StaysInWindow;
        Mouse.StaysInWindow = true;
    }

    protected override void OnFrame()
    {
        if (!_repositioned)
        {
            MoveByGamepad(InputManager.MainDevice);
            MoveByKeys();
        }
        _repositioned = false;
    }

    protected override void OnDisable() => Mouse.StaysInWindow = _previousCursorMode;

    private void MoveByGamepad(InputDevice pad)
    {
        // A keyboard device has no sticks to read here; MoveByKeys covers it.
        if (pad is KeyboardInputDevice)
            return;
        Vector2 way = pad.LeftStick.Value;
        Vector2 turn = pad.RightStick.Value;
        float faster = pad.RightBumper.IsPressed ? _accelerationFactor : 1f;
        float turnsFaster = pad.LeftBumper.IsPressed ? _rotAccelerationFactor : 1f;
        Move(new Vector3(way.X, pad.RightTrigger.Value - pad.LeftTrigger.Value, way.Y), faster);
        Turn(turn * turnsFaster);
    }

    private void MoveByKeys()
    {
        // The vector is not normalised: Forward and Right together give a length of about 1.41, so
        // 10 m/s becomes about 14 m/s.
        var way = new Vector3(
            GetAxis(Action.Left, Action.Right),
            GetAxis(Action.Down, Action.Up),
            GetAxis(Action.Backwards, Action.Forward)
        );
        Move(way, IsHeld(Action.Accelerate) ? _accelerationFactor : 1f);
        Turn(Mouse.MoveAxes);
    }

    private bool IsHeld(Action action) => Keyboard.IsHeld(_keymapKeyboard[action]);

    /// <summary>
    /// Opposite keys held together cancel out to 0.
    /// </summary>
    private float GetAxis(Action less, Action more) => (IsHeld(more) ? 1f : 0f) - (IsHeld(less) ? 1f : 0f);

    /// <summary>Moves the camera along its own axes.</summary>
    private void Move(Vector3 way, float factor) =>
        Transform.LocalPosition += Transform.TransformVector(way * (_speed * factor * Clock.SmoothedFrameTime));

    private void Turn(Vector2 way)
    {
        // At 90 degrees per second and a 0.02 s frame, a full deflection turns 1.8 degrees.
        Vector2 degrees = way * (_sensitivity * Clock.SmoothedFrameTime);
        _rotationX *= Quaternion.Euler(0f, degrees.X, 0f);
        _rotationY *= Quaternion.Euler(-degrees.Y, 0f, 0f);
        // Heading goes first, so the pitch tilts about the already turned sideways axis and the
        // horizon stays level.
        Transform.LocalRotation = _rotationX * _rotationY;
    }
}
