namespace Zorvik.TrackNetwork;

/// <summary>The work on another thread. It always tells its end, also when it fails.</summary>
public sealed partial class RacingLineBuilder
{
    private CancellationTokenSource? _taskCancellationTokenSource;
    private Task? _task;
    private bool _noRacingLineOptimization, _computeOnlyShortestPath, _isTaskStarted;
    private RacingLineOptimizer[]? _racingLineOptimizers;
    private RacingLine? _racingLine;

    /// <summary>Work was begun and not stopped since, also when it has ended by itself.</summary>
    public bool IsTaskStarted => _isTaskStarted;
    public bool IsTaskStopped => !_isTaskStarted;

    /// <summary>The worker is still busy.</summary>
    public bool IsComputing => _task is { IsCompleted: false };

    /// <summary>The last work ended with a line.</summary>
    public bool IsCompleted { get; private set; }
    public RacingLine? RacingLine => _racingLine;

    /// <summary>What smooths the lines, one for each candidate while the work is under way.</summary>
    public RacingLineOptimizer[]? RacingLineOptimizers => _racingLineOptimizers;
    public bool NoRacingLineOptimization => _noRacingLineOptimization;
    public bool ComputeOnlyShortestPath => _computeOnlyShortestPath;

    /// <summary>Begins the work. False when there is nothing to do, or something is being done.</summary>
    /// <param name="noRacingLineOptimization">The line stays in the middle of the road.</param>
    /// <param name="computeOnlyShortestPath">Leave out the pass that smooths the bends.</param>
    public bool TryStartTask(bool noRacingLineOptimization, bool computeOnlyShortestPath)
    {
        if (IsComputing || !TryCreateRacingLineOptimizers()) return false;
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

    /// <summary>Waits until the worker has heard it. False when nothing was started.</summary>
    public bool TryStopTask()
    {
        if (!_isTaskStarted) return false;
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
            if (_noRacingLineOptimization || TryOptimizeRacingLines(optimizers, token)) _racingLine = MergeRacingLines(optimizers);
            IsCompleted = _racingLine is not null;
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(RacingLineBuilder), $"A racing line can't be made: {error}");
        }
        _racingLineOptimizers = null;
        try
        {
            EventHandler?.Invoke(this, new RacingLineBuilderEventArgs(
                IsCompleted ? RacingLineBuilderEventType.ComputationCompleted : RacingLineBuilderEventType.StopComputing));
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(RacingLineBuilder), $"A listener failed: {error}");
        }
    }

    /// <summary>Works on all lines at once: they are first pulled tight, then smoothed.</summary>
    private bool TryOptimizeRacingLines(RacingLineOptimizer[] optimizers, CancellationToken token) =>
        TryRunPass(optimizers, isComputingShortestPath: true, token)
        && (_computeOnlyShortestPath || TryRunPass(optimizers, isComputingShortestPath: false, token));

    private static bool TryRunPass(RacingLineOptimizer[] optimizers, bool isComputingShortestPath, CancellationToken token)
    {
        foreach (RacingLineOptimizer optimizer in optimizers) optimizer.StartSimulationTask(isComputingShortestPath, token);
        foreach (RacingLineOptimizer optimizer in optimizers) optimizer.Wait();
        foreach (RacingLineOptimizer optimizer in optimizers) optimizer.TryStopTask();
        return Array.TrueForAll(optimizers, static optimizer => optimizer.IsTaskCompleted);
    }
}
