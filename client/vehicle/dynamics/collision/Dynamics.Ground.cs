namespace Zorvik.Vehicle;

/// <summary>What is under a vehicle.</summary>
public abstract partial class Dynamics
{
    public Plane Ground { get; private set; }
    public float GroundClearance { get; private set; }
    public float SkiingCoefficient { get; private set; }
    public float ExtraLateralFriction { get; set; }
    public float ExtraLongitudinalFriction { get; set; }
    public TrackNetwork.TrackMeshColliderToMaterial? MeshColliderToMaterial { get; set; }
    public bool IsOffRoadMode => Mode == DynamicsMode.OffRoad;

    public virtual bool IsOnRoadSide => false;
    public virtual bool IsOnOffRoad => false;
    public virtual bool IsOnPenaltyMaterial => false;
    public virtual bool IsOnGround => false;
    public virtual bool IsOnAir => false;
    public virtual bool IsFarFromGround => false;
    public virtual bool IsGroundForced { get => false; set { } }
    public virtual Vector3 LateralFrictionImpulse => default;
    public virtual Vector3 LateralFrictionAngularImpulse => default;

    public virtual int GetWheelCount() => 0;
    public virtual Wheel[]? GetWheels() => null;
    public virtual int GetWheelOnGroundCount() => 0;
    public virtual bool AllDrivenWheelsOnGround() => false;
    public virtual int GetWheelFarFromGroundCount() => 0;
    public virtual bool AllWheelsFarFromGround() => false;
    public virtual bool NoWheelFarFromGround() => false;
    public virtual int GetWheelJointBrokenCount() => 0;
    public virtual float ComputeSkiingCoefficient() => 0f;

    public virtual void UpdateGround(float deltaTime) { }
    private void RunPendingRaycast() { }
    public void ForceGround(Plane plane) => ForceGround(plane.Normal, plane.Distance);
    public virtual void ForceGround(Vector3 normal, float distance) { }

    /// <summary>Takes the ground from the racing line, for places where no ray finds it.</summary>
    public bool TryUpdateGroundUsingRacingLineAnalyzer(bool hasToBeInWidthLimit) => false;
    public float GetRollAngleRelativeToGround() => 0f;
}
