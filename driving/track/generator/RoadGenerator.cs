using System.Collections;
using System.Diagnostics;

namespace Zorvik.TrackNetwork.Generator;

/// <summary>Replaces the existing road with a random road of straights and turns. The same random numbers produce the same road.</summary>
public abstract partial class RoadGenerator<TTrack> : Engine.Component, IRoadGenerator
    where TTrack : class, IGeneratedTrack
{
    /// <summary>In metres.</summary>
    public const float BlockDefaultLength = 64f;

    /// <summary>The minimum difference between the minimum and maximum number of blocks.</summary>
    private const int BlockCountGap = 5;

    [Authored]
    internal int _minBlockCount = 40;

    [Authored]
    internal int _maxBlockCount = 50;

    [Authored]
    internal int _turnsPatternCount = 30;

    [Authored]
    internal float _difficulty;

    [Authored]
    internal float _collisionDistance = 150f;

    [Authored]
    internal bool _tryClose;

    [Authored]
    internal bool _autoClose = true;

    [Authored]
    internal float _closeMaxDistance = 16f;

    [Authored]
    internal Transform? _target;

    [Authored]
    internal bool _enablePath;

    [Authored]
    internal bool _enabletarget;

    [Authored]
    internal bool _displayProgression = true;

    [Authored]
    internal bool _straightStart = true;

    [Authored]
    internal bool _subBlocksAutoApply = true;

    [Authored]
    internal int _targetIterationCount = 5;

    [Authored]
    internal int _recursivityCount = 2;

    [Authored]
    internal int _iterationsMax = 2000;

    [Authored]
    internal int _pathFindingGridSize = 512;

    [Authored]
    internal int _closeIterationCount = 20;

    [Authored]
    internal List<CurvaturePattern> _turnsPatterns = [];

    [Authored]
    internal List<CurvaturePattern> _straightsPatterns = [];

    [Authored]
    internal ScaleRoadSide _scaleRoadSide = new();

    [Authored]
    internal CurveContainer _slopes = new();

    [Authored]
    internal Batching _batching = new();

    private TTrack? _track;
    private RoutineEx? _generateRoutine;

    /// <summary>The minimum number of blocks. Once the road has more, it ends as soon as it comes near its start.</summary>
    public int MinBlockCount
    {
        get => _minBlockCount;
        set
        {
            _minBlockCount = value;
            _maxBlockCount = Math.Max(_maxBlockCount, value + BlockCountGap);
        }
    }

    public int MaxBlockCount
    {
        get => _maxBlockCount;
        set
        {
            _maxBlockCount = value;
            _minBlockCount = Math.Min(_minBlockCount, value - BlockCountGap);
        }
    }

    /// <summary>The approximate number of turns. Determines the length of the straights between them.</summary>
    public int TurnsPatternCount
    {
        get => _turnsPatternCount;
        set => _turnsPatternCount = value;
    }

    /// <summary>
    /// The higher the value, the more often hard turns occur. With 0, easy turns are the most frequent. Negative values make hard turns even rarer.
    /// </summary>
    public float Difficulty
    {
        get => _difficulty;
        set => _difficulty = value;
    }

    /// <summary>The free width that each new block needs, in metres.</summary>
    public float CollisionDistance
    {
        get => _collisionDistance;
        set => _collisionDistance = value;
    }

    /// <summary>Whether the track has to end at its start.</summary>
    public bool TryClose
    {
        get => _tryClose;
        set => _tryClose = value;
    }

    /// <summary>The maximum distance in metres at which the two ends of the road can be joined.</summary>
    public float CloseMaxDistance
    {
        get => _closeMaxDistance;
        set => _closeMaxDistance = value;
    }

    /// <summary>Whether to join the ends of the finished road if <see cref="TryClose"/> is set.</summary>
    public bool AutoClose
    {
        get => _autoClose;
        set => _autoClose = value;
    }

    /// <summary>Another track that this one can follow.</summary>
    public abstract TTrack? Path { get; }
    public bool EnablePath
    {
        get => _enablePath;
        set => _enablePath = value;
    }

    /// <summary>
    /// The destination of the road if <see cref="Enabletarget"/> is set and <see cref="EnablePath"/> isn't. Otherwise, the generator moves this
    /// object to its own destinations to show them.
    /// </summary>
    public Transform? Target
    {
        get => _target;
        set => _target = value;
    }

    public bool Enabletarget
    {
        get => _enabletarget;
        set => _enabletarget = value;
    }

    /// <summary>Additional attempts for each turn towards a destination. The turn that ends nearest to the destination is used.</summary>
    public int TargetIterationCount
    {
        get => _targetIterationCount;
        set => _targetIterationCount = value;
    }

    /// <summary>Attempts to continue the road after a turn, in addition to the first.</summary>
    public int RecursivityCount
    {
        get => _recursivityCount;
        set => _recursivityCount = value;
    }

    /// <summary>The generator gives up after this number of steps. Each step tries to add a straight and a turn.</summary>
    public int IterationsMax
    {
        get => _iterationsMax;
        set => _iterationsMax = value;
    }

    /// <summary>Steps for joining the ends of the road, in addition to the first.</summary>
    public int CloseIterationCount
    {
        get => _closeIterationCount;
        set => _closeIterationCount = value;
    }

    /// <summary>Number of cells on each side of the path finding grid.</summary>
    public int PathFindingGridSize
    {
        get => _pathFindingGridSize;
        set => _pathFindingGridSize = value;
    }

    /// <summary>Whether each step is displayed.</summary>
    public bool DisplayProgression
    {
        get => _displayProgression;
        set => _displayProgression = value;
    }

    public bool StraightStart
    {
        get => _straightStart;
        set => _straightStart = value;
    }

    /// <summary>Whether the finished road gets its models.</summary>
    public bool SubBlocksAutoApply
    {
        get => _subBlocksAutoApply;
        set => _subBlocksAutoApply = value;
    }

    public List<CurvaturePattern> TurnsPatterns => _turnsPatterns;
    public List<CurvaturePattern> StraightsPatterns => _straightsPatterns;
    public ScaleRoadSide ScaleRoadSide => _scaleRoadSide;
    public CurveContainer Slopes => _slopes;
    public Batching Batching => _batching;
    public Advanced Advanced => new(this);
    public bool IsRunning => _generateRoutine is { IsDone: false };

    /// <summary>Whether both ends of the road are being joined.</summary>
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

    /// <summary>Stops the generation. The track keeps its current state.</summary>
    public void Stop()
    {
        if (_generateRoutine is { } running)
            RoutineManager.Stop(running);
        _generateRoutine = null;
        TrackTools.ClearProgressBar();
    }

    /// <summary>Returns the first track in the scene that isn't <see cref="Path"/>.</summary>
    public abstract TTrack? FindTrack();

    /// <summary>Closes the existing road, unless the generator is running.</summary>
    public void StartCloseTrack()
    {
        if (!IsRunning && !IsClosing && FindTrack() is { IsClosed: false } track)
            StartCloseTrack(track);
    }

    public abstract void StopCloseTrack();

    /// <summary>Sets the heights of the existing road from a curve in <see cref="Slopes"/>.</summary>
    public void ApplySlope() => Apply(ApplySlope);

    public void ApplyScaleRoadSide() => Apply(ApplyScaleRoadSide);

    /// <summary>Applies the models to the existing road.</summary>
    public void ApplySubBlocks() => Apply(track => RoutineManager.Start(ApplySubBlocksRoutine(track)));

    public void CreateDefaultPatterns()
    {
        _turnsPatterns.Clear();
        _straightsPatterns.Clear();
        _turnsPatterns.Add(CreatePattern(difficulty: 15f, least: 50f, most: 100f));
        _turnsPatterns.Add(CreatePattern(difficulty: 15f, least: 30f, most: 70f));
        _turnsPatterns.Add(CreatePattern(difficulty: 85f, least: 140f, most: 180f));
        _straightsPatterns.Add(CreatePattern(difficulty: 100f, least: 4f, most: 30f));

        static CurvaturePattern CreatePattern(float difficulty, float least, float most)
        {
            CurvaturePattern pattern = DataAsset.Create<CurvaturePattern>();
            pattern.Difficulty = difficulty;
            pattern.Turns.Add(
                new Turn
                {
                    MaxBlockCount = 2,
                    MinCurvature = least,
                    MaxCurvature = most,
                }
            );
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
            if (_straightStart && (!ApplyStraightPattern(0, 1, last) || last.Finished))
                continue;
            yield return TryApplyTurnsPatternRec(_straightStart ? 1 : 0, last);
        }

        TrackTools.ClearProgressBar();
        if (last.Success)
            yield return Finish(track);
        else
            Log.Info("Failed to generate track");
        Log.Info($"Generate track take {Stopwatch.GetElapsedTime(start).TotalMinutes} mins");
        Show(track);
    }

    protected abstract void StartCloseTrack(TTrack track);
    protected abstract IEnumerator CloseTrackRoutine(TTrack track);
    protected abstract void ApplySlope(TTrack track);
    protected abstract void ApplyScaleRoadSide(TTrack track);

    /// <summary>Selects the road's models and builds the track.</summary>
    protected abstract IEnumerator ApplySubBlocksRoutine(TTrack track);

    /// <summary>Returns the next target position for a road that follows another track.</summary>
    protected abstract Vector3 GetPathTarget(TTrack path, Vector3 position);

    /// <summary>Displays the current state of the road.</summary>
    protected virtual void Show(TTrack track) { }

    /// <summary>Called when the finished road has its models.</summary>
    protected virtual IEnumerator? Decorate(TTrack track) => null;

    private void Apply(Action<TTrack> step)
    {
        if (FindTrack() is { } track)
            step(track);
        else
            Log.Info("No current spline or track");
    }

    private IEnumerator Finish(TTrack track)
    {
        if (_tryClose && _autoClose)
            yield return CloseTrackRoutine(track);
        if (_scaleRoadSide.AutoApply)
            ApplyScaleRoadSide(track);
        if (_slopes is { AutoApply: true, Curves.Count: > 0 })
            ApplySlope(track);
        if (!_subBlocksAutoApply)
            yield break;
        yield return ApplySubBlocksRoutine(track);
        if (Decorate(track) is { } work)
            yield return work;
    }

    private IEnumerator Batch(TTrack track)
    {
        int turns = _turnsPatternCount;
        float difficulty = _difficulty;
        float distance = _collisionDistance;
        for (int i = 0; i < _batching.Count; i++)
        {
            _turnsPatternCount = SharedRandom.Range(_batching.MinTurnsPatternCount, _batching.MaxTurnsPatternCount + 1);
            _difficulty = SharedRandom.Range(_batching.MinDifficulty, _batching.MaxDifficulty);
            _collisionDistance = SharedRandom.Range(_batching.MinCollisionDistance, _batching.MaxCollisionDistance);
            yield return GenerateRoutine(track);
        }
        _turnsPatternCount = turns;
        _difficulty = difficulty;
        _collisionDistance = distance;
    }
}
