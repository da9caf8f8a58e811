using System.Collections;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;
using Component = Engine.Component;

/// <summary>
/// Provides a track's racing lines, one for each direction. Wait for <see cref="InitializeOrComputeRacingLineRoutine"/> before using them.
/// </summary>
[StaticConstructor]
public sealed partial class RacingLineComponent : Component
{
    /// <summary>Maximum number of blocks on a track. No racing lines are computed for tracks with more blocks.</summary>
    public const int MaxBlockCount = 200;

    private const float MinItemsPerMeter = 0.01f;

    [Authored]
    internal RacingLine? _racingLine;

    [Authored]
    internal RacingLine? _reversedRacingLine;

    [Authored]
    internal bool _isLooping;

    [Authored]
    internal float _racingLineItemsPerMeter = 0.2f;

    [Authored]
    internal float _racingLineItemsPerMeterInRoundabout = 0.2f;

    [Authored]
    internal float _racingLineItemsPerMeterInIndeformableBlock = 0.2f;

    /// <summary>Whether each physics update smooths the bends of the forward line a little further.</summary>
    [Authored]
    internal bool _isRacingLineSimulated;

    private readonly RacingLineBuilder _racingLineBuilder = new();
    private readonly RacingLineBuilder _reversedRacingLineBuilder = new();
    private bool _isRacingLineInitialized;
    private bool _isComputingRacingLine;

    static RacingLineComponent()
    {
        TrackDeformer.StaticPreDeformEvent += static (track, _) => Prepare(track.SceneObject);
        Zorvik.OlderTrack.Track.StaticPreDeformEvent += static (track, _) => Prepare(track.SceneObject);
    }

    public RacingLine? RacingLine => _racingLine;
    public RacingLine? ReversedRacingLine => _reversedRacingLine;
    public bool IsRacingLineInitialized => _isRacingLineInitialized && _racingLine is not null;
    public RacingLineBuilder RacingLineBuilder => _racingLineBuilder;
    public RacingLineBuilder ReversedRacingLineBuilder => _reversedRacingLineBuilder;

    /// <summary>Whether the lines are rings.</summary>
    public bool IsLooping
    {
        get => _isLooping;
        set => _isLooping = value;
    }

    /// <summary>A button in the editor. Setting it to true moves the forward line to the centre of the road.</summary>
    public bool Clear
    {
        get => false;
        set
        {
            if (value)
                _racingLine?.ClearPhysicalParameters();
        }
    }

    /// <summary>The number of items per metre on ordinary blocks. Roundabouts and rigid blocks have their own values.</summary>
    public float RacingLineItemsPerMeter
    {
        get => _racingLineItemsPerMeter;
        set => _racingLineItemsPerMeter = MathF.Max(MinItemsPerMeter, value);
    }

    public float RacingLineItemsPerMeterInRoundabout
    {
        get => _racingLineItemsPerMeterInRoundabout;
        set => _racingLineItemsPerMeterInRoundabout = MathF.Max(MinItemsPerMeter, value);
    }

    public float RacingLineItemsPerMeterInIndeformableBlock
    {
        get => _racingLineItemsPerMeterInIndeformableBlock;
        set => _racingLineItemsPerMeterInIndeformableBlock = MathF.Max(MinItemsPerMeter, value);
    }

    public void InitializeOrComputeRacingLine() => RoutineManager.Start(InitializeOrComputeRacingLineRoutine());

    /// <summary>
    /// Initializes the stored lines, or computes new ones if the forward line is missing. Several callers may run this routine at once.
    /// </summary>
    public IEnumerator InitializeOrComputeRacingLineRoutine()
    {
        if (_isComputingRacingLine)
        {
            while (_isComputingRacingLine)
                yield return null;
            yield break;
        }
        if (_isRacingLineInitialized)
            yield break;
        if (_racingLine is { HasSerializedItems: true })
        {
            _racingLine.Initialize(_isLooping);
            if (_reversedRacingLine is { HasSerializedItems: true })
                _reversedRacingLine.Initialize(_isLooping);
            _isRacingLineInitialized = true;
            yield break;
        }
        yield return ComputeRacingLineRoutine(noRacingLineOptimization: true, onlyComputeShortestPath: false);
    }

