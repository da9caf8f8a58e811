/*
 * Turns the path ahead into a steering position. GetDefaultSteering places the steering targets,
 * gets the signed radius of the circle that leads to them, corrects that radius, converts it to a
 * wheel angle through a chord length, and smooths the resulting position. Two corrections then act
 * on the position itself, one for a sliding tail and one for the edges of the road. The sign of
 * the radius carries the side to which the car steers, so steps that rescale it must keep the
 * sign. The target angle is left in AiSteeringData, where the speed calculation reads it.
 */
using Zorvik.Ai.Settings;
using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>Converts the path to a position of the steering, from -1 to 1.</summary>
public abstract partial class DrivingState<T>
{
    /// <summary>The largest radius to which `SteeringCurvatureRadiusCoef` applies, in metres.</summary>
    protected const float STEERING_CURVATURE_RADIUS_THRESHOLD = 500f;

    /// <summary>Below this speed, in m/s, the car is assumed to move in the direction in which it points.</summary>
    private const float LowSpeed = 5f;

    /// <summary>The smallest radius that the wheels allow, in metres.</summary>
    private const float MinSteeringRadius = 5f;

    /// <summary>
    /// The total speed is compared as a square, 25, which avoids a root. A negative longitudinal
    /// velocity also counts as slow.
    /// </summary>
    protected bool IsMovingSlowly => AiData.LongitudinalVelocity < LowSpeed || Dynamics.Velocity.SquareLength < LowSpeed * LowSpeed;

    protected float GetDefaultSteering(float deltaTime)
    {
        // The coefficient differs from 1 only once braking for a zigzag has started. A null point
        // fails the pattern and gives 1.
        float distanceCoef =
            PathFinder.GetNextValidBrakingPoint(out RacePathBrakingPoint? point, out _)
            && point is { HasStartedBraking: true, IsZigZag: true }
                ? DrivingSettings.ZigzagSteeringDistanceCoef
                : 1f;
        float radius = GetSteeringCurvatureRadius(deltaTime, distanceCoef, out float signCoef);
        // Smoothing comes before the NaN check, because a NaN radius or sine passes through it as
        // NaN and is then replaced by StraightRadius.
        radius = TrySmoothStraightLineCurvatureRadius(MathF.Abs(signCoef), radius);
        if (float.IsNaN(radius))
            radius = StraightRadius;
        if (AiBehaviour.DebugSteeringData is { } debug)
            debug.SteeringCurvatureRadius = radius;
        radius = ScaleSteeringRadius(radius);
        // The two overrides for tight manoeuvres come after the scaling, so
        // SteeringCurvatureRadiusCoef doesn't change their 5 m radius. Here the side of the path
        // is kept, and only the tightness changes.
        if (IsSqueezingPast())
            radius = Maths.Sign(radius) * MinSteeringRadius;
        // Evasion comes last and so wins over squeezing past. It replaces the side as well as the
        // size of the radius, but only below 10 m/s, where so tight a turn is possible.
        if (AvoidanceSystem.EvasionSide is var side and not 0f && AiData.LongitudinalVelocity < 2f * LowSpeed)
            radius = side * MinSteeringRadius;
        float steering = GetSteeringFromAngle(radius, deltaTime);
        bool isSliding = TryGetSafeSteeringFromOversteering(ref steering);
        if (!DrivingSettings.UseWallAvoidanceSteering)
            return steering;
        float anticipationTime = DrivingSettings.WallAvoidanceSteeringSettings.WallAnticipationTime;
        float walls = GetWallAvoidanceSteeringCoef(anticipationTime, Maths.Sign(steering));
        AiData.LastRawWallAnticipationSteeringCoef = walls;
        // A factor above 1 would undo the reduction that was just made for the slide, so only a
        // reduction is let through. The raw factor has been stored before this cap.
        if (isSliding)
            walls = MathF.Min(walls, 1f);
        return Maths.Clamp(walls * steering, -1f, 1f);
    }

