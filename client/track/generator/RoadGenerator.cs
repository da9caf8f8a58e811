using System.Collections;
using System.Diagnostics;

namespace Zorvik.TrackNetwork.Generator;

/// <summary>
/// Lays a road by chance when its scene starts, in place of the one that is there: straights and turns follow each other, never over earlier
/// road, and back to the start if that is wanted. The same random numbers bring the same road.
/// </summary>
public abstract partial class RoadGenerator<TTrack> : Engine.Component, IRoadGenerator where TTrack : class, ILaidTrack
{
    /// <summary>In metres.</summary>
    public const float BlockDefaultLength = 64f;

    /// <summary>The gap between the fewest blocks and the most.</summary>
    private const int BlockCountGap = 5;

    [Authored] internal int _minBlockCount = 40, _maxBlockCount = 50, _turnsPatternCount = 30;
    [Authored] internal float _difficulty, _collisionDistance = 150f;
    [Authored] internal bool _tryClose, _autoClose = true;
    [Authored] internal float _closeMaxDistance = 16f;
    [Authored(Optional = true)] internal Transform? _target;
    [Authored] internal bool _enablePath, _enabletarget, _displayProgression = true, _straightStart = true, _subBlocksAutoApply = true;
    [Authored] internal int _targetIterationCount = 5, _recursivityCount = 2, _iterationsMax = 2000, _pathFindingGridSize = 512, _closeIterationCount = 20;
    [Authored] internal List<CurvaturePattern> _turnsPatterns = [], _straightsPatterns = [];
    [Authored] internal ScaleRoadSide _scaleRoadSide = new();
    [Authored] internal CurveContainer _slopes = new();
    [Authored] internal Batching _batching = new();

    private TTrack? _track;
    private RoutineEx? _generateRoutine;

    /// <summary>A block behind this one that comes near the start ends the track.</summary>
    public int MinBlockCount
    {
        get => _minBlockCount;
        set => (_minBlockCount, _maxBlockCount) = (value, Math.Max(_maxBlockCount, value + BlockCountGap));
    }

    public int MaxBlockCount
    {
        get => _maxBlockCount;
        set => (_maxBlockCount, _minBlockCount) = (value, Math.Min(_minBlockCount, value - BlockCountGap));
    }

    /// <summary>How many turns are wanted; the rest of the blocks lies between them.</summary>
    public int TurnsPatternCount { get => _turnsPatternCount; set => _turnsPatternCount = value; }

    /// <summary>How difficult the road is. At 0 easy turns come most often.</summary>
    public float Difficulty { get => _difficulty; set => _difficulty = value; }

    /// <summary>How wide the strip is that must lie clear of earlier road, in metres.</summary>
    public float CollisionDistance { get => _collisionDistance; set => _collisionDistance = value; }

    /// <summary>The track has to end at its start.</summary>
    public bool TryClose { get => _tryClose; set => _tryClose = value; }

    /// <summary>How near to the start the road's end counts as there, in metres.</summary>
    public float CloseMaxDistance { get => _closeMaxDistance; set => _closeMaxDistance = value; }

    /// <summary>Both ends of the road are joined.</summary>
    public bool AutoClose { get => _autoClose; set => _autoClose = value; }

    /// <summary>Another track that this one may follow.</summary>
    public abstract TTrack? Path { get; }
    public bool EnablePath { get => _enablePath; set => _enablePath = value; }

    /// <summary>The place to which the road is to lead, or else a mark of where it leads right now.</summary>
    public Transform? Target { get => _target; set => _target = value; }
    public bool Enabletarget { get => _enabletarget; set => _enabletarget = value; }

    // How often something is tried, beside the first time.

    public int TargetIterationCount { get => _targetIterationCount; set => _targetIterationCount = value; }
    public int RecursivityCount { get => _recursivityCount; set => _recursivityCount = value; }
    public int IterationsMax { get => _iterationsMax; set => _iterationsMax = value; }
    public int CloseIterationCount { get => _closeIterationCount; set => _closeIterationCount = value; }
    public int PathFindingGridSize { get => _pathFindingGridSize; set => _pathFindingGridSize = value; }

    /// <summary>Each step of the work is shown.</summary>
    public bool DisplayProgression { get => _displayProgression; set => _displayProgression = value; }
    public bool StraightStart { get => _straightStart; set => _straightStart = value; }

    /// <summary>The finished road gets its models.</summary>
    public bool SubBlocksAutoApply { get => _subBlocksAutoApply; set => _subBlocksAutoApply = value; }
    public List<CurvaturePattern> TurnsPatterns => _turnsPatterns;
    public List<CurvaturePattern> StraightsPatterns => _straightsPatterns;
    public ScaleRoadSide ScaleRoadSide => _scaleRoadSide;
    public CurveContainer Slopes => _slopes;
    public Batching Batching => _batching;
    public Advanced Advanced => new(this);
    public bool IsRunning => _generateRoutine is { IsDone: false };

    /// <summary>Both ends of the road are being joined.</summary>
    public abstract bool IsClosing { get; }

    protected override void OnFirstFrame()
    {
        if (FindTrack() is not { } track)
        {
            Log.Info("No current track");
            return;
        }
        track.UndoRecord("Generate track");
        _generateRoutine = RoutineManager.Start(_batching.Enable ? Batch(track) : GenerateRoutine(track));
    }

