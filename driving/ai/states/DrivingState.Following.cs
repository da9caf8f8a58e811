using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Follows the path or a slower car, and sets pedals and steering.</summary>
public abstract partial class DrivingState<T>
{
    /// <summary>The most urgent emergency coefficient: the car should reach the planned speed within this time, in seconds.</summary>
    private const float MinEmergencyCoef = 0.01f;

    /// <summary>Steers along the path, and determines the speed that the path allows. Returns false if this speed is unknown.</summary>
    protected bool FollowPath(float currentTime, float deltaTime, float extraBrakingDistanceCoef)
    {
        RacePathTarget target = SteerAlongPath(deltaTime);
        bool isKnown = GetDefaultAnticipatedVelocity(target, currentTime, out float velocity, extraBrakingDistanceCoef);
        return SetAnticipatedVelocity(target, velocity, isKnown, deltaTime);
    }

    protected RacePathTarget SteerAlongPath(float deltaTime)
    {
        RacePathTarget target = GetDefaultPathTarget();
        AiSteeringData.PathSteering = GetDefaultSteering(deltaTime);
        return target;
    }

    protected bool SetAnticipatedVelocity(RacePathTarget target, float velocity, bool isKnown, float deltaTime)
    {
        AiData.PathAnticipatedVelocity = velocity;
        if (!isKnown)
            return false;
        target.ComputeVehicleTargetDistance(Dynamics.Position, deltaTime, PathFinder.PathFollowingSettings);
        // Far from the player, cars slide along the racing line, regardless of their wheels.
        AiData.PathAnticipatedVelocity = Dynamics.IsFakeSimulationEnabled
            ? velocity * StateSettings.FakedVelocityCoef
            : AdjustCurveAncitipatedVelocity(velocity, AiSteeringData.PathSteering);
        DefaultUpdateVelocityChangeEmergency(StateSettings.MaxSpeedChangeEmergencyCoef, MinEmergencyCoef, useCurveData: true);
        return true;
    }

    protected RacePathTarget GetDefaultPathTarget() => PathFinder.GetPathTargets();

    /// <summary>Determines how hard the pedals are used to reach the speed that the path allows.</summary>
    protected void DefaultUpdateVelocityChangeEmergency(
        float maxVelocityEmergencyCoef,
        float minVelocityEmergencyCoef,
        bool useCurveData
    ) =>
        AiData.PathVelocityChangeEmergencyCoef = GetVelocityChangeEmergency(
            maxVelocityEmergencyCoef,
            minVelocityEmergencyCoef,
            useCurveData
        );

    protected void ComputeDefaultFollowingData(float time)
    {
        const float touching = 0.1f;
        const float closingFast = 1.5f;
        float emergency = 1f;
        if (AvoidanceSystem.FollowedOpponent is { } opponent)
        {
            Vector2 range = StateSettings.FollowSpeedClrRange;
            Vector2 coefs = StateSettings.FollowSpeedClrCoefRange;
            emergency =
                opponent.TTC < touching && opponent.CLR <= closingFast * opponent.NoseToTail
                    ? 0f
                    : Utils.ClampedIntervalLerp(opponent.CLR, range.X, range.Y, coefs.X, coefs.Y);
            emergency = Maths.Clamp(
                emergency + opponent.TTC * StateSettings.FollowSpeedEmergencyCoef,
                MinEmergencyCoef,
                StateSettings.MaxFollowSpeedEmergency
            );
        }
        AiData.UpdateFollowSpeed(AvoidanceSystem.FollowSpeed, emergency, time);
    }

    /// <summary>Chooses the speed from those that the path, a slower car ahead and obstacles allow.</summary>
    protected void ComputeDefaultVelocityCommands()
    {
        bool isFollowing = AiData.LongitudinalVelocity >= AiData.FollowSpeed;
        if (isFollowing && AiData.FollowSpeed < AiData.PathAnticipatedVelocity)
        {
            AiData.RequestedVelocity = AiData.FollowSpeed;
            AiData.RequestedEmergencyCoef = AiData.FollowVelocityChangeEmergencyCoef;
        }
        else
        {
            AiData.RequestedVelocity = AiData.PathAnticipatedVelocity;
            AiData.RequestedEmergencyCoef = AiData.PathVelocityChangeEmergencyCoef;
        }
        AiData.IsSlowingDownToAvoidOpponent = isFollowing;
        float pastObstacles = AvoidanceSystem.GetObstacleSpeed();
        if (pastObstacles >= AiData.RequestedVelocity)
            return;
        AiData.RequestedVelocity = pastObstacles;
        AiData.RequestedEmergencyCoef = MinEmergencyCoef;
    }