    /// <summary>Computes both lines from the track's blocks, one after the other, on another thread.</summary>
    public IEnumerator ComputeRacingLineRoutine(bool noRacingLineOptimization, bool onlyComputeShortestPath)
    {
        _racingLine = null;
        _reversedRacingLine = null;
        _isRacingLineInitialized = false;
        _isComputingRacingLine = true;
        try
        {
            if (!TryInitializeRacingLineBuilders())
                yield break;
            _isLooping = OlderTrack?.IsLooping ?? Track!.IsLooping;
            if (!_racingLineBuilder.TryStartTask(noRacingLineOptimization, onlyComputeShortestPath))
                yield break;
            while (_racingLineBuilder.IsComputing)
                yield return null;
            _racingLine = CollectRacingLine(_racingLineBuilder);
            if (_racingLine is null)
                yield break;

            if (_reversedRacingLineBuilder.TryStartTask(noRacingLineOptimization, onlyComputeShortestPath))
            {
                while (_reversedRacingLineBuilder.IsComputing)
                    yield return null;
                _reversedRacingLine = CollectRacingLine(_reversedRacingLineBuilder);
            }
            _isRacingLineInitialized = true;
        }
        finally
        {
            _isComputingRacingLine = false;
        }
    }

    /// <summary>Creates an analyser that follows an object along the lines for one lap, without checkpoints.</summary>
    public RacingLineAnalyzer CreateRacingLineAnalyzer(Vector3 initialPosition, Vector3 initialDirection)
    {
        var analyzer = new RacingLineAnalyzer(
            _racingLine,
            _reversedRacingLine,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            checkpoints: null,
            raceLapCount: 1
        );
        analyzer.TryInitialize(
            initialPosition,
            initialDirection,
            isOnWrongWay: false,
            widthLimit: true,
            restart: false,
            initializeRaceData: true,
            racingLineAnalyzer: null
        );
        return analyzer;
    }

    /// <summary>Gets the line's item at a position.</summary>
    public bool TryGetItem(
        float extrapolationTime,
        Vector3 initialPosition,
        Vector3 initialDirection,
        out float racingLineDistance,
        out RacingLineItem? item,
        out float lerpCoefficient
    )
    {
        racingLineDistance = 0f;
        RacingLineAnalyzer analyzer = CreateRacingLineAnalyzer(initialPosition, initialDirection);
        lerpCoefficient = analyzer.NearestPositionLerpCoefficient;
        return analyzer.TryGetData(
            extrapolationTime,
            ref racingLineDistance,
            RacingLineItem.NotGiven,
            0f,
            out _,
            out item,
            ref lerpCoefficient,
            out _
        );
    }

    /// <summary>Gets items at equal distances along the line, for at most one lap. An item may occur several times.</summary>
    public bool TryGetItems(
        Vector3 initialPosition,
        Vector3 initialDirection,
        float deltaRacingLineDistance,
        out List<RacingLineItem>? items
    )
    {
        items = null;
        RacingLineAnalyzer analyzer = CreateRacingLineAnalyzer(initialPosition, initialDirection);
        float lerpCoefficient = analyzer.NearestPositionLerpCoefficient;
        float distance = 0f;
        bool isFound = analyzer.TryGetData(
            0f,
            ref distance,
            RacingLineItem.NotGiven,
            0f,
            out Vector3 position,
            out RacingLineItem? item,
            ref lerpCoefficient,
            out RacingLineItem? nextBrakingPointItem
        );
        if (!isFound)
            return false;
        items = [item!];
        float lapLength = _racingLine!.Length;
        float step = MathF.Abs(deltaRacingLineDistance);
        for (distance += step; distance < lapLength; distance += step)
        {
            Vector3 next = item!.GetPosition(
                position,
                deltaRacingLineDistance,
                RacingLineItem.NotGiven,
                0f,
                ref item,
                ref lerpCoefficient,
                ref nextBrakingPointItem
            );
            if (next.Equals(position))
                break;
            position = next;
            items.Add(item!);
        }
        return true;
    }

    protected override void OnPhysicsStep()
    {
        if (_isRacingLineSimulated && IsRacingLineInitialized)
            _racingLine!.TrySimulatePosition(isComputingShortestPath: false, Clock.FixedStep);
    }

    protected override void OnDestroy()
    {
        _racingLineBuilder.TryStopTask();
        _reversedRacingLineBuilder.TryStopTask();
        _racingLine?.Destroy();
        _reversedRacingLine?.Destroy();
        _racingLine = null;
        _reversedRacingLine = null;
        _isRacingLineInitialized = false;
    }

    private static void Prepare(SceneObject? track)
    {
        RacingLineComponent? component = track?.GetComponent<RacingLineComponent>();
        if (component != null)
            component.InitializeOrComputeRacingLine();
    }

    private RacingLine? CollectRacingLine(RacingLineBuilder builder)
    {
        RacingLine? line = builder.RacingLine;
        builder.TryStopTask();
        // The component may have been destroyed in the meantime, which also stops the builder.
        if (this == null)
            return null;
        line?.Initialize(_isLooping);
        return line;
    }
}
