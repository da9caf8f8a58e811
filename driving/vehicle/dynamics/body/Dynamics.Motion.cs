namespace Zorvik.Vehicle;

/// <summary>Position and rotation of a vehicle. Local axes: x right, y up, z forward.</summary>
public abstract partial class Dynamics
{
    /// <summary>Maximum angular velocity that the vehicle takes over from its rigid body, in radians per second.</summary>
    private const float MaxTurnVelocity = 7f;

    // Columns of the matrix. Zero until a rotation is set.
    private Vector3 _rightVector;
    private Vector3 _upVector;
    private Vector3 _forwardVector;

    private float _positionLerpCoefficient = 0.01f;
    private float _rotationLerpCoefficient = 0.01f;

    public Vector3 RightVector => _rightVector;
    public Vector3 UpVector => _upVector;
    public Vector3 ForwardVector => _forwardVector;
    public ref readonly Matrix4x4 LocalToWorld => ref _body.LocalToWorld;

    /// <summary>
    /// Position of the vehicle's origin. Unlike <see cref="SetPosition"/>, the setter doesn't update the positions of a car's wheels.
    /// </summary>
    public Vector3 Position
    {
        get => _body.Position;
        set => _body.Position = value;
    }

    public Quaternion Rotation
    {
        get => _body.Rotation;
        set
        {
            _body.Rotation = value;
            _rightVector = _body.LocalToWorld.GetRight();
            _upVector = _body.LocalToWorld.GetUp();
            _forwardVector = _body.LocalToWorld.GetForward();
        }
    }

    /// <summary>
    /// How far a remote vehicle moves, in each frame with a physics step, towards the position that its player has sent: from 0 (not at all) to 1
    /// (all the way).
    /// </summary>
    public float PositionLerpCoefficient
    {
        get => _positionLerpCoefficient;
        set => _positionLerpCoefficient = Maths.Clamp01(value);
    }

    public float RotationLerpCoefficient
    {
        get => _rotationLerpCoefficient;
        set => _rotationLerpCoefficient = Maths.Clamp01(value);
    }

    /// <summary>Distance driven in metres. Reversing reduces it.</summary>
    public float Distance { get; set; }

    public Vector3 PositionOffsetWithRigidBody => _rigidbody!.Position - _body.Position;

    public Vector3 GetVector(Vector3 localVector) => _body.LocalToWorld.PostMultiplyVector(localVector);

    public Vector3 GetLocalVector(Vector3 vector) => _body.LocalToWorld.PreMultiplyVector(vector);

    public float GetLocalVectorX(Vector3 vector) =>
        _body.LocalToWorld.M00 * vector.X + _body.LocalToWorld.M10 * vector.Y + _body.LocalToWorld.M20 * vector.Z;

    public float GetLocalVectorY(Vector3 vector) =>
        _body.LocalToWorld.M01 * vector.X + _body.LocalToWorld.M11 * vector.Y + _body.LocalToWorld.M21 * vector.Z;

    public float GetLocalVectorZ(Vector3 vector) =>
        _body.LocalToWorld.M02 * vector.X + _body.LocalToWorld.M12 * vector.Y + _body.LocalToWorld.M22 * vector.Z;

    public Vector3 GetPoint(Vector3 localPoint) => _body.LocalToWorld.PostMultiplyPoint3x4(localPoint);

    public Vector3 GetLocalPoint(Vector3 point) => _body.LocalToWorld.PreMultiplyPoint3x4(point);

    public Vector3 GetAxis(Axis localAxis) =>
        localAxis switch
        {
            Axis.Lateral => _rightVector,
            Axis.Vertical => _upVector,
            Axis.Longitudinal => _forwardVector,
            _ => Vector3.Zero,
        };

    public void SetPosition(Vector3 position)
    {
        Position = position;
        UpdatePosition();
    }

    public void SetRotation(Quaternion rotation)
    {
        Rotation = rotation;
        UpdateRotation();
    }

    /// <param name="offset">Offset from the position, along the axes of the rotation.</param>
    public void SetTransform(Vector3 position, Quaternion rotation, Vector3 offset)
    {
        Position = position + rotation * offset;
        Rotation = rotation;
        UpdateTransform();
    }

    /// <summary>Returns the roll against the world's up axis in radians, or 0 if the vehicle points straight up or down.</summary>
    public float GetRollAngle()
    {
        Vector3.Up.TryGetAngle(_upVector, _forwardVector, out float angle);
        return angle;
    }

    public void SetRollAngle(float rollAngle) =>
        Rotation = Quaternion.AngleAxis((rollAngle - GetRollAngle()) * Constants.RadToDeg, _forwardVector) * Rotation;

    // Cars override these to move their wheels, too.

    protected virtual void UpdatePosition() { }

    protected virtual void UpdateRotation() { }

    protected virtual void UpdateTransform() { }

    /// <summary>Updates the visible parts that the simulation moves. Called once per frame.</summary>
    protected virtual void OnTransformComponentUpdated()
    {
        for (int i = 0; i < _brokenParts.Count; i++)
            _brokenParts[i].UpdateTransformComponent(IsRewinding && BreaksLater(_brokenParts[i]));
    }

    /// <param name="forceTransform">Whether to show the vehicle at its new position immediately, instead of in the next frame.</param>
    private void UpdateRigidBodyTransform(bool forceTransform)
    {
        if (_rigidbody is null)
            return;
        // Set the body's position immediately, because other code may read it in this frame.
        _rigidbody.SetPositionAndRotation(_body.Position, _body.Rotation);
        if (forceTransform)
            _transform!.SetPositionAndRotation(_body.Position, _body.Rotation);
    }

    public void UpdateRigidBodyMotion(bool forceTransform)
    {
        if (_rigidbody is null)
            return;
        UpdateRigidBodyVelocity();
        UpdateRigidBodyTransform(forceTransform);
    }

    public bool TryUpdateRigidBodyTransform(bool forceTransform)
    {
        if (IsMotionValid)
            UpdateRigidBodyTransform(forceTransform);
        return IsMotionValid;
    }

    public bool TryUpdateRigidBodyMotion(bool forceTransform)
    {
        if (IsMotionValid)
            UpdateRigidBodyMotion(forceTransform);
        return IsMotionValid;
    }

    /// <summary>Takes over the motion after collisions. Sets the fields, because the properties would change the rigid body again.</summary>
    private void UpdateMotionFromRigidBody()
    {
        _velocity = _rigidbody!.Velocity;
        _angularVelocity = _rigidbody.AngularVelocity;
        if (_angularVelocity.SquareLength > MaxTurnVelocity * MaxTurnVelocity)
            _rigidbody.AngularVelocity = _angularVelocity = _angularVelocity.Normalized * MaxTurnVelocity;
        SetTransform(_rigidbody.Position, _rigidbody.Rotation, Vector3.Zero);
    }
}
