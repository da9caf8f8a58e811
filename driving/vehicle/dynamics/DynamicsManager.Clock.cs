namespace Zorvik.Vehicle;

/// <summary>The clock of all vehicles. There are 60 steps per real second. The simulated length of a step depends on the time scale.</summary>
public sealed partial class DynamicsManager
{
    private const float MinTimeScale = 0.01f;

    /// <summary>1/60 s. Keep exactly this value, because a simulation step and a physics step must have the same length.</summary>
    private const float DefaultFixedDeltaTime = 0.016666668f;

    private float _fixedDeltaTime = DefaultFixedDeltaTime;
    private float _scaledFixedDeltaTime = DefaultFixedDeltaTime;
    private float _timeScale = 1f;
    private Listeners<Action> _timeScaleChangeEventHandler;

    public event Action TimeScaleChangeEventHandler
    {
        add => _timeScaleChangeEventHandler.Add(value);
        remove => _timeScaleChangeEventHandler.Remove(value);
    }

    /// <summary>Length of a step in seconds, at time scale 1. After a change, <see cref="TimeScale"/> must be set again.</summary>
    public float FixedDeltaTime
    {
        get => _fixedDeltaTime;
        set => _fixedDeltaTime = MathF.Max(0f, value);
    }

    /// <summary>Length of a step in simulated seconds.</summary>
    public float ScaledFixedDeltaTime => _scaledFixedDeltaTime;

    public bool IsTimeScaleLocked { get; set; }

    /// <summary>Simulated seconds per real second, for the whole game.</summary>
    public float TimeScale
    {
        get => _timeScale;
        set
        {
            if (IsTimeScaleLocked)
                return;
            float before = _timeScale;
            value = MathF.Max(MinTimeScale, value);
            if (value != before)
                FinishUpdates();
            _timeScale = value;
            _scaledFixedDeltaTime = _timeScale * _fixedDeltaTime;
            Clock.TimeScale = _timeScale;
            Clock.FixedStep = _scaledFixedDeltaTime;
            if (_timeScale != before)
                RaiseTimeScaleChangeEvent();
        }
    }

    public void RaiseTimeScaleChangeEvent() => _timeScaleChangeEventHandler.All?.Invoke();

    /// <summary>Sets the time of all vehicles, in fixed frames. Used to catch up with the other players.</summary>
    public void SetFrameCount(float frameCount)
    {
        FinishUpdates();
        foreach (Dynamics dynamics in _dynamicsList)
            dynamics.FrameCount = frameCount;
    }

    /// <summary>Finishes all vehicle updates that may still be queued or running on worker threads.</summary>
    private void FinishUpdates()
    {
        // Don't use foreach, because an update may raise events whose listeners remove a vehicle from the list.
        for (int i = 0; i < _dynamicsList.Count; i++)
            _dynamicsList[i].LockUpdates().Dispose();
    }

    private void StartClock() => TimeScale = 1f;
}
