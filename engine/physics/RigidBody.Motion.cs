using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// Synchronises the body with the physics library before and after each step. In the library, a body's position is its centre of mass.
/// </summary>
public sealed partial class RigidBody
{
    private Jitter2.Dynamics.RigidBody? _jitter;
    private Vector3 _oldPosition;
    private Quaternion _oldRotation = Quaternion.Identity;
    private int _transformVersion = -1;

    /// <summary>
    /// The offset by which <see cref="Correct"/> has moved the body. The visible position catches up gradually until the next step.
    /// </summary>
    private Vector3 _correction;

    internal bool IsLive => _jitter is not null;
    internal Jitter2.Dynamics.RigidBody SolverBody => _jitter!;

    /// <summary>Whether a component on the object listens to contacts. Updated once per step.</summary>
    internal bool HasContactListeners { get; private set; }

    internal int Slot = -1;

    protected override void OnEnable()
    {
        _jitter = Physics.World.CreateRigidBody();
        _jitter.Tag = this;
        _jitter.AffectedByGravity = false;
        _jitter.Damping = (0f, 0f);
        _transformVersion = -1;
        FollowTransform();
        PushSleep();
        PushMotionType();
        PushMass();
        PushVelocities();
        Physics.Add(this);
        foreach (SolidCollider collider in GetComponentsInChildren<SolidCollider>())
            if (collider.IsActiveAndEnabled)
                collider.Attach();
        UpdateMass();
    }

    protected override void OnDisable()
    {
        Jitter2.Dynamics.RigidBody? twin = _jitter;
        SolidCollider[] colliders = [.. _colliders];
        foreach (SolidCollider collider in colliders)
            collider.Detach();
        _jitter = null;
        Physics.Remove(this);
        if (twin is not null)
            Physics.World.Remove(twin);
        // If the whole object is deactivated, so are its colliders.
        if (!SceneObject.ActiveInHierarchy)
            return;
        foreach (SolidCollider collider in colliders)
            collider.Attach();
    }

    protected override void OnDestroy()
    {
        if (_ignored is null)
            return;
        foreach (RigidBody other in _ignored)
            other._ignored?.Remove(this);
    }

    internal void WakeUp() => _jitter?.SetActivationState(active: true);

    /// <summary>Clears the contacts after a change of the collision rules.</summary>
    internal void ClearContacts()
    {
        if (_jitter is null)
            return;
        _jitter.ClearContactCache();
        WakeUp();
    }

    /// <summary>Applies gravity, damping and the changes that the game has made since the last step.</summary>
    internal void BeforeStep(float seconds)
    {
        FollowTransform();
        FollowColliders();
        UpdateMass();
        bool hears = HasListener();
        if (hears && !HasContactListeners)
            Physics.ProvideReports();
        HasContactListeners = hears;
        _oldPosition = _position;
        _oldRotation = _rotation;
        _correction = Vector3.Zero;
        if (_isKinematic || !_jitter!.IsActive)
            return;

        if (_usesGravity)
            _velocity += Physics.Gravity * seconds;
        _velocity *= MathF.Max(0f, 1f - _damping * seconds);
        _angularVelocity *= MathF.Max(0f, 1f - _angularDamping * seconds);
        ref RigidBodyData data = ref _jitter.Data;
        data.Velocity = _velocity.ToJitter();
        data.AngularVelocity = _angularVelocity.ToJitter();
    }

    internal void AfterStep()
    {
        if (_isKinematic)
            return;
        ref RigidBodyData data = ref _jitter!.Data;
        // A resting body must not keep the velocity that gravity added before the step.
        if (!data.IsActive)
            data.Velocity = data.AngularVelocity = JVector.Zero;
        _velocity = data.Velocity.ToEngine();
        _angularVelocity = data.AngularVelocity.ToEngine();
        _rotation = data.Orientation.ToEngine();
        _position = data.Position.ToEngine() - _rotation * _centerOfMass;
    }

    /// <summary>Corrects the pose after a step. The visible movement stays smooth at any frame rate.</summary>
    public void Correct(Vector3 position, Quaternion rotation)
    {
        _correction = position - Position;
        SetPositionAndRotation(position, rotation);
        Show(Physics.SinceStep.Seconds, Physics.SinceStep.Share);
    }

    /// <summary>
    /// Updates the transform for this frame. Both parameters are the time since the last step: in seconds, and as a fraction of a step.
    /// </summary>
    internal void Show(float seconds, float share)
    {
        if (Transform.Version != _transformVersion)
            return;
        Vector3 position = _position;
        Quaternion rotation = _rotation;
        if (Interpolation == BodyInterpolation.Interpolate)
        {
            position = Vector3.Lerp(_oldPosition, _position, share);
            rotation = Quaternion.Slerp(_oldRotation, _rotation, share);
        }
        else if (Interpolation == BodyInterpolation.Extrapolate && !_isKinematic && seconds > 0f && !IsSleeping)
        {
            Vector3 center = _position + _rotation * _centerOfMass + _velocity * seconds;
            rotation = Rotate(_rotation, _angularVelocity, seconds);
            position = center - rotation * _centerOfMass;
        }
        Transform.SetPositionAndRotation(position - _correction * (1f - share), rotation);
        _transformVersion = Transform.Version;
    }

    /// <summary>Moves the body to its transform if the game has changed the transform.</summary>
    private void FollowTransform()
    {
        if (Transform.Version == _transformVersion)
            return;
        _transformVersion = Transform.Version;
        Place(Transform.Position, Transform.Rotation);
    }

    private void Place(Vector3 position, Quaternion rotation)
    {
        _position = position;
        _oldPosition = position;
        _rotation = rotation;
        _oldRotation = rotation;
        if (_jitter is null)
            return;
        _jitter.Data.Orientation = rotation.ToJitter();
        _jitter.Position = (position + rotation * _centerOfMass).ToJitter();
    }

    private void PushMass()
    {
        if (_jitter is null)
            return;
        var inverse = new JSymmetricMatrix
        {
            M11 = 1f / _inertia.X,
            M22 = 1f / _inertia.Y,
            M33 = 1f / _inertia.Z,
        };
        _jitter.SetMassInertia(in inverse, 1f / _mass, setAsInverse: true);
    }

    private void PushVelocities()
    {
        if (_jitter is null || _isKinematic)
            return;
        _jitter.Velocity = _velocity.ToJitter();
        _jitter.AngularVelocity = _angularVelocity.ToJitter();
    }

    private void PushMotionType()
    {
        if (_jitter is null)
            return;
        _jitter.MotionType = _isKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        if (_isKinematic)
            _jitter.Velocity = _jitter.AngularVelocity = JVector.Zero;
        else
            PushVelocities();
    }

    private void PushSleep()
    {
        if (_jitter is null)
            return;
        _jitter.DeactivationTime = _maySleep ? TimeSpan.FromSeconds(0.5) : TimeSpan.FromDays(10000);
        if (!_maySleep)
            WakeUp();
    }

    private bool HasListener()
    {
        List<Component> components = SceneObject.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i].Class.HasContacts)
                return true;
        return false;
    }

    private static Quaternion Rotate(Quaternion rotation, Vector3 angularVelocity, float seconds)
    {
        float speed = angularVelocity.Length;
        return speed < 1e-5f ? rotation : (Quaternion.AngleAxis(speed * seconds * Maths.ToDegrees, angularVelocity) * rotation).Normalized;
    }
}
