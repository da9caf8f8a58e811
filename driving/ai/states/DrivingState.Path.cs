using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Maintains the path along the racing line and past other cars.</summary>
public abstract partial class DrivingState<T>
{
    protected bool UpdatePath(Vector3 vehiclePosition, float time) => UpdatePath(vehiclePosition, time, referenceRacingLineDistance: 0f);

    /// <summary>Updates the path. Returns false if there is none.</summary>
    /// <param name="referenceRacingLineDistance">The distance from the racing line if no car is in the way.</param>
    protected bool UpdatePath(Vector3 vehiclePosition, float time, float referenceRacingLineDistance)
    {
        float caution = AvoidanceSystem.LateralMinSafetyDistance;
        if (PathFinder.IsPathInvalid)
            return RequestDefaultPath(vehiclePosition, time, caution, !IsFaked, referenceRacingLineDistance);
        if (IsFaked)
            return true;
        if (PathFinder.CanUpdateLateralDeviation(time))
        {
            float span = PathFinder.OnPathDeviationUpdated(time);
            if (!IsInStartRaceContext(time))
                UpdatePathDeviationDefault(span, caution, referenceRacingLineDistance);
        }
        RefreshBrakingPointsVelocity(time);
        return true;
    }

    protected bool RequestDefaultPath(
        Vector3 vehiclePosition,
        float time,
        float lateralCautionDistance,
        bool useAvoidance,
        float referenceRacingLineDistance
    )
    {
        bool goesOn = PathFinder.InvalidityType == RacePathfinder.PathInvalidityType.EndReached;
        if (!PathFinder.RequestContinuousPath(vehiclePosition, goesOn, isFirstPath: !useAvoidance && time == START_TIME))
            return false;
        float span = PathFinder.OnPathDeviationUpdated(time);
        if (!useAvoidance)
        {
            ReturnTowards(referenceRacingLineDistance, vehiclePosition, span);
        }
        else if (IsInStartRaceContext(time))
        {
            PathFinder.UpdateStartPathDeviation(
                span * StateSettings.LateralDistanceDecreaseSpeed,
                AvoidanceSystem.VehicleHalfWidth,
                PathFinder.WallsSafetyDistance
            );
        }
        else
        {
            UpdatePathDeviationDefault(span, lateralCautionDistance, referenceRacingLineDistance);
        }
        UpdateBrakingPointsVelocity(time);
        return true;
    }

    /// <param name="lateralDevationUpdateTime">The time for which the path moves, in seconds.</param>
    protected void UpdatePathDeviationDefault(
        float lateralDevationUpdateTime,
        float lateralCautionDistance,
        float referenceRacingLineDistance
    )
    {
        bool mustAvoid = CheckObstacles(
            mapIndex: 0,
            StateSettings.PathMinAvoidanceInfluence,
            out float left,
            out float right,
            out bool isLateralAvoidance
        );
        PreventDiveBomb(isLateralAvoidance, ref left, ref right, ref mustAvoid);
        if (!mustAvoid)
        {
            ReturnTowards(referenceRacingLineDistance, Dynamics.Position, lateralDevationUpdateTime);
            return;
        }
        PathFinder.UpdatePathDeviation(
            referenceRacingLineDistance,
            useLateralDeviationDistance: true,
            GetLateralDistance(Dynamics.Position),
            GetSafePathParameters(AvoidanceSystem.VehicleHalfWidth, lateralCautionDistance),
            StateSettings.PathAvoidanceSettings,
            left,
            right,
            StateSettings.LateralFastMoveSpeed * lateralDevationUpdateTime,
            StateSettings.LateralDistanceDecreaseSpeed * lateralDevationUpdateTime,
            StateSettings.EmergencyLateralSpeedCoef,
            AvoidanceSystem.LateralOpponentsDistances,
            lateralDevationUpdateTime,
            targetNode: false
        );
    }

    /// <param name="checkStraightCurve">Whether the path moves more slowly on straights.</param>
    protected void UpdateDeviationNoObstacles(
        float targetedRacingLineDistance,
        bool useLateralDeviationDistance,
        float lateralDeviationDistance,
        float lateralDistanceDecreaseSpeed,
        float lateralDeviationUpdateTime,
        float vehicleHalfWidth,
        Vector2 lateralOpponentsDistances,
        bool checkStraightCurve
    )
    {
        const float sight = 100f;
        const float straight = 1000f;
        const float onStraights = 0.1f;
        float move = lateralDistanceDecreaseSpeed * lateralDeviationUpdateTime;
        if (checkStraightCurve)
        {
            PathFinder.Path.GetPathMinAbsCurvatureRadius(0f, sight, out float radius, out _, out _);
            if (radius >= straight)
                move *= onStraights;
        }
        PathFinder.UpdatePathDeviation(
            targetedRacingLineDistance,
            useLateralDeviationDistance,
            lateralDeviationDistance,
            move,
            vehicleHalfWidth,
            AvoidanceSystem.VehicleHalfLength,
            PathFinder.WallsSafetyDistance,
            lateralOpponentsDistances
        );
    }

