using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>
/// Laps and checkpoints of the race. Checkpoint indices continue across laps: on a circuit with three checkpoints, 3 is the start line of the second
/// lap. Indices before the start are negative.
/// </summary>
public sealed partial class RacingLineAnalyzer
{
    /// <summary>Position of a checkpoint: distance from the first one in metres, and the nearest item.</summary>
    private readonly record struct CheckpointData(float Distance, RacingLineItem Item);

    private Checkpoint[]? _checkpoints;
    private bool _isRaceLooping;
    private int _raceLapCount;

    /// <summary>Index of the checkpoint at which the first lap ends.</summary>
    private int _raceLapLastCheckpointIndex = Unset;
    private CheckpointData[] _checkpointData = [];
    private float _initialDistance = float.MinValue;
    private float _lastCheckpointDistance;
    private int _initialRaceRanking = Unset;
    private int _raceLapIndexBegin = -1;
    private int _initialPreviousCheckpointIndex = Unset;
    private int _initialNextCheckpointIndex = Unset;
    private float _raceLapLength = RacingLine.MaxLength;
    private float _raceMaxMainDistance = float.MaxValue;
    private int _raceLapIndex = Unset;

    /// <summary>Length of a lap in metres, or <see cref="RacingLine.MaxLength"/> if there is no race.</summary>
    public float RaceLapLength => _raceLapLength;

    /// <summary><see cref="MainDistance"/> at the finish.</summary>
    public float RaceMaxMainDistance => _raceMaxMainDistance;

    /// <summary>Index of the current lap. -1 before the start line.</summary>
    public int RaceLapIndex => _raceLapIndex;
    public int RaceLapIndexBegin
    {
        set => _raceLapIndexBegin = value;
    }

    /// <summary>Position on the grid.</summary>
    public int InitialRaceRanking
    {
        get => _initialRaceRanking;
        set
        {
            _initialRaceRanking = value;
            _dynamics?.TryRaiseEvent(EventType.RaceRankingInitialized, isEventRaisedOnMainThread: true);
        }
    }

    public float RaceCompleteCoefficient => _mainDistance / _raceMaxMainDistance;

    /// <summary>Distance beyond the finish, in metres.</summary>
    public float RaceOvertakingDistance => MathF.Max(0f, _mainDistance - _raceMaxMainDistance);
    public bool HasCrossedStartCheckpoint => _nextCheckpointIndex > 0;
    public bool IsRaceFinished => _raceLapIndex >= _raceLapCount;
    public bool NoCheckpoint => _checkpoints is not { Length: > 0 };
    public bool NoCheckpointData => _checkpointData.Length == 0;

    /// <summary>Distance to the start line in metres, negative before the line. NaN without a race.</summary>
    public float DistanceToStartCheckpointPlane
    {
        get
        {
            TryGetDistanceToCheckpointPlane(0, out float distance, out _);
            return distance;
        }
    }

    /// <param name="areRaceDataInitialized">False if the vehicle isn't on the line yet or the race is invalid.</param>
    public void SetCheckpoints(Checkpoint[]? checkpoints, int raceLapCount, out bool areRaceDataInitialized)
    {
        _checkpoints = checkpoints;
        _raceLapCount = Math.Max(1, raceLapCount);
        areRaceDataInitialized = HasNearestItem && TryInitializeRaceData();
    }

    /// <summary>Finds the checkpoints on the line, and where the vehicle is between them. Clears the race if this fails.</summary>
    public bool TryInitializeRaceData()
    {
        if (NoCheckpoint || NearestMainItem is not { } item)
        {
            ClearRace();
            return false;
        }
        if (!TryMeasureRace(item, out CheckpointData[] data, out float initialOffset, out float lapLength, out string fault))
        {
            Logger.LogError(nameof(RacingLineAnalyzer), $"The race can't be measured: {fault}");
            ClearRace();
            return false;
        }
        _checkpointData = data;
        _initialDistance = _mainDistance = _distance = -initialOffset;
        _raceLapIndex = _raceLapIndexBegin;
        _raceLapLength = lapLength;
        _raceLapLastCheckpointIndex = _isRaceLooping ? data.Length : data.Length - 1;
        _raceMaxMainDistance = _isRaceLooping ? lapLength * _raceLapCount : lapLength;
        _previousCheckpointIndex = _initialPreviousCheckpointIndex = _isRaceLooping ? FindPreviousCheckpoint() : -1;
        _nextCheckpointIndex = _initialNextCheckpointIndex = _previousCheckpointIndex + 1;
        _previousCheckpointIntersectionState = _nextCheckpointIntersectionState = CheckpointIntersectionState.None;
        _farthestCheckpointCrossedIndex = Unset;
        if (_dynamics is { IsHero: true })
            FollowedRacingLine!.MeasureDistancesFrom(data[0].Item);
        _dynamics?.TryRaiseEvent(EventType.RaceDataInitialized, isEventRaisedOnMainThread: true);
        return true;
    }

    /// <summary>Converts a checkpoint index of the race to an index in the array of checkpoints.</summary>
    public int GetCheckpointArrayIndex(int checkpointIndex) => GetCheckpointArrayIndex(checkpointIndex, out _);

