namespace Zorvik.Vehicle;

/// <summary>A wanted change of velocity along one direction at one point of a body, and the impulse that brings it.</summary>
public sealed class JointConstraint(IDynamics firstDynamics, IDynamics? secondDynamics) : IJoint
{
    public IDynamics FirstDynamics { get; } = firstDynamics;
    public IDynamics? SecondDynamics { get; } = secondDynamics;
    public bool IsValid { get; set; }
    public Vector3 FirstAnchor { get; set; }
    public Vector3 SecondLocalAnchor => default;
    public float BouncinessCoefficient { get; set; }
    public Vector3 Vector { get; set; }
    public float DistanceOffset { get; set; }
    public float VelocityOffset { get; set; }
    public float MaxImpulse { get; set; }
    public float ImpulseNorm { get; set; }
    public float ImpulseErrorNorm { get; set; }
    public Vector3 Impulse => Vector * ImpulseNorm;
    public Vector3 ImpulseError => Vector * ImpulseErrorNorm;

    public bool TryCompute() => false;
    public bool TryCompute(JointConstraint otherConstraint) => false;
    public bool TryApplyImpulse(float deltaTime) => false;
    public void Destroy() { }
    public void Clear() { }
    public void Initialize() { }
}