    /// <param name="leftDistance">The room to leave for other cars at the left border of the road, in metres; 0 for none.</param>
    /// <param name="isLateralAvoidance">Whether a car is alongside.</param>
    protected bool CheckObstacles(
        int mapIndex,
        float minAvoidance,
        out float leftDistance,
        out float rightDistance,
        out bool isLateralAvoidance
    )
    {
        if (!AvoidanceSystem.FindPathCorridor(mapIndex, minAvoidance, out leftDistance, out rightDistance, out isLateralAvoidance))
            return false;
        CheckDistancesToRoadBorders(ref leftDistance, ref rightDistance);
        return leftDistance != 0f || rightDistance != 0f;
    }

    protected void CheckDistancesToRoadBorders(ref float leftDistanceToBorder, ref float rightDistanceToBorder)
    {
        RacePathfinderHelper.GetLerpedItemTotalWidths(
            RacingLineAnalyzer.NearestItem!,
            RacingLineAnalyzer.NearestPositionLerpCoefficient,
            out float right,
            out float left
        );
        float room = left + right - AvoidanceSystem.VehicleWidth - AvoidanceSystem.LateralMinSafetyDistance;
        if (leftDistanceToBorder > room)
            leftDistanceToBorder = 0f;
        if (rightDistanceToBorder > room)
            rightDistanceToBorder = 0f;
    }

    /// <summary>Prevents a driver from squeezing in on the inside of a bend that requires braking.</summary>
    protected void PreventDiveBomb(
        bool isLateralAvoidance,
        ref float distanceToLeftBorder,
        ref float distanceToRightBorder,
        ref bool mustAvoidObstacles
    )
    {
        RacePath path = PathFinder.Path;
        if (isLateralAvoidance || path.GetClosestValidCurveData(out float distance, out _, out float completion) is not { } curve)
            return;
        bool isSlowEnough = path.GetBrakingPointData(curve.BrakingPointItem!) is { } point && point.Velocity >= AiData.LongitudinalVelocity;
        bool isCurveFarAhead = completion == -1f && distance >= StateSettings.DiveBombCheckDistance;
        if (isSlowEnough || isCurveFarAhead)
            return;
        float need = AvoidanceSystem.VehicleWidth + AvoidanceSystem.LateralMinSafetyDistance + PathFinder.WallsSafetyDistance;
        RacingLineItem apex = curve.ApexItem!;
        if (curve.CurveSide < 0f)
        {
            if (RacePathfinderHelper.GetTotalLeftWidth(apex) - distanceToRightBorder <= need)
                distanceToRightBorder = 0f;
        }
        else if (RacePathfinderHelper.GetTotalRightWidth(apex) - distanceToLeftBorder <= need)
            distanceToLeftBorder = 0f;
        mustAvoidObstacles = distanceToLeftBorder != 0f || distanceToRightBorder != 0f;
    }

    protected SafePathParameters GetSafePathParameters(float vehicleHalfWidth, float lateralCautionDistance)
    {
        GetLateralAvoidanceSpeedCoef(out float left, out float right);
        return new SafePathParameters(
            vehicleHalfWidth,
            AvoidanceSystem.VehicleHalfLength,
            lateralCautionDistance,
            PathFinder.WallsSafetyDistance,
            left,
            right
        );
    }

    /// <summary>Returns the factors for the speed of avoidance. Remote players' cars don't give way, so drivers avoid them faster.</summary>
    protected void GetLateralAvoidanceSpeedCoef(out float leftAvoidanceSpeedCoef, out float rightAvoidanceSpeedCoef)
    {
        AvoidanceSystem.GetLateralOpponents(mapIndex: 0, out Dynamics? left, out Dynamics? right);
        leftAvoidanceSpeedCoef = GetSpeedCoef(left);
        rightAvoidanceSpeedCoef = GetSpeedCoef(right);

        static float GetSpeedCoef(Dynamics? other) => other is { IsControlledRemotely: true } ? 2f : 1f;
    }

    /// <summary>Returns how far a position is to the right of the racing line, in metres.</summary>
    protected float GetLateralDistance(Vector3 position) =>
        RacePathfinderHelper.GetLateralDeviationDistance(
            RacingLineAnalyzer.NearestItem!,
            RacingLineAnalyzer.NearestPositionLerpCoefficient,
            position
        );

    /// <param name="racingLineDistance">Metres to the right of the racing line.</param>
    /// <param name="span">The time for which the path moves, in seconds.</param>
    protected void ReturnTowards(float racingLineDistance, Vector3 vehiclePosition, float span) =>
        UpdateDeviationNoObstacles(
            racingLineDistance,
            useLateralDeviationDistance: true,
            GetLateralDistance(vehiclePosition),
            StateSettings.LateralDistanceDecreaseSpeed,
            span,
            AvoidanceSystem.VehicleHalfWidth,
            AvoidanceSystem.LateralOpponentsDistances,
            checkStraightCurve: true
        );
}
