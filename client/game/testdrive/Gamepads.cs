/*
 * Merges all named pads into one set of buttons, steering and pedals. Read rebuilds that state
 * from nothing: it goes through the joystick slots and translates each pad's numbers by a table
 * picked from its name. The properties and button queries answer from what the last Read left,
 * while Shake goes straight to the motors.
 */
namespace Zorvik.Driving;

/// <summary>Buttons by their place on the pad.</summary>
internal enum PadButton
{
    /// <summary>
    /// The order is the index into Kind.Buttons and _held: RightStick is 7, so button 9 or 11 by
    /// kind.
    /// </summary>
    South,
    East,
    West,
    North,
    LeftShoulder,
    RightShoulder,
    Back,
    RightStick,
}

/// <summary>All pads together, whatever numbers their kind gives to sticks, triggers and buttons.</summary>
internal sealed class Gamepads
{
    private readonly record struct Kind(int[] Buttons, int SteeringAxis, int BrakeAxis, int ThrottleAxis);

    private static readonly Kind _xbox = new([0, 1, 2, 3, 4, 5, 6, 9], 0, 8, 9);
    private static readonly Kind _playStation = new([1, 2, 0, 3, 4, 5, 8, 11], 0, 3, 4);

    private readonly bool[] _held = new bool[8], _before = new bool[8];

    public float Steering { get; private set; }
    public float Throttle { get; private set; }
    public float Brake { get; private set; }

    public bool IsHeld(PadButton button) => _held[(int)button];
    public bool WentDown(PadButton button) => _held[(int)button] && !_before[(int)button];

    /// <summary>For one frame: the heavy motor and the light one, 0 to 1.</summary>
    public static void Shake(float heavy, float light)
    {
        for (int pad = 1; pad <= Joysticks.Names.Count; pad++)
        {
            Joysticks.SetRumble(pad, Joysticks.LeftMotor, heavy);
            Joysticks.SetRumble(pad, Joysticks.RightMotor, light);
        }
    }

    public void Read()
    {
        // Has to come before the clearing, as WentDown compares the two; a second Read while a
        // button stays down ends its press.
        _held.CopyTo(_before, 0);
        Array.Clear(_held);
        Steering = Throttle = Brake = 0f;
        for (int slot = 0; slot < Joysticks.Names.Count; slot++)
        {
            string name = Joysticks.Names[slot];
            // A nameless slot still counts, so slot 2 stays pad 3.
            if (name.Length == 0) continue;
            Kind kind = name.Contains("XBOX", StringComparison.Ordinal) ? _xbox : _playStation;
            int pad = slot + 1;
            for (int button = 0; button < _held.Length; button++) _held[button] |= Joysticks.IsHeld(pad, kind.Buttons[button]);
            float steering = Joysticks.GetAxis(pad, kind.SteeringAxis);
            // The widest deflection wins with its sign: -0.6 beats 0.4.
            if (MathF.Abs(steering) > MathF.Abs(Steering)) Steering = steering;
            Throttle = MathF.Max(Throttle, Joysticks.GetAxis(pad, kind.ThrottleAxis));
            Brake = MathF.Max(Brake, Joysticks.GetAxis(pad, kind.BrakeAxis));
        }
    }
}
