namespace Zorvik.Vehicle;

/// <summary>Linear and angular velocity of the vehicle, in world space and in its own axes.</summary>
public abstract partial class Dynamics
{
    // The offsets are the changes since the last frame. The rigid body adds them to its own velocity.
    private Vector3 _velocity;
    private Vector3 _velocityOffset;

    private Vector3 _angularVelocity;
    private Vector3 _angularVelocityOffset;

    private float _initialLongitudinalVelocity;
    private float _minVelocity;
    private float _maxVelocity;

    /// <summary>Velocity of the centre of mass, in m/s. Changes are sent to the rigid body once per frame.</summary>
    public Vector3 Velocity
    {
        get => _velocity;
        set
        {
            _velocityOffset += value - _velocity;
            _velocity = value;
        }
    }

    /// <summary>Angular velocity around the world's axes, in radians per second.</summary>
    public Vector3 AngularVelocity
    {
        get => _angularVelocity;
        set
        {
            _angularVelocityOffset += value - _angularVelocity;
            _angularVelocity = value;
        }
    }

    /// <summary>The part of the velocity that only corrects the position of a remote vehicle.</summary>
    public Vector3 VelocityCorrection { get; set; }
    public Vector3 AngularVelocityCorrection { get; set; }
    public Vector3 UncorrectedVelocity => _velocity - VelocityCorrection;
    public Vector3 UncorrectedAngularVelocity => _angularVelocity - AngularVelocityCorrection;

    /// <summary>The speed that the vehicle receives when its motion is unlocked.</summary>
    public float InitialLongitudinalVelocity
    {
        get => _initialLongitudinalVelocity;
        set => _initialLongitudinalVelocity = MathF.Max(0f, value);
    }

    /// <summary>Maximum speed in reverse, as a negative number.</summary>
    public float MinVelocity => _minVelocity;
    public float MaxVelocity => _maxVelocity;

    public float MinVelocityInKmph
    {
        get => _minVelocity * Constants.MpsToKmph;
        set => _minVelocity = MathF.Min(0f, value) * Constants.KmphToMps;
    }

    public float MaxVelocityInKmph
    {
        get => _maxVelocity * Constants.MpsToKmph;
        set => _maxVelocity = MathF.Max(0f, value) * Constants.KmphToMps;
    }

    public float LateralVelocity
    {
        get => GetLocalVectorX(_velocity);
        set => SetLocalVelocity(Axis.Lateral, value);
    }

    public float VerticalVelocity
    {
        get => GetLocalVectorY(_velocity);
        set => SetLocalVelocity(Axis.Vertical, value);
    }

    /// <summary>Forward speed. While the motion is locked, the speed that the vehicle will have afterwards.</summary>
    public float LongitudinalVelocity
    {
        get => IsMotionLocked ? _initialLongitudinalVelocity : GetLocalVectorZ(_velocity);
        set => SetLocalVelocity(Axis.Longitudinal, value);
    }

    /// <summary>Forward speed for display: 0 while the motion is locked.</summary>
    public float DisplayedLongitudinalVelocity => IsMotionLocked ? 0f : LongitudinalVelocity;

    public float PitchVelocity
    {
        get => GetLocalVectorX(_angularVelocity);
        set => SetLocalAngularVelocity(Axis.Lateral, value);
    }

    public float YawVelocity
    {
        get => GetLocalVectorY(_angularVelocity);
        set => SetLocalAngularVelocity(Axis.Vertical, value);
    }

    public float RollVelocity
    {
        get => GetLocalVectorZ(_angularVelocity);
        set => SetLocalAngularVelocity(Axis.Longitudinal, value);
    }

    /// <summary>Angle between the vehicle's direction and its movement. Positive if the vehicle slides to its right.</summary>
    public float SlipAngleInDeg
    {
        get
        {
            Vector3 velocity = GetLocalVelocity();
            return MathF.Atan2(velocity.X, MathF.Abs(velocity.Z)) * Constants.RadToDeg;
        }
    }

    public virtual float Oversteering => 0f;
    public virtual float DriftCoefficient => 0f;
    public virtual Vector3 SuspensionImpulse => Vector3.Zero;
    public virtual Vector3 SuspensionAngularImpulse => Vector3.Zero;

    // Shaking of the body on rough ground.

    public virtual float PitchAngleInDeg
    {
        get => 0f;
        set { }
    }

    public virtual float RollAngleInDeg
    {
        get => 0f;
        set { }
    }

    public Vector3 GetLocalVelocity() => GetLocalVector(_velocity);

    public float GetLocalVelocity(Axis localAxis) => GetLocalComponent(_velocity, localAxis);

    public void SetLocalVelocity(Vector3 localVelocity) => Velocity = GetVector(localVelocity);

    public void AddLocalVelocity(Vector3 localVelocity) => Velocity += GetVector(localVelocity);

    public void SetLocalVelocity(Axis localAxis, float value)
    {
        Vector3 velocity = GetLocalVelocity();
        velocity[(int)localAxis] = value;
        SetLocalVelocity(velocity);
    }

    public Vector3 GetLocalAngularVelocity() => GetLocalVector(_angularVelocity);

