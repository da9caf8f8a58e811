using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Saves and restores a vehicle's motion, for replays, rewinding and remote players.</summary>
public abstract partial class Dynamics
{
    private const float FramesBetweenWarnings = 60f;

    private LiteMotion _liteMotion = new();

    // Used to replace an invalid motion by the last valid one.
    private BaseMotion? _lastValidMotion;
    private bool _isRestoringMotion;
    private float _restoredAtFrame = float.MinValue;

    /// <summary>The complete motion after the last step or change, including the chassis. Null for a vehicle without a chassis.</summary>
    public virtual BaseMotion? Motion => null;

    /// <summary>The position, rotation and velocities after the last step or change.</summary>
    public LiteMotion LiteMotion => _liteMotion;

    public virtual BaseMotion? CreateMotionInstance() => null;

    /// <summary>Returns the size of a stored motion in bytes.</summary>
    public virtual int GetMotionInstanceSize() => BaseMotion.DataBufferSize;

    public BaseMotion SaveMotion()
    {
        BaseMotion motion = CreateMotionInstance()!;
        return SaveMotion(ref motion);
    }

    public virtual BaseMotion SaveMotion(ref BaseMotion motion)
    {
        motion.EngineVelocity = _engine.Velocity;
        motion.GearBoxRatioId = _gearBox.RatioId;
        motion.Velocity = Velocity;
        motion.AngularVelocity = AngularVelocity;
        motion.Position = _body.Position;
        motion.Rotation = _body.Rotation;
        motion.EnginePosition = _engine.Position;
        motion.ClutchPosition = _clutch.Position;
        motion.BrakingControlPosition = _brakingControl.Position;
        motion.SteeringControlPosition = _steeringControl.PositionCommand;
        return motion;
    }

    /// <summary>Applies a motion to all parts of the vehicle. Must be followed by <see cref="PostSetMotion"/>.</summary>
    public virtual void SetMotion(BaseMotion motion)
    {
        _engine.Velocity = motion.EngineVelocity;
        _gearBox.RatioId = motion.GearBoxRatioId;
        Velocity = motion.Velocity;
        AngularVelocity = motion.AngularVelocity;
        Position = motion.Position;
        Rotation = motion.Rotation;
        _engine.Position = motion.EnginePosition;
        _clutch.Position = 0f;
        _brakingControl.Position = motion.BrakingControlPosition;
        _steeringControl.PositionCommand = motion.SteeringControlPosition;
    }

    public virtual void PostSetMotion()
    {
        _engine.PostSetMotionRec();
        SaveLiteMotion();
    }

    public void ApplyMotion(BaseMotion motion)
    {
        SetMotion(motion);
        PostSetMotion();
    }

    public void AddMotion(BaseMotion motionOffset)
    {
        BaseMotion motion = Motion!;
        motion.Add(motionOffset);
        ApplyMotion(motion);
    }

    public void AddMotion(BaseMotion motionOffset, float coefficient)
    {
        BaseMotion motion = Motion!;
        motion.Add(motionOffset, coefficient);
        ApplyMotion(motion);
    }

    public void SerializeMotion(SerializationWriter writer) => Motion!.Serialize(writer);

    public void DeserializeMotion(SerializationReader reader)
    {
        BaseMotion motion = Motion!;
        motion.Deserialize(reader);
        ApplyMotion(motion);
    }

    public void SaveLiteMotion() => SaveLiteMotion(ref _liteMotion);

    /// <summary>
    /// Stores the current motion. Leaves out the part of the angular velocity that only corrects the direction of a remote vehicle.
    /// </summary>
    public void SaveLiteMotion(ref LiteMotion motion)
    {
        motion.Time = GetTime();
        motion.Velocity = Velocity;
        motion.AngularVelocity = UncorrectedAngularVelocity;
        motion.Position = _body.Position;
        motion.Rotation = _body.Rotation;
    }

    public void ApplyLiteMotion(LiteMotion motion)
    {
        Velocity = motion.Velocity;
        AngularVelocity = motion.AngularVelocity;
        Position = motion.Position;
        Rotation = motion.Rotation;
    }

    public void SetLiteMotion(LiteMotion motion) => SetLiteMotion(motion, DynamicsManager.Instance.FixedDeltaTime);

    public void SetLiteMotion(LiteMotion motion, float deltaTime)
    {
        ApplyLiteMotion(motion);
        PostSetLiteMotion(deltaTime, false);
    }

    public virtual void PostSetLiteMotion(float deltaTime, bool updateGround)
    {
        _engine.PostSetLiteMotionRec(deltaTime);
        SaveLiteMotion();
    }

    public void SerializeLiteMotion(SerializationWriter writer) => _liteMotion.Serialize(writer);

    public void DeserializeLiteMotion(SerializationReader reader, float deltaTime, bool updateGround)
    {
        _liteMotion.Deserialize(reader);
        SetLiteMotion(_liteMotion, deltaTime);
    }

    /// <summary>
    /// Replaces an invalid motion by the last valid motion, because NaN values would also affect other objects. Must be called after each step and
    /// each change of <see cref="Motion"/>.
    /// </summary>
    protected void CheckMotion()
    {
        BaseMotion motion = Motion!;
        IsMotionValid = motion.IsValid();
        if (IsMotionValid)
        {
            _lastValidMotion ??= CreateMotionInstance()!;
            _lastValidMotion.Set(motion);
            return;
        }
        if (_lastValidMotion is null || _isRestoringMotion)
            return;
        if (MathF.Abs(_frameCount - _restoredAtFrame) > FramesBetweenWarnings)
            Log.Warning($"{Name} - its motion was NaN; restored the last valid one");
        _restoredAtFrame = _frameCount;
        _isRestoringMotion = true;
        ClearVelocity();
        ApplyMotion(_lastValidMotion);
        // Discard the velocity changes made by restoring. Otherwise, they would be added to the rigid body, which never had the invalid motion.
        ClearMotionChanges();
        _isRestoringMotion = false;
    }
}
