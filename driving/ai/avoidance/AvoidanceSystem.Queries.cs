using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Answers queries about the other cars and the free road, for the driver's states. The data is from the last update.</summary>
public sealed partial class AvoidanceSystem
{
    public float GetMapDistance(int mapIndex) => _avoidanceMapSettings.MapsDistances[mapIndex];

    public Bounds GetVehicleBounds() => _dynamics.Collider.LocalBounds;

    public Matrix4x4 GetVehicleMatrix() => Matrix4x4.Compose(_dynamics.Position, _dynamics.Rotation, Vector3.One);

    /// <summary>Returns a random value from 0 to 1. It spreads the drivers' map updates over time.</summary>
    public float GetRandomTimeOffset() => _randomTimeOffsetGenerator.NextSingle();

    /// <summary>Returns the own car's predicted position, if it is known.</summary>
    public PositionExtrapolationData GetMaxExtrapolationData()
    {
        PositionExtrapolationData data = PositionExtrapolationData.Null;
        AiExtrapolationDataContainer?.GetPositionExtrapolationData(_dynamics, _avoidanceMapSettings.OpponentsExtrapolationTime, out data);
        return data;
    }

    /// <summary>Finds the car to follow. Ignores the excluded car.</summary>
    public void GetFollowedOpponentData(
        OpponentAvoidanceData? opponentToExclude,
        out float followSpeed,
        out OpponentAvoidanceData? followedOpponent
    ) => GetFollowedOpponentData(_dynamics.MaxVelocity, out followSpeed, out followedOpponent, opponentToExclude);

    /// <summary>Returns the car behind this one that the driver should block, or null.</summary>
    /// <param name="minNegativeTtcTime">The longest time until that car catches up, in seconds; negative.</param>
    /// <param name="minNegativeDistance">The largest gap to that car, in metres; negative.</param>
    public OpponentAvoidanceData? GetBlockingTarget(
        float minNegativeTtcTime,
        float minNegativeDistance,
        float maxLateralDistance,
        float vehicleHalfWidth
    )
    {
        OpponentAvoidanceData? target = null;
        float nearest = float.MinValue;
        float offset = 0f;
        for (int i = (_opponentsAvoidanceData?.Length ?? 0) - 1; i >= 0; i--)
        {
            OpponentAvoidanceData opponent = _opponentsAvoidanceData![i];
            float nose = opponent.NoseToTail;
            float aside = opponent.LocalOffsetX;
            if (
                !opponent.IsValid
                || opponent.IsLateralOpponent
                || MathF.Abs(aside) > maxLateralDistance
                || nose >= 0f
                || nose < minNegativeDistance
                || nose <= nearest
            )
                continue;
            if (opponent.TTC >= minNegativeTtcTime && opponent.TTC != float.MaxValue)
            {
                target = opponent;
                minNegativeTtcTime = opponent.TTC;
                minNegativeDistance = nose;
                offset = aside;
            }
            else if (MathF.Abs(aside) - MathF.Abs(offset) < vehicleHalfWidth)
                target = null;
            nearest = nose;
        }
        return target;
    }

    /// <summary>
    /// Returns the room for overtaking on each side, in metres; 0 for none. Each map covers one distance ahead, and the map with the least room
    /// counts.
    /// </summary>
    /// <param name="leftPathBorderOffset">Metres between the right edge of the road and the free stretch on the left.</param>
    /// <param name="rightPathBorderOffset">Metres between the left edge of the road and the free stretch on the right.</param>
    public bool FindClearPathForOvertaking(
        float vehicleWidth,
        float maxClearRepulsion,
        out float leftWidth,
        out float leftPathBorderOffset,
        out float rightWidth,
        out float rightPathBorderOffset
    )
    {
        FindNarrowestPaths(
            vehicleWidth,
            _dynamics.Position,
            maxClearRepulsion,
            isSkippingClosedMaps: false,
            out leftWidth,
            out leftPathBorderOffset,
            out rightWidth,
            out rightPathBorderOffset
        );
        return leftWidth > 0f || rightWidth > 0f;
    }

    /// <summary>Returns the room for overtaking on each side of a position. Ignores maps without any room.</summary>
    public bool FindClearPathForOvertaking(
        float vehicleWidth,
        Vector3 referencePosition,
        float maxClearRepulsion,
        out float leftWidth,
        out float leftPathBorderOffset,
        out float rightWidth,
        out float rightPathBorderOffset
    ) =>
        FindNarrowestPaths(
            vehicleWidth,
            referencePosition,
            maxClearRepulsion,
            isSkippingClosedMaps: true,
            out leftWidth,
            out leftPathBorderOffset,
            out rightWidth,
            out rightPathBorderOffset
        );

