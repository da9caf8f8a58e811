using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Updates the position on the line. Searches normally start at the last known item.</summary>
public sealed partial class RacingLineAnalyzer
{
    /// <summary>Distance that stands for one lap.</summary>
    private const float FullLap = -1f;

    /// <summary>Whether the vehicle may drive in either direction on the current block.</summary>
    public bool IsOnNoWrongWayBlock
    {
        get
        {
            if (_noWrongWay)
                return true;
            if (_noWrongWayBlocks.Count == 0 || !_noWrongWayBlocks.TryGetValue(_blockIndex, out int frame))
                return false;
            if (FrameCount >= frame)
                return true;
            // The vehicle was rewound to a time before the wrong way was allowed here.
            _noWrongWayBlocks.Remove(_blockIndex);
            return false;
        }
        set
        {
            if (value)
                TryAddNoWrongWayBlockIndexes(_blockIndex);
            else
                TryRemoveNoWrongWayBlockIndexes(_blockIndex);
        }
    }

    private float FrameCount => _dynamics?.FrameCount ?? 0f;

    /// <summary>Updates the vehicle's position and its checkpoints.</summary>
    /// <param name="isGoingBackInTime">Whether the vehicle is being rewound, so that it moves against its velocity.</param>
    /// <param name="mainItemMaxLengthOffset">Maximum distance since the last update, in metres.</param>
    public bool TryUpdate(Vector3 position, bool stayOnItemSeries, bool isGoingBackInTime, float mainItemMaxLengthOffset)
    {
        if (_racingLine is not { IsInitialized: true } || _position.NearestItem is not { } item || _dynamics is not { } dynamics)
            return false;
        bool isMovingForward = Vector3.Dot(item.Forward, dynamics.Velocity) >= 0f;
        bool isForwardSearch = isMovingForward != isGoingBackInTime;
        Vector3 direction = dynamics.GetAxis(Axis.Longitudinal);
        if (!TryUpdate(position, direction, stayOnItemSeries, isForwardSearch, mainItemMaxLengthOffset))
            return false;
        UpdateCheckpoints(dynamics);
        return true;
    }

    /// <summary>Updates the position of any object, without checkpoints.</summary>
    /// <param name="isForwardSearch">The direction in which the search starts.</param>
    /// <param name="mainItemMaxLengthOffset">Maximum distance since the last update, in metres. -1 stands for one lap.</param>
    public bool TryUpdate(Vector3 position, Vector3 direction, bool stayOnItemSeries, bool isForwardSearch, float mainItemMaxLengthOffset)
    {
        bool wasOnWrongWay = _isOnWrongWay;
        bool wasInWidthLimit = _isInWidthLimit;
        if (mainItemMaxLengthOffset == FullLap)
            mainItemMaxLengthOffset = _raceLapLength;
        bool isFound = TryUpdateNearestData(
            position,
            direction,
            stayOnItemSeries,
            isForwardSearch,
            mainItemMaxLengthOffset,
            out float mainItemLengthOffset,
            out float lengthOffset
        );
        if (!isFound)
            return false;
        _mainDistance += mainItemLengthOffset;
        _distance += lengthOffset;
        if (_isOnWrongWay && IsOnNoWrongWayBlock)
            TryReinitializeNearestData(position, direction, isForwardSearch: false, wasOnWrongWay, _raceLapLength);
        if (_isOnWrongWay != wasOnWrongWay && !_noWrongWay)
            RaiseEvent(_isOnWrongWay ? EventType.StartWrongWay : EventType.StopWrongWay);

        bool isOnMainWay = _position.NearestItem!.MainItem is null;
        if (isOnMainWay != _isOnMainWay)
            RaiseEvent(isOnMainWay ? EventType.RecoverMainWay : EventType.LeaveMainWay);
        _isOnMainWay = isOnMainWay;
        if (_isInWidthLimit != wasInWidthLimit)
            RaiseEvent(_isInWidthLimit ? EventType.RecoverWidthLimit : EventType.LeaveWidthLimit);
        UpdateBlock();
        return true;
    }