    /// <summary>Places the steering targets on the path ahead, and returns the radius of the circle that leads to them.</summary>
    /// <param name="curvatureSignCoef">The sine of the angle to the target.</param>
    protected float GetSteeringCurvatureRadius(float deltaTime, float distanceCoef, out float curvatureSignCoef)
    {
        float velocity = AiData.LongitudinalVelocity;
        float time = GetDefaultSteeringAnticipationTime(DrivingSettings, out float coef);
        // The targets must be moved and given their offset before the radius is computed, because
        // GetSteeringDataFromSteeringTarget reads the positions that these calls leave in the
        // target.
        RacePathTarget target = PathFinder.UpdateSteeringTargets(
            deltaTime,
            distanceCoef,
            time * velocity,
            GetDefaultFarSteeringTargetDistance()
        );
        if (IsFaked)
            target.ResetSteeringTargetOffset();
        else
            target.ComputeSteeringTargetOffset(velocity, deltaTime, PathFinder.PathFollowingSettings);
        // The anticipation coefficient acts twice on the start position: once within the time and
        // once here. At a coefficient of 0.5, the start moves ahead by a quarter of the full
        // distance, not by half.
        GetSteeringDataFromSteeringTarget(
            time,
            out float radius,
            out curvatureSignCoef,
            out _,
            DrivingSettings.SteeringAnticipationStartPositionCoef * coef,
            target
        );
        return radius;
    }

    /// <summary>
    /// The threshold itself is included: a radius of 500 or -500 is still scaled, and anything
    /// straighter is returned as it is.
    /// </summary>
    protected float ScaleSteeringRadius(float radius) =>
        MathF.Abs(radius) <= STEERING_CURVATURE_RADIUS_THRESHOLD ? radius * StateSettings.SteeringCurvatureRadiusCoef : radius;

    /// <summary>Returns how far ahead the driver steers, in seconds. It is less for fast cars.</summary>
    protected float GetDefaultSteeringAnticipationTime(DrivingSettings drivingSettings, out float steeringAnticipationCoef)
    {
        Vector2 velocities = drivingSettings.SteeringAnticipationVelocityRange;
        Vector2 coefs = drivingSettings.SteeringAnticipationCoefRange;
        // The coefficient is also handed out, because the caller needs it for the start position.
        // For example, with speeds from 10 to 50 and coefficients from 1 to 0.5, a car at 30 m/s
        // gets 0.75 of the configured time.
        steeringAnticipationCoef = Utils.ClampedIntervalLerp(AiData.LongitudinalVelocity, velocities.X, velocities.Y, coefs.X, coefs.Y);
        return drivingSettings.SteeringAnticipationTime * steeringAnticipationCoef;
    }

    protected float GetDefaultFarSteeringTargetDistance()
    {
        Vector2 range = DrivingSettings.FarSteeringTargetDistanceOffsetRange;
        // The lower limit keeps the far target ahead of the car even at a standstill, where speed
        // times time is 0. The range must have X no greater than Y.
        return Maths.Clamp(AiData.LongitudinalVelocity * DrivingSettings.FarSteeringTargetAnticipationTime, range.X, range.Y);
    }

    protected void GetSteeringDataFromSteeringTarget(
        float steeringAnticipationTime,
        out float curvatureRadius,
        out float curvatureSignCoef,
        out float curvatureAngle,
        float steeringAnticipationStartPositionCoef,
        RacePathTarget target
    )
    {
        const float leastCurvature = 0.0001f;
        Vector3 origin = Dynamics.GetSteeringControlOrigin();
        if (steeringAnticipationTime > 0f && steeringAnticipationStartPositionCoef != 0f)
        {
            // The circle starts where the car is expected to be along the path, not where it is
            // now, so the steering leads the car's movement.
            origin += PathFinder.GetPathOffset(
                AiData.LongitudinalVelocity * steeringAnticipationTime * steeringAnticipationStartPositionCoef
            );
        }
        Vector3 near = AtHeightOf(target.FinalSteeringTarget, origin);
        // At low speed the direction of the velocity is unreliable, so the nose gives the tangent
        // of the circle. Only the near target counts here, and a NaN radius isn't caught until
        // GetDefaultSteering.
        if (IsMovingSlowly)
        {
            curvatureRadius = RacePathfinderHelper.GetCurvatureRadius(
                origin,
                near,
                Dynamics.ForwardVector,
                Dynamics.UpVector,
                out curvatureSignCoef,
                out curvatureAngle
            );
            return;
        }
        Vector3 way = AtHeightOf(Dynamics.Velocity, Vector3.Zero).Normalized;
        Vector3 far = AtHeightOf(target.FarSteeringTargetPosition, origin);
        float toNear = RacePathfinderHelper.GetCurvatureRadius(origin, near, way, Vector3.Up, out float nearSign, out float nearAngle);
        float toFar = RacePathfinderHelper.GetCurvatureRadius(origin, far, way, Vector3.Up, out float farSign, out float farAngle);
        float share = DrivingSettings.SteeringTargetsLerpCoef;
        // Curvatures are blended instead of radii, because a radius jumps between large positive
        // and negative values near a straight. Radii of 50 and 200 with a share of 0.5 give (0.02
        // + 0.005) / 2 = 0.0125, or 80 m. Radii of 100 and -100 cancel out to straight ahead, not
        // to a radius of 0.
        float curvature = Maths.Lerp(1f / toNear, 1f / toFar, share);
        curvatureSignCoef = Maths.Lerp(nearSign, farSign, share);
        curvatureAngle = Maths.Lerp(nearAngle, farAngle, share);
        // Curvatures of up to 0.0001, which is a radius of 10,000 m or more, count as straight.
        // This prevents a division by 0, and NaN also ends here because it fails the comparison.
        curvatureRadius = MathF.Abs(curvature) > leastCurvature ? 1f / curvature : StraightRadius;

        // Only the height is taken from the other point, so slopes don't affect the angle to a
        // target. With Vector3.Zero, the velocity becomes horizontal.
        static Vector3 AtHeightOf(Vector3 point, Vector3 other) => new(point.X, other.Y, point.Z);
    }