    /// <summary>
    /// Measures the free width on each side while another car is alongside, in metres. -1 means that the other car is squeezed against the wall.
    /// </summary>
    public bool FindClearPathNoOvertaking(
        float vehicleWidth,
        float lateralDangerDistance,
        float wallsSafetyDistance,
        Vector3 referencePosition,
        out float leftWidth,
        out float rightWidth
    )
    {
        bool isFound = false;
        leftWidth = 0f;
        rightWidth = 0f;
        for (int i = 0; i < _maps.Length; i++)
        {
            bool hasPath = FindClearPathNoOvertaking(
                vehicleWidth,
                lateralDangerDistance,
                wallsSafetyDistance,
                referencePosition,
                i,
                out float left,
                out float right
            );
            if (!hasPath)
                continue;
            isFound = true;
            if (left != 0f)
                leftWidth = leftWidth == 0f ? left : MathF.Min(leftWidth, left);
            if (right != 0f)
                rightWidth = rightWidth == 0f ? right : MathF.Min(rightWidth, right);
        }
        return isFound;
    }

    public bool FindClearPathNoOvertaking(
        float vehicleWidth,
        float lateralDangerDistance,
        float wallsSafetyDistance,
        Vector3 referencePosition,
        int mapIndex,
        out float leftWidth,
        out float rightWidth
    ) =>
        _maps[mapIndex]
            .FindClearPathNoOvertaking(
                vehicleWidth,
                lateralDangerDistance,
                wallsSafetyDistance,
                referencePosition,
                out leftWidth,
                out rightWidth
            );

    /// <summary>Finds the position to aim at for overtaking.</summary>
    /// <param name="overtakingSide">Negative for the left.</param>
    /// <param name="corridorDistanceFromOppositeBorder">Metres from the corridor to the edge of the road beyond the overtaken car.</param>
    public bool GetOvertakingPosition(
        Vector3 vehiclePosition,
        float overtakingSide,
        float vehicleWidth,
        float lateralCautionDistance,
        float maxClearPathRepulsion,
        out Vector3 overtakingPosition,
        out float corridorWidth,
        out float corridorDistanceFromOppositeBorder
    ) =>
        _maps[0]
            .GetOvertakingPosition(
                vehiclePosition,
                overtakingSide,
                vehicleWidth,
                lateralCautionDistance,
                _maps[0].PreviousMapBoundsUpdatePosition,
                maxClearPathRepulsion,
                out overtakingPosition,
                out corridorWidth,
                out corridorDistanceFromOppositeBorder
            );

    public bool GetBlockingPosition(
        Vector3 vehiclePosition,
        Vector3 positionToBlock,
        float vehicleWidth,
        float lateralCautionDistance,
        float wallsSafetyDistance,
        out Vector3 blockingPoisition
    ) =>
        _maps[0]
            .GetBlockingPosition(
                vehiclePosition,
                positionToBlock,
                vehicleWidth,
                lateralCautionDistance,
                wallsSafetyDistance,
                _maps[0].PreviousMapBoundsUpdatePosition,
                out blockingPoisition
            );

    // These methods find the free road between the nearest cars on both sides. They return false if the whole road is free.

    /// <param name="leftDistance">Metres to keep from the left border; 0 if that side is free.</param>
    /// <param name="lateralAvoidance">Whether a car is alongside.</param>
    public bool FindPathCorridor(
        Vector3 referencePosition,
        float halfVehicleWidth,
        int mapIndex,
        float pathMinAvoidanceInfluence,
        out float leftDistance,
        out float rightDistance,
        out bool lateralAvoidance
    ) =>
        _maps[mapIndex]
            .FindPathCorridor(
                referencePosition,
                halfVehicleWidth,
                pathMinAvoidanceInfluence,
                out leftDistance,
                out rightDistance,
                out lateralAvoidance
            );

    public bool FindPathCorridor(
        float racingLineDistance,
        float halfVehicleWidth,
        int mapIndex,
        float pathMinAvoidanceInfluence,
        out float leftDistance,
        out float rightDistance,
        out bool lateralAvoidance
    ) =>
        _maps[mapIndex]
            .FindPathCorridor(
                racingLineDistance,
                halfVehicleWidth,
                pathMinAvoidanceInfluence,
                out leftDistance,
                out rightDistance,
                out lateralAvoidance
            );

    /// <summary>Finds the free road around the own car.</summary>
    public bool FindPathCorridor(
        int mapIndex,
        float pathMinAvoidanceInfluence,
        out float leftDistance,
        out float rightDistance,
        out bool lateralAvoidance
    ) => _maps[mapIndex].FindPathCorridor(pathMinAvoidanceInfluence, out leftDistance, out rightDistance, out lateralAvoidance);

