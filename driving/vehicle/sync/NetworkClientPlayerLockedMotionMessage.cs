/*
 * Carries a waiting driver's steering angle, locked motion, countdown and horn state as an
 * unreliable message. Serialize appends them to the base class's fields, and Deserialize reads
 * them back in the same order, so the two methods must change together. Both setters limit their
 * value, so the private fields that Serialize writes are already in range.
 */
using Zorvik.Network;
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Controls of a driver who waits for the start.</summary>
public sealed class NetworkClientPlayerLockedMotionMessage(int id)
    : ClientPlayerMessage((byte)NetworkClientPlayerMessageType.LockedMotion, id, isReliable: false, isTemporary: false, DataBufferSize)
{
    /// <summary>
    /// The two floats are the steering angle and the countdown, and the bool is the horn. A field
    /// added to Serialize must be counted here too.
    /// </summary>
    public new const int DataBufferSize =
        ClientPlayerMessage.DataBufferSize + 2 * sizeof(float) + LockedMotion.DataBufferSize + sizeof(bool);

    private float _steeringControlAngle;
    private float _countDownTime = float.MinValue;

    /// <summary>In radians.</summary>
    public float SteeringControlAngle
    {
        get => _steeringControlAngle;
        set => _steeringControlAngle = Maths.Clamp(value, -Constants.Pi_2, Constants.Pi_2);
    }

    public LockedMotion LockedMotion { get; } = new();

    /// <summary>Time relative to the start in seconds, never positive. `float.MinValue` before the countdown.</summary>
    public float CountDownTime
    {
        get => _countDownTime;
        // A positive time becomes 0: 1.5 is stored as 0, while -2.5 stays as it is.
        set => _countDownTime = MathF.Min(value, 0f);
    }

    public bool IsHonking { get; set; }

    protected override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        writer.Write(_steeringControlAngle);
        LockedMotion.Serialize(writer);
        writer.Write(_countDownTime);
        writer.Write(IsHonking);
    }

    protected override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        SteeringControlAngle = reader.ReadNumber();
        LockedMotion.ReadLocked(reader);
        // `float.MinValue` stands for no countdown.
        CountDownTime = reader.ReadInRange(float.MinValue, float.MaxValue);
        IsHonking = reader.ReadBoolean();
    }
}