    public int GetCheckpointLapIndex(int checkpointIndex)
    {
        GetCheckpointArrayIndex(checkpointIndex, out int lapIndex);
        return lapIndex;
    }

    public Checkpoint GetCheckpoint(int checkpointIndex) => _checkpoints![GetCheckpointArrayIndex(checkpointIndex)];

    /// <summary>Finds a checkpoint of the race. Returns false for indices after the finish.</summary>
    public bool TryGetCheckpoint(int checkpointIndex, out Checkpoint? checkpoint)
    {
        checkpoint = null;
        if (NoCheckpoint || checkpointIndex == Unset)
            return false;
        int arrayIndex = GetCheckpointArrayIndex(checkpointIndex, out int lapIndex);
        bool isInRace = _isRaceLooping
            ? lapIndex < _raceLapCount || (lapIndex == _raceLapCount && arrayIndex == 0)
            : checkpointIndex <= _raceLapLastCheckpointIndex;
        if (isInRace)
            checkpoint = _checkpoints![arrayIndex];
        return isInRace;
    }

    /// <summary>Returns <see cref="MainDistance"/> at a checkpoint. Requires a race.</summary>
    public float GetDistanceToCheckpoint(int checkpointIndex)
    {
        float distance = _checkpointData[GetCheckpointArrayIndex(checkpointIndex, out int lapIndex)].Distance;
        // If the track isn't a circuit, the distance of the finish already includes the whole way.
        return _isRaceLooping ? distance + lapIndex * _raceLapLength : distance;
    }

    public bool TryGetDistanceToCheckpoint(int checkpointIndex, out float distance)
    {
        bool hasRace = !NoCheckpoint && !NoCheckpointData;
        distance = hasRace ? GetDistanceToCheckpoint(checkpointIndex) : -1f;
        return hasRace;
    }

    /// <summary>
    /// Measures the vehicle's distance to a checkpoint, in metres. Negative before the checkpoint, positive after it, and 0 while the car's body
    /// crosses it.
    /// </summary>
    /// <param name="signedFrontDistance">The distance of the vehicle's foremost point to the checkpoint.</param>
    public bool TryGetDistanceToCheckpointPlane(int checkpointIndex, out float distanceToCheckpointPlane, out float signedFrontDistance)
    {
        distanceToCheckpointPlane = signedFrontDistance = float.NaN;
        if (
            _dynamics is not { } dynamics
            || _position.NearestItem is not { } item
            || !TryGetCheckpoint(checkpointIndex, out Checkpoint? checkpoint)
        )
            return false;
        float side = Maths.Sign(Vector3.Dot(item.Forward, checkpoint!.Plane.Normal));
        distanceToCheckpointPlane = dynamics.Collider.GetSignedMinDistance(checkpoint.Plane, side, out signedFrontDistance);
        return true;
    }

    private int GetCheckpointArrayIndex(int checkpointIndex, out int lapIndex)
    {
        int count = _checkpoints!.Length;
        lapIndex = checkpointIndex < 0 ? (checkpointIndex + 1) / count - 1 : 0;
        int index = checkpointIndex - lapIndex * count;
        if (_raceLapLastCheckpointIndex == 0)
            return 0;
        lapIndex += index / _raceLapLastCheckpointIndex;
        return index % count;
    }

    private void ClearRace()
    {
        _checkpointData = [];
        _raceLapLastCheckpointIndex = Unset;
        _raceLapLength = RacingLine.MaxLength;
        _raceMaxMainDistance = float.MaxValue;
        _raceLapIndex = Unset;
        _previousCheckpointIndex = _nextCheckpointIndex = Unset;
        _initialPreviousCheckpointIndex = _initialNextCheckpointIndex = Unset;
        _initialDistance = float.MinValue;
    }

    /// <summary>Returns to the start of the race. Without a race, only resets the distances.</summary>
    private void RestartRace()
    {
        _mainDistance = _distance = _initialDistance == float.MinValue ? 0f : _initialDistance;
        if (NoCheckpointData)
            return;
        _raceLapIndex = _raceLapIndexBegin;
        _previousCheckpointIndex = _initialPreviousCheckpointIndex;
        _nextCheckpointIndex = _initialNextCheckpointIndex;
        _previousCheckpointIntersectionState = _nextCheckpointIntersectionState = CheckpointIntersectionState.None;
    }

    /// <summary>
    /// Updates the driven distances after the vehicle was put back on a circuit. The distances decrease if the vehicle was moved back. On other
    /// tracks, they don't change.
    /// </summary>
    private void AddRelocationDistance(in RacingLinePosition before)
    {
        if (!_isRaceLooping)
            return;
        RacingLineItem item = before.NearestItem!.MainOrSelf;
        RacingLineItem goal = _position.NearestItem!.MainOrSelf;
        float way = GetOffset(in _position) - GetOffset(in before);
        while (item != goal)
        {
            // The position is on another line, or the line ends.
            if (way > 2f * _raceLapLength || item.NextItem?.MainOrSelf is not { } next)
                return;
            way += (next.Position - item.Position).Length;
            item = next;
        }
        if (way > _raceLapLength * 0.5f)
            way -= _raceLapLength;
        _mainDistance += way;
        _distance += way;

        static float GetOffset(in RacingLinePosition place) =>
            Vector3.Dot(place.MainItemNearestPosition - place.NearestItem!.MainOrSelf.Position, place.NearestItem.MainOrSelf.Forward);
    }

