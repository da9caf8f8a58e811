using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>Computes the speed at the start of each bend, and when the car brakes for it.</summary>
public abstract partial class DrivingState<T>
{
    /// <summary>
    /// Two successive bends in opposite directions are a zigzag if they are close together, or if the second one's radius in metres is smaller than
    /// this.
    /// </summary>
    protected const float MIN_CURVATURE_RADIUS_FOR_ZIGZAG = 200f;

    /// <summary>The lowest speed that is planned for any bend, before further factors. In m/s.</summary>
    protected const float MIN_CURVATURE_RADIUS_VELOCITY = 7f;

    /// <summary>Seconds after which the speeds of the braking points are updated.</summary>
    private const float BRAKING_POINTS_VELOCITY_UPDATE_TIME = 0.3f;

    /// <summary>A car that was placed with a higher speed than this, in m/s, is already driving.</summary>
    private const float Rolling = 1f;

    /// <summary>Updates the speeds periodically, and immediately after a rewind to before the last update.</summary>
    protected void RefreshBrakingPointsVelocity(float time)
    {
        if (
            time < AiData.LastBrakingVelocityUpdateTime
            || time - AiData.LastBrakingVelocityUpdateTime > BRAKING_POINTS_VELOCITY_UPDATE_TIME
        )
            UpdateBrakingPointsVelocity(time);
    }

    protected void UpdateBrakingPointsVelocity(float time)
    {
        if (DrivingSettings.UseBrakingPoints)
            ComputeBrakingPointsVelocityFromCurves(_brakingPointData.TotalCurvatureRadiusCoef, _brakingPointData.TotalVelocityCoef);
        AiData.LastBrakingVelocityUpdateTime = time;
    }

    protected void ComputeBrakingPointsVelocityFromCurves(float brakingCurveRadiusCoef, float velocityCoef)
    {
        const float sameEnd = 2f;
        const float afterBend = 20f;
        RacePath path = PathFinder.Path;
        RacePathCurveData? previousCurve = null;
        for (int i = 0; i < path.BrakingPointsCount; i++)
        {
            RacePathBrakingPoint point = path.BrakePoints[i];
            if (path.GetCurveDataFromBrakingPoint(point) is not { IsValid: true } curve)
                continue;
            if (
                previousCurve is not null
                && previousCurve.CurveSide == curve.CurveSide
                && MathF.Abs(previousCurve.CurveEndDistance - curve.CurveEndDistance) < sameEnd
            )
            {
                // Both braking points belong to the same bend, so the second one isn't needed.
                curve.Invalidate();
                point.Invalidate();
                continue;
            }
            previousCurve = curve;
            point.CurvatureRadius =
                brakingCurveRadiusCoef * path.GetBrakingPointMinCurvatureRadiusFromCurve(point, curve, PathFinder.WallsSafetyDistance);
            float radius = MathF.Abs(point.CurvatureRadius);
            float after = path.GetPostCurveCurvatureRadius(curve, afterBend);
            RacePathBrakingPoint? close = i > 0 ? SlowDownInZigZag(path.BrakePoints[i - 1], point, ref radius) : null;
            point.IsZigZag = Maths.Sign(after) != Maths.Sign(point.CurvatureRadius) && MathF.Abs(after) < MIN_CURVATURE_RADIUS_FOR_ZIGZAG;
            if (point.IsZigZag)
            {
                radius *= Utils.ClampedIntervalLerp(
                    radius / MathF.Abs(after),
                    0.1f,
                    2f,
                    0.99f,
                    Utils.ClampedIntervalLerp(after, 100f, 300f, 0.85f, 0.95f)
                );
            }
            point.Velocity =
                MathF.Max(GetCurveVelocity(radius, useSteeringControlAngle: false), MIN_CURVATURE_RADIUS_VELOCITY)
                * GetBrakingPointVelocityCoef(radius)
                * velocityCoef;
            if (close is not null)
                close.Velocity = MathF.Min(close.Velocity, point.Velocity);
        }
    }

    protected float GetBrakingPointVelocityCoef(float curvatureRadius) =>
        DrivingSettings.GetBrakingPointVelocityCoef(curvatureRadius, DrivingSettings.BrakingPointsVelocityCoefCurve);

    /// <summary>Determines the speed that a braking point ahead requires. Returns false if the car doesn't have to brake yet.</summary>
    protected bool TryComputeVelocityFromBrakingPoints(float brakingDistanceCoef, out float anticipatedMaxVelocity)
    {
        AiData.CurrentCurveData = null;
        if (TryComputeVelocityFromBrakingPoints(brakingDistanceCoef, out anticipatedMaxVelocity, out _))
        {
            AiData.OnPreCurveBrakingStarted();
            AiData.LastVelocityComputationOrigin = AiBehaviourData.VelocityComputationOrigin.BrakingPoints;
            return true;
        }
        AiData.OnPreCurveBrakingEnded();
        anticipatedMaxVelocity = 0f;
        return false;
    }