    protected override void OnDestroy() => Stop();

    /// <summary>The track stays as far as it was laid.</summary>
    public void Stop()
    {
        if (_generateRoutine is { } running) RoutineManager.Stop(running);
        _generateRoutine = null;
        TrackTools.ClearProgressBar();
    }

    /// <summary>The scene's first track that isn't merely followed.</summary>
    public abstract TTrack? FindTrack();

    /// <summary>Makes a ring of the road that lies there, unless one is being laid.</summary>
    public void StartCloseTrack()
    {
        if (!IsRunning && !IsClosing && FindTrack() is { IsClosed: false } track) StartCloseTrack(track);
    }

    public abstract void StopCloseTrack();

    /// <summary>Lets the road that lies there rise and fall.</summary>
    public void ApplySlope() => Apply(ApplySlope);
    public void ApplyScaleRoadSide() => Apply(ApplyScaleRoadSide);

    /// <summary>Gives the road that lies there its models.</summary>
    public void ApplySubBlocks() => Apply(track => RoutineManager.Start(ApplySubBlocksRoutine(track)));

    public void CreateDefaultPatterns()
    {
        _turnsPatterns.Clear();
        _straightsPatterns.Clear();
        foreach ((float difficulty, float least, float most) in ((float, float, float)[])[(15f, 50f, 100f), (15f, 30f, 70f), (85f, 140f, 180f)])
            _turnsPatterns.Add(CreatePattern(difficulty, least, most));
        _straightsPatterns.Add(CreatePattern(100f, 4f, 30f));

        static CurvaturePattern CreatePattern(float difficulty, float least, float most)
        {
            CurvaturePattern pattern = DataAsset.Create<CurvaturePattern>();
            pattern.Difficulty = difficulty;
            pattern.Turns.Add(new Turn { MaxBlockCount = 2, MinCurvature = least, MaxCurvature = most });
            return pattern;
        }
    }

    public IEnumerator GenerateRoutine(TTrack track)
    {
        if (_turnsPatterns.Count == 0 || _straightsPatterns.Count == 0)
        {
            Log.Info($"Failed to generate track without {(_turnsPatterns.Count == 0 ? "turns" : "straights")} patterns");
            yield break;
        }
        long start = Stopwatch.GetTimestamp();
        _track = track;
        track.RemoveAllBlocks();
        yield return null;
        Prepare(track);

        var last = new PatternRecParameters();
        for (int i = 0; i < _iterationsMax && !last.Success && !last.Finished; i++)
        {
            last = new PatternRecParameters();
            if (_straightStart && (!ApplyStraightPattern(0, 1, last) || last.Finished)) continue;
            yield return TryApplyTurnsPatternRec(_straightStart ? 1 : 0, last);
        }

        TrackTools.ClearProgressBar();
        if (last.Success) yield return Finish(track);
        else Log.Info("Failed to generate track");
        Log.Info($"Generate track take {Stopwatch.GetElapsedTime(start).TotalMinutes} mins");
        Show(track);
    }

    protected abstract void StartCloseTrack(TTrack track);
    protected abstract IEnumerator CloseTrackRoutine(TTrack track);
    protected abstract void ApplySlope(TTrack track);
    protected abstract void ApplyScaleRoadSide(TTrack track);

    /// <summary>The road gets its models and is built.</summary>
    protected abstract IEnumerator ApplySubBlocksRoutine(TTrack track);

    /// <summary>Where a road that follows another one leads next.</summary>
    protected abstract Vector3 GetPathTarget(TTrack path, Vector3 position);

    /// <summary>Whoever looks on sees how the road lies now.</summary>
    protected virtual void Show(TTrack track)
    {
    }

    /// <summary>The finished road has its models.</summary>
    protected virtual IEnumerator? Decorate(TTrack track) => null;

    private void Apply(Action<TTrack> step)
    {
        if (FindTrack() is { } track) step(track);
        else Log.Info("No current spline or track");
    }

    private IEnumerator Finish(TTrack track)
    {
        if (_tryClose && _autoClose) yield return CloseTrackRoutine(track);
        if (_scaleRoadSide.AutoApply) ApplyScaleRoadSide(track);
        if (_slopes is { AutoApply: true, Curves.Count: > 0 }) ApplySlope(track);
        if (!_subBlocksAutoApply) yield break;
        yield return ApplySubBlocksRoutine(track);
        if (Decorate(track) is { } work) yield return work;
    }

    private IEnumerator Batch(TTrack track)
    {
        (int turns, float difficulty, float distance) = (_turnsPatternCount, _difficulty, _collisionDistance);
        for (int i = 0; i < _batching.Count; i++)
        {
            _turnsPatternCount = SharedRandom.Range(_batching.MinTurnsPatternCount, _batching.MaxTurnsPatternCount + 1);
            _difficulty = SharedRandom.Range(_batching.MinDifficulty, _batching.MaxDifficulty);
            _collisionDistance = SharedRandom.Range(_batching.MinCollisionDistance, _batching.MaxCollisionDistance);
            yield return GenerateRoutine(track);
        }
        (_turnsPatternCount, _difficulty, _collisionDistance) = (turns, difficulty, distance);
    }
}
