namespace Zorvik.Vehicle;

/// <summary>What a gearbox does, for sound and vibration.</summary>
public sealed class GearBoxEventArgs() : BaseEventArgs(EventType.GearBox)
{
    private GearBoxState _state = GearBoxState.Count;
    private GearBoxState _previousState = GearBoxState.Count;

    // How the gearbox is tuned.
    public float EfficiencyLevel { get; set; }
    public float RatioLevel { get; set; }
    public float ShiftingLevel { get; set; }

    /// <summary>The states before the last event.</summary>
    public GearBoxState PreviousState => _previousState;
    public bool HasStateChanged => _previousState != _state;

    /// <summary>The idling engine in first gear, and the fastest one in the highest.</summary>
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
        EfficiencyLevel = RatioLevel = ShiftingLevel = 0f;
        _previousState = _state = GearBoxState.Count;
        MinOutputShaftRpm = MaxOutputShaftRpm = OutputShaftRpm = 0f;
    }
}