    /// <summary>Checks the next two braking points. Once the car has started to brake for a point, it continues.</summary>
    protected bool TryComputeVelocityFromBrakingPoints(
        float brakingDistanceCoef,
        out float brakingPointVelocity,
        out float brakingPointCurvatureRadius
    )
    {
        const int sight = 2;
        const float near = 2f;
        brakingPointVelocity = float.MaxValue;
        brakingPointCurvatureRadius = float.MaxValue;
        float velocity = AiData.LongitudinalVelocity;
        bool wasPlacedRolling = velocity > Rolling && Dynamics.FrameCount == 0f;
        if (
            wasPlacedRolling
            && PathFinder.GetFirstValidBrakingPoint() is { } first
            && first.Velocity < velocity
            && first.PathDistance < PathFinder.Path.CrossedDistance
        )
            first.OnBrakingStarted();
        if (!PathFinder.GetNextValidBrakingPoint(out RacePathBrakingPoint? next, out float distance, out int index))
            return false;
        bool isBraking = next!.HasStartedBraking;
        if (isBraking)
        {
            brakingPointVelocity = next.Velocity;
            brakingPointCurvatureRadius = next.CurvatureRadius;
        }

        RacePathBrakingPoint? chosen = null;
        float toChosen = float.MaxValue;
        int count = Math.Min(PathFinder.GetRemainingValidBrakingPoints(index), sight);
        for (int i = 0; i < count; i++)
        {
            RacePathBrakingPoint? point = i == 0 ? next : PathFinder.GetNextValidBrakingPoint(index, i, out distance);
            if (distance < 0f)
                distance += RacingLineAnalyzer.RaceLapLength;
            if (point is null || velocity <= point.Velocity)
                continue;
            if (!point.HasStartedBraking)
            {
                if (distance >= GetBrakingDistance(velocity, point.Velocity, brakingDistanceCoef))
                    continue;
                point.OnBrakingStarted();
                next.OnBrakingStarted();
            }
            isBraking = true;
            if (point.Velocity >= brakingPointVelocity)
                continue;
            brakingPointVelocity = point.Velocity;
            brakingPointCurvatureRadius = point.CurvatureRadius;
            chosen = point;
            toChosen = distance;
        }
        if (chosen is not null && toChosen > near && wasPlacedRolling)
            brakingPointVelocity = FindVelocityBefore(chosen.Velocity, toChosen, brakingDistanceCoef);
        return isBraking;
    }

    protected float ComputeBrakingDistance(
        float currentVelocity,
        float brakingMaxDeceleration,
        float targetVelocity,
        float brakingDistanceCoef
    )
    {
        if (currentVelocity <= targetVelocity)
            return 0f;
        bool isKnown = AiBehaviour.TryComputeBrakingDistance(targetVelocity, RacingLineItem.MaxCurvatureRadius, out float distance);
        if (!isKnown)
            distance = 0f;
        return ScaleBrakingDistance(distance, currentVelocity, brakingMaxDeceleration, targetVelocity, brakingDistanceCoef);
    }

    protected float ComputeBrakingDistanceForVelocity(
        float currentVelocity,
        float brakingMaxDeceleration,
        float targetVelocity,
        float brakingDistanceCoef,
        float curvatureRadius
    )
    {
        if (currentVelocity <= targetVelocity)
            return 0f;
        bool isKnown = AiBehaviour.TryComputeBrakingDistance(currentVelocity, targetVelocity, curvatureRadius, out float distance);
        if (!isKnown)
            distance = 0f;
        return ScaleBrakingDistance(distance, currentVelocity, brakingMaxDeceleration, targetVelocity, brakingDistanceCoef);
    }

    private float GetBrakingDistance(float from, float to, float coef) =>
        ComputeBrakingDistanceForVelocity(from, AiBehaviour.MaxBrakingDeceleration, to, coef, RacingLineItem.MaxCurvatureRadius);

    /// <param name="distance">The measured braking distance. If it is 0, the distance is computed from the deceleration.</param>
    private float ScaleBrakingDistance(float distance, float from, float deceleration, float to, float coef)
    {
        if (distance == 0f)
            distance = (to * to - from * from) / (2f * deceleration);
        else if (Dynamics.IsSimulationModeSimplified)
            distance *= DrivingSettings.SimplifiedBrakingDistanceCoef;
        return distance * coef * AiBehaviour.GetCommonBrakingDistanceCoef();
    }

    /// <summary>Reduces the speed in the second of two close bends that turn in opposite directions.</summary>
    /// <returns>The first point if its speed has to be reduced, too.</returns>
    private RacePathBrakingPoint? SlowDownInZigZag(RacePathBrakingPoint previous, RacePathBrakingPoint point, ref float radius)
    {
        const float near = 7000f;
        const float veryNear = 1000f;
        Vector3 way = point.Position - previous.Position;
        float square = way.X * way.X + way.Z * way.Z;
        if (square >= near || Maths.Sign(previous.BrakingPointItem!.CurvatureRadius) == Maths.Sign(point.BrakingPointItem!.CurvatureRadius))
            return null;
        previous.IsZigZag = true;
        radius *= StateSettings.ZigzagVelocityCoef;
        return square < veryNear ? previous : null;
    }

    /// <summary>Returns the speed from which the car can still brake to the target speed within this distance.</summary>
    private float FindVelocityBefore(float target, float distance, float brakingDistanceCoef)
    {
        const float exact = 0.3f;
        float low = target;
        float high = Dynamics.MaxVelocity;
        float velocity = AiData.LongitudinalVelocity;
        for (int i = 0; i < 10; i++)
        {
            float needed = GetBrakingDistance(velocity, target, brakingDistanceCoef);
            if (needed == 0f)
            {
                velocity *= 1.1f;
                continue;
            }
            if (MathF.Abs(needed - distance) < exact)
                return velocity;
            bool isPossible = needed < distance;
            if (isPossible)
                low = MathF.Max(low, velocity);
            else
                high = MathF.Min(high, velocity);
            velocity *= distance / needed * (isPossible ? 1.05f : 1f);
            bool isOutside = isPossible ? velocity > high : velocity < low;
            if (isOutside)
                velocity = (low + high) / 2f;
        }
        return (low + high) / 2f;
    }
}
