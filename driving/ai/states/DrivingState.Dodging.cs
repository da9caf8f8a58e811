namespace Zorvik.Ai;

/// <summary>Steers away from a car that comes too close.</summary>
public abstract partial class DrivingState<T>
{
    /// <summary>Computes the steering that avoids other cars. Returns false if this isn't needed or there is no room.</summary>
    /// <param name="avoidanceSteering">
    /// The driver's steering including the evasion, from -1 (left) to 1 (right). 0 if the method returns false.
    /// </param>
    public bool ComputeAvoidanceSteering(float steering, out float avoidanceSteering)
    {
        const float most = 0.3f;
        Vector2 distances = AiAvoidanceData.CurrentLateralDistances;
        Vector2 times = AiAvoidanceData.TimeToLateralCollision;
        float angleInDeg = GetEvasionAngle(distances.X, times.X, side: 1f) - GetEvasionAngle(distances.Y, times.Y, side: -1f);
        float offset = angleInDeg == 0f ? 0f : Maths.Clamp(angleInDeg / Dynamics.SteeringControl.MaxAngleInDeg, -most, most);
        AiAvoidanceData.AvoidanceSteeringOffset = offset;
        AiAvoidanceData.AvoidanceSteeering = Maths.Clamp(steering + offset, -1f, 1f);
        avoidanceSteering = offset == 0f ? 0f : AiAvoidanceData.AvoidanceSteeering;
        return offset != 0f;
    }

    /// <summary>
    /// Returns by how many degrees to steer away from a car alongside. Returns 0 if that car is far enough away, or if there is no room to evade.
    /// </summary>
    /// <param name="distance">To the other car, in metres.</param>
    /// <param name="time">
    /// The distance divided by its change per second: negative while the cars approach each other, positive while they move apart.
    /// </param>
    /// <param name="side">The direction of the evasion: 1 for the right, -1 for the left.</param>
    private float GetEvasionAngle(float distance, float time, float side)
    {
        const float soon = 0.5f;
        float caution = AvoidanceSystem.LateralMinSafetyDistance;
        if (distance >= caution)
            return 0f;
        float toRoadSide = PathFinder.GetDistanceToInnerRoadSide(PathFinder.PathTarget.VehicleTargetToVehicleDistance, side);
        if (toRoadSide < PathFinder.WallsSafetyDistance + AvoidanceSystem.VehicleHalfWidth)
            return 0f;
        return time < soon
            ? Utils.ClampedIntervalLerp(time, 0f, soon, 12f, 0f)
            : Utils.ClampedIntervalLerp(distance, 0f, caution / 2f, 3f, 0.01f);
    }
}