    public float GetLocalAngularVelocity(Axis localAxis) => GetLocalComponent(_angularVelocity, localAxis);

    public void SetLocalAngularVelocity(Vector3 localAngularVelocity) => AngularVelocity = GetVector(localAngularVelocity);

    public void AddLocalAngularVelocity(Vector3 localAngularVelocity) => AngularVelocity += GetVector(localAngularVelocity);

    public void SetLocalAngularVelocity(Axis localAxis, float value)
    {
        Vector3 velocity = GetLocalAngularVelocity();
        velocity[(int)localAxis] = value;
        SetLocalAngularVelocity(velocity);
    }

    // Velocity of a point of the body. Anchors are offsets from the centre of mass, in world space unless the name says local.

    public Vector3 GetVelocityAtAnchor(Vector3 anchor) => _velocity + Vector3.Cross(_angularVelocity, anchor);

    public Vector3 GetVelocityAtLocalAnchor(Vector3 localAnchor) => GetVelocityAtAnchor(GetVector(localAnchor));

    public Vector3 GetLocalVelocityAtAnchor(Vector3 anchor) => GetLocalVector(GetVelocityAtAnchor(anchor));

    public Vector3 GetLocalVelocityAtLocalAnchor(Vector3 localAnchor) => GetLocalVector(GetVelocityAtLocalAnchor(localAnchor));

    public Vector3 GetVelocityAtPosition(Vector3 position) => GetVelocityAtAnchor(position - _rigidbody!.WorldCenterOfMass);

    public Vector3 GetUncorrectedVelocityAtAnchor(Vector3 anchor) =>
        UncorrectedVelocity + Vector3.Cross(UncorrectedAngularVelocity, anchor);

    public Vector3 GetUncorrectedVelocityAtPosition(Vector3 position) =>
        GetUncorrectedVelocityAtAnchor(position - _rigidbody!.WorldCenterOfMass);

    // Thresholds are in m/s. They are inclusive unless the name says strictly.

    public virtual bool IsSlowerThan(float velocityThreshold) => _velocity.SquareLength <= velocityThreshold * velocityThreshold;

    public virtual bool IsStrictlySlowerThan(float velocityThreshold) => _velocity.SquareLength < velocityThreshold * velocityThreshold;

    public virtual bool IsFasterThan(float velocityThreshold) => _velocity.SquareLength >= velocityThreshold * velocityThreshold;

    public virtual bool IsStrictlyFasterThan(float velocityThreshold) => _velocity.SquareLength > velocityThreshold * velocityThreshold;

    public virtual bool IsSlowerThan(float velocityThreshold, Axis localAxis) => GetLocalVelocity(localAxis) <= velocityThreshold;

    public virtual bool IsStrictlySlowerThan(float velocityThreshold, Axis localAxis) => GetLocalVelocity(localAxis) < velocityThreshold;

    public virtual bool IsFasterThan(float velocityThreshold, Axis localAxis) => GetLocalVelocity(localAxis) >= velocityThreshold;

    public virtual bool IsStrictlyFasterThan(float velocityThreshold, Axis localAxis) => GetLocalVelocity(localAxis) > velocityThreshold;

    public virtual bool IsMovingForward(float velocityThreshold) => GetLocalVectorZ(_velocity) >= velocityThreshold;

    public virtual bool IsStrictlyMovingForward(float velocityThreshold) => GetLocalVectorZ(_velocity) > velocityThreshold;

    public virtual bool IsMovingBack(float velocityThreshold) => GetLocalVectorZ(_velocity) <= velocityThreshold;

    public virtual bool IsStrictlyMovingBack(float velocityThreshold) => GetLocalVectorZ(_velocity) < velocityThreshold;

    /// <summary>Stops the vehicle and clears its motion history. A disengaged engine keeps turning. Doesn't change the rigid body.</summary>
    public virtual void ClearVelocity()
    {
        ClearVelocityFilters();
        _acceleration = Vector3.Zero;
        VelocityCorrection = Vector3.Zero;
        _velocityOffset = Vector3.Zero;
        _velocity = Vector3.Zero;
        _previousVelocity = Vector3.Zero;
        AngularVelocityCorrection = Vector3.Zero;
        _angularVelocityOffset = Vector3.Zero;
        _angularVelocity = Vector3.Zero;
        _previousAngularVelocity = Vector3.Zero;
        _angularAcceleration = Vector3.Zero;
        if (!_clutch.IsDisengaged)
            _engine.ClearVelocityRec();
        StartContext?.ClearVelocity();
        foreach (BaseContext context in _activeStateContexts)
            context.ClearVelocity();
        BackOnTrackContext.ClearVelocity();
        FakeSimulationContext.ClearVelocity();
        IsMovingVerySlowly = true;
        IsMovingSlowly = true;
    }

    private float GetLocalComponent(Vector3 vector, Axis localAxis) =>
        localAxis switch
        {
            Axis.Lateral => GetLocalVectorX(vector),
            Axis.Vertical => GetLocalVectorY(vector),
            _ => GetLocalVectorZ(vector),
        };
}
