namespace Zorvik.Vehicle;

/// <summary>What a vehicle may collide with.</summary>
public abstract partial class Dynamics
{
    public bool HasCollision { get; set; }
    public bool HasRigidBodyCollision { get; set; }
    public float FrictionCoefficient { get; set; }
    public float BouncinessCoefficient { get; set; }

    public void DisableOpponentCollision() { }
    public void EnableOpponentCollision() { }
    public void DisableCollisionWith(Dynamics dynamics, object preventer) { }
    public void EnableCollisionWith(Dynamics dynamics, object preventer) { }
    public void DisableGroundCollision(bool isGroundCollisionDisabled) { }
    public void DisableWallCollision(bool isWallCollisionDisabled) { }
}