    protected void UpdateDefaultAiControls(float deltaTime, bool reduceSteeringWhenBraking, bool adjustEnginePedalPosition)
    {
        float velocity = AiData.RequestedVelocity;
        float steering = AiSteeringData.PathSteering;
        float walls = AiData.LastRawWallAnticipationSteeringCoef;
        if (walls > 1f)
        {
            Vector2 slowDown = DrivingSettings.WallAvoidanceSteeringSettings.OuterWallAvoidanceSlowDownCoefRange;
            velocity *= Utils.ClampedIntervalLerp(
                walls,
                1f,
                DrivingSettings.WallAvoidanceSteeringSettings.OuterWallAvoidanceSteeringCoefRange.Y,
                slowDown.X,
                slowDown.Y
            );
        }
        AiBehaviour.UpdateAiControls(velocity, AiData.RequestedEmergencyCoef, deltaTime, steering);
        if (adjustEnginePedalPosition)
            AdjustEnginePedalPosition(steering);
        if (!reduceSteeringWhenBraking || AiBehaviour.BrakingControlPedalPosition != 1f)
            return;
        Vector2 slide = DrivingSettings.BrakingUndersteeringRange;
        Vector2 coefs = DrivingSettings.BrakingUndersteeringSteeringCoefRange;
        float velocityAside = GetFrontAxleLateralVelocity();
        AiBehaviour.UpdateSteeringPosition(
            AiBehaviour.SteeringControlPosition
                * Utils.ClampedIntervalLerp(velocityAside * velocityAside, slide.X, slide.Y, coefs.X, coefs.Y)
        );
    }

    protected float GetFrontAxleLateralVelocity() =>
        Dynamics is CarDynamics car ? MathF.Abs(car.FourWheelElement.FrontAxle.LateralVelocity) : 0f;

    /// <summary>Reduces the throttle during strong steering. Reduces it further while the car steers back to its path.</summary>
    protected void AdjustEnginePedalPosition(float pathSteering)
    {
        const float slow = 10f;
        const float gentle = 0.2f;
        const float lift = 0.7f;
        const float far = 1.5f;
        const float leastShare = 0.2f;
        float steering = MathF.Abs(pathSteering);
        float aside = PathFinder.PathTarget.VehicleTargetToVehicleDistance;
        if (AiData.LongitudinalVelocity <= slow || steering <= gentle)
            return;
        float pedal = MathF.Max(0f, AiBehaviour.EnginePedalPosition - MathF.Max(0f, lift * steering - gentle));
        if (AiBehaviour.BrakingControlPedalPosition == 0f && Maths.Sign(pathSteering) != Maths.Sign(aside))
            pedal *= Utils.ClampedIntervalLerp(MathF.Abs(aside), 0f, far, 1f, leastShare);
        AiBehaviour.UpdateEnginePedalPosition(pedal);
    }

    private float GetVelocityChangeEmergency(float most, float least, bool useCurveData)
    {
        float change = AiData.PathAnticipatedVelocity - AiData.LongitudinalVelocity;
        if (
            useCurveData
            && AiData.CurrentCurveData is not null
            && change >= 0f
            && AiData.LastVelocityComputationOrigin == AiBehaviourData.VelocityComputationOrigin.CurveData
        )
        {
            float completion = AiData.CurveCompletion;
            Vector2 range = completion < 0f ? DrivingSettings.PreApexCurveEmergencyRange : DrivingSettings.PostApexCurveEmergencyRange;
            return Maths.Lerp(range.X, range.Y, completion < 0f ? completion + 1f : completion);
        }
        float steering = MathF.Abs(AiSteeringData.PathSteering);
        if (change > 0f || AiData.PathAnticipatedVelocity < 0f)
        {
            float low = steering * most * StateSettings.AccelerationEmergencyCoef;
            return Maths.Clamp(low + steering * (most - low), low, most);
        }
        return change > StateSettings.LightCurveBrakingDeltaSpeed
            ? Maths.Clamp(least + (most - least) * steering, least, most)
            : Maths.Clamp(most + change * StateSettings.SpeedChangeEmergencyCoef, least, most);
    }
}
