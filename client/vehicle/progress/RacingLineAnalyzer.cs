using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>The sender is the analyser.</summary>
public delegate void RacingLineEventHandler(object sender, EventType eventType);

/// <summary>
/// Follows a vehicle, or anything else that moves, along the racing line: where it is, how far it has come, whether it drives against the
/// line, beside the road or on another way. One thread at a time steps it; listeners hear on the main thread.
/// </summary>
public sealed partial class RacingLineAnalyzer : IRewinderUserData
{
    /// <summary>Stands for a whole number that isn't known yet. Distances have the lowest float.</summary>
    private const int Unset = int.MinValue;

    private readonly bool _noWrongWay;
    private readonly bool _stayOnMainItemSeries;
    private Dynamics? _dynamics;
    private bool _isOnReversedRacingLine;
    private bool _isOnMainWay;

    // The places where the vehicle is, and where it was placed last.
    private RacingLinePosition _position, _initialPosition;

    /// <summary>Blocks on which the wrong way is allowed, with the vehicle's frame from which on it is.</summary>
    private Dictionary<int, int> _noWrongWayBlocks = [];
    private RacingLine? _racingLine, _reversedRacingLine;
    private float _mainDistance, _distance, _arcTime = float.MinValue;
    private int _arcIndex = Unset, _blockIndex = Unset;
    private bool _isOnWrongWay, _isInWidthLimit;

    /// <summary>Follows something that is no vehicle: whoever owns the analyser places and updates it.</summary>
    /// <param name="noWrongWay">The direction doesn't matter.</param>
    /// <param name="stayOnMainItemSeries">Don't change to another way at junctions.</param>
    public RacingLineAnalyzer(RacingLine? racingLine, RacingLine? reversedRacingLine, bool noWrongWay, bool stayOnMainItemSeries,
        Checkpoint[]? checkpoints, int raceLapCount)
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

    /// <summary>Follows a vehicle by itself, also through its rewinds.</summary>
    public RacingLineAnalyzer(RacingLine? racingLine, Dynamics dynamics, RacingLine? reversedRacingLine, bool noWrongWay,
        bool stayOnMainItemSeries, Checkpoint[]? checkpoints, int raceLapCount)
        : this(racingLine, reversedRacingLine, noWrongWay, stayOnMainItemSeries, checkpoints, raceLapCount)
    {
        _dynamics = dynamics;
        dynamics.EventHandler += HandleDynamicsEvent;
        dynamics.ReplayEventHandler += HandleDynamicsReplayEvent;
        dynamics.TryAddRewinderUserData(this);
    }

    /// <summary>The racing line. It belongs to the track, or to the vehicle's own analyser: all vehicles follow the same lines.</summary>
    public RacingLine? RacingLine => _racingLine;
    public RacingLine? ReversedRacingLine => _reversedRacingLine;
    public Dynamics? Dynamics => _dynamics;

    public bool IsValid => _racingLine is { IsValid: true };

    /// <summary>Placed on the line, with a distance and a ranking in the race.</summary>
    public bool IsInitialized =>
        _initialPosition.NearestItem is not null && _initialDistance != float.MinValue && _initialRaceRanking != Unset;

    public bool HasNearestItem => _position.NearestItem is not null;

    /// <summary>The nearest item of the way that the car is on.</summary>
    public RacingLineItem? NearestItem => _position.NearestItem;
    public RacingLineItem? NearestMainItem => _position.NearestItem?.MainOrSelf;
    public Vector3 NearestPosition => _position.NearestPosition;
    public float NearestPositionLerpCoefficient => _position.NearestPositionLerpCoefficient;
    public Vector3 MainItemNearestPosition => _position.MainItemNearestPosition;

    /// <summary>Metres along the main way since the start line, all laps included.</summary>
    public float MainDistance => _mainDistance;

    /// <summary>Metres since the start line along the ways that were really taken.</summary>
    public float Distance => _distance;

