using Zorvik.Inputs;
using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Tests.Input;

public sealed class InputControlTests : GameTest
{
    private const float Frame = 1f / 60f;

    private readonly InputControl _button = new("A", Action1);
    private ulong _tick;

    [Theory]
    [InlineData(-4f / 7f, 0.3f, -0.6f, 0.6f)]
    [InlineData(0f, 0.1f)]
    [InlineData(0.5f, 0.55f)]
    [InlineData(1f, 0.95f)]
    public void ControlUsesTheStrongestValueReportedInATick(float expected, params float[] reports)
    {
        var stick = new InputControl("stick", LeftStickLeft) { LowerDeadZone = 0.2f, UpperDeadZone = 0.9f };
        foreach (float report in reports)
            stick.UpdateWithValue(report, 1, Frame);
        Assert.Equal(0f, stick.Value);
        stick.Commit();
        Assert.Equal(expected, stick.Value, 1e-5f);
        Assert.Equal(expected != 0f, stick.WasPressed);
    }

    [Fact]
    public void UpdatingAControlForANewTickBeforeCommitThrows()
    {
        _button.UpdateWithState(true, 2, Frame);
        Assert.Throws<InvalidOperationException>(() => _button.UpdateWithState(true, 3, Frame));
        _button.Commit();
        Assert.Throws<InvalidOperationException>(() => _button.UpdateWithValue(1f, 1, Frame));
        Assert.True(_button.IsPressed);
    }

    [Fact]
    public void HeldButtonRepeatsAndShortPressClicks()
    {
        Hold(true, 0.3f);
        Hold(false, Frame);
        Assert.True(_button.WasClick);
        Hold(true, Frame);
        Assert.True(_button.IsDoubleClickHolding);
        int repeats = 0;
        for (int i = 0; i < 59; i++)
        {
            Hold(true, Frame);
            if (_button.WasRepeated)
                repeats++;
        }
        Assert.Equal(2, repeats);
        Hold(false, Frame);
        Assert.False(_button.WasClick || _button.IsDoubleClickHolding, "it was held too long");

        Hold(true, Frame);
        _button.ClearInputState();
        Assert.False(_button.IsPressed);
        Hold(true, Frame);
        Assert.True(_button.IsPressed && !_button.WasPressed);
    }

    [Fact]
    public void StickSidesShareRoundDeadZone()
    {
        var device = new InputDevice("pad", "pad");
        foreach (InputControlType side in new[] { LeftStickLeft, LeftStickRight, LeftStickUp, LeftStickDown })
            device.AddControl(side, "", 0.2f, 0.9f);
        device.UpdateWithValue(LeftStickLeft, 0.33f, 1, Frame);
        device.UpdateWithValue(LeftStickUp, 0.44f, 1, Frame);
        device.Commit(1, Frame);
        Assert.True(new Vector2(-0.3f, 0.4f) == device.LeftStick);
        Assert.True(new Vector3(0.3f, 0f, 0.4f) == new Vector3(device.LeftStickLeft, device.LeftStickRight, device.LeftStickUp));
        Assert.Equal(-0.3f, device.LeftStickX.Value, 1e-5f);
        Assert.Same(device.LeftStick, device.Direction);
        Assert.Equal(0f, InputControl.Null.Value);
    }

    [Theory]
    [InlineData(InputRangeType.ZeroToMinusOne, -0.5f, 0.5f)]
    [InlineData(InputRangeType.ZeroToMinusOne, 0.5f, 0f)]
    [InlineData(InputRangeType.MinusOneToOne, 0f, 0.5f)]
    [InlineData(InputRangeType.MinusOneToOne, -1f, 0f)]
    [InlineData(InputRangeType.ZeroToOne, 0.25f, 0.25f)]
    [InlineData(InputRangeType.None, 0.25f, 0f)]
    public void InputRangesAreMappedToTheTriggersRange(InputRangeType source, float value, float expected)
    {
        InputRange[] ranges = [InputRange.None, InputRange.MinusOneToOne, InputRange.ZeroToOne, InputRange.ZeroToMinusOne];
        var mapping = new InputControlMapping
        {
            Source = new EngineAnalogSource(0),
            Target = LeftTrigger,
            SourceRange = ranges[(int)source],
            TargetRange = InputRange.ZeroToOne,
        };
        Assert.Equal(expected, mapping.MapValue(value), 1e-6f);
    }

    [Fact]
    public void InputUtilityConvertsAndSmoothsValues()
    {
        Assert.Equal(0f, Utility.ValueFromSides(0.5f, 0.5f));
        Assert.Equal(-0.6f, Utility.ValueFromSides(0.6f, 0.2f));
        Assert.Equal(0.6f, Utility.ValueFromSides(0.2f, 0.6f));
        Assert.Equal(-0.7f, Utility.ValueFromSides(-0.7f, 0f));
        Assert.Equal(0.6f, Utility.ValueFromSides(0.6f, 0.2f, true));
        Assert.Equal(
            [0f, 90f, 180f, 270f],
            new[] { Vector2.Up, Vector2.Right, Vector2.Down, Vector2.Left }.Select(static way => MathF.Round(Utility.VectorToAngle(way), 3))
        );
        Assert.Equal(1f, Utility.ApplySmoothing(1f, -1f, 0.01f, 2f));
        Assert.Equal(0.4f, Utility.ApplySmoothing(0.5f, 0.2f, 0.001f, 2f));
        Assert.Equal(0.5f, Utility.ApplySmoothing(0.5f, 0.2f, 0.001f, 1f));
        Assert.Equal("1.4.4b236", InputManager.Version.ToString());
        Assert.True(new VersionInfo(1, 4, 4) < InputManager.Version && new VersionInfo(2) > InputManager.Version);
    }

    private void Hold(bool isHeld, float seconds)
    {
        GameLoop.Step(seconds);
        _button.CommitWithState(isHeld, ++_tick, seconds);
    }
}
