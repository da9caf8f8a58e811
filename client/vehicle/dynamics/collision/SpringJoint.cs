namespace Zorvik.Vehicle;

/// <summary>A spring with a damper between two bodies, or between a body and a point of the world.</summary>
public sealed class SpringJoint(IDynamics firstDynamics, IDynamics? secondDynamics) : IJoint
{
    public IDynamics FirstDynamics { get; } = firstDynamics;
    public bool IsBroken => false;
    public IDynamics? SecondDynamics { get; set; } = secondDynamics;
    public Vector3 SecondLocalAnchor { get; set; }
    public float BumpDamping { get; set; }
    public float ReboundDamping { get; set; }
    public float Stiffness { get; set; }
    public float EmptyLength { get; set; }

    public void Initialize() { }
    public bool TryApplyImpulse(float deltaTime) => false;
    public void Clear() { }
    public void Destroy() { }
}
