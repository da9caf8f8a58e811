namespace Zorvik.Vehicle;

/// <summary>The vehicle's own time, counted in fixed frames of 1/60 s. It stands still while the motion is locked.</summary>
public abstract partial class Dynamics
{
    private const float MinFrequency = 10f;

    private VehicleTimer _timer;

    // What the timer showed at the last simulation update.
    private long _simulationUpdateTimeInMilliseconds;

    /// <summary>Simulated seconds. Small steps add up exactly only in double precision, and laps are told to a thousandth.</summary>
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

    /// <summary>Simulated time in fixed frames. Setting it puts the vehicle, and its replay, on another time base.</summary>
    public float FrameCount
    {
        get => _frameCount;
        set
        {
            if (ReplayWriter is not null) ReplayWriter.FrameCount = value;
            else if (ReplayReader is not null) ReplayReader.FrameCount = value;
            _frameCount = value;
            _totalElapsedTime = (double)DynamicsManager.Instance.FixedDeltaTime * value;
        }
    }

    /// <summary>Simulated seconds. Between two steps the time goes on.</summary>
    public float Time => GetTime();

    /// <summary>Real seconds for which the vehicle's time was not locked.</summary>
    public float UnscaledTime => _timer.ElapsedMilliseconds * 0.001f;

    /// <summary>The race time that was known before the last restart. Only while a replay reader exists.</summary>
    public float PreviousTime => ReplayReader!.PreviousTime;

    public bool IsTimeLocked
    {
        get => !_timer.IsRunning;
        set
        {
            if (IsTimeLocked == value) return;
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

    /// <summary>Seconds since the vehicle counted that many frames.</summary>
    public float GetDeltaTime(float frameCount)
    {
        float sinceUpdate = GetTimeSinceSimulationUpdate();
        if (ReplayWriter is not null) return sinceUpdate + ReplayWriter.GetDeltaTime(frameCount);
        if (ReplayReader is not null) return sinceUpdate + ReplayReader.GetDeltaTime(frameCount);
        return sinceUpdate + (_frameCount - frameCount) * DynamicsManager.Instance.FixedDeltaTime;
    }

    /// <summary>Sets the steps per second: one for each physics step, whatever the time scale.</summary>
    public void UpdateFrequency() => Frequency = 1f / DynamicsManager.Instance.ScaledFixedDeltaTime;

    public void ResetTimer()
    {
        _timer.Reset();
        _simulationUpdateTimeInMilliseconds = 0;
    }

    /// <summary>Answers the milliseconds since it was called last.</summary>
    public long UpdateSimulationUpdateTimer()
    {
        long now = _timer.ElapsedMilliseconds, passed = now - _simulationUpdateTimeInMilliseconds;
        _simulationUpdateTimeInMilliseconds = now;
        return passed;
    }

    private void CountTime(float deltaTime)
    {
        if (IsTimeLocked) return;
        _totalElapsedTime += deltaTime;
        _frameCount = (float)(_totalElapsedTime / DynamicsManager.Instance.FixedDeltaTime);
    }

    /// <summary>Replays are exact to the frame.</summary>
    private float GetTimeSinceSimulationUpdate() => IsReadingReplay
        ? 0f
        : DynamicsManager.Instance.TimeScale * (_timer.ElapsedMilliseconds - _simulationUpdateTimeInMilliseconds) * 0.001f;
}
