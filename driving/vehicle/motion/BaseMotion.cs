using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The complete motion of a vehicle at one moment, as stored in replays.</summary>
public class BaseMotion
{
    /// <summary>Size of the data that <see cref="Serialize"/> writes, in bytes.</summary>
    public const int DataBufferSize = 73;

    private float _engineVelocity;
    private GearBoxRatio _gearBoxRatioId = GearBoxRatio.Count;
    private Vector3 _velocity;
    private Vector3 _angularVelocity;
    private MotionFrame _frame = MotionFrame.Origin;
    private float _enginePosition;
    private float _clutchPosition;
    private float _brakingControlPosition;
    private float _steeringControlPosition;

    public float EngineVelocity
    {
        get => _engineVelocity;
        set => _engineVelocity = value;
    }

    public GearBoxRatio GearBoxRatioId
    {
        get => _gearBoxRatioId;
        set => _gearBoxRatioId = value;
    }

    public Vector3 Velocity
    {
        get => _velocity;
        set => _velocity = value;
    }

    public Vector3 AngularVelocity
    {
        get => _angularVelocity;
        set => _angularVelocity = value;
    }

    public Vector3 Position
    {
        get => _frame.Position;
        set => _frame.Position = value;
    }

    public Quaternion Rotation
    {
        get => _frame.Rotation;
        set => _frame.Rotation = value;
    }

    public float EnginePosition
    {
        get => _enginePosition;
        set => _enginePosition = value;
    }

    public float ClutchPosition
    {
        get => _clutchPosition;
        set => _clutchPosition = value;
    }

    public float BrakingControlPosition
    {
        get => _brakingControlPosition;
        set => _brakingControlPosition = value;
    }

    public float SteeringControlPosition
    {
        get => _steeringControlPosition;
        set => _steeringControlPosition = value;
    }

    public float LongitudinalVelocity
    {
        get => GetLocalVelocity(Axis.Longitudinal);
        set => SetLocalVelocity(Axis.Longitudinal, value);
    }

    public static Vector3 ComputeVelocity(Vector3 previousPosition, Vector3 position, float deltaTime) =>
        (position - previousPosition) / deltaTime;

    public Vector3 GetLocalVector(Vector3 vector) => _frame.GetLocalVector(vector);

    public Vector3 GetVector(Vector3 localVector) => _frame.GetVector(localVector);

    public Vector3 GetLocalVelocity() => _frame.GetLocalVector(_velocity);

    public float GetLocalVelocity(Axis axis) => GetLocalVelocity()[(int)axis];

    public void SetLocalVelocity(Vector3 localVelocity) => _velocity = _frame.GetVector(localVelocity);

    public void SetLocalVelocity(Axis axis, float value)
    {
        Vector3 localVelocity = GetLocalVelocity();
        localVelocity[(int)axis] = value;
        SetLocalVelocity(localVelocity);
    }

    /// <summary>Returns whether the velocities, the position and the rotation are finite. Never apply an invalid motion to a body.</summary>
    public bool IsValid() => _velocity.IsFinite() && _angularVelocity.IsFinite() && Position.IsFinite() && Rotation.IsFinite();

    public void ClearVelocity() => _velocity = _angularVelocity = Vector3.Zero;

    public virtual BaseMotion Clone()
    {
        var motion = new BaseMotion();
        motion.Set(this);
        return motion;
    }

    public virtual void Set(BaseMotion motion)
    {
        _engineVelocity = motion._engineVelocity;
        _gearBoxRatioId = motion._gearBoxRatioId;
        _velocity = motion._velocity;
        _angularVelocity = motion._angularVelocity;
        Position = motion.Position;
        Rotation = motion.Rotation;
        _enginePosition = motion._enginePosition;
        _clutchPosition = motion._clutchPosition;
        _brakingControlPosition = motion._brakingControlPosition;
        _steeringControlPosition = motion._steeringControlPosition;
    }

    public virtual void Add(BaseMotion motion)
    {
        _engineVelocity += motion._engineVelocity;
        _gearBoxRatioId = motion._gearBoxRatioId;
        _velocity += motion._velocity;
        _angularVelocity += motion._angularVelocity;
        Position += motion.Position;
        Rotation *= motion.Rotation;
        _enginePosition = Maths.Clamp01(_enginePosition + motion._enginePosition);
        _clutchPosition = Maths.Clamp01(_clutchPosition + motion._clutchPosition);
        _brakingControlPosition = Maths.Clamp01(_brakingControlPosition + motion._brakingControlPosition);
        _steeringControlPosition = Maths.Clamp(_steeringControlPosition + motion._steeringControlPosition, -1f, 1f);
    }