    private void SetRaceProgress(RacingLineAnalyzer analyzer)
    {
        _lastCheckpointDistance = analyzer._lastCheckpointDistance;
        _checkpoints = analyzer._checkpoints;
        _isRaceLooping = analyzer._isRaceLooping;
        _raceLapCount = analyzer._raceLapCount;
        _raceLapLastCheckpointIndex = analyzer._raceLapLastCheckpointIndex;
        _checkpointData = [.. analyzer._checkpointData];
        _raceLapLength = analyzer._raceLapLength;
        _raceMaxMainDistance = analyzer._raceMaxMainDistance;
        _raceLapIndex = analyzer._raceLapIndex;
        _raceLapIndexBegin = analyzer._raceLapIndexBegin;
        _previousCheckpointIndex = analyzer._previousCheckpointIndex;
        _nextCheckpointIndex = analyzer._nextCheckpointIndex;
        _previousCheckpointIntersectionState = analyzer._previousCheckpointIntersectionState;
        _nextCheckpointIntersectionState = analyzer._nextCheckpointIntersectionState;
        _farthestCheckpointCrossedIndex = analyzer._farthestCheckpointCrossedIndex;
    }

    /// <param name="item">The item nearest to the vehicle.</param>
    /// <param name="initialOffset">Distance from the vehicle to the first checkpoint, in metres.</param>
    private bool TryMeasureRace(
        RacingLineItem item,
        out CheckpointData[] data,
        out float initialOffset,
        out float lapLength,
        out string fault
    )
    {
        data = new CheckpointData[_checkpoints!.Length];
        Vector3 position = _position.NearestPosition;
        initialOffset = 0f;
        lapLength = 0f;
        for (int i = 0; i < data.Length; i++)
        {
            bool isForwardSearch = i > 0 || _raceLapIndexBegin < 0;
            if (!TryGetDistanceOffset(_checkpoints[i].Position, isForwardSearch, ref item, ref position, out float offset))
            {
                fault = $"checkpoint {i} of {data.Length} isn't on the racing line";
                return false;
            }
            if (i == 0)
                initialOffset = offset;
            else
                lapLength += offset;
            data[i] = new CheckpointData(lapLength, item);
            _checkpoints[i].BlockIndex = item.BlockIndex;
        }
        fault = "there is no way back to the first checkpoint";
        _isRaceLooping = _checkpoints[^1] is { IsStartCheckpoint: false, IsEndCheckpoint: false };
        if (_isRaceLooping)
        {
            if (!TryGetDistanceOffset(_checkpoints[0].Position, isForwardSearch: true, ref item, ref position, out float offset))
                return false;
            lapLength += offset;
        }
        fault = "a lap has no length";
        return lapLength > 0f;
    }

    /// <summary>Finds the place on the line that is nearest to a point.</summary>
    /// <param name="item">Start of the search, together with <paramref name="position"/>. Both receive the found place.</param>
    /// <param name="offset">Distance along the line from the start of the search, in metres.</param>
    private bool TryGetDistanceOffset(Vector3 point, bool isForwardSearch, ref RacingLineItem item, ref Vector3 position, out float offset)
    {
        var previous = new RacingLinePosition { NearestPosition = position, MainItemNearestPosition = position };
        var query = new RacingLineQuery(
            point,
            Vector3.Zero,
            RejectReversedItem: false,
            _stayOnMainItemSeries,
            WidthLimit: true,
            ExploreAllItems: true
        );
        bool isFound = item.TryGetNearestPosition(
            in query,
            isForwardSearch,
            previousOnWrongWayState: false,
            RacingLine.MaxLength,
            in previous,
            out RacingLinePosition place,
            out _,
            out offset,
            out _
        );
        if (!isFound)
        {
            query = query with { WidthLimit = false };
            isFound = item.TryGetNearestPosition(
                in query,
                isForwardSearch,
                previousOnWrongWayState: false,
                RacingLine.MaxLength,
                in previous,
                out place,
                out _,
                out offset,
                out _
            );
        }
        item = place.NearestItem!.MainOrSelf;
        position = place.MainItemNearestPosition;
        return isFound;
    }

    /// <summary>Finds the checkpoint behind the vehicle at the start of a race on a circuit.</summary>
    private int FindPreviousCheckpoint()
    {
        int previous;
        if (_initialDistance > 0f)
        {
            previous = 0;
            while (previous + 1 < _checkpointData.Length && _checkpointData[previous + 1].Distance <= _initialDistance)
                previous++;
            return previous;
        }
        previous = -1;
        for (int i = _checkpointData.Length - 1; i > 0 && _checkpointData[i].Distance >= _raceLapLength + _initialDistance; i--)
            previous--;
        return previous;
    }
}
