/*
 * Turns the car's speed and the curvature towards its current target into an aiming distance, then
 * places a near and a far steering target on the path at that distance. UpdateSteeringTargets
 * drives the sequence: rough target, distance, search on the path, final targets. The distance
 * itself comes from two curves, is shortened before a bend where room is scarce, and is then
 * limited in how fast it may change. Results go into the shared _target and into
 * _steeringTargetDistance, which the next update uses as its starting value.
 */
using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Chooses how far ahead the car aims. In metres, seconds and metres per second.</summary>
public sealed partial class RacePathfinder
{
    /// <summary>
    /// Both curves are filled by InitCurves, which the constructor calls; calling it again replaces
    /// them.
    /// </summary>
    private AnimationCurve _steeringDistanceByCurvatureRadius;
    private AnimationCurve _steeringDistanceCoefByVelocity;
    /// <summary>
    /// Start sets this to the base distance, and each successful UpdateSteeringTargets overwrites
    /// it.
    /// </summary>
    private float _steeringTargetDistance;
    private float _noAnticipationSteeringDistance;

    public float SteeringTargetDistance => _steeringTargetDistance;

    /// <summary>How far ahead the driver aims, without the distance that the car covers during the anticipation time.</summary>
    public float NoAnticipationSteeringDistance => _noAnticipationSteeringDistance;

    public RacePathTarget UpdateSteeringTargets(
        float deltaTime,
        float distanceCoef,
        PathfollowingSettings settings,
        float additionalDistance,
        float farSteeringTargetDistanceOffset
    ) => UpdateSteeringTargets(deltaTime, distanceCoef, additionalDistance, farSteeringTargetDistanceOffset);

    /// <summary>Places the near and the far steering target. Called once per decision of the driver.</summary>
    /// <param name="farSteeringTargetDistanceOffset">Metres from the near target to the far one.</param>
    public RacePathTarget UpdateSteeringTargets(
        float deltaTime,
        float distanceCoef,
        float additionalDistance,
        float farSteeringTargetDistanceOffset
    )
    {
        float velocity = _aiBehaviour.AiData!.LongitudinalVelocity;
        float wall = _pathfollowingSettings.PidOffsetWallDistance;
        // A NaN speed would spread into the distance and the targets, so the previous target is
        // returned untouched.
        if (float.IsNaN(velocity))
            return _target;
        // This pass comes first because the radius below is measured to the target's steering
        // position.
        ComputeSteeringTarget(smoothTarget: false, isApproximateSteeringTarget: true, wall);
        bool hasDistance = TryComputeDefaultSteeringTargetDistance(
            velocity,
            distanceCoef,
            additionalDistance,
            deltaTime,
            out float distance,
            out _,
            out float absCurvatureRadius
        );
        // Without a valid radius the stored distances keep their previous values.
        if (!hasDistance)
            return _target;
        Dynamics dynamics = _aiBehaviour.Dynamics;
        // The | operator, unlike ||, evaluates both calls, so the far target is looked up even
        // when the near one reports a problem.
        PathInvalidityType result =
            _racePath.TryGetSteeringTarget(distance, _racingLineAnalyzer!, dynamics.Position, _target, invalidationDistance: -1f)
            | _racePath.TryGetFarSteeringTarget(
                distance + farSteeringTargetDistanceOffset,
                _racingLineAnalyzer!,
                dynamics.Position,
                _target,
                invalidationDistance: -1f
            );
        // Written only on a problem, so a good result here doesn't erase an invalidity that was
        // found earlier. RequestNeutralPath resets it.
        if (result != PathInvalidityType.None)
            InvalidityType = result;
        float least = _pathfollowingSettings.MinSteeringDistance;
        _steeringTargetDistance = MathF.Max(least, distance);
        _noAnticipationSteeringDistance = MathF.Max(least, distance - additionalDistance);
        // Only ever lowers the value, so a tighter radius already on the target survives.
        _target.SteeringMinAbsCurvatureRadius = MathF.Min(_target.SteeringMinAbsCurvatureRadius, absCurvatureRadius);
        bool isSmooth = !dynamics.IsFakeSimulationEnabled || _aiBehaviour.UseFullAiInFakedPhysics;
        ComputeSteeringTarget(isSmooth, isApproximateSteeringTarget: false, wall);
        ComputeFarSteeringTarget(isSmooth);
        ComputeFinalSteeringTarget(steeringOffsetCoef: -1f);
        return _target;
    }

