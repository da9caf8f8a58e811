namespace Zorvik.Inputs;

/// <summary>An input of a device: a button, an axis or a key.</summary>
public interface InputControlSource
{
    float GetValue(InputDevice inputDevice);
    bool GetState(InputDevice inputDevice);
}

/// <summary>Maps an input of a type of device to a control.</summary>
public sealed class InputControlMapping
{
    private readonly string? _handle;

    public required InputControlSource Source { get; init; }
    public required InputControlType Target { get; init; }
    public bool Invert { get; init; }
    public float Scale { get; init; } = 1f;
    public bool Raw { get; init; }

    /// <summary>Whether to ignore 0 until the control first moves. Some triggers report 0 at first, although they rest at -1.</summary>
    public bool IgnoreInitialZeroValue { get; init; }
    public float Sensitivity { get; init; } = 1f;
    public float LowerDeadZone { get; init; }
    public float UpperDeadZone { get; init; } = 1f;
    public InputRange SourceRange { get; init; } = InputRange.MinusOneToOne;
    public InputRange TargetRange { get; init; } = InputRange.MinusOneToOne;

    /// <summary>The control's name, for example "Left Bumper".</summary>
    public string Handle
    {
        get => string.IsNullOrEmpty(_handle) ? Target.ToString() : _handle;
        init => _handle = value;
    }

    public float MapValue(float value)
    {
        float scaled = value * Scale;
        float result;
        if (Raw)
            result = SourceRange.Includes(scaled) ? scaled : 0f;
        else
            result = SourceRange.Map(Maths.Clamp(scaled, -1f, 1f), TargetRange);
        return Invert ? -result : result;
    }
}