    /// <summary>Returns the radius to steer. If the target is almost straight ahead, the wheels stay almost straight.</summary>
    protected static float TrySmoothStraightLineCurvatureRadius(float absCurvatureSignCoef, float curvatureRadius)
    {
        const float almostStraight = 0.05f;
        // A sine of exactly 0 leaves the radius as it is.
        if (absCurvatureSignCoef is 0f or >= almostStraight)
            return curvatureRadius;
        // The cube makes the effect fade quickly as the angle grows. Near 0 the radius becomes
        // almost 20 times as large. At 0.025 the share is 0.5, its cube is 0.125, and a radius of
        // 100 becomes 337.5.
        float share = 1f - absCurvatureSignCoef / almostStraight;
        return Maths.Lerp(curvatureRadius, curvatureRadius / almostStraight, share * share * share);
    }

    protected float GetSteeringFromAngle(float curvatureRadius, float deltaTime)
    {
        float angle = GetSteeringAngleFromCurvatureRadius(curvatureRadius);
        // Stored in degrees and before smoothing, so that GetMaxSpeedForTargetSteeringAngle
        // compares the wanted angle, not the one reached so far.
        AiSteeringData.PathSteeringTargetAngle = angle * Constants.RadToDeg;
        return AiSteeringData.SmoothSteering(
            Dynamics.SteeringControl.GetPositionFromAngle(angle),
            DrivingSettings.SteeringChangeSpeed,
            deltaTime
        );
    }

    /// <summary>
    /// Returns the steering angle for a bend of this radius, in radians. The angle depends on a chord of the bend: the longer the chord, the more the
    /// car steers.
    /// </summary>
    protected float GetSteeringAngleFromCurvatureRadius(float curvatureRadius)
    {
        float length = GetCordLength(curvatureRadius);
        if (DrivingSettings.ModifyCordLengthToStickToPath)
            length = ModifyCordLengthToStickToPath(length, curvatureRadius);
        // A chord of length L in a circle of radius R spans 2 * asin(L / 2R). A chord of 10 at a
        // radius of 20 gives asin(0.25) * 2, about 29 degrees. A chord can't exceed the diameter,
        // so the clamp keeps Asin from returning NaN. The sign of the radius becomes the sign of
        // the angle.
        return 2f * MathF.Asin(Maths.Clamp(length / (2f * curvatureRadius), -1f, 1f));
    }

    protected float GetCordLength(float curvatureRadius)
    {
        const float aligned = 0.9f;
        const float narrow = 3f;
        float length = ComputeDefaultCordLength(float.IsNaN(curvatureRadius) ? StraightRadius : MathF.Abs(curvatureRadius));
        // A car that points away from its path gets the chord for a straight, whatever the radius
        // is.
        if (!PathFinder.Path.IsVehicleAlignedWithPath(Dynamics.ForwardVector, aligned))
            length = ComputeDefaultCordLength(StraightRadius);
        RacingLineItem item = RacingLineAnalyzer.NearestItem!;
        float width = curvatureRadius > 0f ? RacePathfinderHelper.GetTotalLeftWidth(item) : RacePathfinderHelper.GetTotalRightWidth(item);
        if (width >= narrow)
            return length;
        // On a narrow side the chord grows, and the car steers more, but less so at high speed. At
        // a width of 1.5 the factor is 2 at 40 m/s and 1.4 at 60 m/s. At 2.7 and 60 m/s, 0.7 * 1.2
        // = 0.84 is raised to 1, so this step never shortens the chord.
        return length
            * MathF.Max(
                1f,
                Utils.ClampedIntervalLerp(AiData.LongitudinalVelocity, 40f, 60f, 1f, 0.7f)
                    * Utils.ClampedIntervalLerp(width, 1.5f, narrow, 2f, 1f)
            );
    }

