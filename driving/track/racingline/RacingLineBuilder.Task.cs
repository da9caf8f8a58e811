namespace Zorvik.TrackNetwork;

/// <summary>Runs the computation on another thread. Its end is always reported, even after an exception.</summary>
public sealed partial class RacingLineBuilder
{
    private CancellationTokenSource? _taskCancellationTokenSource;
    private Task? _task;
    private bool _noRacingLineOptimization;
    private bool _computeOnlyShortestPath;
    private bool _isTaskStarted;
    private RacingLineOptimizer[]? _racingLineOptimizers;
    private RacingLine? _racingLine;

    /// <summary>Whether a task was started and not stopped since, even if it has already ended.</summary>
    public bool IsTaskStarted => _isTaskStarted;
    public bool IsTaskStopped => !_isTaskStarted;

    /// <summary>Whether the task is still running.</summary>
    public bool IsComputing => _task is { IsCompleted: false };

    /// <summary>Whether the last task has produced a line.</summary>
    public bool IsCompleted { get; private set; }
    public RacingLine? RacingLine => _racingLine;

    /// <summary>The optimizers, one for each way through the track, because the road may fork. Null while no task is running.</summary>
    public RacingLineOptimizer[]? RacingLineOptimizers => _racingLineOptimizers;
    public bool NoRacingLineOptimization => _noRacingLineOptimization;
    public bool ComputeOnlyShortestPath => _computeOnlyShortestPath;

    /// <summary>Starts the task. Returns false if there is nothing to compute or a task is running.</summary>
    /// <param name="noRacingLineOptimization">Whether the line stays in the centre of the road.</param>
    /// <param name="computeOnlyShortestPath">Whether to skip the pass that smooths the bends.</param>
    public bool TryStartTask(bool noRacingLineOptimization, bool computeOnlyShortestPath)
    {
        if (IsComputing || !TryCreateRacingLineOptimizers())
            return false;
        RacingLineOptimizer[] optimizers = _racingLineOptimizers!;
        _racingLine = null;
        IsCompleted = false;
        _isTaskStarted = true;
        _noRacingLineOptimization = noRacingLineOptimization;
        _computeOnlyShortestPath = computeOnlyShortestPath;
        EventHandler?.Invoke(this, new RacingLineBuilderEventArgs(RacingLineBuilderEventType.StartComputing));
        _taskCancellationTokenSource?.Dispose();
        _taskCancellationTokenSource = new CancellationTokenSource();
        CancellationToken token = _taskCancellationTokenSource.Token;
        _task = Task.Run(() => Compute(optimizers, token), CancellationToken.None);
        return true;
    }

    /// <summary>Stops the task and waits for its end. Returns false if none was started.</summary>
    public bool TryStopTask()
    {
        if (!_isTaskStarted)
            return false;
        _taskCancellationTokenSource?.Cancel();
        _task?.Wait();
        _taskCancellationTokenSource?.Dispose();
        _taskCancellationTokenSource = null;
        _task = null;
        _racingLineOptimizers = null;
        _isTaskStarted = false;
        return true;
    }

    private void Compute(RacingLineOptimizer[] optimizers, CancellationToken token)
    {
        try
        {
            if (_noRacingLineOptimization || TryOptimizeRacingLines(optimizers, token))
                _racingLine = MergeRacingLines(optimizers);
            IsCompleted = _racingLine is not null;
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(RacingLineBuilder), $"Cannot create a racing line: {error}");
        }
        _racingLineOptimizers = null;
        try
        {
            EventHandler?.Invoke(
                this,
                new RacingLineBuilderEventArgs(
                    IsCompleted ? RacingLineBuilderEventType.ComputationCompleted : RacingLineBuilderEventType.StopComputing
                )
            );
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(RacingLineBuilder), $"A listener failed: {error}");
        }
    }

    /// <summary>Optimizes all lines in parallel: first for the shortest path, then for smooth bends.</summary>
    private bool TryOptimizeRacingLines(RacingLineOptimizer[] optimizers, CancellationToken token) =>
        TryRunPass(optimizers, isComputingShortestPath: true, token)
        && (_computeOnlyShortestPath || TryRunPass(optimizers, isComputingShortestPath: false, token));

    private static bool TryRunPass(RacingLineOptimizer[] optimizers, bool isComputingShortestPath, CancellationToken token)
    {
        foreach (RacingLineOptimizer optimizer in optimizers)
            optimizer.StartSimulationTask(isComputingShortestPath, token);
        foreach (RacingLineOptimizer optimizer in optimizers)
            optimizer.Wait();
        foreach (RacingLineOptimizer optimizer in optimizers)
            optimizer.TryStopTask();
        return Array.TrueForAll(optimizers, static optimizer => optimizer.IsTaskCompleted);
    }
}
