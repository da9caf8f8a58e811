using Zorvik.Network;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Messages about the race. Their numbers follow those of the messages about cars.</summary>
public enum KivoClientPlayerMessageType : byte
{
    SafetyRating = 9,
    LeaderBoard = 10,
    Count = 11,
}

/// <summary>The penalty that a player has just received, and the player's totals after it.</summary>
public sealed class KivoSafetyRatingMessage : ClientPlayerMessage
{
    public new const int DataBufferSize = ClientPlayerMessage.DataBufferSize + sizeof(byte) + 3 * sizeof(float);

    private const int NoCar = -1;

    private float _racePenalty;
    private float _totalRacePenalty;
    private float _safetyRatingValue;

    public KivoSafetyRatingMessage(bool isTemporary)
        : base((byte)KivoClientPlayerMessageType.SafetyRating, NoCar, isReliable: true, isTemporary, DataBufferSize) { }

    /// <summary>Reads a received message.</summary>
    public KivoSafetyRatingMessage(ClientPlayerMessage message)
        : this(isTemporary: true) => Set(message);

    public RacePenaltyType RacePenaltyType { get; set; } = RacePenaltyType.Count;
    public float RacePenalty
    {
        get => _racePenalty;
        set => _racePenalty = MathF.Max(0f, value);
    }

    public float TotalRacePenalty
    {
        get => _totalRacePenalty;
        set => _totalRacePenalty = MathF.Max(0f, value);
    }

    public float SafetyRatingValue
    {
        get => _safetyRatingValue;
        set => _safetyRatingValue = MathF.Max(0f, value);
    }

    protected override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        writer.Write((byte)RacePenaltyType);
        writer.Write(_racePenalty);
        writer.Write(_totalRacePenalty);
        writer.Write(_safetyRatingValue);
    }

    protected override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        RacePenaltyType = (RacePenaltyType)reader.ReadId((int)RacePenaltyType.Count);
        RacePenalty = Read(reader);
        TotalRacePenalty = Read(reader);
        SafetyRatingValue = Read(reader);
    }

    /// <summary>Reads a finite number. The total penalty of a wrecked car is too large for <see cref="DescriptionReading.ReadFinite"/>.</summary>
    private static float Read(SerializationReader reader)
    {
        float value = reader.ReadSingle();
        return float.IsFinite(value) ? value : throw new InvalidDataException($"Invalid penalty: {value}");
    }
}
