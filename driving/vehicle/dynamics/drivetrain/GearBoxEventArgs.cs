namespace Zorvik.Vehicle;

/// <summary>State of the gearbox, for sound and vibration.</summary>
public sealed class GearBoxEventArgs() : BaseEventArgs(EventType.GearBox)
{
    private GearBoxState _state = GearBoxState.Count;
    private GearBoxState _previousState = GearBoxState.Count;

    // The gearbox's levels in the car's DynamicSettings, each from 0 to 1.
    public float EfficiencyLevel { get; set; }
    public float RatioLevel { get; set; }
    public float ShiftingLevel { get; set; }

    /// <summary>The state at the previous event.</summary>
    public GearBoxState PreviousState => _previousState;
    public bool HasStateChanged => _previousState != _state;

    /// <summary>
    /// The range of <see cref="OutputShaftRpm"/>: from first gear with the engine idling to the highest gear at the engine's maximum revs.
    /// </summary>
    public float MinOutputShaftRpm { get; set; }
    public float MaxOutputShaftRpm { get; set; }
    public float OutputShaftRpm { get; set; }

    public GearBoxState State
    {
        get => _state;
        set
        {
            _previousState = _state;
            _state = value;
        }
    }

    public override void Clear()
    {
        base.Clear();
        ShiftingLevel = 0f;
        RatioLevel = 0f;
        EfficiencyLevel = 0f;
        _previousState = _state = GearBoxState.Count;
        OutputShaftRpm = 0f;
        MaxOutputShaftRpm = 0f;
        MinOutputShaftRpm = 0f;
    }
}
