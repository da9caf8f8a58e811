namespace Zorvik.Vehicle;

/// <summary>The vehicle's update in each frame: passes velocity changes to the rigid body, then takes over the body's motion.</summary>
public abstract partial class Dynamics
{
    private const int AccelerationCount = 10;
    private const int FilterOrder = 5;

    private readonly Vector3Recorder _localAccelerationRecorder = new(AccelerationCount);
    private readonly Vector3Recorder _localAngularAccelerationRecorder = new(AccelerationCount);
    private readonly Vector3LowPassFilter _velocityFilter = new(FilterOrder);
    private readonly Vector3LowPassFilter _angularVelocityFilter = new(FilterOrder);
    private readonly Vector3LowPassFilter _positionFilter = new(FilterOrder);

    private Vector3 _previousVelocity;
    private Vector3 _acceleration;
    private Vector3 _previousAngularVelocity;
    private Vector3 _angularAcceleration;

    public Vector3 PreviousVelocity => _previousVelocity;
    public Vector3 PreviousAngularVelocity => _previousAngularVelocity;

    /// <summary>Whether there was a physics step in this frame. At high frame rates, most frames have none.</summary>
    internal bool HasStepped => _timeSinceSample > 0f;

    /// <summary>Acceleration over the last steps, in m/s².</summary>
    public Vector3 Acceleration => _acceleration;
    public Vector3 AngularAcceleration => _angularAcceleration;
    public Vector3 LocalAccelerationAverage => _localAccelerationRecorder.AverageValue;
    public Vector3 LocalAngularAccelerationAverage => _localAngularAccelerationRecorder.AverageValue;
    public Vector3 VelocityFiltered => _velocityFilter.FilteredValue;
    public Vector3 AngularVelocityFiltered => _angularVelocityFilter.FilteredValue;
    public Vector3 PositionFiltered => _positionFilter.FilteredValue;

    /// <summary>Extremes of the last samples. For a remote vehicle they are received from its player.</summary>
    public float MaxLateralAcceleration { get; set; }
    public float MinLongitudinalAcceleration { get; set; }
    public float MaxLongitudinalAcceleration { get; set; }

    protected override void OnLateFrame()
    {
        if (UseUpdateCallbacks)
            DynamicsLateUpdate();
    }

    public void DynamicsLateUpdate()
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (!_isDestroyed && IsInstantiated)
                _LateUpdate();
        }
    }

    public void ClearVelocityFilters()
    {
        _localAccelerationRecorder.Clear();
        _localAngularAccelerationRecorder.Clear();
        _velocityFilter.Clear(Vector3.Zero);
        _angularVelocityFilter.Clear(Vector3.Zero);
        _positionFilter.Clear(Vector3.Zero);
    }

    protected virtual void _LateUpdate()
    {
        if (IsSimulationPaused || !IsMotionValid)
            return;
        float deltaTime = Clock.FrameTime;
        if (IsMotionInitialized && !HasDataExtracted)
        {
            if (!IsMotionLocked)
                RaiseCheckpointCrossedEvents();
            if (AreFxEventsRaised)
            {
                _engine.UpdateRec(deltaTime);
                _aeroEventArgs.AbsVelocityInKmph = MathF.Abs(LongitudinalVelocity) * Constants.MpsToKmph;
                TryRaiseFxEvent(_aeroEventArgs, true);
            }
            FollowRigidBody();
            _collider.Update(deltaTime);
            OnTransformComponentUpdated();
        }
        else if (IsMotionAppliedToRigidBody)
        {
            TryUpdateRigidBodyMotion(false);
        }
        _velocityOffset = Vector3.Zero;
        _angularVelocityOffset = Vector3.Zero;
        SampleMotion();
    }

    private void FollowRigidBody()
    {
        if (_rigidbody is not null)
        {
            if (IsRewinding)
            {
                ClearRigidBodyVelocity();
                UpdateRigidBodyTransform(false);
            }
            else if (IsReadingReplay)
            {
                TryUpdateRigidBodyMotion(false);
            }
            else if (!IsMotionLocked)
            {
                _rigidbody.Velocity += _velocityOffset;
                _rigidbody.AngularVelocity += _angularVelocityOffset;
                if (IsControlledRemotely)
                    BlendRigidBody();
                else if (FakeSimulationContext.IsActive)
                    UpdateRigidBodyTransform(false);
                UpdateMotionFromRigidBody();
            }
        }
        if (!IsRewinding)
            _analyzer.Update();
    }

    /// <summary>Moves the rigid body of a remote vehicle a little towards the position that its player has sent.</summary>
    private void BlendRigidBody()
    {
        if (!HasStepped)
            return;
        Vector3 position = Vector3.Lerp(GetPositionOnGround(_rigidbody!.Position), Position, PositionLerpCoefficient);
        _body.LocalToWorld.SetRotation(_rigidbody.Rotation);
        Vector3 forward = Vector3.Lerp(_body.LocalToWorld.GetForward(), ForwardVector, RotationLerpCoefficient).Normalized;
        _body.LocalToWorld.SetForward(forward, UpVector);
        _rigidbody.Correct(position, _body.LocalToWorld.GetRotation());
    }

    /// <summary>Samples the motion in frames with a physics step. Each sample covers the time since the previous sample.</summary>
    private void SampleMotion()
    {
        if (!HasStepped)
            return;
        _acceleration = (_velocity - _previousVelocity) / _timeSinceSample;
        _angularAcceleration = (_angularVelocity - _previousAngularVelocity) / _timeSinceSample;
        _previousVelocity = _velocity;
        _previousAngularVelocity = _angularVelocity;
        _timeSinceSample = 0f;

        // Record zero during impacts and while a part is broken off. Otherwise, a crash would dominate the recorded values.
        bool isHit = _collider.IsColliding || HasBrokenPart;
        _localAccelerationRecorder.AddValue(isHit ? Vector3.Zero : GetLocalVector(_acceleration));
        _localAngularAccelerationRecorder.AddValue(isHit ? Vector3.Zero : GetLocalVector(_angularAcceleration));
        if (!IsControlledRemotely)
        {
            Vector3 min = _localAccelerationRecorder.MinValue;
            Vector3 max = _localAccelerationRecorder.MaxValue;
            MaxLateralAcceleration = MathF.Max(MathF.Abs(min.X), MathF.Abs(max.X));
            MinLongitudinalAcceleration = min.Z;
            MaxLongitudinalAcceleration = max.Z;
        }
        _velocityFilter.AddValue(_velocity);
        _angularVelocityFilter.AddValue(_angularVelocity);
        _positionFilter.AddValue(Position);
    }
}
