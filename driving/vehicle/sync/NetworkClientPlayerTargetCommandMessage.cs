using Zorvik.Network;
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Contains the position that an AI vehicle is heading for. The other devices let their own AI drive the vehicle there.</summary>
public sealed class NetworkClientPlayerTargetCommandMessage(int id, Dynamics dynamics)
    : ClientPlayerMessage((byte)NetworkClientPlayerMessageType.TargetCommand, id, isReliable: false, isTemporary: false, DataBufferSize)
{
    public new const int DataBufferSize = ClientPlayerMessage.DataBufferSize + 7 * sizeof(float) + sizeof(short);

    private static readonly Vector3 _noPosition = new(float.PositiveInfinity, float.PositiveInfinity, float.PositiveInfinity);

    public Vector3 TargetPosition { get; private set; } = _noPosition;

    /// <summary>Current and intended speed of the vehicle, in m/s.</summary>
    public float LongitudinalVelocity { get; private set; }
    public float AnticipatedVelocity { get; private set; }

    /// <summary>Index of the nearest item on the racing line, or -1.</summary>
    public int RacingLineItemIndex { get; private set; } = -1;

    /// <summary>Position of the vehicle between the nearest item (0) and the next item (1).</summary>
    public float RacingLineLerpCoefficient { get; private set; }

    /// <summary>ID of the AI's current state, or -1.</summary>
    public short VehicleStatus { get; private set; } = -1;

    /// <summary>Whether the message contains a target.</summary>
    public bool IsValid =>
        !float.IsPositiveInfinity(TargetPosition.X)
        || !float.IsPositiveInfinity(TargetPosition.Y)
        || !float.IsPositiveInfinity(TargetPosition.Z);

    /// <summary>The vehicle's frame count when the message was sent.</summary>
    public float FrameCount => Time / DynamicsManager.Instance.FixedDeltaTime;

    public void Set(
        Vector3 targetPosition,
        float longitudinalVelocity,
        float anticipatedVelocity,
        int racingLineItemIndex,
        float racingLineLerpCoefficient,
        short vehicleStatus
    )
    {
        TargetPosition = targetPosition;
        LongitudinalVelocity = longitudinalVelocity;
        AnticipatedVelocity = anticipatedVelocity;
        RacingLineItemIndex = racingLineItemIndex;
        RacingLineLerpCoefficient = Maths.Clamp01(racingLineLerpCoefficient);
        VehicleStatus = vehicleStatus;
    }

    protected override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        TargetPosition.Serialize(writer);
        writer.Write(LongitudinalVelocity);
        writer.Write(AnticipatedVelocity);
        writer.Write(RacingLineItemIndex);
        writer.Write(RacingLineLerpCoefficient);
        writer.Write(VehicleStatus);
    }

    protected override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        var target = new Vector3();
        target.Deserialize(reader);
        // Infinite values are valid: they stand for no target.
        if (!target.IsFinite() && !target.Equals(_noPosition))
            throw new InvalidDataException($"Invalid target: {target}");
        float velocity = reader.ReadNumber();
        float anticipatedVelocity = reader.ReadFinite();
        int itemIndex = reader.ReadInt32();
        if (itemIndex < -1 || itemIndex >= ItemCount)
            throw new InvalidDataException($"Invalid index on the racing line: {itemIndex}");
        Set(target, velocity, anticipatedVelocity, itemIndex, reader.ReadNumber(), reader.ReadInt16());
    }

    private int ItemCount =>
        dynamics.RacingLineAnalyzer is { } line ? Math.Max(line.RacingLine?.ItemCount ?? 0, line.ReversedRacingLine?.ItemCount ?? 0) : 0;
}
