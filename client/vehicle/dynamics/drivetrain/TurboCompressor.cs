/*
 * Models turbo pressure as a state machine that Update advances from the engine's IsActive flag.
 * The state says which ramp applies and _stateTimer how far along it the pressure is, so the two
 * must change together. A transition that starts a ramp from its beginning goes through
 * TrySetState, which zeroes the timer; one that enters a ramp midway uses SetState with a computed
 * timer, so that the pressure doesn't jump. Start must run first, because Update has no case for
 * Count.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// Numbered in the order of a full cycle: lift, peak, fall past 1, rest at low pressure, climb
/// back. The values are serialized as bytes, so renumbering them changes the data.
/// </summary>
public enum TurboCompressorState
{
    NormalPressure = 0,
    OverpressureIncreasing = 1,
    OverpressureDecreasing = 2,
    UnderPressureDecreasing = 3,
    LowPressure = 4,
    UnderPressureIncreasing = 5,

    /// <summary>Never started.</summary>
    Count = 6,
}

public enum DumpValveState
{
    Closed = 0,
    Opened = 1,
    Count = 2,
}

/// <summary>
/// The boost of an engine that has a turbo. When the driver lifts, the pressure peaks, blows off through the dump valve and sinks;
/// when he presses again, it takes a while to come back.
/// </summary>
public sealed class TurboCompressor(Engine engine)
{
    private TurboCompressorState _state = TurboCompressorState.Count;
    private float _stateTimer;
    private DumpValveState _dumpValveState = DumpValveState.Count;
    private float _pressureCoefficient = 1f;

    /// <summary>1 is the normal pressure.</summary>
    public float PressureCoefficient => _pressureCoefficient;
    public DumpValveState DumpValveState => _dumpValveState;
    public TurboCompressorState State => _state;

    internal float LowPressureCoefficient { get; set; }
    /// <summary>
    /// With the low coefficient left at 0, these defaults give a peak after 0.05 s, a fall through
    /// 1 about 0.083 s later and low pressure 0.5 s after the peak.
    /// </summary>
    internal float HighPressureCoefficient { get; set; } = 1.2f;

    // In seconds.
    internal float NormalToHighPressureTime { get; set; } = 0.05f;
    internal float HighToLowPressureTime { get; set; } = 0.5f;
    internal float LowToNormalPressureTime { get; set; } = 0.5f;

    public void Start()
    {
        TrySetState(TurboCompressorState.LowPressure);
        _dumpValveState = DumpValveState.Closed;
    }

    /// <summary>
    /// Returns false without touching the timer if the state is already set, so a repeated call
    /// can't restart a ramp.
    /// </summary>
    public bool TrySetState(TurboCompressorState state)
    {
        if (_state == state) return false;
        SetState(state, 0f);
        return true;
    }

    /// <summary>
    /// Sets the pressure even if the state was already normal. It leaves the dump valve alone;
    /// Update closes the valve before it comes here from overpressure.
    /// </summary>
    public void SetNormalPressureState()
    {
        TrySetState(TurboCompressorState.NormalPressure);
        _pressureCoefficient = 1f;
    }

    /// <summary>Once per simulation step.</summary>
    public void Update(float deltaTime)
    {
        // Runs on in the resting states too, which is harmless because only the ramps read it and
        // entering one sets it anew.
        _stateTimer += deltaTime;
        bool isActive = engine.IsActive;
        switch (_state)
        {
            case TurboCompressorState.NormalPressure:
                if (!isActive) TrySetState(TurboCompressorState.OverpressureIncreasing);
                break;
            case TurboCompressorState.OverpressureIncreasing:
                UpdatePeak(isActive);
                break;
            case TurboCompressorState.OverpressureDecreasing:
                Fall();
                // Pressing the pedal has no effect until the pressure is back at 1; only then does
                // the engine decide between normal pressure and a further fall.
                if (_pressureCoefficient > 1f) break;
                _dumpValveState = DumpValveState.Closed;
                if (isActive) SetNormalPressureState();
                // The same fall goes on.
                else SetState(TurboCompressorState.UnderPressureDecreasing, _stateTimer);
                break;
            case TurboCompressorState.UnderPressureDecreasing:
                if (isActive)
                {
                    // The climb has its own range and duration, so the fall's timer can't be
                    // reused. With a low coefficient of 0, a pressure of 0.6 gives 0.6 * 0.5 = 0.3
                    // s, leaving 0.2 s to climb.
                    SetState(TurboCompressorState.UnderPressureIncreasing, GetTimer(LowPressureCoefficient, 1f, LowToNormalPressureTime));
                    break;
                }
                Fall();
                // Exact comparison works because Ramp returns the end value itself once the time
                // is up.
                if (_pressureCoefficient == LowPressureCoefficient) TrySetState(TurboCompressorState.LowPressure);
                break;
            case TurboCompressorState.LowPressure:
                if (isActive) TrySetState(TurboCompressorState.UnderPressureIncreasing);
                break;
            case TurboCompressorState.UnderPressureIncreasing:
                if (!isActive)
                {
                    // Lifting again midway joins the fall at the present pressure: with the
                    // defaults, 0.6 is halfway from 1.2 to 0, so the timer becomes 0.25 s.
                    ContinueFall(TurboCompressorState.UnderPressureDecreasing);
                    break;
                }
                _pressureCoefficient = Ramp(LowToNormalPressureTime, LowPressureCoefficient, 1f);
                if (_pressureCoefficient >= 1f) SetNormalPressureState();
                break;
        }
    }

    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(LowPressureCoefficient);
        writer.Write(HighPressureCoefficient);
        writer.Write(NormalToHighPressureTime);
        writer.Write(HighToLowPressureTime);
        writer.Write(LowToNormalPressureTime);
    }

    /// <summary>
    /// Must read the same five values in the order in which SerializeDescription writes them. The
    /// outdated variant comes here as well, so a change of layout affects both.
    /// </summary>
    public void DeserializeDescription(SerializationReader reader)
    {
        LowPressureCoefficient = reader.ReadFinite();
        HighPressureCoefficient = reader.ReadFinite();
        NormalToHighPressureTime = reader.ReadFinite();
        HighToLowPressureTime = reader.ReadFinite();
        LowToNormalPressureTime = reader.ReadFinite();
    }

    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        Utils.Write(fileWriter, "LowPressureCoefficient", LowPressureCoefficient);
        Utils.Write(fileWriter, "HighPressureCoefficient", HighPressureCoefficient);
        Utils.Write(fileWriter, "NormalToHighPressureTime", NormalToHighPressureTime);
        Utils.Write(fileWriter, "HighToLowPressureTime", HighToLowPressureTime);
        Utils.Write(fileWriter, "LowToNormalPressureTime", LowToNormalPressureTime);
    }

    public void SerializeVariables(SerializationWriter writer)
    {
        writer.Write((byte)_state);
        writer.Write(_stateTimer);
        writer.Write((byte)_dumpValveState);
        writer.Write(_pressureCoefficient);
    }

    /// <summary>
    /// Assigns the fields directly instead of through TrySetState, which would zero the timer and
    /// lose the place on the ramp.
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
            // Pressed before the peak: the pressure sinks from where it is and the valve isn't
            // opened. At 1.1 the defaults put the timer at 0.1 / 1.2 * 0.5, about 0.042 s.
            ContinueFall(TurboCompressorState.OverpressureDecreasing);
            return;
        }
        _pressureCoefficient = Ramp(NormalToHighPressureTime, 1f, HighPressureCoefficient);
        if (_pressureCoefficient != HighPressureCoefficient) return;
        _dumpValveState = DumpValveState.Opened;
        TrySetState(TurboCompressorState.OverpressureDecreasing);
    }

    private void SetState(TurboCompressorState state, float timer)
    {
        _state = state;
        _stateTimer = timer;
    }

    /// <summary>
    /// One line from high to low pressure serves both falling states, which is why the timer is
    /// handed over when the pressure passes 1; starting at 0 would throw it back to the peak.
    /// </summary>
    private void Fall() => _pressureCoefficient = Ramp(HighToLowPressureTime, HighPressureCoefficient, LowPressureCoefficient);

    /// <summary>Falls on from the present pressure.</summary>
    private void ContinueFall(TurboCompressorState state) =>
        SetState(state, GetTimer(HighPressureCoefficient, LowPressureCoefficient, HighToLowPressureTime));

    /// <summary>Ends exactly on its end value, which the states wait for.</summary>
    private float Ramp(float duration, float from, float to) =>
        _stateTimer < duration ? Utils.ClampedIntervalLerp(_stateTimer, 0f, duration, from, to) : to;

    /// <summary>The moment at which a ramp has the present pressure.</summary>
    private float GetTimer(float from, float to, float duration) => Maths.InverseLerp(from, to, _pressureCoefficient) * duration;
}