    /// <summary>Finds the free road between the cars alongside, and the free road between all cars.</summary>
    public bool FindPathCorridor(
        int mapIndex,
        float pathMinAvoidanceInfluence,
        out float lateralLeftDistance,
        out float lateralRightDistance,
        out float leftDistance,
        out float rightDistance
    ) =>
        _maps[mapIndex]
            .FindPathCorridor(
                pathMinAvoidanceInfluence,
                out lateralLeftDistance,
                out lateralRightDistance,
                out leftDistance,
                out rightDistance
            );

    /// <summary>Returns the cars alongside; null where there is none.</summary>
    public void GetLateralOpponents(int mapIndex, out Dynamics? leftLateralOpponent, out Dynamics? rightLateralOpponent)
    {
        _maps[mapIndex].GetLateralOpponents(out int left, out int right);
        leftLateralOpponent = left < 0 ? null : _opponentsAvoidanceData![left].Dynamics;
        rightLateralOpponent = right < 0 ? null : _opponentsAvoidanceData![right].Dynamics;
    }

    public bool IsInRepulsionZone(float lateralSafetyDistance, int mapIndex) =>
        _maps[mapIndex].IsInAvoidanceZone(lateralSafetyDistance, _dynamics.Position);

    /// <summary>Returns whether no car is just behind.</summary>
    /// <param name="safeSiTime">Cars up to this many seconds behind count. Negative.</param>
    public bool CanGoTowardsRacingLine(float safeSiTime)
    {
        foreach (OpponentAvoidanceData opponent in _opponentsAvoidanceData ?? [])
            if (opponent.SiTime < 0f && opponent.SiTime >= safeSiTime)
                return false;
        return true;
    }

    /// <summary>Measures the distance along the road to another car, between the cars' centres.</summary>
    public bool GetDeltaRacingLineDistance(Dynamics opponentDynamics, out float deltaRacingLineDistance)
    {
        deltaRacingLineDistance = 0f;
        if (
            !DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled
            || _dynamicsToOpponentData is not { } opponents
            || !opponents.TryGetValue(opponentDynamics, out OpponentAvoidanceData? opponent)
        )
            return false;
        deltaRacingLineDistance = opponent.RacingLineDistanceOffset;
        return true;
    }

    /// <summary>Finds the car that limits the speed most, among the nearest cars ahead.</summary>
    private void GetFollowedOpponentData(
        float maxVelocity,
        out float followSpeed,
        out OpponentAvoidanceData? followedOpponent,
        OpponentAvoidanceData? opponentToExclude
    )
    {
        const float window = 2f;
        followSpeed = maxVelocity;
        followedOpponent = null;
        if (_opponentsAvoidanceData is not { } opponents)
            return;
        float nearestSameLane = float.MaxValue;
        float nearestOther = float.MaxValue;
        foreach (OpponentAvoidanceData opponent in opponents)
        {
            float nose = opponent.NoseToTail;
            if (!opponent.IsValid || !opponent.CanBeCollidedAhead || opponent.IsLateralOpponent || nose < 0f)
                continue;
            if (opponent.IsCollidableOnSameLane && nose < nearestSameLane)
                nearestSameLane = nose;
            else if (nose < nearestOther)
                nearestOther = nose;
        }
        foreach (OpponentAvoidanceData opponent in opponents)
        {
            float nose = opponent.NoseToTail;
            if (!opponent.IsValid || opponent == opponentToExclude || !opponent.CanBeCollidedAhead || nose < 0f)
                continue;
            bool isNear = (opponent.IsCollidableOnSameLane && nose < nearestSameLane + window) || nose < nearestOther + window;
            if (isNear && opponent.FollowSpeed < followSpeed)
            {
                followSpeed = opponent.FollowSpeed;
                followedOpponent = opponent;
            }
        }
    }

    private bool FindNarrowestPaths(
        float vehicleWidth,
        Vector3 position,
        float maxClearRepulsion,
        bool isSkippingClosedMaps,
        out float leftWidth,
        out float leftPathBorderOffset,
        out float rightWidth,
        out float rightPathBorderOffset
    )
    {
        leftWidth = float.MaxValue;
        rightWidth = float.MaxValue;
        leftPathBorderOffset = 0f;
        rightPathBorderOffset = 0f;
        bool isFound = false;
        foreach (TrackAvoidanceMap map in _maps)
        {
            isFound = map.FindClearPathForOvertaking(
                vehicleWidth,
                position,
                maxClearRepulsion,
                out float left,
                out float leftOffset,
                out float right,
                out float rightOffset
            );
            if (!isFound && isSkippingClosedMaps)
                continue;
            if (left < leftWidth)
            {
                leftWidth = left;
                leftPathBorderOffset = leftOffset;
            }
            if (right < rightWidth)
            {
                rightWidth = right;
                rightPathBorderOffset = rightOffset;
            }
        }
        return isFound;
    }
}
