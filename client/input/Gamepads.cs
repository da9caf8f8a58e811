using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Inputs;

/// <summary>All gamepads together, whatever numbers their kind gives to sticks, triggers and buttons.</summary>
public sealed class Gamepads
{
    private const int Count = (int)Start + 1;

    /// <summary>How far a stick or trigger must go to count as a press.</summary>
    private const float PressPoint = 0.5f;

    /// <summary>A button, or else one side of an axis.</summary>
    private readonly record struct Source(int Button, int Axis, float Side);

    private static readonly Source[] _xbox = Place([0, 1, 2, 3, 4, 5, 6, 7, 8, 9], leftX: 0, leftY: 1, rightX: 3, rightY: 4, padX: 5, padY: 6,
        leftTrigger: 8, rightTrigger: 9);

    private static readonly Source[] _playStation = Place([1, 2, 0, 3, 4, 5, 8, 9, 10, 11], leftX: 0, leftY: 1, rightX: 2, rightY: 5, padX: 6,
        padY: 7, leftTrigger: 3, rightTrigger: 4);

    private float[] _now = new float[Count], _before = new float[Count];

    /// <summary>The first pad names its buttons with shapes instead of letters.</summary>
    public static bool HaveShapes
    {
        get
        {
            foreach (string name in Joysticks.Names)
                if (name.Length > 0) return !IsXbox(name);
            return false;
        }
    }

    /// <summary>0 to 1.</summary>
    public float GetValue(InputControlType control) => _now[(int)control];
    public bool IsHeld(InputControlType control) => GetValue(control) >= PressPoint;
    public bool WentDown(InputControlType control) => IsHeld(control) && _before[(int)control] < PressPoint;

    /// <summary>Sticks and triggers know more than all or nothing.</summary>
    public static bool IsGradual(InputControlType control) => control is >= LeftStickUp and <= LeftStickRight
        or >= RightStickUp and <= RightStickRight or LeftTrigger or RightTrigger;

    /// <summary>What the player has just pressed; none if nothing.</summary>
    public InputControlType FindPress()
    {
        for (int control = 1; control < Count; control++)
            if (WentDown((InputControlType)control)) return (InputControlType)control;
        return None;
    }

    /// <summary>For one frame: the heavy motor and the light one, 0 to 1.</summary>
    public static void Shake(float heavy, float light)
    {
        for (int pad = 1; pad <= Joysticks.Names.Count; pad++)
        {
            Joysticks.SetRumble(pad, Joysticks.LeftMotor, heavy);
            Joysticks.SetRumble(pad, Joysticks.RightMotor, light);
        }
    }

    /// <summary>Once a frame.</summary>
    public void Read()
    {
        (_now, _before) = (_before, _now);
        Array.Clear(_now);
        for (int slot = 0; slot < Joysticks.Names.Count; slot++)
        {
            string name = Joysticks.Names[slot];
            if (name.Length == 0) continue;
            Source[] kind = IsXbox(name) ? _xbox : _playStation;
            for (int control = 1; control < Count; control++) _now[control] = MathF.Max(_now[control], Read(slot + 1, kind[control]));
        }
    }

    private static bool IsXbox(string name) => name.Contains("XBOX", StringComparison.Ordinal);

    private static float Read(int pad, Source source)
    {
        if (source.Side != 0f) return MathF.Max(Joysticks.GetAxis(pad, source.Axis) * source.Side, 0f);
        return Joysticks.IsHeld(pad, source.Button) ? 1f : 0f;
    }

    /// <param name="buttons">The four on the right, the bumpers, back, start, and the sticks' own.</param>
    private static Source[] Place(
        int[] buttons, int leftX, int leftY, int rightX, int rightY, int padX, int padY, int leftTrigger, int rightTrigger)
    {
        var sources = new Source[Count];
        Array.Fill(sources, new Source(-1, -1, 0f));
        InputControlType[] places =
            [Action1, Action2, Action3, Action4, LeftBumper, RightBumper, Back, Start, LeftStickButton, RightStickButton];
        for (int i = 0; i < places.Length; i++) sources[(int)places[i]] = new Source(buttons[i], -1, 0f);
        // Sticks count downwards, the directional pad upwards.
        Put(LeftStickLeft, LeftStickRight, leftX);
        Put(LeftStickUp, LeftStickDown, leftY);
        Put(RightStickLeft, RightStickRight, rightX);
        Put(RightStickUp, RightStickDown, rightY);
        Put(DPadLeft, DPadRight, padX);
        Put(DPadDown, DPadUp, padY);
        Put(None, LeftTrigger, leftTrigger);
        Put(None, RightTrigger, rightTrigger);
        return sources;

        void Put(InputControlType less, InputControlType more, int axis) =>
            (sources[(int)less], sources[(int)more]) = (new Source(-1, axis, -1f), new Source(-1, axis, 1f));
    }
}
