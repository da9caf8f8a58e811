namespace Zorvik.Vehicle;

/// <summary>Measures the performance of a car for the garage. The simulation runs faster than real time.</summary>
public abstract class BaseDataExtractor(Dynamics dynamics, bool isMultiThreaded)
{
    private const int SettlingSteps = 50;

    /// <summary>Seconds over which the variation of the speed is measured.</summary>
    private const float VelocityInterval = 1f;

    protected readonly ValueRecorder _velocityRecorder = new(VelocityInterval, Clock.FixedStep);
    private bool _isStarted;
    private bool _savedHasDataExtracted;
    private volatile bool _isCompleted;
    private MeasuredCarSettings? _savedSettings;
    private CancellationTokenSource? _taskCancellationTokenSource;
    private Task? _task;
    private bool _isSuccess;
    private Dynamics _dynamics = dynamics;

    /// <summary>The measured car. Nothing else may use it during the measurement.</summary>
    public Dynamics Dynamics => _dynamics;

    /// <summary>Whether the measurement is running. Setting it starts or stops the measurement.</summary>
    public bool IsStarted
    {
        get => _isStarted;
        set
        {
            if (_isStarted == value)
                return;
            if (value)
                Start(isDynamicsResetted: true);
            else
                Stop();
        }
    }

    public bool IsStopped
    {
        get => !IsStarted;
        set => IsStarted = !value;
    }

    /// <summary>Whether the measurement is over, successful or not.</summary>
    public bool IsCompleted => _isCompleted;
    public bool IsSuccess => _isSuccess;

    /// <summary>Simulated seconds.</summary>
    public float ElapsedTime { get; set; }

    /// <summary>Relative variation of the speed below which the car has reached its maximum speed.</summary>
    public float MinVelocityVariationToMeasure { get; set; } = 1e-4f;

    /// <summary>Maximum duration of a measurement, in simulated seconds.</summary>
    public float MaxMeasureTime { get; set; } = 1000f;

    protected abstract TelemetryData Record { get; }
    protected bool IsOverdue => ElapsedTime >= MaxMeasureTime;

    /// <param name="isDynamicsResetted">Whether to isolate the car from its surroundings. Otherwise, the caller must have done it.</param>
    public virtual void Start(bool isDynamicsResetted)
    {
        _dynamics.EventHandler += HandleDynamicsEvent;
        _savedHasDataExtracted = _dynamics.HasDataExtracted;
        _dynamics.HasDataExtracted = true;
        _dynamics.TryStart();
        _isStarted = true;
        _isCompleted = false;
        _isSuccess = false;
        _savedSettings = isDynamicsResetted ? MeasuredCarSettings.IsolateCar(_dynamics) : null;
        ElapsedTime = 0f;
        if (isMultiThreaded)
        {
            _taskCancellationTokenSource = new CancellationTokenSource();
            _task = Task.Run(ExtractOnWorker);
            return;
        }
        try
        {
            _isSuccess = TryExtractData();
        }
        finally
        {
            _isCompleted = true;
            Stop();
        }
    }

    /// <summary>Restores the car if the measurement has finished. Called once per frame on the main thread.</summary>
    public virtual void Update()
    {
        if (_isStarted && _isCompleted)
            Stop();
    }

    /// <summary>Ends the measurement and restores the car. A measurement that is still running is cancelled.</summary>
    public virtual void Stop()
    {
        if (_task is not null)
        {
            _taskCancellationTokenSource!.Cancel();
            _task.Wait();
            _taskCancellationTokenSource.Dispose();
            _task.Dispose();
            _task = null;
        }
        if (!_dynamics.IsDestroyed)
        {
            _savedSettings?.Restore();
            _dynamics.HasDataExtracted = _savedHasDataExtracted;
            _dynamics.EventHandler -= HandleDynamicsEvent;
        }
        _savedSettings = null;
        _isStarted = false;
    }

    public virtual void Destroy()
    {
        if (_isStarted)
            Stop();
        _dynamics = null!;
        Record.Destroy();
        _velocityRecorder.Destroy();
    }

    /// <summary>Simulates one step of the car. Returns false if the measurement was cancelled.</summary>
    protected virtual bool TrySimulate()
    {
        if (_dynamics.IsDestroyed || _taskCancellationTokenSource is { IsCancellationRequested: true })
            return false;
        _dynamics.UpdateMotionLockedState();
        _dynamics.SimulateStep();
        ElapsedTime += _dynamics.TimeStep;
        return true;
    }

    /// <summary>Drives the car and records the data.</summary>
    protected abstract bool TryExtractData();

    /// <summary>Lets the car settle, then revs the engine up to the red line.</summary>
    protected bool TryPrepareLaunch()
    {
        for (int i = 0; i < SettlingSteps; i++)
            if (!TrySimulate())
                return false;
        _dynamics.ClearVelocity();
        if (_dynamics.IsSimulationModeNormal)
        {
            _dynamics.IsMotionLockedNextUpdate = true;
            while (!_dynamics.GearBox.IsAtNeutralState || !_dynamics.Engine.IsAtRedLine)
                if (IsOverdue || !TryDrive(enginePedalPosition: 1f, brakePedalPosition: 1f))
                    return false;
            _dynamics.UnlockMotion();
        }
        ElapsedTime = 0f;
        Record.Clear();
        _velocityRecorder.Clear();
        return true;
    }

    protected bool TryDrive(float enginePedalPosition, float brakePedalPosition)
    {
        _dynamics.Engine.PedalPosition = enginePedalPosition;
        _dynamics.BrakingControl.PedalPosition = brakePedalPosition;
        _dynamics.BrakingControl.HandBrakePositionCommand = 0f;
        _dynamics.SetSteeringControlPosition(0f);
        return TrySimulate();
    }

    /// <summary>Records the current state of the car.</summary>
    protected void AddSample(ref float distance)
    {
        float velocity = _dynamics.LongitudinalVelocity;
        distance += _dynamics.TimeStep * velocity;
        _velocityRecorder.AddValue(velocity);
        Record.Add(
            ElapsedTime,
            _dynamics.Engine.GetPowerInHp(),
            velocity * Constants.MpsToKmph,
            _velocityRecorder.GetVariation(),
            distance
        );
    }

    /// <summary>Runs the measurement on a worker thread. Nothing else simulates the car meanwhile.</summary>
    private void ExtractOnWorker()
    {
        bool isMultiThreadingDisabled = _dynamics.IsMultiThreadingDisabled;
        _dynamics.IsMultiThreadingDisabled = true;
        try
        {
            _isSuccess = TryExtractData();
        }
        catch (Exception) when (_dynamics.IsDestroyed)
        {
            // The game has ended during the measurement.
        }
        catch (Exception error)
        {
            Logger.LogError(GetType().Name, $"The measurement failed: {error}");
        }
        finally
        {
            _dynamics.IsMultiThreadingDisabled = isMultiThreadingDisabled;
            _isCompleted = true;
        }
    }

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.Update)
            Update();
    }
}
