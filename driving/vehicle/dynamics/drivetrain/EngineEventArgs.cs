/*
 * Carries a snapshot of the engine to the listeners of its effects event. The engine keeps one
 * instance, empties it in StartRec and refills it in RaiseEvent for each event. The three state
 * setters move the old value into its Previous counterpart, so a listener can detect a transition
 * by comparing the two. This only works if each state is assigned once per event, even when it has
 * not changed.
 */
namespace Zorvik.Vehicle;

/// <summary>State of the engine, for its sound, the vibration and the display.</summary>
public sealed class EngineEventArgs() : BaseEventArgs(EventType.Engine)
{
    private const float MaxVelocityInKmph = 399f;

    /// <summary>
    /// Count means that no state has been reported yet.
    /// </summary>
    private EngineState _state = EngineState.Count;
    private EngineStarterState _starterState = EngineStarterState.Count;
    private DumpValveState _turboDumpValveState = DumpValveState.Count;
    private float _absVelocityInKmph;
    private EngineState _previousState = EngineState.Count;
    private EngineStarterState _previousStarterState = EngineStarterState.Count;
    private DumpValveState _previousTurboDumpValveState = DumpValveState.Count;

    // Levels of the engine's adjustable properties, from 0 (lowest) to 1 (highest). See DynamicSettings.
    public float RpmLevel { get; set; }
    public float LowRpmTorqueCurveScaleLevel { get; set; }
    public float HighRpmTorqueCurveScaleLevel { get; set; }

    // The states at the previous event.
    public EngineState PreviousState => _previousState;
    public EngineStarterState PreviousStarterState => _previousStarterState;
    public DumpValveState PreviousTurboDumpValveState => _previousTurboDumpValveState;

    /// <summary>The throttle, from 0 to 1.</summary>
    public float LoadCoefficient { get; set; }
    public float Rpm { get; set; }
    public float Torque { get; set; }

    /// <summary>Revs of the gearbox's output shaft.</summary>
    public float TransmissionRpm { get; set; }
    /// <summary>
    /// The engine's torque times the combined ratio of gear and final drive, so it is 0 in neutral.
    /// 200 Nm at a combined ratio of 12 gives 2400 Nm.
    /// </summary>
    public float TransmissionTorque { get; set; }

    /// <summary>
    /// The turbo values are only filled in for an engine with a turbo; otherwise they keep what
    /// Clear has set.
    /// </summary>
    public float TurboVelocityCoefficient { get; set; }
    public float TurboPressureCoefficient { get; set; }
    public float TurboTorque { get; set; }

    public EngineState State
    {
        get => _state;
        set
        {
            // After a change from Started to Limited, the first event has Started as its previous
            // state and the next one has Limited, so the transition is visible in a single event.
            _previousState = _state;
            _state = value;
        }
    }

    public EngineStarterState StarterState
    {
        get => _starterState;
        set
        {
            _previousStarterState = _starterState;
            _starterState = value;
        }
    }

    public DumpValveState TurboDumpValveState
    {
        get => _turboDumpValveState;
        set
        {
            _previousTurboDumpValveState = _turboDumpValveState;
            _turboDumpValveState = value;
        }
    }

    public float AbsVelocityInKmph
    {
        get => _absVelocityInKmph;
        // Expects an absolute speed, since a negative one becomes 0. 420 km/h is reported as 399.
        set => _absVelocityInKmph = Maths.Clamp(value, 0f, MaxVelocityInKmph);
    }

    public override void Clear()
    {
        base.Clear();
        HighRpmTorqueCurveScaleLevel = 0f;
        LowRpmTorqueCurveScaleLevel = 0f;
        RpmLevel = 0f;
        // Writes the fields directly, because the setter would keep the old state as the previous
        // one and show a transition that did not happen.
        _previousState = _state = EngineState.Count;
        _previousStarterState = _starterState = EngineStarterState.Count;
        _previousTurboDumpValveState = _turboDumpValveState = DumpValveState.Count;
        TransmissionTorque = 0f;
        TransmissionRpm = 0f;
        Torque = 0f;
        _absVelocityInKmph = 0f;
        Rpm = 0f;
        LoadCoefficient = 0f;
        TurboTorque = 0f;
        TurboPressureCoefficient = 0f;
        TurboVelocityCoefficient = 0f;
    }
}