    protected float ComputeDefaultCordLength(float absCurvatureRadius) =>
        DrivingSettings.SteeringCordFromCurvatureRadiusCurve.Evaluate(absCurvatureRadius);

    /// <summary>Changes the length of the chord, so that the car steers more towards its path and less away from it.</summary>
    protected float ModifyCordLengthToStickToPath(float cordLength, float curvatureRadius)
    {
        const float straightAhead = 300f;
        const float sliding = 1f;
        const float fast = 20f;
        CordLengthModifierSettings settings = DrivingSettings.CordLengthModifierSettings;
        float toNose = AvoidanceSystem.NoseLocalDistanceFromPivot;
        float side = Maths.Sign(curvatureRadius);
        Vector3 nose = Dynamics.ForwardVector * toNose;
        // The offset is measured at the nose, not at the pivot, so it also includes the car's
        // angle to the path.
        PathFinder.GetLateralDistanceToPath(Dynamics.Position + nose, Vector3.Dot(nose, PathFinder.Path.GetPathForward()), out float aside);
        Vector2 distances;
        Vector2 coefs;
        // Different signs select the settings for the outer side of the road, and equal signs
        // those for the inner side. In both cases, closeness to that side switches to the danger
        // ranges.
        if (side != Maths.Sign(aside))
        {
            bool isInDanger = PathFinder.GetDistanceToOuterRoadSide(aside, side) < settings.DangerDistanceToOuterRoadSide;
            distances = isInDanger ? settings.OuterRoadSideDangerDistanceRange : settings.OuterRoadSideDistanceRange;
            coefs = isInDanger ? settings.OuterRoadSideDangerCordLengthCoefRange : settings.OuterRoadSideCordLengthCoefRange;
        }
        else
        {
            bool isInDanger = PathFinder.GetDistanceToInnerRoadSide(aside, side) < settings.DangerDistanceToInnerRoadSide;
            distances = isInDanger ? settings.InnerRoadSideDangerDistanceRange : settings.InnerRoadSideDistanceRange;
            coefs = isInDanger ? settings.InnerRoadSideDangerCordLengthCoefRange : settings.InnerRoadSideCordLengthCoefRange;
        }
        float coef = Utils.ClampedIntervalLerp(MathF.Abs(aside), distances.X, distances.Y, coefs.X, coefs.Y);
        bool isGoingStraight = MathF.Abs(PathFinder.PathTarget.FarSteeringMinAbsCurvatureRadius) > straightAhead;
        bool isSlidingFast = Dynamics.Oversteering > sliding && AiData.LongitudinalVelocity > fast;
        // On a straight or in a fast slide, a longer chord would add steering when it can unsettle
        // the car. Only shortening is allowed then.
        if (isGoingStraight || isSlidingFast)
            coef = MathF.Min(coef, 1f);
        return coef * cordLength;
    }

    /// <summary>Reduces the steering while the tail slides.</summary>
    protected bool TryGetSafeSteeringFromOversteering(ref float steeringPosition)
    {
        const float sliding = 1f;
        float oversteering = Dynamics.Oversteering;
        if (oversteering <= sliding)
            return false;
        // The factor starts at 0.95 just above the threshold and falls to 0.3 at 10. At 5.5 it is
        // 0.625.
        steeringPosition *= Utils.ClampedIntervalLerp(oversteering, sliding, 10f, 0.95f, 0.3f);
        return true;
    }

