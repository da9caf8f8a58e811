/*
 * Carries a snapshot of a driving vehicle: steering, ground contact, acceleration and its limits,
 * engine, gear, brake and a compact motion. It is sent as unreliable. Serialize and Deserialize
 * walk through the same sequence of fields without markers between them, so a field added, removed
 * or moved in one must be changed in the other and in DataBufferSize.
 */
using Zorvik.Network;
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Motion of a vehicle, and the driver's controls.</summary>
public sealed class NetworkClientPlayerMotionMessage(int id)
    : ClientPlayerMessage((byte)NetworkClientPlayerMessageType.Motion, id, isReliable: false, isTemporary: false, DataBufferSize)
{
    /// <summary>
    /// The 14 floats are the steering angle (1), ground normal (3), ground distance (1),
    /// acceleration (3), its limits (3), engine velocity (1) and the two slip values (2). The 2 is
    /// one byte for the gear and one for the brake flag; the sbyte is the ID for ignored
    /// collisions.
    /// </summary>
    public new const int DataBufferSize =
        ClientPlayerMessage.DataBufferSize + 14 * sizeof(float) + 2 + LiteMotion.DataBufferOptimizedSize + sizeof(sbyte);

    private float _steeringControlAngle;

    /// <summary>In radians.</summary>
    public float SteeringControlAngle
    {
        get => _steeringControlAngle;
        set => _steeringControlAngle = Maths.Clamp(value, -Constants.Pi_2, Constants.Pi_2);
    }

    public Vector3 AverageGroundNormal { get; set; } = Vector3.Up;
    public float AverageGroundDistance { get; set; }

    // Accelerations are in m/s².
    public Vector3 Acceleration { get; set; }
    public float MaxLateralAcceleration { get; set; }
    public float MinLongitudinalAcceleration { get; set; }
    public float MaxLongitudinalAcceleration { get; set; }

    public float EngineVelocity { get; set; }
    public GearBoxRatio GearBoxRatioId { get; set; } = GearBoxRatio.Count;
    public bool IsBrakingControlActive { get; set; }
    /// <summary>
    /// Stays the same instance for the life of the message. Deserialize fills it in place, so a
    /// reference kept from an earlier read shows the newer motion.
    /// </summary>
    public LiteMotion LiteMotion { get; } = new();

    /// <summary>ID of the player whose vehicle doesn't collide with this one, or -1.</summary>
    public sbyte DynamicsIdIgnoreCollision { get; set; } = -1;

    protected override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        writer.Write(_steeringControlAngle);
        AverageGroundNormal.Serialize(writer);
        writer.Write(AverageGroundDistance);
        Acceleration.Serialize(writer);
        writer.Write(MaxLateralAcceleration);
        writer.Write(MinLongitudinalAcceleration);
        writer.Write(MaxLongitudinalAcceleration);
        writer.Write(EngineVelocity);
        writer.Write((byte)GearBoxRatioId);
        writer.Write(IsBrakingControlActive);
        // Slip of both axles. Not used.
        writer.Write(0f);
        writer.Write(0f);
        LiteMotion.SerializeOptimized(writer);
        writer.Write(DynamicsIdIgnoreCollision);
    }

    protected override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        // Assigned through the property, not the field, so that a received angle is clamped as
        // well.
        SteeringControlAngle = reader.ReadNumber();
        AverageGroundNormal = reader.ReadDirection();
        AverageGroundDistance = reader.ReadNumber();
        Acceleration = reader.ReadPoint();
        MaxLateralAcceleration = reader.ReadNumber();
        MinLongitudinalAcceleration = reader.ReadNumber();
        MaxLongitudinalAcceleration = reader.ReadNumber();
        EngineVelocity = reader.ReadNumber();
        GearBoxRatioId = (GearBoxRatio)reader.ReadId((int)GearBoxRatio.Count);
        IsBrakingControlActive = reader.ReadBoolean();
        // Skips the two slip floats that Serialize writes as zeros. Without this step, LiteMotion
        // would be read 8 bytes too early.
        reader.TrySeek(2 * sizeof(float));
        LiteMotion.ReadOptimized(reader);
        DynamicsIdIgnoreCollision = reader.ReadSByte();
    }
}