    public float LateralCoefficient => _position.LateralCoefficient;
    public float LateralDeviationCoefficient => _position.LateralDeviationCoefficient;
    public int ArcIndex => _arcIndex;
    public float ArcTime => _arcTime;
    public int BlockIndex => _blockIndex;
    public bool IsOnWrongWay => _isOnWrongWay;
    public bool IsInWidthLimit => _isInWidthLimit;

    /// <summary>Metres from the nearest item's point, above zero to the right.</summary>
    public float LateralDeviation => _dynamics is null ? 0f : GetLateralDeviation(_dynamics.Position);

    public float CurvatureRadius => _position.NearestItem?.CurvatureRadius ?? float.MaxValue;

    private RacingLine? FollowedRacingLine => _isOnReversedRacingLine ? _reversedRacingLine : _racingLine;

    /// <summary>Places it where the vehicle is. The lap to begin with is set on its own.</summary>
    public bool TryInitialize(bool isOnWrongWay, bool widthLimit, bool restart, bool initializeRaceData,
        RacingLineAnalyzer? racingLineAnalyzer, int raceLapIndexBegin = -1) =>
        _dynamics is { } dynamics && TryInitialize(dynamics.Position, dynamics.GetAxis(Axis.Longitudinal), isOnWrongWay, widthLimit,
            restart, initializeRaceData, racingLineAnalyzer);

    /// <summary>Finds the place on the line of one who wasn't followed until now.</summary>
    /// <param name="restart">Go back to the distance and lap of the race's start.</param>
    /// <param name="initializeRaceData">Count the race's laps and checkpoints from here.</param>
    /// <param name="racingLineAnalyzer">One that is near: its state is taken over, and the search starts there.</param>
    /// <returns>False while there is no line.</returns>
    public bool TryInitialize(Vector3 position, Vector3 direction, bool isOnWrongWay, bool widthLimit, bool restart,
        bool initializeRaceData, RacingLineAnalyzer? racingLineAnalyzer)
    {
        if (_racingLine is not { IsInitialized: true }) return false;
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
                if (isInRace) CountLeap(in before);
            }
        }
        if (_position.NearestItem is null) return false;
        _isInWidthLimit = widthLimit;
        RaiseBlockCrossedEvent(_blockIndex, _blockIndex);
        return true;
    }

    /// <summary>Takes over where another analyser is and how far it has come.</summary>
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

    /// <summary>Lets go of the lines, which others still follow, and of the vehicle.</summary>
    public void Destroy()
    {
        _racingLine = _reversedRacingLine = null;
        _position = _initialPosition = default;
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

    /// <param name="isInRace">Its way is measured along the line that it follows: it stays there, also turned round or beside the road.</param>
    private void PlaceOnLine(Vector3 position, Vector3 direction, bool isOnWrongWay, bool widthLimit, bool isInRace)
    {
        var query = new RacingLineQuery(position, direction, RejectReversedItem: true, _stayOnMainItemSeries, widthLimit,
            ExploreAllItems: true);
        if (!isInRace) _isOnReversedRacingLine = false;
        if (!FollowedRacingLine!.TryGetInitialNearestData(in query, isOnWrongWay, out _position))
        {
            if (isInRace) query = query with { Direction = Vector3.Zero };
            else _isOnReversedRacingLine = _reversedRacingLine is { ItemCount: > 0 };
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
        if (!_noWrongWay) RaiseEvent(isOnWrongWay ? EventType.StartWrongWay : EventType.StopWrongWay);
        _isOnMainWay = _position.NearestItem.MainItem is null;
        RaiseEvent(_isOnMainWay ? EventType.RecoverMainWay : EventType.LeaveMainWay);
        if (restart) RestartRace();
        else if (initializeRaceData) TryInitializeRaceData();
    }

    private void UpdateArc()
    {
        _arcIndex = _position.NearestItem!.ArcIndex;
        _arcTime = _position.NearestItem.ArcTime;
    }
}
