namespace Zorvik.Vehicle;

/// <summary>
/// Measures a car that isn't racing, to show in the garage what it can do. The car drives as fast as one can calculate, at once or on a
/// worker, and gets back afterwards what it had. Its frames, or whoever calls <see cref="Update"/>, end a measurement that is over.
/// </summary>
public abstract class BaseDataExtractor(Dynamics dynamics, bool isMultiThreaded)
{
    private const int SettlingSteps = 50;

    /// <summary>Seconds over which a speed is watched.</summary>
    private const float VelocityInterval = 1f;

    protected readonly ValueRecorder _velocityRecorder = new(VelocityInterval, Clock.FixedStep);
    private bool _isStarted, _savedHasDataExtracted;
    private volatile bool _isCompleted;
    private MeasuredCarSettings? _savedSettings;
    private CancellationTokenSource? _taskCancellationTokenSource;
    private Task? _task;
    private bool _isSuccess;
    private Dynamics _dynamics = dynamics;

    /// <summary>Nobody else uses it while it is measured.</summary>
    public Dynamics Dynamics => _dynamics;

    /// <summary>Setting it starts or stops the measurement.</summary>
    public bool IsStarted
    {
        get => _isStarted;
        set
        {
            if (_isStarted == value) return;
            if (value) Start(isDynamicsResetted: true);
            else Stop();
        }
    }

    public bool IsStopped { get => !IsStarted; set => IsStarted = !value; }

    /// <summary>The measurement is over, whether it succeeded or not.</summary>
    public bool IsCompleted => _isCompleted;
    public bool IsSuccess => _isSuccess;

    /// <summary>Simulated seconds.</summary>
    public float ElapsedTime { get; set; }

    /// <summary>A car whose speed varies less, as a share of it, gets no faster.</summary>
    public float MinVelocityVariationToMeasure { get; set; } = 1e-4f;

    /// <summary>How long a measurement may take, in simulated seconds.</summary>
    public float MaxMeasureTime { get; set; } = 1000f;

    protected abstract TelemetryData Record { get; }
    protected bool IsOverdue => ElapsedTime >= MaxMeasureTime;

    /// <param name="isDynamicsResetted">Takes the car out of its surroundings; otherwise the caller has done it.</param>
    public virtual void Start(bool isDynamicsResetted)
    {
        _dynamics.EventHandler += HandleDynamicsEvent;
        _savedHasDataExtracted = _dynamics.HasDataExtracted;
        _dynamics.HasDataExtracted = true;
        _dynamics.TryStart();
        (_isStarted, _isCompleted, _isSuccess) = (true, false, false);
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

    /// <summary>Called once a frame, on the main thread.</summary>
    public virtual void Update()
    {
        if (_isStarted && _isCompleted) Stop();
    }

    /// <summary>A measurement that still runs ends without success.</summary>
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
        if (_isStarted) Stop();
        _dynamics = null!;
        Record.Destroy();
        _velocityRecorder.Destroy();
    }

    /// <summary>Simulates one step of the car. False when nobody waits for the result any more.</summary>
    protected virtual bool TrySimulate()
    {
        if (_dynamics.IsDestroyed || _taskCancellationTokenSource is { IsCancellationRequested: true }) return false;
        _dynamics.UpdateMotionLockedState();
        _dynamics.SimulateStep();
        ElapsedTime += _dynamics.TimeStep;
        return true;
    }

    /// <summary>Drives the car and fills the record.</summary>
    protected abstract bool TryExtractData();

    /// <summary>Settles the car and, when it is simulated in full, revs its engine up to the red line as for a race's start.</summary>
    protected bool TryPrepareLaunch()
    {
        for (int i = 0; i < SettlingSteps; i++)
            if (!TrySimulate()) return false;
        _dynamics.ClearVelocity();
        if (_dynamics.IsSimulationModeNormal)
        {
            _dynamics.IsMotionLockedNextUpdate = true;
            while (!_dynamics.GearBox.IsAtNeutralState || !_dynamics.Engine.IsAtRedLine)
                if (IsOverdue || !TryDrive(enginePedalPosition: 1f, brakePedalPosition: 1f)) return false;
            _dynamics.FreeMotion();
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

    /// <summary>Notes what the car does now.</summary>
    protected void AddSample(ref float distance)
    {
        float velocity = _dynamics.LongitudinalVelocity;
        distance += _dynamics.TimeStep * velocity;
        _velocityRecorder.AddValue(velocity);
        Record.Add(ElapsedTime, _dynamics.Engine.GetPowerInHp(), velocity * Constants.MpsToKmph, _velocityRecorder.GetVariation(), distance);
    }

    /// <summary>The car is stepped here and nowhere else.</summary>
    private void ExtractOnWorker()
    {
        bool isMultiThreadingDisabled = _dynamics.IsMultiThreadingDisabled;
        _dynamics.IsMultiThreadingDisabled = true;
        try
        {
            _isSuccess = TryExtractData();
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
        if (eventType == EventType.Update) Update();
    }
}