    /// <summary>Adds a motion, scaled by the coefficient. The gear only changes if the coefficient is 1.</summary>
    public virtual void Add(BaseMotion motion, float coefficient)
    {
        _engineVelocity = LerpToSum(_engineVelocity, motion._engineVelocity, coefficient);
        if (coefficient == 1f)
            _gearBoxRatioId = motion._gearBoxRatioId;
        _velocity = Vector3.Lerp(_velocity, _velocity + motion._velocity, coefficient);
        _angularVelocity = Vector3.Lerp(_angularVelocity, _angularVelocity + motion._angularVelocity, coefficient);
        Position = Vector3.Lerp(Position, Position + motion.Position, coefficient);
        Rotation = Quaternion.Slerp(Rotation, Rotation * motion.Rotation, coefficient);
        _enginePosition = Maths.Clamp01(LerpToSum(_enginePosition, motion._enginePosition, coefficient));
        _clutchPosition = Maths.Clamp01(LerpToSum(_clutchPosition, motion._clutchPosition, coefficient));
        _brakingControlPosition = Maths.Clamp01(LerpToSum(_brakingControlPosition, motion._brakingControlPosition, coefficient));
        _steeringControlPosition = Maths.Clamp(LerpToSum(_steeringControlPosition, motion._steeringControlPosition, coefficient), -1f, 1f);
    }

    /// <summary>Interpolates between two motions. Uses the previous gear unless the coefficient is exactly 1.</summary>
    public virtual void Lerp(BaseMotion previousMotion, BaseMotion nextMotion, float coefficient)
    {
        _engineVelocity = Maths.Lerp(previousMotion._engineVelocity, nextMotion._engineVelocity, coefficient);
        _gearBoxRatioId = coefficient == 1f ? nextMotion._gearBoxRatioId : previousMotion._gearBoxRatioId;
        _velocity = Vector3.Lerp(previousMotion._velocity, nextMotion._velocity, coefficient);
        _angularVelocity = Vector3.Lerp(previousMotion._angularVelocity, nextMotion._angularVelocity, coefficient);
        Position = Vector3.Lerp(previousMotion.Position, nextMotion.Position, coefficient);
        Rotation = Quaternion.Slerp(previousMotion.Rotation, nextMotion.Rotation, coefficient);
        _enginePosition = Maths.Lerp(previousMotion._enginePosition, nextMotion._enginePosition, coefficient);
        _clutchPosition = Maths.Lerp(previousMotion._clutchPosition, nextMotion._clutchPosition, coefficient);
        _brakingControlPosition = Maths.Lerp(previousMotion._brakingControlPosition, nextMotion._brakingControlPosition, coefficient);
        _steeringControlPosition = Maths.Lerp(previousMotion._steeringControlPosition, nextMotion._steeringControlPosition, coefficient);
    }

    public virtual void Serialize(SerializationWriter writer)
    {
        writer.Write(_engineVelocity);
        writer.Write((byte)_gearBoxRatioId);
        _velocity.Serialize(writer);
        _angularVelocity.Serialize(writer);
        Position.Serialize(writer);
        Rotation.Serialize(writer);
        writer.Write(_enginePosition);
        writer.Write(_clutchPosition);
        writer.Write(_brakingControlPosition);
        writer.Write(_steeringControlPosition);
    }

    public virtual void Deserialize(SerializationReader reader)
    {
        _engineVelocity = reader.ReadSingle();
        _gearBoxRatioId = (GearBoxRatio)reader.ReadByte();
        _velocity.Deserialize(reader);
        _angularVelocity.Deserialize(reader);
        _frame.Deserialize(reader);
        _enginePosition = reader.ReadSingle();
        _clutchPosition = reader.ReadSingle();
        _brakingControlPosition = reader.ReadSingle();
        _steeringControlPosition = reader.ReadSingle();
    }

    protected static float LerpToSum(float current, float added, float coefficient) => Maths.Lerp(current, current + added, coefficient);
}