    /// <summary>Updates the position of any object. If there is no position nearby, searches again from the initial position.</summary>
    public void Update(Vector3 position, Vector3 direction, bool stayOnItemSeries, bool isForwardSearch, float mainItemMaxLengthOffset)
    {
        try
        {
            if (!TryUpdate(position, direction, stayOnItemSeries, isForwardSearch, mainItemMaxLengthOffset))
                TryReinitializeNearestData(position, direction, isForwardSearch: true, _isOnWrongWay, _raceLapLength);
        }
        catch (Exception error)
        {
            Log.Warning($"RacingLineAnalyzer.Update exception: {error}");
        }
    }

    /// <summary>Finds the new position and its distance from the previous one, in metres. Doesn't change the total distances.</summary>
    public bool TryUpdateNearestData(
        Vector3 position,
        Vector3 direction,
        bool stayOnItemSeries,
        bool isForwardSearch,
        float mainItemMaxLengthOffset,
        out float mainItemNearestLengthOffset,
        out float nearestLengthOffset
    )
    {
        mainItemNearestLengthOffset = 0f;
        nearestLengthOffset = 0f;
        if (_position.NearestItem is not { } item)
            return false;
        var query = new RacingLineQuery(
            position,
            direction,
            RejectReversedItem: false,
            stayOnItemSeries,
            WidthLimit: true,
            ExploreAllItems: false
        );
        // Search on the road first, in both directions, then outside of the road.
        for (int attempt = 0; attempt < 4; attempt++)
        {
            bool isFirstDirection = attempt % 2 == 0;
            _isInWidthLimit = attempt < 2;
            query = query with { WidthLimit = _isInWidthLimit };
            bool isFound = item.TryGetNearestPosition(
                in query,
                isFirstDirection ? isForwardSearch : !isForwardSearch,
                _isOnWrongWay,
                mainItemMaxLengthOffset,
                in _position,
                out RacingLinePosition place,
                out bool isOnWrongWay,
                out float mainItemLengthOffset,
                out float lengthOffset
            );
            if (!isFound)
                continue;
            _position = place;
            _isOnWrongWay = isOnWrongWay;
            mainItemNearestLengthOffset = mainItemLengthOffset;
            nearestLengthOffset = lengthOffset;
            UpdateBlock();
            return true;
        }
        if (_dynamics is { } dynamics && !IsOnNoWrongWayBlock && !IsRaceFinished)
            dynamics.TryRaiseEvent(EventType.Invalid, isEventRaisedOnMainThread: true);
        return false;
    }

    /// <summary>Finds the object's position on the line, starting at the initial position. Also measures the distances from there.</summary>
    public bool TryReinitializeNearestData(
        Vector3 position,
        Vector3 direction,
        bool isForwardSearch,
        bool previousOnWrongWayState,
        float maxLengthOffset
    )
    {
        if (_initialPosition.NearestItem is not { } item)
            return false;
        for (int attempt = 0; attempt < 2; attempt++)
        {
            _isInWidthLimit = attempt == 0;
            var query = new RacingLineQuery(
                position,
                direction,
                RejectReversedItem: true,
                _stayOnMainItemSeries,
                _isInWidthLimit,
                ExploreAllItems: true
            );
            bool isFound = item.TryGetNearestPosition(
                in query,
                isForwardSearch,
                previousOnWrongWayState,
                maxLengthOffset,
                in _initialPosition,
                out RacingLinePosition place,
                out bool isOnWrongWay,
                out float mainItemLengthOffset,
                out float lengthOffset
            );
            if (!isFound)
                continue;
            _position = place;
            _isOnWrongWay = isOnWrongWay;
            _mainDistance = mainItemLengthOffset;
            _distance = lengthOffset;
            return true;
        }
        return false;
    }

    /// <summary>Allows the wrong way on a block from now on. Returns false if it was already allowed.</summary>
    public bool TryAddNoWrongWayBlockIndexes(int blockIndex)
    {
        int frame = (int)FrameCount;
        if (_noWrongWayBlocks.TryAdd(blockIndex, frame))
            return true;
        _noWrongWayBlocks[blockIndex] = Math.Min(_noWrongWayBlocks[blockIndex], frame);
        return false;
    }

    public bool TryRemoveNoWrongWayBlockIndexes(int blockIndex) => _noWrongWayBlocks.Remove(blockIndex);

    private void UpdateBlock()
    {
        UpdateArc();
        int previousBlockIndex = _blockIndex;
        _blockIndex = _position.NearestItem!.BlockIndex;
        if (_blockIndex != previousBlockIndex)
            RaiseBlockCrossedEvent(previousBlockIndex, _blockIndex);
    }
}