    /// <summary>Computes how far ahead the driver aims. Returns false if a position is invalid (NaN).</summary>
    /// <param name="curvatureRadius">The radius of the curve from the car to the current target; positive to the right.</param>
    public bool TryComputeDefaultSteeringTargetDistance(
        float longitudinalVelocity,
        float distanceCoef,
        float additionalDistance,
        float deltaTime,
        out float steeringAnticipationDistance,
        out float curvatureRadius,
        out float absCurvatureRadius
    )
    {
        curvatureRadius = RacePathfinderHelper.GetCurvatureRadius(
            _aiBehaviour.Dynamics.Position,
            _target.SteeringTargetPosition,
            _racePath.GetPathForward()
        );
        absCurvatureRadius = MathF.Abs(curvatureRadius);
        // Assigned before the NaN check, so a caller that gets false still receives the base
        // distance.
        steeringAnticipationDistance = _pathfollowingSettings.BaseSteeringAnticipationDistance;
        if (float.IsNaN(curvatureRadius))
            return false;
        // The coefficient scales only the distance from the curves. With 20 m from the curves, a
        // coefficient of 0.5 and 4 m extra, the result is 14 m.
        float distance = ComputeSteeringAnticipationDistance(absCurvatureRadius, longitudinalVelocity) * distanceCoef + additionalDistance;
        // Smoothing comes after the reduction for bends, so a sudden cut is also spread over
        // several updates. The result isn't stored here; UpdateSteeringTargets does that.
        steeringAnticipationDistance = SmoothSteeringDistance(
            GetSafeSteeringAnticipationDistance(distance, additionalDistance),
            _steeringTargetDistance,
            deltaTime
        );
        return true;
    }

    /// <summary>Reduces the distance if the car would otherwise cut the next bend.</summary>
    public float GetSafeSteeringAnticipationDistance(float steeringAnticipationDistance, float additionalDistance)
    {
        const float slow = 10f;
        const float close = 2f;
        const float leastShare = 0.3f;
        if (
            _aiBehaviour.AiData!.LongitudinalVelocity < slow
            || _racePath.GetClosestValidCurveData(out _, out _, out float completion) is not { } curve
            || completion >= 0f
        )
            return steeringAnticipationDistance;
        float toApex = curve.ApexDistance - _racePath.CrossedDistance;
        float aside = _racePath.CrossedNodeSignedDistance;
        // Aiming no farther than the apex can't cut across it.
        if (steeringAnticipationDistance <= toApex)
            return steeringAnticipationDistance;
        // Room is the width at the apex between the path's present offset and the road edge on the
        // curve's side. It is negative if that offset lies beyond the edge.
        float room =
            curve.CurveSide > 0f
                ? RacePathfinderHelper.GetTotalRightWidth(curve.ApexItem!) - aside
                : aside + RacePathfinderHelper.GetTotalLeftWidth(curve.ApexItem!);
        if (room >= close)
            return steeringAnticipationDistance;
        // Example: with 1 m of room the share is 0.3 + 0.75 * 0.7 = 0.825. For an apex 20 m ahead,
        // 10 m extra and a wanted 40 m, the first limit is 10.25 m, but the share of the apex
        // distance, 16.5 m, is larger and wins.
        float share = Utils.ClampedIntervalLerp(room, -close, close, leastShare, 1f);
        return MathF.Max(MathF.Min(steeringAnticipationDistance, share * additionalDistance + close), share * toApex);
    }

    /// <summary>
    /// Moves from the previous distance towards the wanted one by at most speed times time step: at
    /// 20 m/s and 0.05 s, going from 15 m to 25 m gives 16 m. While the dynamics clock is at zero,
    /// the command is taken directly, without the minimum.
    /// </summary>
    public float SmoothSteeringDistance(float steeringDistanceCommand, float previousSteeringTargetDistance, float deltaTime) =>
        _aiBehaviour.DynamicsTime <= 0f
            ? steeringDistanceCommand
            : MathF.Max(
                _pathfollowingSettings.MinSteeringDistance,
                Maths.MoveTowards(
                    previousSteeringTargetDistance,
                    steeringDistanceCommand,
                    _pathfollowingSettings.SteeringDistanceChangeSpeed * deltaTime
                )
            );

    public float ComputeSteeringAnticipationDistance(float absCurvatureRadius) =>
        _steeringDistanceByCurvatureRadius.Evaluate(absCurvatureRadius);

    public float ComputeSteeringAnticipationDistanceCoef(float velocity) => _steeringDistanceCoefByVelocity.Evaluate(velocity);

    /// <summary>
    /// Multiplies the two lookups, so the velocity curve acts as a factor on the distance for the
    /// radius: 20 m and 1.2 give 24 m.
    /// </summary>
    public float ComputeSteeringAnticipationDistance(float absCurvatureRadius, float velocity) =>
        ComputeSteeringAnticipationDistance(absCurvatureRadius) * ComputeSteeringAnticipationDistanceCoef(velocity);

    public void ComputeSteeringTarget(bool smoothTarget, bool isApproximateSteeringTarget, float pidWallDistance) =>
        _racePath.ComputeSteeringTarget(_target, smoothTarget, isApproximateSteeringTarget, pidWallDistance);

    public void ComputeFarSteeringTarget(bool smoothTarget) => _racePath.ComputeFarSteeringTarget(_target, smoothTarget);

    /// <summary>
    /// UpdateSteeringTargets calls this last, once the near and far targets are computed.
    /// </summary>
    public void ComputeFinalSteeringTarget(float steeringOffsetCoef) => _racePath.ComputeFinalSteeringTarget(_target, steeringOffsetCoef);
}
