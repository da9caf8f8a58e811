using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>The objective for one pool of leagues: a speed, a time in seconds, or a rank.</summary>
public class GPEventObjectiveValue : StoredRecord
{
    [DtdSerializeField]
    internal float _value;

    public float Value => _value;

    /// <summary>Writes the value for the services, as an integer. Times are in ticks.</summary>
    public virtual JSONNode ToJSON(KivoEventObjectiveType type) =>
        new JSONClass
        {
            ["value"] = type switch
            {
                KivoEventObjectiveType.Time => ToTicks(_value),
                KivoEventObjectiveType.Speed or KivoEventObjectiveType.Rank => (long)_value,
                _ => LogInvalidType(type),
            },
        };

    private protected static long ToTicks(float seconds) => (long)(seconds * TimeSpan.TicksPerSecond);

    private protected long LogInvalidType(KivoEventObjectiveType type)
    {
        Logger.LogError(GetType().Name, $"Invalid objective type :{type}");
        return 0;
    }
}

/// <summary>The objective of a race: a rank, and a target time in seconds for additional points.</summary>
public sealed class GPEventObjectiveValueSubValue : GPEventObjectiveValue
{
    [DtdSerializeField]
    internal float _subValue;

    public float SubValue => _subValue;

    public override JSONNode ToJSON(KivoEventObjectiveType type)
    {
        JSONNode json = base.ToJSON(type);
        json["subValue"] = type == KivoEventObjectiveType.Rank ? ToTicks(_subValue) : LogInvalidType(type);
        return json;
    }
}
