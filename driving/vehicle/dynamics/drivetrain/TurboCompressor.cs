/*
 * Turns the activity of the engine into a pressure coefficient and a dump valve state with a small
 * state machine. Start enters LowPressure, and each Update advances a timer, then moves between
 * the states depending on engine.IsActive. While the pressure rises or falls, it is computed from
 * the timer alone, so a change of direction in the middle of a ramp must first convert the current
 * pressure into a time on the other ramp. The ramp parameters are saved as the description, and
 * the running state separately as the variables.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// SerializeVariables writes these numbers as bytes, so renumbering them changes the meaning of
/// saved states.
/// </summary>
public enum TurboCompressorState
{
    NormalPressure = 0,
    OverpressureIncreasing = 1,
    OverpressureDecreasing = 2,
    UnderPressureDecreasing = 3,
    LowPressure = 4,
    UnderPressureIncreasing = 5,

    /// <summary>Before the first start.</summary>
    Count = 6,
}

/// <summary>
/// The valve opens when the pressure reaches its peak and closes once the pressure has fallen to 1.
/// Count is the value before Start.
/// </summary>
public enum DumpValveState
{
    Closed = 0,
    Opened = 1,
    Count = 2,
}

/// <summary>
/// Boost of an engine with a turbo. When the throttle is released, the pressure rises for a moment and then falls. When the throttle is pressed
/// again, the pressure takes some time to return to normal.
/// </summary>
public sealed class TurboCompressor(Engine engine)
{
    /// <summary>
    /// Update has no case for Count, so until Start is called only the timer advances.
    /// </summary>
    private TurboCompressorState _state = TurboCompressorState.Count;
    /// <summary>
    /// Position on the current ramp in seconds. It isn't always the time since the last change of
    /// state, because SetState can enter a ramp in the middle.
    /// </summary>
    private float _stateTimer;
    private DumpValveState _dumpValveState = DumpValveState.Count;
    private float _pressureCoefficient = 1f;

    /// <summary>Pressure relative to the normal one, which is 1.</summary>
    public float PressureCoefficient => _pressureCoefficient;
    public DumpValveState DumpValveState => _dumpValveState;
    public TurboCompressorState State => _state;

    internal float _lowPressureCoefficient;
    internal float _highPressureCoefficient = 1.2f;

    // In seconds.
    internal float _normalToHighPressureTime = 0.05f;
    /// <summary>
    /// Covers the whole fall through both decreasing states. With the default values, the pressure
    /// passes 1 after 0.2 / 1.2 * 0.5 = 0.083 s.
    /// </summary>
    internal float _highToLowPressureTime = 0.5f;
    internal float _lowToNormalPressureTime = 0.5f;

    public void Start()
    {
        TrySetState(TurboCompressorState.LowPressure);
        _dumpValveState = DumpValveState.Closed;
    }

    /// <summary>
    /// Restarts the timer only if the state really changes. Setting the current state again returns
    /// false and leaves its ramp undisturbed.
    /// </summary>
    public bool TrySetState(TurboCompressorState state)
    {
        if (_state == state)
            return false;
        SetState(state, 0f);
        return true;
    }

    /// <summary>
    /// Sets the pressure too, because Update computes none while the state is NormalPressure.
    /// </summary>
    public void SetNormalPressureState()
    {
        TrySetState(TurboCompressorState.NormalPressure);
        _pressureCoefficient = 1f;
    }

    /// <summary>Updates the pressure. Called once per simulation step.</summary>
    public void Update(float deltaTime)
    {
        // Advanced before the switch, so a state entered with timer 0 computes its first pressure
        // in the next step.
        _stateTimer += deltaTime;
        bool isActive = engine.IsActive;
        switch (_state)
        {
            case TurboCompressorState.NormalPressure:
                if (!isActive)
                    TrySetState(TurboCompressorState.OverpressureIncreasing);
                break;
            case TurboCompressorState.OverpressureIncreasing:
                UpdatePeak(isActive);
                break;
            case TurboCompressorState.OverpressureDecreasing:
                DecreasePressure();
                if (_pressureCoefficient > 1f)
                    break;
                _dumpValveState = DumpValveState.Closed;
                if (isActive)
                {
                    // The last step may have taken the pressure slightly below 1, for example to
                    // 0.97. This puts it back to exactly 1.
                    SetNormalPressureState();
                }
                else
                {
                    // Keep the timer, because the pressure continues to fall.
                    SetState(TurboCompressorState.UnderPressureDecreasing, _stateTimer);
                }
                break;
            case TurboCompressorState.UnderPressureDecreasing:
                if (isActive)
                {
                    // Enters the rising ramp at the current pressure, so that it doesn't jump.
                    // With a low coefficient of 0, a pressure of 0.6 gives 0.6 * 0.5 = 0.3 s.
                    SetState(TurboCompressorState.UnderPressureIncreasing, GetTimer(_lowPressureCoefficient, 1f, _lowToNormalPressureTime));
                    break;
                }
                DecreasePressure();
                if (_pressureCoefficient == _lowPressureCoefficient)
                    TrySetState(TurboCompressorState.LowPressure);
                break;
            case TurboCompressorState.LowPressure:
                if (isActive)
                    TrySetState(TurboCompressorState.UnderPressureIncreasing);
                break;
            case TurboCompressorState.UnderPressureIncreasing:
                if (!isActive)
                {
                    // The falling ramp starts at the high coefficient, not at 1. With the default
                    // values, a pressure of 0.6 is halfway from 1.2 to 0, so the fall resumes at
                    // 0.25 s.
                    ContinueFall(TurboCompressorState.UnderPressureDecreasing);
                    break;
                }
                _pressureCoefficient = Ramp(_lowToNormalPressureTime, _lowPressureCoefficient, 1f);
                if (_pressureCoefficient >= 1f)
                    SetNormalPressureState();
                break;
        }
    }

    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(_lowPressureCoefficient);
        writer.Write(_highPressureCoefficient);
        writer.Write(_normalToHighPressureTime);
        writer.Write(_highToLowPressureTime);
        writer.Write(_lowToNormalPressureTime);
    }

    /// <summary>
    /// Reads the values in the order in which SerializeDescription writes them. Nothing in the data
    /// identifies a value, so both must change together.
    /// </summary>
    public void DeserializeDescription(SerializationReader reader)
    {
        _lowPressureCoefficient = reader.ReadFinite();
        _highPressureCoefficient = reader.ReadFinite();
        _normalToHighPressureTime = reader.ReadFinite();
        _highToLowPressureTime = reader.ReadFinite();
        _lowToNormalPressureTime = reader.ReadFinite();
    }

    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        Utils.Write(fileWriter, "LowPressureCoefficient", _lowPressureCoefficient);
        Utils.Write(fileWriter, "HighPressureCoefficient", _highPressureCoefficient);
        Utils.Write(fileWriter, "NormalToHighPressureTime", _normalToHighPressureTime);
        Utils.Write(fileWriter, "HighToLowPressureTime", _highToLowPressureTime);
        Utils.Write(fileWriter, "LowToNormalPressureTime", _lowToNormalPressureTime);
    }

    public void SerializeVariables(SerializationWriter writer)
    {
        writer.Write((byte)_state);
        writer.Write(_stateTimer);
        writer.Write((byte)_dumpValveState);
        writer.Write(_pressureCoefficient);
    }

    /// <summary>
    /// State and timer must be restored together, because the next Update computes the pressure of
    /// a ramp from both.
    /// </summary>
    public void DeserializeVariables(SerializationReader reader)
    {
        _state = (TurboCompressorState)reader.ReadId((int)TurboCompressorState.Count);
        _stateTimer = reader.ReadSingle();
        _dumpValveState = (DumpValveState)reader.ReadId((int)DumpValveState.Count);
        _pressureCoefficient = reader.ReadSingle();
    }

    private void UpdatePeak(bool isActive)
    {
        if (isActive)
        {
            // The throttle was pressed before the peak, so the pressure falls from where it is and
            // the valve isn't opened. At 1.1, the timer starts at 0.1 / 1.2 * 0.5 = 0.042 s.
            ContinueFall(TurboCompressorState.OverpressureDecreasing);
            return;
        }
        _pressureCoefficient = Ramp(_normalToHighPressureTime, 1f, _highPressureCoefficient);
        if (_pressureCoefficient != _highPressureCoefficient)
            return;
        _dumpValveState = DumpValveState.Opened;
        // The pressure is exactly at the start of the falling ramp, so the timer can begin at 0.
        TrySetState(TurboCompressorState.OverpressureDecreasing);
    }

    private void SetState(TurboCompressorState state, float timer)
    {
        _state = state;
        _stateTimer = timer;
    }

    /// <summary>
    /// Both decreasing states share this single ramp, which is why the timer is carried over from
    /// one to the other.
    /// </summary>
    private void DecreasePressure() =>
        _pressureCoefficient = Ramp(_highToLowPressureTime, _highPressureCoefficient, _lowPressureCoefficient);

    /// <summary>Lets the pressure fall from its current value.</summary>
    private void ContinueFall(TurboCompressorState state) =>
        SetState(state, GetTimer(_highPressureCoefficient, _lowPressureCoefficient, _highToLowPressureTime));

    /// <summary>Interpolates over time. The last value must be exact, because the states compare with it.</summary>
    private float Ramp(float duration, float from, float to) =>
        _stateTimer < duration ? Utils.ClampedIntervalLerp(_stateTimer, 0f, duration, from, to) : to;

    /// <summary>Returns the time at which a ramp reaches the current pressure.</summary>
    private float GetTimer(float from, float to, float duration) => Maths.InverseLerp(from, to, _pressureCoefficient) * duration;
}
