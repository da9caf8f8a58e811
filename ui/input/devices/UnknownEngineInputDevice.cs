using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Inputs;

/// <summary>
/// A gamepad without a matching profile. It has the same controls as an Xbox pad. The methods of this class look for numbered buttons and axes
/// instead, so they never find any input.
/// </summary>
public sealed class UnknownEngineInputDevice : EngineInputDevice
{
    private const int AnalogCount = (int)Analog19 - (int)Analog0 + 1;

    /// <summary>Values of all axes at rest.</summary>
    public float[] AnalogSnapshot { get; } = new float[AnalogCount];

    public void TakeSnapshot()
    {
        for (int i = 0; i < AnalogCount; i++)
            AnalogSnapshot[i] = Read(i);
    }

    public (InputControlType Control, InputRange SourceRange) GetFirstPressedButton()
    {
        for (InputControlType button = Button0; button <= Button19; button++)
            if (GetControl(button).IsPressed)
                return (button, InputRange.ZeroToOne);
        return (None, InputRange.None);
    }

    /// <summary>Returns the first axis that has moved from its rest position, with the direction.</summary>
    public (InputControlType Control, InputRange SourceRange) GetFirstPressedAnalog()
    {
        for (int i = 0; i < AnalogCount; i++)
        {
            float way = Read(i) - AnalogSnapshot[i];
            Logger.Log(nameof(UnknownEngineInputDevice), $"{Analog0 + i}: {Read(i)}, before {AnalogSnapshot[i]}, difference {way}");
            if (way > 1.9f)
                return (Analog0 + i, InputRange.MinusOneToOne);
            if (way < -0.9f)
                return (Analog0 + i, InputRange.ZeroToMinusOne);
            if (way > 0.9f)
                return (Analog0 + i, InputRange.ZeroToOne);
        }
        return (None, InputRange.None);
    }

    private float Read(int analog) => Utility.ApplySnapping(GetControl(Analog0 + analog).RawValue, 0.5f);
}