    /// <summary>
    /// Predicts the car's distances to the edges of the road after this time, in metres. Returns false if the path is too short for this.
    /// </summary>
    protected bool TryGetWallAvoidanceExtrapolatedData(float extrapolationTime, out float distanceToLeftWall, out float distanceToRightWall)
    {
        distanceToLeftWall = 0f;
        distanceToRightWall = 0f;
        PathFinder.GetPathData(AiData.LongitudinalVelocity * extrapolationTime, out int node, out float share);
        // The interpolation needs a following node, so the last node is refused. The distances are
        // then 0 and mean nothing, and the caller must check the result.
        if (node >= PathFinder.Path.NodesInPath - 1)
            return false;
        // Assumes constant acceleration: position + v * t + a * t² / 2.
        Vector3 position =
            Dynamics.Position
            + Dynamics.Velocity * extrapolationTime
            + Dynamics.Acceleration * (0.5f * extrapolationTime * extrapolationTime);
        RacingLineItem from = PathFinder.Path.Nodes[node]._racingLineItem!;
        RacingLineItem to = PathFinder.Path.Nodes[node + 1]._racingLineItem!;
        float aside = Vector3.Dot(position - Vector3.Lerp(from.Position, to.Position, share), Vector3.Slerp(from.Right, to.Right, share));
        float angle = RacePathfinderHelper.GetSignedAngle(
            Dynamics.ForwardVector,
            Vector3.Slerp(from.Forward, to.Forward, share),
            Dynamics.UpVector
        );
        // The reach is how far the car extends sideways from its pivot. Parallel to the road it is
        // just half the width. At an angle, the nose adds to it.
        float reach =
            MathF.Sin(angle)
                * AvoidanceSystem.NoseLocalDistanceFromPivot
                * DrivingSettings.WallAvoidanceSteeringSettings.VehicleNoseOffsetCoef
            + MathF.Cos(angle) * AvoidanceSystem.VehicleHalfWidth;
        RacePathfinderHelper.GetLerpedItemTotalWidths(from, share, out float right, out float left);
        // A negative distance means that the car would be past the edge. With 4 m on each side, an
        // offset of 1 to the right and a reach of 1, there are 4 m left and 2 m right.
        distanceToLeftWall = aside + left - reach;
        distanceToRightWall = right - aside - reach;
        return true;
    }

    /// <summary>
    /// Returns a factor on the steering. Above 1, the car steers harder away from the outer edge. Below 1, the car steers less towards the inner
    /// edge.
    /// </summary>
    /// <param name="steeringSide">-1 to the left, 1 to the right.</param>
    protected float GetWallAvoidanceSteeringCoef(float extrapolationTime, float steeringSide)
    {
        if (!TryGetWallAvoidanceExtrapolatedData(extrapolationTime, out float left, out float right))
            return 1f;
        WallAvoidanceSteeringSettings settings = DrivingSettings.WallAvoidanceSteeringSettings;
        Vector2 outer = settings.OuterWallAvoidanceDistanceRange;
        Vector2 outerCoefs = settings.OuterWallAvoidanceSteeringCoefRange;
        Vector2 inner = settings.InnerWallAvoidanceDistanceRange;
        Vector2 innerCoefs = settings.InnerWallAvoidanceSteeringCoefRange;
        // The distances are negated so that the values rise as the car nears or passes an edge.
        // Steering left makes the right edge the outer one. A side of 0 is treated as right.
        float beyondOuter = steeringSide < 0f ? -right : -left;
        float beyondInner = steeringSide < 0f ? -left : -right;
        float coef = 1f;
        // The outer edge has priority: the inner one is looked at only if the outer one has no
        // effect.
        if (beyondOuter > outer.X)
            coef = Utils.ClampedIntervalLerp(beyondOuter, outer.X, outer.Y, outerCoefs.X, outerCoefs.Y);
        else if (beyondInner > inner.X)
            coef = Utils.ClampedIntervalLerp(beyondInner, inner.X, inner.Y, innerCoefs.X, innerCoefs.Y);
        // Extra steering is damped at high speed, but never turned into a reduction. A factor of 2
        // becomes 1.3 at 55 m/s, and at 70 m/s 0.6 is raised to 1. Factors up to 1 aren't damped.
        return coef > 1f ? MathF.Max(1f, coef * Utils.ClampedIntervalLerp(AiData.LongitudinalVelocity, 40f, 70f, 1f, 0.3f)) : coef;
    }

    /// <summary>Returns whether the car is slow, and the car ahead is slow or very close.</summary>
    private bool IsSqueezingPast()
    {
        const float slow = 10f;
        const float touching = 1f;
        return AiData.LongitudinalVelocity < slow
            && (AiData.FollowSpeed < slow || AvoidanceSystem.FollowedOpponent is { NoseToTail: < touching });
    }
}
