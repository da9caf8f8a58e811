namespace Zorvik.Vehicle;

/// <summary>The clock of all vehicles: 60 steps in a real second, each as long as the time scale makes it.</summary>
public sealed partial class DynamicsManager
{
    private const float MinTimeScale = 0.01f;

    /// <summary>1/60 s as this very number: a step and the time that a physics step brings have to be equal.</summary>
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

    /// <summary>Seconds of a step at time scale 1. The scaled step follows with the next change of the time scale.</summary>
    public float FixedDeltaTime { get => _fixedDeltaTime; set => _fixedDeltaTime = MathF.Max(0f, value); }

    /// <summary>Simulated seconds of a step.</summary>
    public float ScaledFixedDeltaTime => _scaledFixedDeltaTime;

    public bool IsTimeScaleLocked { get; set; }

    /// <summary>Simulated seconds in a real one, for the whole game.</summary>
    public float TimeScale
    {
        get => _timeScale;
        set
        {
            if (IsTimeScaleLocked) return;
            float before = _timeScale;
            value = MathF.Max(MinTimeScale, value);
            if (value != before) FinishUpdates();
            _timeScale = value;
            _scaledFixedDeltaTime = _timeScale * _fixedDeltaTime;
            Clock.TimeScale = _timeScale;
            Clock.FixedStep = _scaledFixedDeltaTime;
            if (_timeScale != before) RaiseTimeScaleChangeEvent();
        }
    }

    public void RaiseTimeScaleChangeEvent() => _timeScaleChangeEventHandler.All?.Invoke();

    /// <summary>Puts all vehicles on the time line of the other players.</summary>
    public void SetFrameCount(float frameCount)
    {
        FinishUpdates();
        foreach (Dynamics dynamics in _dynamicsList) dynamics.FrameCount = frameCount;
    }

    /// <summary>Workers may still be at the last physics step. It belongs to the time before a change, for every vehicle.</summary>
    private void FinishUpdates()
    {
        // Who listens to a vehicle may remove one.
        for (int i = 0; i < _dynamicsList.Count; i++) _dynamicsList[i].HoldStill().Dispose();
    }

    private void StartClock() => TimeScale = 1f;
}
