namespace Zorvik.Vehicle;

/// <summary>
/// The vehicle's own time, in fixed frames of 1/60 s. It stands still while <see cref="IsTimeLocked"/> is true, for example before the start.
/// </summary>
public abstract partial class Dynamics
{
    private const float MinFrequency = 10f;

    private VehicleTimer _timer;

    // Time of the timer at the last simulation update.
    private long _simulationUpdateTimeInMilliseconds;

    /// <summary>Simulated seconds. Must be a double, because rounding errors would change lap times.</summary>
    private double _totalElapsedTime;
    private float _frameCount;
    private float _timeStep;
    private float _frequency;
    private int _timeStepInMilliseconds;

    /// <summary>Simulated seconds per step.</summary>
    public float TimeStep => _timeStep;
    public int TimeStepInMilliseconds => _timeStepInMilliseconds;

    /// <summary>Steps per simulated second.</summary>
    public float Frequency
    {
        get => _frequency;
        set
        {
            float frequency = MathF.Max(MinFrequency, value);
            _timeStep = 1f / frequency;
            _frequency = frequency;
            _timeStepInMilliseconds = Maths.RoundToInt(1000f / frequency);
            UpdateWeightImpulse();
            TryRaiseEvent(EventType.FrequencyUpdated, true);
        }
    }

    /// <summary>Simulated time in fixed frames. Setting it also sets the time of the vehicle's recording or replay.</summary>
    public float FrameCount
    {
        get => _frameCount;
        set
        {
            if (ReplayWriter is not null)
                ReplayWriter.FrameCount = value;
            else if (ReplayReader is not null)
                ReplayReader.FrameCount = value;
            _frameCount = value;
            _totalElapsedTime = (double)DynamicsManager.Instance.FixedDeltaTime * value;
        }
    }

    /// <summary>Simulated seconds. The time also advances between two steps.</summary>
    public float Time => GetTime();

    /// <summary>Real seconds during which the vehicle's time wasn't locked.</summary>
    public float UnscaledTime => _timer.ElapsedMilliseconds * 0.001f;

    /// <summary>The vehicle's race time in the previous playback of the replay, in seconds. Estimated if the vehicle hadn't finished.</summary>
    public float PreviousTime => ReplayReader!.PreviousTime;

    public bool IsTimeLocked
    {
        get => !_timer.IsRunning;
        set
        {
            if (IsTimeLocked == value)
                return;
            if (value)
            {
                _timer.Stop();
                return;
            }
            _timer.Start();
            UpdateSimulationUpdateTimer();
        }
    }

    public float GetTime() => _frameCount * DynamicsManager.Instance.FixedDeltaTime + GetTimeSinceSimulationUpdate();

    /// <summary>Returns the seconds since the vehicle was at this frame count.</summary>
    public float GetDeltaTime(float frameCount)
    {
        float sinceUpdate = GetTimeSinceSimulationUpdate();
        if (ReplayWriter is not null)
            return sinceUpdate + ReplayWriter.GetDeltaTime(frameCount);
        if (ReplayReader is not null)
            return sinceUpdate + ReplayReader.GetDeltaTime(frameCount);
        return sinceUpdate + (_frameCount - frameCount) * DynamicsManager.Instance.FixedDeltaTime;
    }

    /// <summary>Adapts <see cref="Frequency"/> to the time scale, because there are always 60 steps per real second.</summary>
    public void UpdateFrequency() => Frequency = 1f / DynamicsManager.Instance.ScaledFixedDeltaTime;

    public void ResetTimer()
    {
        _timer.Reset();
        _simulationUpdateTimeInMilliseconds = 0;
    }

    /// <summary>Records the time of a simulation update. Returns the milliseconds since the previous one.</summary>
    public long UpdateSimulationUpdateTimer()
    {
        long now = _timer.ElapsedMilliseconds;
        long passed = now - _simulationUpdateTimeInMilliseconds;
        _simulationUpdateTimeInMilliseconds = now;
        return passed;
    }

    private void AdvanceTime(float deltaTime)
    {
        if (IsTimeLocked)
            return;
        _totalElapsedTime += deltaTime;
        _frameCount = (float)(_totalElapsedTime / DynamicsManager.Instance.FixedDeltaTime);
    }

    /// <summary>Returns the simulated seconds since the last simulation update. Always 0 during a replay.</summary>
    private float GetTimeSinceSimulationUpdate() =>
        IsReadingReplay
            ? 0f
            : DynamicsManager.Instance.TimeScale * (_timer.ElapsedMilliseconds - _simulationUpdateTimeInMilliseconds) * 0.001f;
}
