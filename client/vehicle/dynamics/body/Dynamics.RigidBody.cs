namespace Zorvik.Vehicle;

/// <summary>
/// The engine's body, which collides for the vehicle. It has to weigh and move as the vehicle does.
/// Only the main thread may touch it.
/// </summary>
public abstract partial class Dynamics
{
    private const float InertiaTolerance = 0.01f;

    private float _opponentMassCoefficient = 1f;
    private Vector3 _rigidBodyInertiaTensorCoefficients = Vector3.One;

    // Made when first needed, so that posting them makes no garbage.
    private Action? _updateRigidBodyInertia, _updateRigidBodyInertiaTensor;

    /// <summary>How much heavier all vehicles but the player's are when they hit something.</summary>
    public float OpponentMassCoefficient
    {
        get => _opponentMassCoefficient;
        set
        {
            _opponentMassCoefficient = MathF.Max(Constants.Epsilon, value);
            TryUpdateRigidBodyInertia();
        }
    }

    /// <summary>How much harder the player's vehicle is to turn by hits, about each of its axes.</summary>
    public Vector3 RigidBodyInertiaTensorCoefficients
    {
        get => _rigidBodyInertiaTensorCoefficients;
        set
        {
            if (HasDataExtracted) return;
            value = Vector3.Max(value, Vector3.Zero);
            if (value.IsEqualTo(_rigidBodyInertiaTensorCoefficients, InertiaTolerance)) return;
            _rigidBodyInertiaTensorCoefficients = value;
            if (Common.IsOnMainThread()) UpdateRigidBodyInertiaTensor();
            else global::Engine.MainThread.Post(_updateRigidBodyInertiaTensor ??= UpdateRigidBodyInertiaTensor);
        }
    }

    public float RigidBodyMass => _rigidbody is null ? 0f : _rigidbody.Mass;
    public Vector3 RigidBodyInertiaTensor => _rigidbody is null ? Vector3.Zero : _rigidbody.InertiaTensor;

    /// <summary>Hands the inertia on to the body; false without one.</summary>
    public bool TryUpdateRigidBodyInertia()
    {
        if (_rigidbody is null) return false;
        if (Common.IsOnMainThread()) UpdateRigidBodyInertia();
        else global::Engine.MainThread.Post(_updateRigidBodyInertia ??= UpdateRigidBodyInertia);
        return true;
    }

    public void UpdateRigidBodyInertia()
    {
        if (_rigidbody is null) return;
        _rigidbody.Mass = IsHero ? _body.Mass : _opponentMassCoefficient * _body.Mass;
        UpdateRigidBodyInertiaTensor();
    }

    public void UpdateRigidBodyInertiaTensor()
    {
        if (_rigidbody is null) return;
        _rigidbody.InertiaTensor = IsHero
            ? Vector3.Scale(_rigidBodyInertiaTensorCoefficients, _body.InertiaTensor)
            : _opponentMassCoefficient * _body.InertiaTensor;
    }

    public void UpdateRigidBodyVelocity()
    {
        if (IsMotionLocked)
        {
            ClearRigidBodyVelocity();
            return;
        }
        // A kinematic body keeps the velocities until it is free again.
        _rigidbody!.Velocity = _velocity;
        _rigidbody.AngularVelocity = _angularVelocity;
        // The body has them now; with the next frame it would get them twice.
        _velocityOffset = _angularVelocityOffset = Vector3.Zero;
    }

    public void ClearRigidBodyVelocity() => _rigidbody!.Velocity = _rigidbody.AngularVelocity = Vector3.Zero;
}
