namespace Zorvik.Vehicle;

/// <summary>The vehicle's rigid body in the physics engine. It handles collisions, and only the main thread may access it.</summary>
public abstract partial class Dynamics
{
    private const float InertiaTolerance = 0.01f;

    private float _opponentMassCoefficient = 1f;
    private Vector3 _rigidBodyInertiaTensorCoefficients = Vector3.One;

    // Created on first use, so that posting them doesn't allocate.
    private Action? _updateRigidBodyInertia;
    private Action? _updateRigidBodyInertiaTensor;

    /// <summary>Factor of the vehicle's mass in collisions. Ignored for the player's vehicle.</summary>
    public float OpponentMassCoefficient
    {
        get => _opponentMassCoefficient;
        set
        {
            _opponentMassCoefficient = MathF.Max(Constants.Epsilon, value);
            TryUpdateRigidBodyInertia();
        }
    }

    /// <summary>Factors of the inertia in collisions for the player's vehicle, around each of its axes.</summary>
    public Vector3 RigidBodyInertiaTensorCoefficients
    {
        get => _rigidBodyInertiaTensorCoefficients;
        set
        {
            if (HasDataExtracted)
                return;
            value = Vector3.Max(value, Vector3.Zero);
            if (value.IsEqualTo(_rigidBodyInertiaTensorCoefficients, InertiaTolerance))
                return;
            _rigidBodyInertiaTensorCoefficients = value;
            if (Common.IsOnMainThread())
                UpdateRigidBodyInertiaTensor();
            else
                global::Engine.MainThread.Post(_updateRigidBodyInertiaTensor ??= UpdateRigidBodyInertiaTensor);
        }
    }

    public float RigidBodyMass => _rigidbody is null ? 0f : _rigidbody.Mass;
    public Vector3 RigidBodyInertiaTensor => _rigidbody is null ? Vector3.Zero : _rigidbody.InertiaTensor;

    /// <summary>Updates the inertia of the rigid body. Returns false if there is none.</summary>
    public bool TryUpdateRigidBodyInertia()
    {
        if (_rigidbody is null)
            return false;
        if (Common.IsOnMainThread())
            UpdateRigidBodyInertia();
        else
            global::Engine.MainThread.Post(_updateRigidBodyInertia ??= UpdateRigidBodyInertia);
        return true;
    }

    public void UpdateRigidBodyInertia()
    {
        if (_rigidbody is null)
            return;
        _rigidbody.Mass = IsHero ? _body.Mass : _opponentMassCoefficient * _body.Mass;
        UpdateRigidBodyInertiaTensor();
    }

    public void UpdateRigidBodyInertiaTensor()
    {
        if (_rigidbody is null)
            return;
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
        // A kinematic body only stores the velocities. They take effect when it is no longer kinematic.
        _rigidbody!.Velocity = _velocity;
        _rigidbody.AngularVelocity = _angularVelocity;
        // Clear the changes, so that the next frame doesn't add them to the body again.
        _velocityOffset = _angularVelocityOffset = Vector3.Zero;
    }

    public void ClearRigidBodyVelocity() => _rigidbody!.Velocity = _rigidbody.AngularVelocity = Vector3.Zero;
}
