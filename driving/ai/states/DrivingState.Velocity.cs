/*
 * Finds the highest speed at which the car can follow its path. With braking points enabled,
 * GetDefaultAnticipatedVelocity takes the speed from them first, and otherwise from the bend that
 * the car is in or from the circle to the steering target. The speeds of a bend are computed once
 * and kept in its RacePathCurveData, then interpolated by the car's progress through the bend.
 * Radii become speeds in GetCurveVelocity. Separately, AdjustCurveAncitipatedVelocity lowers a
 * speed at which the wheels couldn't turn far enough, using the target angle that the steering
 * calculation stored.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>Determines how fast the path can be driven.</summary>
public abstract partial class DrivingState<T>
{
    /// <summary>
    /// The distance coefficient matters only with braking points. Without them, the speed comes
    /// from the steering target alone, and bends aren't looked up.
    /// </summary>
    protected bool GetDefaultAnticipatedVelocity(
        RacePathTarget target,
        float time,
        out float anticipatedMaxVelocity,
        float extraBrakingDistanceCoef
    )
    {
        float radiusCoef = StateSettings.VelocityCurvatureRadiusCoef;
        return DrivingSettings.UseBrakingPoints
            ? ComputeVelocityWithBrakingPoints(
                Dynamics.Position,
                target,
                time,
                radiusCoef,
                StateSettings.BrakingPointsDistanceMultiplier * extraBrakingDistanceCoef,
                out anticipatedMaxVelocity
            )
            : TryGetPathVelocityFromSteeringTarget(
                Dynamics.Position,
                target,
                radiusCoef,
                out anticipatedMaxVelocity,
                usePathCurvatureRadius: true,
                reducePathCurvatureIfOversteering: true
            );
    }

    /// <summary>
    /// The order of the operands matters: if a braking point supplies the speed, the bend isn't
    /// evaluated, and its writes to AiData and AiSteeringData don't happen.
    /// </summary>
    protected bool ComputeVelocityWithBrakingPoints(
        Vector3 referencePosition,
        RacePathTarget target,
        float time,
        float velocityCurvatureRadiusCoef,
        float brakingDistanceCoef,
        out float anticipatedMaxVelocity
    ) =>
        TryComputeVelocityFromBrakingPoints(brakingDistanceCoef, out anticipatedMaxVelocity)
        || TryComputeVelocityInCurve(
            referencePosition,
            target,
            velocityCurvatureRadiusCoef,
            out anticipatedMaxVelocity,
            useDefaultCurvatureAngle: true,
            reducePathCurvatureRadiusIfOversteering: true
        );

    /// <summary>
    /// The argument useDefaultCurvatureAngle is passed on as usePathCurvatureRadius, so it decides
    /// whether the radius of the path is blended into the speed.
    /// </summary>
    protected bool TryComputeVelocityInCurve(
        Vector3 referencePosition,
        RacePathTarget target,
        float velocityCurvatureRadiusCoef,
        out float anticipatedMaxVelocity,
        bool useDefaultCurvatureAngle,
        bool reducePathCurvatureRadiusIfOversteering
    )
    {
        const float near = 0.8f;
        const float far = 1.6f;
        // This call is needed even inside a bend. It gives the speed that TryGetVelocityFromCurve
        // may keep after the apex, and it sets the PathCurvatureRadius whose sign is compared
        // below.
        bool isKnown = TryGetPathVelocityFromSteeringTarget(
            referencePosition,
            target,
            velocityCurvatureRadiusCoef,
            out anticipatedMaxVelocity,
            useDefaultCurvatureAngle,
            reducePathCurvatureRadiusIfOversteering
        );
        // Only a bend at distance 0 counts, which means that the car is already in it. For a bend
        // still ahead, the speed to the steering target is kept, and CurrentCurveData and
        // CurveCompletion aren't updated.
        if (
            PathFinder.Path.GetClosestValidCurveData(out float distance, out int index, out float completion) is not { } curve
            || distance != 0f
        )
        {
            AiData.LastVelocityComputationOrigin = AiBehaviourData.VelocityComputationOrigin.SteeringTarget;
            return isKnown;
        }
        // The speeds must be present before they are interpolated, so this call has to come first.
        TryComputeRacePathCurveVelocities(curve, index);
        TryGetVelocityFromCurve(curve, completion, ref anticipatedMaxVelocity);
        float aside = target.VehicleTargetToVehicleDistance;
        // Slows the car if it is more than 0.8 off its target and the signs of offset and bend
        // differ. The factor is 0.8 at first, 0.65 at an offset of 1.2, and 0.5 from 1.6 on.
        if (Maths.Sign(aside) != Maths.Sign(AiSteeringData.PathCurvatureRadius) && MathF.Abs(aside) > near)
            anticipatedMaxVelocity *= Utils.ClampedIntervalLerp(MathF.Abs(aside), near, far, 0.8f, 0.5f);
        AiData.CurrentCurveData = curve;
        AiData.CurveCompletion = completion;
        AiData.LastVelocityComputationOrigin = AiBehaviourData.VelocityComputationOrigin.CurveData;
        return true;
    }

    protected void TryComputeRacePathCurveVelocities(RacePathCurveData curveData, int curveDataIndex)
    {
        // Computed speeds are reused while the bend reports that it has them. A start speed taken
        // from the car's own speed therefore stays as it was at the first computation.
        if (!curveData.HasComputedVelocities())
            ComputeRacePathCurveVelocities(curveData, curveDataIndex);
    }

    /// <summary>Computes the speeds at the start, the apex and the end of a bend.</summary>
    protected void ComputeRacePathCurveVelocities(RacePathCurveData curveData, int curveDataIndex)
    {
        const float afterEnd = 10f;
        const float slowest = 10f;
        RacePath path = PathFinder.Path;
        RacingLineItem apexItem = curveData.ApexItem!;
        RacingLineItem endItem = curveData.CurveEndItem!;
        Vector3 apex = apexItem.Position;
        Vector3 end = endItem.Position;
        // The end of the bend needs a further point to form a circle, so a point 10 beyond it is
        // taken.
        Vector3 after = RacePathfinderHelper.GetAfterPathRacingLineItemPosition(endItem, 0f, afterEnd, out RacingLineItem afterItem, out _);
        if (curveData.BrakingPointNodeIndex >= 0)
        {
            // Moves the points from the racing line to the car's actual path. Each search starts
            // at the node found before it, so the calls must follow the order of the points along
            // the road.
            int node = 0;
            apex = OnPath(apexItem, apex, ref node);
            end = OnPath(endItem, end, ref node);
            after = OnPath(afterItem, after, ref node);
        }
        // Without data for a braking point, the start speed is the car's current speed, but at
        // least 10. The apex speed comes from the circle from apex to end, and the end speed from
        // the circle from there to the point beyond.
        curveData.UpdateVelocities(
            path.GetBrakingPointData(curveData.BrakingPointItem!)?.Velocity ?? MathF.Max(AiData.LongitudinalVelocity, slowest),
            GetVelocityBetween(apex, end, apexItem.Forward),
            GetVelocityBetween(end, after, endItem.Forward)
        );

        Vector3 OnPath(RacingLineItem item, Vector3 otherwise, ref int fromNode)
        {
            // If the path has no node for this item, the point on the racing line is used, and the
            // next search starts from the same node as this one.
            if (!path.TryGetFirstNodeFromRacingLineItem(item, out int found, fromNode))
                return otherwise;
            fromNode = found;
            return RacePathfinderHelper.GetUnclampedPositionFromLateralDeviationDistance(
                item,
                0f,
                path.Nodes[found]._signedDistanceToRacingLine
            );
        }

        float GetVelocityBetween(Vector3 from, Vector3 to, Vector3 tangent) =>
            GetCurveVelocity(MathF.Abs(RacePathfinderHelper.GetCurvatureRadius(from, to, tangent)), useSteeringControlAngle: false);
    }

    /// <param name="completion">From -1 at the bend's start to 0 at its apex and 1 at its end.</param>
    protected static bool TryGetVelocityFromCurve(RacePathCurveData curveData, float completion, ref float anticipatedMaxVelocity)
    {
        // Before the apex, the squared share keeps the speed high at first and lowers it late. At
        // -0.5 the share is 0.25, so a start of 40 and an apex of 20 give 35. The speed passed in
        // is overwritten.
        if (completion < 0f)
        {
            anticipatedMaxVelocity = Maths.Lerp(
                curveData.CurveStartVelocity,
                curveData.ApexVelocity,
                (completion + 1f) * (completion + 1f)
            );
        }
        else if (curveData.CurveEndVelocity <= anticipatedMaxVelocity)
        {
            // After the apex the speed changes linearly: 20 at the apex and 30 at the end give 25
            // halfway. If the speed passed in is below the end speed, it is kept instead.
            anticipatedMaxVelocity = Maths.Lerp(curveData.ApexVelocity, curveData.CurveEndVelocity, completion);
        }
        return true;
    }

    /// <summary>Computes the speed on the circle that leads to the steering target.</summary>
    /// <param name="usePathCurvatureRadius">Whether the radius of the path also affects the speed, with a small weight.</param>
    protected bool TryGetPathVelocityFromSteeringTarget(
        Vector3 referencePosition,
        RacePathTarget target,
        float velocityCurvatureRadiusCoef,
        out float anticipatedMaxVelocity,
        bool usePathCurvatureRadius,
        bool reducePathCurvatureIfOversteering
    )
    {
        const float sliding = 0.1f;
        const float slidingMuch = 2.5f;
        const float littleTooFast = 0.1f;
        const float muchSlip = 5f;
        ComputeDefaultVelocityCurvatureData(IsMovingSlowly, target, out float pathRadius, out float velocityRadius, out _);
        float radius = MathF.Abs(velocityRadius) * velocityCurvatureRadiusCoef;
        // A radius of 0 or NaN gives no usable circle and is treated as a straight, not as the
        // tightest bend.
        if (radius == 0f || float.IsNaN(radius))
            radius = StraightRadius;
        if (reducePathCurvatureIfOversteering && Dynamics.Oversteering > sliding)
        {
            // Both radii shrink as the tail slides. At an oversteering of 1.3 the share is 0.65
            // and the radii fall to about 42%. From 2.5 on they fall to 9%.
            float share = Utils.ClampedIntervalLerp(Dynamics.Oversteering, sliding, slidingMuch, 1f, 0.3f);
            pathRadius *= share * share;
            radius *= share * share;
        }
        anticipatedMaxVelocity = ComputeDefaultCurveVelocity(usePathCurvatureRadius, radius, pathRadius);
        // A car that doesn't slide needn't slow down for a small excess.
        float velocity = AiData.LongitudinalVelocity;
        float excess = velocity - anticipatedMaxVelocity;
        // At 50 m/s with a limit of 47, the excess of 3 is below 5. A slip angle of 2.5 degrees
        // then gives 48.5, and no slip gives 50.
        if (excess > 0f && excess < littleTooFast * velocity)
            anticipatedMaxVelocity = Maths.Lerp(velocity, anticipatedMaxVelocity, MathF.Abs(Dynamics.SlipAngleInDeg) / muchSlip);
        // Stored with its sign and without the scaling above, because TryComputeVelocityInCurve
        // needs the side of the bend.
        AiSteeringData.PathCurvatureRadius = velocityRadius;
        return true;
    }

    protected void ComputeDefaultVelocityCurvatureData(
        bool isMovingSlowly,
        RacePathTarget target,
        out float pathCurvatureRadius,
        out float velocityCurvatureRadius,
        out float curvatureAngle
    )
    {
        const float almostStraight = 800f;
        // This radius starts at the target's ideal position, not at the car, so it describes the
        // path itself. On an almost straight path it serves as both radii.
        pathCurvatureRadius = velocityCurvatureRadius = GetPathCurvatureRadius(
            target,
            PathFinder.Path,
            Dynamics.UpVector,
            out curvatureAngle,
            nodeOffset: 2
        );
        if (MathF.Abs(pathCurvatureRadius) >= almostStraight)
            return;
        // In a real bend, the second radius is that of the circle from the car to its target, so a
        // car that is off its path gets a different speed. The angle is replaced as well.
        velocityCurvatureRadius = RacePathfinderHelper.GetCurvatureRadius(
            Dynamics.GetSteeringControlOrigin(),
            target.FinalSteeringTarget,
            isMovingSlowly ? Dynamics.ForwardVector : Dynamics.Velocity.Normalized,
            Dynamics.UpVector,
            out _,
            out curvatureAngle
        );
    }

    protected static float GetPathCurvatureRadius(
        RacePathTarget target,
        RacePath path,
        Vector3 upVector,
        out float steeringAngle,
        int nodeOffset
    ) =>
        RacePathfinderHelper.GetCurvatureRadius(
            target.IdealVehicleTargetPosition,
            target.FarSteeringTargetPosition,
            path.GetPathForward(nodeOffset),
            upVector,
            out _,
            out steeringAngle
        );

    protected float ComputeDefaultCurveVelocity(bool usePathCurvatureRadius, float absCurvatureRadius, float pathCurvatureRadius)
    {
        if (usePathCurvatureRadius)
        {
            // The interpolation is unclamped, so a coefficient outside 0 to 1 extrapolates. Radii
            // of 100 and 200 with a coefficient of 0.1 give 110.
            absCurvatureRadius = Maths.LerpUnclamped(
                absCurvatureRadius,
                MathF.Abs(pathCurvatureRadius),
                StateSettings.PathCurvatureRadiusCoefForSteeringTargetVelocity
            );
        }
        // The minimum is applied after GetCurveVelocity has limited the speed to MaxVelocity, so a
        // very tight radius can't bring the car to a halt.
        return MathF.Max(GetCurveVelocity(absCurvatureRadius, useSteeringControlAngle: false), MIN_CURVATURE_RADIUS_VELOCITY);
    }

    /// <summary>Returns the speed in a bend. Cautious drivers are slower in bends, but not on straights.</summary>
    protected float GetCurveVelocity(float absCurvatureRadius, bool useSteeringControlAngle)
    {
        // With constant grip, the speed in a bend grows with the root of the radius. Squaring the
        // coefficient makes it act directly on the speed: 0.9 shrinks the radius to 0.81 and the
        // speed to about 0.9. On straights MaxVelocity is the limit, so the coefficient has little
        // effect there.
        float share = AiBehaviour.BendVelocityCoefficient;
        return MathF.Min(
            Dynamics.MaxVelocity,
            Dynamics.GetCurveMaxVelocity(absCurvatureRadius * share * share, Vector3.Right, useSteeringControlAngle)
        );
    }

    /// <summary>Limits the speed while the steering is at its limit.</summary>
    protected float AdjustCurveAncitipatedVelocity(float ancitipatedVelocity, float steering) =>
        MathF.Abs(AiSteeringData.PathSteering) == 1f
            ? MathF.Min(ancitipatedVelocity, GetMaxSpeedForTargetSteeringAngle(ancitipatedVelocity))
            : ancitipatedVelocity;

    /// <summary>
    /// Returns a speed at which the wheels can turn as far as the driver wants. If they can't turn that far at any speed, returns the anticipated
    /// speed, reduced by up to half.
    /// </summary>
    protected float GetMaxSpeedForTargetSteeringAngle(float anticipatedVelocity)
    {
        const float walkingPaceInKmph = 2f;
        const float exactInDeg = 1f;
        float targetAngle = MathF.Abs(AiSteeringData.PathSteeringTargetAngle);
        float most = Dynamics.SteeringControl.GetMaxAngleInDegFromCurve(walkingPaceInKmph);
        // Each missing degree costs 3%, up to 50%. Wheels that fall 10 degrees short give 70% of
        // the speed, and from about 17 degrees on it is half.
        if (most < targetAngle)
            return (1f - Maths.Clamp((targetAngle - most) * 0.03f, 0f, 0.5f)) * anticipatedVelocity;
        float low = 0f;
        float high = AiData.LongitudinalVelocity;
        // The wheels can already turn far enough at the current speed.
        if (targetAngle - Dynamics.SteeringControl.GetMaxAngleInDegFromCurve(high * Constants.MpsToKmph) <= exactInDeg)
            return anticipatedVelocity;
        // Halves the range between a speed at which the wheels turn far enough and one at which
        // they don't. This relies on the largest angle falling as speed rises. The search ends
        // early within 1 degree of the target, and 15 halvings narrow 60 m/s to about 0.002 m/s.
        for (int i = 0; i < 15; i++)
        {
            float middle = (low + high) / 2f;
            float angle = Dynamics.SteeringControl.GetMaxAngleInDegFromCurve(middle * Constants.MpsToKmph);
            if (MathF.Abs(targetAngle - angle) <= exactInDeg)
                return middle;
            // Too small an angle means that this speed is too high, so it becomes the new upper
            // limit.
            if (angle < targetAngle)
                high = middle;
            else
                low = middle;
        }
        return (low + high) / 2f;
    }
}
