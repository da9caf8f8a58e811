namespace Zorvik.TrackNetwork;

/// <summary>Runs passes that shorten or smooth a racing line, on another thread. No other code may use the line during a pass.</summary>
public sealed class RacingLineOptimizer(RacingLine racingLine)
{
    private const float WeightTimeStep = 0.02f;

    // The values of Weight after the last steps.
    private readonly ValueRecorder _weightRecorder = new(timeInterval: 1f, WeightTimeStep);
    private CancellationTokenSource? _taskCancellationTokenSource;
    private Task? _task;
    private bool _isTaskCompleted;
    private bool _isTaskCancelled;
    private bool _isComputingShortestPath;
    private float _curvature;
    private float _weight;
    private int _operationCount;

    public RacingLine RacingLine { get; } = racingLine;
    public bool IsTaskStarted => _task is not null;
    public bool IsTaskStopped => _task is null;

    /// <summary>Whether the last pass was completed.</summary>
    public bool IsTaskCompleted => _isTaskCompleted;
    public bool IsTaskCancelled => _isTaskCancelled;
    public bool IsComputingShortestPath => _isComputingShortestPath;

    /// <summary>The number of steps in the last pass.</summary>
    public int OperationCount => _operationCount;

    /// <summary>The sum of the angles by which the line turns, in radians, as last calculated.</summary>
    public float Weight => _weight;
    public float Curvature => _curvature;

    /// <summary>
    /// How long <see cref="Weight"/> must stay almost constant before the shortest-path pass ends early, in seconds. Each step counts as 0.02 s.
    /// </summary>
    public float WeightVariationTimeInterval
    {
        get => _weightRecorder.TimeInterval;
        set => _weightRecorder.TimeInterval = value;
    }

    public void StartSimulationTask(bool isComputingShortestPath, CancellationToken cancellationToken = default)
    {
        ComputeWeights();
        _isComputingShortestPath = isComputingShortestPath;
        _operationCount = 0;
        _isTaskCompleted = false;
        _isTaskCancelled = false;
        _taskCancellationTokenSource = CancellationTokenSource.CreateLinkedTokenSource(cancellationToken);
        CancellationToken token = _taskCancellationTokenSource.Token;
        _task = Task.Run(() => TrySimulate(token), CancellationToken.None);
    }

    /// <summary>Waits until the pass has ended for any reason.</summary>
    public void Wait() => _task?.Wait();

    /// <summary>Stops the pass. Returns false if none was started.</summary>
    public bool TryStopTask()
    {
        if (_task is null)
            return false;
        StopTask();
        return true;
    }

    public void StopTask()
    {
        _taskCancellationTokenSource?.Cancel();
        _task?.Wait();
        _taskCancellationTokenSource?.Dispose();
        _taskCancellationTokenSource = null;
        _task = null;
    }

    public float ComputeWeights()
    {
        float sum = 0f;
        for (int i = 0; i < RacingLine.ItemCount; i++)
        {
            RacingLine.Item(i).TryComputeWeight(out float weight);
            sum += weight;
        }
        _weight = sum;
        return _weight;
    }

    public float ComputeCurvature()
    {
        float sum = 0f;
        for (int i = 0; i < RacingLine.ItemCount; i++)
        {
            RacingLine.Item(i).TryComputeCurvature(out float curvature);
            sum += curvature;
        }
        _curvature = sum;
        return _curvature;
    }

    private void TrySimulate(CancellationToken token)
    {
        try
        {
            Simulate(token);
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(RacingLineOptimizer), $"The relaxation failed: {error}");
        }
    }

    private void Simulate(CancellationToken token)
    {
        _weightRecorder.Clear();
        int maxOperationCount = RacingLineBuilder.GetMaxOperationCount(_isComputingShortestPath);
        float maxWeightVariation = RacingLineBuilder.GetMaxWeightVariation(_isComputingShortestPath);
        while (_operationCount < maxOperationCount)
        {
            if (_isComputingShortestPath && _weightRecorder.GetVariation() <= maxWeightVariation)
                break;
            RacingLine.TrySimulatePosition(_isComputingShortestPath, RacingLineBuilder.GlobalSimulationTimeStep);
            _operationCount++;
            _weightRecorder.AddValue(ComputeWeights());
            if (!token.IsCancellationRequested)
                continue;
            _isTaskCancelled = true;
            return;
        }
        _isTaskCompleted = true;
    }
}
