using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <param name="sender">The analyser.</param>
public delegate void RacingLineEventHandler(object sender, EventType eventType);

/// <summary>
/// Tracks a vehicle or any other moving object on the racing line. Only one thread at a time may update the analyser. Events are raised on the main
/// thread.
/// </summary>
public sealed partial class RacingLineAnalyzer : IRewinderUserData
{
    /// <summary>Stands for an unknown value.</summary>
    private const int Unset = int.MinValue;

    private readonly bool _noWrongWay;
    private readonly bool _stayOnMainItemSeries;
    private Dynamics? _dynamics;
    private bool _isOnReversedRacingLine;
    private bool _isOnMainWay;

    // The current position and the one where the vehicle was placed.
    private RacingLinePosition _position;
    private RacingLinePosition _initialPosition;

    /// <summary>Blocks on which the wrong way is allowed, and since which frame.</summary>
    private Dictionary<int, int> _noWrongWayBlocks = [];
    private RacingLine? _racingLine;
    private RacingLine? _reversedRacingLine;
    private float _mainDistance;
    private float _distance;
    private float _arcTime = float.MinValue;
    private int _arcIndex = Unset;
    private int _blockIndex = Unset;
    private bool _isOnWrongWay;
    private bool _isInWidthLimit;

    /// <summary>Tracks an object that isn't a vehicle. The owner must initialise and update the analyser.</summary>
    /// <param name="noWrongWay">Whether the direction is ignored.</param>
    /// <param name="stayOnMainItemSeries">Whether to stay on the current path of the road at junctions, even if another path is closer.</param>
    public RacingLineAnalyzer(
        RacingLine? racingLine,
        RacingLine? reversedRacingLine,
        bool noWrongWay,
        bool stayOnMainItemSeries,
        Checkpoint[]? checkpoints,
        int raceLapCount
    )
    {
        _racingLine = racingLine;
        _reversedRacingLine = reversedRacingLine;
        _noWrongWay = noWrongWay;
        _stayOnMainItemSeries = stayOnMainItemSeries;
        _checkpoints = checkpoints;
        _raceLapCount = Math.Max(1, raceLapCount);
        _raiseEvents = RaiseEvents;
        _raiseBlockCrossedEvents = RaiseBlockCrossedEvents;
    }

    /// <summary>Tracks a vehicle automatically, including its rewinds.</summary>
    public RacingLineAnalyzer(
        RacingLine? racingLine,
        Dynamics dynamics,
        RacingLine? reversedRacingLine,
        bool noWrongWay,
        bool stayOnMainItemSeries,
        Checkpoint[]? checkpoints,
        int raceLapCount
    )
        : this(racingLine, reversedRacingLine, noWrongWay, stayOnMainItemSeries, checkpoints, raceLapCount)
    {
        _dynamics = dynamics;
        dynamics.EventHandler += HandleDynamicsEvent;
        dynamics.ReplayEventHandler += HandleDynamicsReplayEvent;
        dynamics.TryAddRewinderUserData(this);
    }

    /// <summary>The track's racing line, or the vehicle's own copy of it.</summary>
    public RacingLine? RacingLine => _racingLine;
    public RacingLine? ReversedRacingLine => _reversedRacingLine;
    public Dynamics? Dynamics => _dynamics;

    public bool IsValid => _racingLine is { IsValid: true };

    /// <summary>Whether the object was placed on the line, and has a distance and a ranking in the race.</summary>
    public bool IsInitialized =>
        _initialPosition.NearestItem is not null && _initialDistance != float.MinValue && _initialRaceRanking != Unset;

    public bool HasNearestItem => _position.NearestItem is not null;

    /// <summary>The last racing line item before the nearest position, on the path that the object follows.</summary>
    public RacingLineItem? NearestItem => _position.NearestItem;
    public RacingLineItem? NearestMainItem => _position.NearestItem?.MainOrSelf;
    public Vector3 NearestPosition => _position.NearestPosition;
    public float NearestPositionLerpCoefficient => _position.NearestPositionLerpCoefficient;
    public Vector3 MainItemNearestPosition => _position.MainItemNearestPosition;

    /// <summary>Distance along the main way since the start line in metres, including all laps.</summary>
    public float MainDistance => _mainDistance;

    /// <summary>Distance since the start line along the ways that were actually taken, in metres.</summary>
    public float Distance => _distance;

    public float LateralCoefficient => _position.LateralCoefficient;
    public float LateralDeviationCoefficient => _position.LateralDeviationCoefficient;
    public int ArcIndex => _arcIndex;
    public float ArcTime => _arcTime;
    public int BlockIndex => _blockIndex;
    public bool IsOnWrongWay => _isOnWrongWay;
    public bool IsInWidthLimit => _isInWidthLimit;

    /// <summary>Distance from the nearest item in metres. Positive to the right.</summary>
    public float LateralDeviation => _dynamics is null ? 0f : GetLateralDeviation(_dynamics.Position);

    public float CurvatureRadius => _position.NearestItem?.CurvatureRadius ?? float.MaxValue;

    private RacingLine? FollowedRacingLine => _isOnReversedRacingLine ? _reversedRacingLine : _racingLine;

