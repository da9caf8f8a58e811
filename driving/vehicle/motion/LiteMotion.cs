/*
 * Keeps the motion state of a vehicle and converts it between world and local axes. Velocities are
 * stored in world axes; position and rotation live in a `MotionFrame`, whose matrix serves the
 * local getters. New states come from copying, `Lerp`, `Move` or `ExtrapolateMotion`, which writes
 * its prediction into another instance. The full and the optimised stream have different layouts,
 * so data must be read by the method that matches its writer.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Position, rotation and velocities of a vehicle at one moment. Sent to other players.</summary>
public class LiteMotion
{
    /// <summary>Size of the data that <see cref="Serialize"/> writes, in bytes.</summary>
    public const int DataBufferSize = 52;

    /// <summary>Size of the data that <see cref="SerializeOptimized"/> writes, in bytes.</summary>
    public const int DataBufferOptimizedSize = 44;

    private Vector3 _velocity;
    private Vector3 _angularVelocity;
    /// <summary>
    /// Can't be readonly, because `MotionFrame` is a mutable struct that the setters below change
    /// in place.
    /// </summary>
    private MotionFrame _frame = MotionFrame.Origin;

    /// <summary>The vehicle's own time in seconds. Not serialised.</summary>
    public float Time { get; set; }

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

    public Matrix4x4 LocalToWorld => _frame.LocalToWorld;
    public Vector3 UpVector => _frame.Up;
    public Vector3 ForwardVector => _frame.Forward;
    public float LateralVelocity => GetLocalVelocity(Axis.Lateral);
    public float LongitudinalVelocity => GetLocalVelocity(Axis.Longitudinal);
    public float YawVelocity => GetLocalAngularVelocity(Axis.Vertical);

    public Vector3 GetLocalVector(Vector3 vector) => _frame.GetLocalVector(vector);

    public Vector3 GetVector(Vector3 localVector) => _frame.GetVector(localVector);

    public Vector3 GetLocalVelocity() => _frame.GetLocalVector(_velocity);

    /// <summary>
    /// Uses the enum value as the vector index, so the `Axis` members must match the component
    /// indices. `DeserializeOptimized` relies on this too, as it puts the value of `Axis.Vertical`
    /// into Y.
    /// </summary>
    public float GetLocalVelocity(Axis axis) => GetLocalVelocity()[(int)axis];

    public Vector3 GetLocalAngularVelocity() => _frame.GetLocalVector(_angularVelocity);

    public float GetLocalAngularVelocity(Axis axis) => GetLocalAngularVelocity()[(int)axis];

    public void SetLocalAngularVelocity(Vector3 local) => _angularVelocity = _frame.GetVector(local);

    /// <summary>
    /// Rejects NaN and infinity in the vectors and the rotation. `Time` isn't checked.
    /// </summary>
    public bool IsValid() => _velocity.IsFinite() && _angularVelocity.IsFinite() && Position.IsFinite() && Rotation.IsFinite();

    public LiteMotion Clone()
    {
        var motion = new LiteMotion();
        motion.Set(this);
        return motion;
    }

    /// <summary>
    /// Setting `Rotation` also rebuilds the matrix and the direction vectors, so the two motions
    /// share no state afterwards.
    /// </summary>
    public void Set(LiteMotion motion)
    {
        Time = motion.Time;
        _velocity = motion._velocity;
        _angularVelocity = motion._angularVelocity;
        Position = motion.Position;
        Rotation = motion.Rotation;
    }

    /// <summary>Interpolates between two motions. If the coefficient is below 0 or above 1, only the time is extrapolated.</summary>
    public void Lerp(LiteMotion previousMotion, LiteMotion nextMotion, float coefficient)
    {
        Time = Utils.Lerp(previousMotion.Time, nextMotion.Time, coefficient);
        _velocity = Vector3.Lerp(previousMotion._velocity, nextMotion._velocity, coefficient);
        _angularVelocity = Vector3.Lerp(previousMotion._angularVelocity, nextMotion._angularVelocity, coefficient);
        Position = Vector3.Lerp(previousMotion.Position, nextMotion.Position, coefficient);
        Rotation = Quaternion.Slerp(previousMotion.Rotation, nextMotion.Rotation, coefficient);
    }

    /// <summary>Moves and turns the vehicle at its current velocities. Negative times move it back.</summary>
    public void Move(float seconds)
    {
        Position += _velocity * seconds;
        // The length is the speed in radians per second, and the division below gives the axis.
        // For (0, 0.5, 0) and 2 seconds the turn is 1 radian, about 57.3 degrees around Y. The
        // check avoids dividing by zero when the vehicle doesn't turn.
        float turnVelocity = _angularVelocity.Length;
        if (turnVelocity > Constants.Epsilon)
            Rotation = Quaternion.AngleAxis(turnVelocity * seconds * Constants.RadToDeg, _angularVelocity / turnVelocity) * Rotation;
    }

    /// <summary>Predicts the vehicle's motion. The vehicle only turns around its own vertical axis.</summary>
    /// <param name="motion">Receives the prediction.</param>
    /// <param name="extrapolationTime">In seconds. Negative for the past.</param>
    public void ExtrapolateMotion(
        LiteMotion motion,
        float extrapolationTime,
        Vector3 acceleration,
        Vector3 angularAcceleration,
        float accelerationCoefficient
    )
    {
        // Avoids the division by zero at the end. For other times `motion` must be a different
        // instance, because its velocity comes from the difference between its position and this
        // one.
        if (extrapolationTime == 0f)
        {
            motion.Set(this);
            return;
        }
        float t = extrapolationTime;
        // `t * t` is positive for the past too, so the coefficient carries the sign of t.
        float signedCoefficient = Maths.Sign(t) * accelerationCoefficient;
        Vector3 up = UpVector.Normalized;
        float yawVelocity = YawVelocity;
        float yawAcceleration = GetLocalVector(angularAcceleration).Y;
        motion.AngularVelocity = up * yawVelocity;
        if (MathF.Abs(yawVelocity) > Constants.Epsilon)
        {
            float turn = yawVelocity * t + t * t * yawAcceleration * signedCoefficient;
            motion.Rotation = Quaternion.AngleAxis(turn * Constants.RadToDeg, up) * Rotation;
        }
        else
        {
            motion.Rotation = Quaternion.LookRotation((ForwardVector - up * Vector3.Dot(ForwardVector, up)).Normalized, up);
        }
        // Example for one axis: velocity 3, acceleration 1, coefficient 0.5 and t = 2 give a
        // distance of 1 * 0.5 * 4 + 3 * 2 = 8. The velocity becomes 8 / 2 = 4, the average over
        // the whole time.
        motion.Position = Position + acceleration * signedCoefficient * (t * t) + _velocity * t;
        motion.Velocity = (motion.Position - Position) / t;
    }

    public void Serialize(SerializationWriter writer)
    {
        _velocity.Serialize(writer);
        _angularVelocity.Serialize(writer);
        Position.Serialize(writer);
        Rotation.Serialize(writer);
    }

    public void Deserialize(SerializationReader reader)
    {
        _velocity.Deserialize(reader);
        _angularVelocity.Deserialize(reader);
        ReadTransform(reader);
    }

    /// <summary>Writes the motion like <see cref="Serialize"/>, but only the yaw of the angular velocity.</summary>
    public void SerializeOptimized(SerializationWriter writer)
    {
        _velocity.Serialize(writer);
        Position.Serialize(writer);
        Rotation.Serialize(writer);
        writer.Write(YawVelocity);
    }

    public void DeserializeOptimized(SerializationReader reader)
    {
        _velocity.Deserialize(reader);
        ReadTransform(reader);
        // Must follow `ReadTransform`, because the new rotation turns the local yaw into world
        // axes. A local angular velocity of (0.2, 0.5, 0.1) arrives as (0, 0.5, 0).
        SetLocalAngularVelocity(new Vector3(0f, reader.ReadSingle(), 0f));
    }

    /// <summary>
    /// Reads into locals because the properties return copies. Assigning them runs the setters,
    /// which normalise the rotation and update the direction vectors; `MotionFrame.Deserialize`
    /// leaves those vectors unchanged.
    /// </summary>
    private void ReadTransform(SerializationReader reader)
    {
        Vector3 position = default;
        Quaternion rotation = default;
        position.Deserialize(reader);
        rotation.Deserialize(reader);
        Position = position;
        Rotation = rotation;
    }
}
