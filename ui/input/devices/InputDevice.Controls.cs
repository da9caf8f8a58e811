using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Inputs;

// A stick's value is computed from its four directions once all sources have reported.
public partial class InputDevice
{
    private readonly OneAxisInputControl[] _axes =
    [
        CreateRawControl(),
        CreateRawControl(),
        CreateRawControl(),
        CreateRawControl(),
        CreateRawControl(),
        CreateRawControl(),
    ];
    private readonly TwoAxisInputControl[] _sticks = [new() { Raw = true }, new() { Raw = true }, new() { Raw = true }];

    /// <summary>Whether sticks have no dead zone.</summary>
    public bool RawSticks { get; set; }

    public TwoAxisInputControl LeftStick => _sticks[0];
    public TwoAxisInputControl RightStick => _sticks[1];
    public TwoAxisInputControl DPad => _sticks[2];
    public OneAxisInputControl LeftStickX => _axes[0];
    public OneAxisInputControl LeftStickY => _axes[1];
    public OneAxisInputControl RightStickX => _axes[2];
    public OneAxisInputControl RightStickY => _axes[3];
    public OneAxisInputControl DPadX => _axes[4];
    public OneAxisInputControl DPadY => _axes[5];

    /// <summary>Any of the menu buttons.</summary>
    public InputControl Command { get; } = new("Command", InputControlType.Command);
    public bool MenuWasPressed => Command.WasPressed;

    /// <summary>The left stick or the directional pad, whichever moved last.</summary>
    public TwoAxisInputControl Direction => DPad.UpdateTick > LeftStick.UpdateTick ? DPad : LeftStick;

    public InputControl LeftStickUp => GetControl(InputControlType.LeftStickUp);
    public InputControl LeftStickDown => GetControl(InputControlType.LeftStickDown);
    public InputControl LeftStickLeft => GetControl(InputControlType.LeftStickLeft);
    public InputControl LeftStickRight => GetControl(InputControlType.LeftStickRight);
    public InputControl LeftStickButton => GetControl(InputControlType.LeftStickButton);
    public InputControl RightStickUp => GetControl(InputControlType.RightStickUp);
    public InputControl RightStickDown => GetControl(InputControlType.RightStickDown);
    public InputControl RightStickLeft => GetControl(InputControlType.RightStickLeft);
    public InputControl RightStickRight => GetControl(InputControlType.RightStickRight);
    public InputControl RightStickButton => GetControl(InputControlType.RightStickButton);
    public InputControl DPadUp => GetControl(InputControlType.DPadUp);
    public InputControl DPadDown => GetControl(InputControlType.DPadDown);
    public InputControl DPadLeft => GetControl(InputControlType.DPadLeft);
    public InputControl DPadRight => GetControl(InputControlType.DPadRight);
    public InputControl Action1 => GetControl(InputControlType.Action1);
    public InputControl Action2 => GetControl(InputControlType.Action2);
    public InputControl Action3 => GetControl(InputControlType.Action3);
    public InputControl Action4 => GetControl(InputControlType.Action4);
    public InputControl LeftTrigger => GetControl(InputControlType.LeftTrigger);
    public InputControl RightTrigger => GetControl(InputControlType.RightTrigger);
    public InputControl LeftBumper => GetControl(InputControlType.LeftBumper);
    public InputControl RightBumper => GetControl(InputControlType.RightBumper);

    /// <summary>Makes the values that were reported in this tick the current state.</summary>
    public void Commit(ulong updateTick, float deltaTime)
    {
        CombineSides(
            0,
            InputControlType.LeftStickLeft,
            InputControlType.LeftStickRight,
            InputControlType.LeftStickDown,
            InputControlType.LeftStickUp,
            RawSticks,
            updateTick,
            deltaTime
        );
        CombineSides(
            1,
            InputControlType.RightStickLeft,
            InputControlType.RightStickRight,
            InputControlType.RightStickDown,
            InputControlType.RightStickUp,
            RawSticks,
            updateTick,
            deltaTime
        );
        CombineSides(
            2,
            InputControlType.DPadLeft,
            InputControlType.DPadRight,
            InputControlType.DPadDown,
            InputControlType.DPadUp,
            isRaw: false,
            updateTick,
            deltaTime
        );
        foreach (InputControl? control in Controls)
        {
            if (control is null)
                continue;
            control.Commit();
            if (!control.HasChanged)
                continue;
            LastChangeTick = updateTick;
            if (MathF.Abs(control.Value - control.LastValue) >= MinMovement)
                _lastMove = Clock.RealTime;
            if (MathF.Abs(control.Value) >= PressPoint && MathF.Abs(control.LastValue) < PressPoint)
                LastUseTick = updateTick;
        }
        if (IsKnown)
            Command.CommitWithState(AnyCommandControlIsPressed(), updateTick, deltaTime);
    }

    public bool AnyCommandControlIsPressed()
    {
        for (InputControlType type = Back; type <= Power; type++)
            if (GetControl(type).IsPressed)
                return true;
        return false;
    }

    private void CombineSides(
        int stick,
        InputControlType left,
        InputControlType right,
        InputControlType down,
        InputControlType up,
        bool isRaw,
        ulong tick,
        float seconds
    )
    {
        InputControl less = GetControl(left);
        InputControl more = GetControl(right);
        InputControl below = GetControl(down);
        InputControl above = GetControl(up);
        float x = Utility.ValueFromSides(less.NextRawValue, more.NextRawValue);
        float y = Utility.ValueFromSides(below.NextRawValue, above.NextRawValue, InputManager.InvertYAxis);
        if (!isRaw)
        {
            float lower = Utility.Max(less.LowerDeadZone, more.LowerDeadZone, below.LowerDeadZone, above.LowerDeadZone);
            float upper = Utility.Min(less.UpperDeadZone, more.UpperDeadZone, below.UpperDeadZone, above.UpperDeadZone);
            Vector2 way = Utility.ApplyCircularDeadZone(x, y, lower, upper);
            x = way.X;
            y = way.Y;
        }
        TwoAxisInputControl joined = _sticks[stick];
        joined.UpdateWithAxes(x, y, tick, seconds);
        _axes[stick * 2].CommitWithValue(x, tick, seconds);
        _axes[stick * 2 + 1].CommitWithValue(y, tick, seconds);
        // Don't use `GetControl` here. For missing controls, it returns a shared object that must stay at rest.
        Controls[(int)left]?.SetValue(joined.Left.Value, tick);
        Controls[(int)right]?.SetValue(joined.Right.Value, tick);
        Controls[(int)down]?.SetValue(joined.Down.Value, tick);
        Controls[(int)up]?.SetValue(joined.Up.Value, tick);
    }

    private static OneAxisInputControl CreateRawControl() => new() { Raw = true };
}
