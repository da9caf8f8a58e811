/*
 * Leads the player's car along a path back to the racing line and derives steering, a target speed
 * and an urgency from it. UpdateAssistancePath keeps the path valid, and FollowAssistancePath
 * computes the steering and then the speed, which depends on it. ComputeAssistanceFollowingData
 * adds the data for following another car, and ComputeAssistanceVelocityCommands turns the results
 * into the final request. The steps pass their results through AiData and AiSteeringData, so they
 * rely on being called in that order.
 */
using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Assists a human player, at the level that the player has chosen. The path leads from the player's car back to the racing line.</summary>
public abstract partial class AssistanceState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId)
    : DrivingState<T>(aiBehaviour, stateSettings, stateId)
    where T : AssistanceStateSettings
{
    private const float MinEmergencyCoef = 0.01f;

    /// <summary>
    /// StateSettings.AssistanceSettings must be set before this is used; null isn't handled here.
    /// </summary>
    private AssistanceSettings Assistance => StateSettings.AssistanceSettings!;

    /// <summary>
    /// BrakingPointData must exist before a path is requested, because RequestAssistancePath reads
    /// its TotalVelocityCoef.
    /// </summary>
    public override void Init()
    {
        base.Init();
        BrakingPointData = new AiStateBrakingPointData(
            StateSettings.BrakingPointVelocityCoef,
            StateSettings.BrakingPointsCurvatureRadiusCoef
        );
    }

    /// <summary>
    /// Clears the flag without touching the steering limit. That works because OnStop has already
    /// lifted any reduction from the previous run.
    /// </summary>
    public override void OnStart()
    {
        _previousSteeringValidityTime = 0f;
        _hasDisabledSteeringAssistance = false;
    }

    /// <summary>
    /// Without this, the overtaking factor would stay on the car's steering limit after the state
    /// ends.
    /// </summary>
    public override void OnStop() => TryEnableSteeringAssistance();

    /// <summary>Updates the path of the assistance. Returns false if there is no path.</summary>
    protected bool UpdateAssistancePath(Vector3 vehiclePosition, float time)
    {
        RefreshBrakingPointsVelocity(time);
        if (PathFinder.IsPathInvalid)
            return RequestAssistancePath(vehiclePosition, time);
        if (PathFinder.CanUpdateLateralDeviation(time))
            ReturnPathToRacingLine(vehiclePosition, time);
        return true;
    }

    /// <summary>
    /// Requests a new path and, if that succeeds, shifts it and computes the speeds of its braking
    /// points. On failure it returns false and leaves both steps out, so the next update tries
    /// again if the path is still invalid.
    /// </summary>
    protected bool RequestAssistancePath(Vector3 vehiclePosition, float time)
    {
        // The new path continues the old one only if the car has reached its end. The reason is
        // read before the request, which could change it.
        bool goesOn = PathFinder.InvalidityType == RacePathfinder.PathInvalidityType.EndReached;
        if (!PathFinder.RequestContinuousPath(vehiclePosition, goesOn, isFirstPath: false))
            return false;
        ReturnPathToRacingLine(vehiclePosition, time);
        ComputeBrakingPointsVelocityFromCurves(
            StateSettings.AssistanceBrakingCurvatureRadiusCoef * StateSettings.BrakingPointsCurvatureRadiusCoef,
            BrakingPointData.TotalVelocityCoef
        );
        return true;
    }

    /// <summary>
    /// Returns false if no speed is known. The steering and PathAnticipatedVelocity have been
    /// overwritten by then, but the target and the urgency haven't been updated.
    /// </summary>
    protected bool FollowAssistancePath(float currentTime, float deltaTime)
    {
        RacePathTarget target = GetDefaultPathTarget();
        AiSteeringData.PathSteering = GetAssistanceSteering(deltaTime);
        if (!GetAssistanceAnticipatedVelocity(target, currentTime, out _))
            return false;
        target.ComputeVehicleTargetDistance(Dynamics.Position, deltaTime, PathFinder.PathFollowingSettings);
        target.ComputeIdealVehicleTargetPostion(Dynamics.Position);
        target.ResetSteeringTargetOffset();
        // Reads the speed that GetAssistanceAnticipatedVelocity has just stored and replaces it
        // with the reduced one. The urgency on the next line must be based on the reduced speed,
        // so keep this order.
        AiData.PathAnticipatedVelocity = SmoothAccelerationInCurves();
        AssistanceUpdateVelocityChangeEmergency(MinEmergencyCoef);
        return true;
    }

    protected bool GetAssistanceAnticipatedVelocity(RacePathTarget target, float time, out float anticipatedMaxVelocity)
    {
        float radiusCoef = StateSettings.VelocityCurvatureRadiusCoef * StateSettings.PathCurvatureRadiusCoef;
        bool isKnown = DrivingSettings.UseBrakingPoints
            ? ComputeAssistanceVelocityWithBrakingPoints(
                Dynamics.Position,
                target,
                time,
                radiusCoef,
                StateSettings.AssistanceBrakingDistanceCoef * StateSettings.BrakingPointsDistanceMultiplier,
                out anticipatedMaxVelocity,
                usePathCurvatureRadius: true,
                reducePathCurvatureRadiusIfOversteering: false
            )
            : TryGetPathVelocityFromSteeringTarget(
                Dynamics.Position,
                target,
                radiusCoef,
                out anticipatedMaxVelocity,
                usePathCurvatureRadius: true,
                reducePathCurvatureIfOversteering: false
            );
        AiData.PathAnticipatedVelocity = anticipatedMaxVelocity;
        return isKnown;
    }

    /// <summary>
    /// Braking points come first. The speed for the bend is computed only if they yield none, and
    /// its result then replaces the out value.
    /// </summary>
    protected bool ComputeAssistanceVelocityWithBrakingPoints(
        Vector3 referencePosition,
        RacePathTarget target,
        float time,
        float velocityCurvatureRadiusCoef,
        float brakingDistanceCoef,
        out float anticipatedMaxVelocity,
        bool usePathCurvatureRadius,
        bool reducePathCurvatureRadiusIfOversteering
    ) =>
        TryComputeVelocityFromBrakingPoints(brakingDistanceCoef, out anticipatedMaxVelocity)
        || TryComputeVelocityInCurve(
            referencePosition,
            target,
            velocityCurvatureRadiusCoef,
            out anticipatedMaxVelocity,
            usePathCurvatureRadius,
            reducePathCurvatureRadiusIfOversteering
        );

    /// <summary>Returns the steering. The assistance aims farther ahead than AI drivers do.</summary>
    protected float GetAssistanceSteering(float deltaTime)
    {
        // Multiplied by the speed below, this time becomes a distance: 0.5 s at 40 m/s gives 20 m.
        float time = GetDefaultSteeringAnticipationTime(DrivingSettings, out _) * StateSettings.SteeringAnticipationCoef;
        RacePathTarget target = PathFinder.UpdateSteeringTargets(
            deltaTime,
            StateSettings.SteeringTargetDistanceCoef,
            time * AiData.LongitudinalVelocity,
            GetDefaultFarSteeringTargetDistance()
        );
        GetSteeringDataFromSteeringTarget(
            time,
            out float radius,
            out float signCoef,
            out _,
            steeringAnticipationStartPositionCoef: 0f,
            target
        );
        radius = TrySmoothStraightLineCurvatureRadius(MathF.Abs(signCoef), radius);
        // The radius can be negative, so its size is compared. Only radii below the threshold are
        // scaled; straighter sections keep theirs.
        if (MathF.Abs(radius) < STEERING_CURVATURE_RADIUS_THRESHOLD)
            radius *= StateSettings.SteeringCurvatureRadiusCoef;
        return GetSteeringFromAngle(radius, deltaTime);
    }

    /// <summary>Returns the target speed. The more the player or the assistance steers, the lower the speed.</summary>
    protected float SmoothAccelerationInCurves()
    {
        // Without inputs the target speed is 0, not the speed of the path.
        if (Dynamics.Inputs is not { } inputs)
            return 0f;
        float steering = MathF.Max(MathF.Abs(AiSteeringData.PathSteering), MathF.Abs(inputs.GetSteeringControlPosition()));
        float velocity = AiData.LongitudinalVelocity;
        // The stronger of the two steering values counts. With steering 0.5, a coefficient of 0.2
        // and a path speed of 50, the target is 50 * (1 - 0.1) = 45.
        float target = AiData.PathAnticipatedVelocity * (1f - steering * StateSettings.CurveMaxVelocityCoef);
        return velocity >= target
            ? target
            : MathF.Max(target, velocity + (target - velocity) * (1f - steering * StateSettings.CurveVelocityDecreaseCoef));
    }

    /// <summary>
    /// Sets how urgently the speed must change. A negative threshold lets mild slowing count as
    /// acceleration: at -2, a change of -1 gets the acceleration value. Below the threshold, the
    /// urgency starts from 1 and changes with the excess: a change of -6 and a coefficient of -0.5
    /// give -4 * -0.5 + 1 = 3, before clamping.
    /// </summary>
    protected void AssistanceUpdateVelocityChangeEmergency(float minVelocityEmergencyCoef)
    {
        float change = AiData.PathAnticipatedVelocity - AiData.LongitudinalVelocity;
        float light = StateSettings.LightCurveBrakingDeltaSpeed;
        AiData.PathVelocityChangeEmergencyCoef =
            AiData.PathAnticipatedVelocity < 0f || change > 0f || change > light
                ? StateSettings.PathAccelerationMaxEmergencyChangeCoef
                : Maths.Clamp(
                    (change - light) * StateSettings.SpeedChangeEmergencyCoef + 1f,
                    minVelocityEmergencyCoef,
                    StateSettings.PathDecelerationMaxEmergencyChangeCoef
                );
    }

    /// <summary>
    /// Does nothing if avoidance mustn't affect the speed. If no car is followed, the urgency is 1.
    /// </summary>
    protected void ComputeAssistanceFollowingData(float time)
    {
        if (!Assistance.UseAvoidanceForVelocity)
            return;
        AiData.UpdateFollowSpeed(
            AvoidanceSystem.FollowSpeed,
            AvoidanceSystem.FollowedOpponent is { } ahead ? GetEmergencyBehind(ahead) : 1f,
            time
        );
    }

    /// <summary>
    /// With a factor of 0.25, a TTC of 2 gives 0.5. With a positive factor, a TTC of zero or less
    /// gives the minimum, 0.01, and a huge one gives the upper limit.
    /// </summary>
    protected float GetEmergencyBehind(OpponentAvoidanceData ahead) =>
        Maths.Clamp(ahead.TTC * StateSettings.FollowSpeedEmergencyCoef, MinEmergencyCoef, StateSettings.MaxFollowSpeedEmergency);

    protected void ComputeAssistanceVelocityCommands()
    {
        if (Assistance.UseAvoidanceForVelocity)
            ComputeDefaultVelocityCommands();
        else
        {
            // Avoidance is off, so the path's speed and urgency are passed on unchanged.
            // FollowAssistancePath must have set them in this cycle, or old values are requested.
            AiData.RequestedVelocity = AiData.PathAnticipatedVelocity;
            AiData.RequestedEmergencyCoef = AiData.PathVelocityChangeEmergencyCoef;
        }
    }

    /// <summary>
    /// Shifts the path by an amount that OnPathDeviationUpdated scales. A new path is shifted at
    /// once, without asking CanUpdateLateralDeviation; a path already in use waits for it.
    /// </summary>
    private void ReturnPathToRacingLine(Vector3 vehiclePosition, float time) =>
        PathFinder.UpdateAssistancePathDeviation(
            vehiclePosition,
            PathFinder.OnPathDeviationUpdated(time) * StateSettings.LateralDistanceDecreaseSpeed,
            isFirstUpdate: false,
            AvoidanceSystem.VehicleHalfWidth,
            PathFinder.WallsSafetyDistance
        );
}
