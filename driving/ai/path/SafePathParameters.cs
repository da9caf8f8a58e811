namespace Zorvik.Ai;

/// <summary>
/// Parameters for moving a car's path sideways. Sizes and distances are in metres. The coefficients are factors on the speed of the movement.
/// </summary>
public readonly struct SafePathParameters(
    float vehicleHalfWith,
    float vehicleHalfLength,
    float lateralCautionDistance,
    float wallsSafetyDistance,
    float leftAvoidanceSpeedCoef,
    float rightAvoidanceSpeedCoef
)
{
    public readonly float vehicleHalfWith = vehicleHalfWith;
    public readonly float vehicleHalfLength = vehicleHalfLength;
    public readonly float lateralCautionDistance = lateralCautionDistance;
    public readonly float wallsSafetyDistance = wallsSafetyDistance;
    public readonly float leftAvoidanceSpeedCoef = leftAvoidanceSpeedCoef;
    public readonly float rightAvoidanceSpeedCoef = rightAvoidanceSpeedCoef;

    public SafePathParameters(float vehicleHalfWith, float vehicleHalfLength, float lateralCautionDistance, float wallsSafetyDistance)
        : this(vehicleHalfWith, vehicleHalfLength, lateralCautionDistance, wallsSafetyDistance, 1f, 1f) { }
}