    /// <summary>Initialises the analyser at the vehicle's position.</summary>
    /// <param name="raceLapIndexBegin">Not used. Set <see cref="RaceLapIndexBegin"/> instead.</param>
    public bool TryInitialize(
        bool isOnWrongWay,
        bool widthLimit,
        bool restart,
        bool initializeRaceData,
        RacingLineAnalyzer? racingLineAnalyzer,
        int raceLapIndexBegin = -1
    ) =>
        _dynamics is { } dynamics
        && TryInitialize(
            dynamics.Position,
            dynamics.GetAxis(Axis.Longitudinal),
            isOnWrongWay,
            widthLimit,
            restart,
            initializeRaceData,
            racingLineAnalyzer
        );

    /// <summary>Finds the initial position on the line.</summary>
    /// <param name="restart">Whether to reset the distance and lap to those at the start of the race.</param>
    /// <param name="initializeRaceData">Whether laps and checkpoints are counted from here.</param>
    /// <param name="racingLineAnalyzer">An analyser nearby. Its state is copied, and the search starts at its position.</param>
    /// <returns>False if the line isn't available yet, or if no position on it was found.</returns>
    public bool TryInitialize(
        Vector3 position,
        Vector3 direction,
        bool isOnWrongWay,
        bool widthLimit,
        bool restart,
        bool initializeRaceData,
        RacingLineAnalyzer? racingLineAnalyzer
    )
    {
        if (_racingLine is not { IsInitialized: true })
            return false;
        RacingLinePosition before = _position;
        _position.NearestItem = null;
        if (racingLineAnalyzer is not null)
        {
            Set(racingLineAnalyzer);
            TryUpdateNearestData(position, direction, _stayOnMainItemSeries, isForwardSearch: true, _raceLapLength, out _, out _);
        }
        else
        {
            bool isInRace = !restart && !initializeRaceData && !NoCheckpointData && before.NearestItem is not null;
            PlaceOnLine(position, direction, isOnWrongWay, widthLimit, isInRace);
            if (_position.NearestItem is not null)
            {
                InitializeStates(isOnWrongWay, restart, initializeRaceData);
                if (isInRace)
                    AddRelocationDistance(in before);
            }
        }
        if (_position.NearestItem is null)
            return false;
        _isInWidthLimit = widthLimit;
        RaiseBlockCrossedEvent(_blockIndex, _blockIndex);
        return true;
    }

    /// <summary>Copies the state of another analyser.</summary>
    public void Set(RacingLineAnalyzer analyzer)
    {
        _racingLine = analyzer._racingLine;
        _reversedRacingLine = analyzer._reversedRacingLine;
        _isOnReversedRacingLine = analyzer._isOnReversedRacingLine;
        _mainDistance = analyzer._mainDistance;
        _distance = analyzer._distance;
        _arcIndex = analyzer._arcIndex;
        _arcTime = analyzer._arcTime;
        _blockIndex = analyzer._blockIndex;
        _isOnWrongWay = analyzer._isOnWrongWay;
        _noWrongWayBlocks = new Dictionary<int, int>(analyzer._noWrongWayBlocks);
        _isOnMainWay = analyzer._isOnMainWay;
        _initialPosition = analyzer._initialPosition;
        _position = analyzer._position;
        _dynamics = analyzer._dynamics;
        SetRaceProgress(analyzer);
    }

    /// <summary>Releases the vehicle and the lines, which others may still use.</summary>
    public void Destroy()
    {
        _racingLine = null;
        _reversedRacingLine = null;
        _position = default;
        _initialPosition = default;
        _noWrongWayBlocks.Clear();
        _checkpoints = null;
        _checkpointData = [];
        if (_dynamics is { } dynamics)
        {
            dynamics.EventHandler -= HandleDynamicsEvent;
            dynamics.ReplayEventHandler -= HandleDynamicsReplayEvent;
            _dynamics = null;
        }
        DestroyEvents();
    }

    /// <param name="isInRace">
    /// Whether the object is put back on the line during a race. The object then stays on the line that it followed, reversed or not.
    /// </param>
    private void PlaceOnLine(Vector3 position, Vector3 direction, bool isOnWrongWay, bool widthLimit, bool isInRace)
    {
        var query = new RacingLineQuery(
            position,
            direction,
            RejectReversedItem: true,
            _stayOnMainItemSeries,
            widthLimit,
            ExploreAllItems: true
        );
        if (!isInRace)
            _isOnReversedRacingLine = false;
        if (!FollowedRacingLine!.TryGetInitialNearestData(in query, isOnWrongWay, out _position))
        {
            if (isInRace)
                query = query with { Direction = Vector3.Zero };
            else
                _isOnReversedRacingLine = _reversedRacingLine is { ItemCount: > 0 };
            FollowedRacingLine.TryGetInitialNearestData(in query, isOnWrongWay, out _position);
        }
        _initialPosition = _position;
    }

    private void InitializeStates(bool isOnWrongWay, bool restart, bool initializeRaceData)
    {
        UpdateArc();
        _blockIndex = _position.NearestItem!.BlockIndex;
        _isOnWrongWay = isOnWrongWay;
        _noWrongWayBlocks.Clear();
        if (!_noWrongWay)
            RaiseEvent(isOnWrongWay ? EventType.StartWrongWay : EventType.StopWrongWay);
        _isOnMainWay = _position.NearestItem.MainItem is null;
        RaiseEvent(_isOnMainWay ? EventType.RecoverMainWay : EventType.LeaveMainWay);
        if (restart)
            RestartRace();
        else if (initializeRaceData)
            TryInitializeRaceData();
    }

    private void UpdateArc()
    {
        _arcIndex = _position.NearestItem!.ArcIndex;
        _arcTime = _position.NearestItem.ArcTime;
    }
}
