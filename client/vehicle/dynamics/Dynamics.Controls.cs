namespace Zorvik.Vehicle;

/// <summary>What the driver does: the player, an AI, or both when driving aids are on.</summary>
public abstract partial class Dynamics
{
    public IInputs? Inputs { get; set; }
    public IAiBehaviour? AiBehaviour { get; set; }
    public float AutoBrakingCoefficient { get; set; }
    public float AutoVelocityCoefficient { get; set; }
    public float AutoSteeringControlCoefficient { get; set; }
    public float AutoSteeringControlMaxVelocity { get; set; } = 0.6f;
    public float AutoSteeringControlMaxPenaltyCoefficient { get; set; }
    public float AutoSteeringControlPenaltyCoefficient => AutoSteeringControlCoefficient * AutoSteeringControlMaxPenaltyCoefficient;
    public float StabilityAssistanceCoefficient { get; set; }
    public float StabilityAssistanceMaxPenaltyCoefficient { get; set; }
    public float StabilityAssistancePenaltyCoefficient => StabilityAssistanceCoefficient * StabilityAssistanceMaxPenaltyCoefficient;
    public bool HasAutoBraking => AutoBrakingCoefficient > 0f;
    public bool HasAutoVelocity => AutoVelocityCoefficient > 0f;
    public bool HasAutoSteeringControl => AutoSteeringControlCoefficient > 0f;
    public bool HasStabilityAssistance => StabilityAssistanceCoefficient > 0f;
    public int ConvertedSteeringControlPosition { get; set; }

    /// <summary>Works out the commands and hands them to the vehicle's controls; runs after each step.</summary>
    protected void UpdateControls(float deltaTime) { }
    public void SetSteeringControlPosition(float steeringControlPosition) { }
    public virtual Vector3 GetSteeringControlOrigin() => Position;
    public virtual float GetSteeringControlPositionFromDirection(Vector3 directionCommand) => 0f;
    public virtual float GetSteeringControlPositionFromTarget(Vector3 positionCommand) => 0f;
    public virtual float GetCurvatureRadiusFromSteeringAngle(float steeringAngle) => 0f;
    public virtual float GetSteeringAngleFromCurvatureRadius(float curvatureRadius) => 0f;
    public void SetSteeringControlPositionFromDirection(Vector3 directionCommand) { }
    public void SetSteeringControlPositionFromTarget(Vector3 positionCommand) { }
    public float GetSteeringControlPositionFromCurvatureRadius(float curvatureRadius) => 0f;
}
