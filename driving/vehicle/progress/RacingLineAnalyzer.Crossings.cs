/*
 * Compares the vehicle's collider with the planes of the checkpoints behind and ahead of it and
 * turns changes of side into crossing events. UpdateCheckpoints drives this: for remote vehicles
 * it first catches up on skipped checkpoints, then it tests the previous checkpoint and finally
 * the next one. Both tests compare a newly measured state with the one stored in the step before.
 * The state `Count` means that nothing was measured, and a change from it isn't a crossing. The
 * two methods that raise the events first move the indexes, the lap and the distance.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Counts the checkpoints that the vehicle crosses. Crossing the previous checkpoint backwards undoes its count.</summary>
public sealed partial class RacingLineAnalyzer
{
    /// <summary>Checkpoints farther from the vehicle than this aren't checked. Measured in items of the racing line.</summary>
    private const int MaxItemOffset = 10;

    /// <summary>
    /// Distance in metres. When a remote vehicle is farther than this beyond the next checkpoint, the checkpoint counts as crossed.
    /// </summary>
    private const float MissedCrossingDistance = 15f;

    /// <summary>
    /// After a crossing in either direction, this index is one less than the next one. The lap is
    /// derived from the index, so an index identifies a checkpoint in a certain lap.
    /// </summary>
    private int _previousCheckpointIndex = Unset;
    private CheckpointIntersectionState _previousCheckpointIntersectionState;
    private int _nextCheckpointIndex = Unset;
    private CheckpointIntersectionState _nextCheckpointIntersectionState;
    /// <summary>
    /// Undoing a crossing doesn't lower this index, so the event still tells how far the vehicle
    /// has been.
    /// </summary>
    private int _farthestCheckpointCrossedIndex = Unset;

    private void UpdateCheckpoints(Dynamics dynamics)
    {
        if (NoCheckpointData || IsOnNoWrongWayBlock || IsRaceFinished || dynamics.IsRewinding || dynamics.IsMotionLocked)
            return;
        int itemIndex = NearestMainItem!.Index;
        // Has to come first, because it can advance both indexes that are used below.
        if (dynamics.IsControlledRemotely)
            RaiseMissedCheckpoints(dynamics);
        Checkpoint? behind = null;
        // Before checkpoint 0 there is nothing to undo. Once checkpoint 0 itself has been undone,
        // the next index is 0 again and this test is skipped.
        if (_nextCheckpointIndex > 0 && TryGetCheckpoint(_previousCheckpointIndex, out behind))
            UpdatePreviousCheckpoint(dynamics, behind!, itemIndex);
        // Looked up only now, because the test above may have made the previous checkpoint the
        // next one again.
        if (!TryGetCheckpoint(_nextCheckpointIndex, out Checkpoint? ahead))
            return;
        bool hasChanged = UpdateNextCheckpoint(dynamics, ahead!, itemIndex);
        // A change of state is enough here, even without a crossing, for example when the next
        // checkpoint comes into range. `behind` is still the checkpoint that was the previous one
        // before the call above.
        if (hasChanged && behind is { IsReturnCheckpoint: true })
            TryRemoveNoWrongWayBlockIndexes(behind.BlockIndex);
    }

    /// <summary>
    /// Counts checkpoints that a remote vehicle has crossed between two received motions. Without this, the vehicle could stay a lap behind.
    /// </summary>
    private void RaiseMissedCheckpoints(Dynamics dynamics)
    {
        // Each pass advances the next index, so the loop ends. At a main distance of 120 m,
        // checkpoints at 50 and 100 m are counted, while one at 110 m is left to the normal test
        // because it is only 10 m back.
        while (
            TryGetCheckpoint(_nextCheckpointIndex, out Checkpoint? next)
            && !next!.IsReturnCheckpoint
            && _mainDistance - GetDistanceToCheckpoint(_nextCheckpointIndex) is > MissedCrossingDistance and var way
        )
        {
            // The main distance must stay as it is, since the loop compares it with the
            // checkpoints that follow. The time assumes constant speed: 20 m beyond the checkpoint
            // at 40 m/s gives 0.5 s.
            float velocity = dynamics.Velocity.Length;
            RaiseNextCheckpointCrossedEvent(
                updateMainDistance: false,
                CheckpointIntersectionState.Ahead,
                elapsedTime: velocity == 0f ? 0f : way / velocity
            );
        }
    }

    private void UpdatePreviousCheckpoint(Dynamics dynamics, Checkpoint checkpoint, int itemIndex)
    {
        RacingLineItem item = GetCheckpointItem(_previousCheckpointIndex);
        // Stays `Count` if the checkpoint is out of range or a return checkpoint, whose crossing
        // isn't undone here.
        CheckpointIntersectionState state = CheckpointIntersectionState.Count;
        if (!checkpoint.IsReturnCheckpoint && IsCloseEnough(itemIndex, item.Index))
        {
            state = Measure(dynamics, checkpoint, item, out float elapsedTime);
            if (
                state == CheckpointIntersectionState.Behind
                && _previousCheckpointIntersectionState is not (CheckpointIntersectionState.Behind or CheckpointIntersectionState.Count)
            )
            {
                // A plane has no edges, so a vehicle on a neighbouring stretch of road can change
                // sides without passing the checkpoint.
                if (IsCheckpointOnAnotherWay(dynamics.Position, item, checkpoint))
                    state = CheckpointIntersectionState.Count;
                else
                    RaisePreviousCheckpointCrossedEvent(state, elapsedTime);
            }
        }
        _previousCheckpointIntersectionState = state;
    }

    /// <summary>Updates the vehicle's position relative to the next checkpoint. Returns whether this position has changed.</summary>
    private bool UpdateNextCheckpoint(Dynamics dynamics, Checkpoint checkpoint, int itemIndex)
    {
        RacingLineItem item = GetCheckpointItem(_nextCheckpointIndex);
        if (!IsCloseEnough(itemIndex, item.Index))
        {
            // Forgets the old side. When the vehicle comes back into range, the first measurement
            // is only stored and can't count as a crossing.
            _nextCheckpointIntersectionState = CheckpointIntersectionState.Count;
            return false;
        }
        CheckpointIntersectionState state = Measure(dynamics, checkpoint, item, out float elapsedTime);
        CheckpointIntersectionState previousState = _nextCheckpointIntersectionState;
        if (state == previousState)
            return false;
        // End and return checkpoints also count when they are crossed backwards.
        bool isCrossed =
            state != CheckpointIntersectionState.Behind
            || (previousState != CheckpointIntersectionState.None && (checkpoint.IsReturnCheckpoint || checkpoint.IsEndCheckpoint));
        // A change from `Behind` to `Intersection` already counts, so the crossing is raised when
        // the vehicle touches the plane, not when it has left it.
        if (isCrossed && previousState != CheckpointIntersectionState.Count)
        {
            // While this is set, UpdateCheckpoints returns at once and no further checkpoints are
            // counted.
            if (checkpoint.IsReturnCheckpoint)
                IsOnNoWrongWayBlock = true;
            else if (state == CheckpointIntersectionState.Intersection)
                state = CheckpointIntersectionState.Ahead;
            // Advances the next index, so the lookup below already finds the new next checkpoint.
            RaiseNextCheckpointCrossedEvent(updateMainDistance: !checkpoint.IsReturnCheckpoint, state, elapsedTime);
            // Set the initial state for the next checkpoint. `Ahead` prevents a false crossing if the vehicle is already past that checkpoint's
            // plane, for example after a hairpin. End and return checkpoints start with `None`, because they count a change from `Ahead` to `Behind`
            // as a crossing.
            state =
                TryGetCheckpoint(_nextCheckpointIndex, out Checkpoint? next) && (next!.IsEndCheckpoint || next.IsReturnCheckpoint)
                    ? CheckpointIntersectionState.None
                    : CheckpointIntersectionState.Ahead;
        }
        // After a crossing this is the initial state for the new next checkpoint, otherwise the
        // state just measured.
        _nextCheckpointIntersectionState = state;
        return true;
    }

    private RacingLineItem GetCheckpointItem(int checkpointIndex) => _checkpointData[GetCheckpointArrayIndex(checkpointIndex)].Item;

    private bool IsCloseEnough(int itemIndex, int otherItemIndex)
    {
        int offset = Math.Abs(itemIndex - otherItemIndex);
        if (offset <= MaxItemOffset)
            return true;
        // On a closed line the distance across the start counts too. With 500 items, items 497 and
        // 3 are 494 apart by index, but 500 - 494 = 6 is within range.
        return _isRaceLooping && FollowedRacingLine!.ItemCount - offset <= MaxItemOffset;
    }

    /// <param name="elapsedTime">Seconds since the vehicle's front has crossed the checkpoint.</param>
    private static CheckpointIntersectionState Measure(Dynamics dynamics, Checkpoint checkpoint, RacingLineItem item, out float elapsedTime)
    {
        Plane plane = checkpoint.Plane;
        // The plane's normal may point along the line or against it. The sign lets `Ahead` mean
        // the same direction of travel in both cases.
        float side = Maths.Sign(Vector3.Dot(item.Forward, plane.Normal));
        float distance = dynamics.Collider.GetSignedMinDistance(plane, side, out float frontDistance);
        float velocity = Vector3.Dot(dynamics.Velocity, plane.Normal);
        // Only the speed along the normal counts. With the front 2 m past the plane at 40 m/s,
        // this gives 0.05 s.
        elapsedTime = velocity == 0f ? 0f : MathF.Abs(frontDistance / velocity);
        return distance switch
        {
            > 0f => CheckpointIntersectionState.Ahead,
            < 0f => CheckpointIntersectionState.Behind,
            _ => CheckpointIntersectionState.Intersection,
        };
    }

    /// <summary>Returns whether the vehicle crosses the checkpoint's plane on another part of the track.</summary>
    private static bool IsCheckpointOnAnotherWay(Vector3 position, RacingLineItem item, Checkpoint checkpoint)
    {
        // The projection removes the distance along the normal but keeps height, so a road above
        // or below can also be out of reach. Squares are compared to avoid a root: 7 m to the side
        // with a width of 6 m gives 49 >= 36.
        Vector3 offset = Vector3.ProjectOnPlane(position - item.Position, checkpoint.Plane.Normal);
        float width = Vector3.Dot(offset, item.UpCrossForward) > 0f ? item.TotalRightWidth : item.TotalLeftWidth;
        return offset.SquareLength >= width * width;
    }

    private void RaiseNextCheckpointCrossedEvent(bool updateMainDistance, CheckpointIntersectionState state, float elapsedTime)
    {
        int checkpointIndex = _nextCheckpointIndex;
        if (updateMainDistance)
            _mainDistance = GetDistanceToCheckpoint(checkpointIndex);
        _lastCheckpointDistance = _mainDistance;
        _previousCheckpointIndex = checkpointIndex;
        _previousCheckpointIntersectionState = state;
        _nextCheckpointIndex = checkpointIndex + 1;
        _farthestCheckpointCrossedIndex = Math.Max(_farthestCheckpointCrossedIndex, checkpointIndex);
        // Needed to detect the end of a lap. If the crossing is undone, the lap goes back too, so
        // crossing the checkpoint again reports a finished lap again.
        int oldLapIndex = _raceLapIndex;
        _raceLapIndex = GetCheckpointLapIndex(checkpointIndex);
        // The last argument decides what is announced. In a race of 3 laps, a next checkpoint in
        // lap index 2 after lap index 1 announces a new lap, and one in lap index 3 announces the
        // finish.
        RaiseCheckpointCrossedEvent(
            isNextCheckpoint: true,
            checkpointIndex,
            elapsedTime,
            isLapFinished: oldLapIndex < _raceLapIndex,
            IsRaceFinished,
            GetCheckpointLapIndex(_nextCheckpointIndex)
        );
    }

    /// <summary>
    /// With 4 as the previous and 5 as the next checkpoint, crossing 4 backwards makes 4 the next
    /// one and 3 the previous one.
    /// </summary>
    private void RaisePreviousCheckpointCrossedEvent(CheckpointIntersectionState state, float elapsedTime)
    {
        int checkpointIndex = _previousCheckpointIndex;
        _mainDistance = GetDistanceToCheckpoint(checkpointIndex);
        _nextCheckpointIndex = checkpointIndex;
        // UpdateNextCheckpoint measures the same checkpoint later in this step. With this state
        // stored it finds no change, so the crossing isn't counted twice.
        _nextCheckpointIntersectionState = state;
        _previousCheckpointIndex = checkpointIndex - 1;
        _raceLapIndex = GetCheckpointLapIndex(_previousCheckpointIndex);
        RaiseCheckpointCrossedEvent(
            isNextCheckpoint: false,
            checkpointIndex,
            elapsedTime,
            isLapFinished: false,
            isRaceFinished: false,
            GetCheckpointLapIndex(checkpointIndex)
        );
    }

    /// <param name="nextLapIndex">Lap of the new next checkpoint.</param>
    private void RaiseCheckpointCrossedEvent(
        bool isNextCheckpoint,
        int checkpointIndex,
        float elapsedTime,
        bool isLapFinished,
        bool isRaceFinished,
        int nextLapIndex
    ) =>
        _dynamics?.RaiseCheckpointCrossedEvent(
            isNextCheckpoint,
            _mainDistance,
            _raceLapCount,
            _raceLapIndex,
            checkpointIndex,
            elapsedTime,
            isLapFinished,
            isRaceFinished,
            _nextCheckpointIndex,
            willStartNewLap: _raceLapIndex < nextLapIndex && nextLapIndex < _raceLapCount,
            willFinishRace: nextLapIndex >= _raceLapCount,
            _farthestCheckpointCrossedIndex
        );
}
