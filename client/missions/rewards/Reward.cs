using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>An amount of a currency.</summary>
public sealed class Reward : StoredRecord
{
    [DtdSerializeField]
    internal Consumable _type;

    [DtdSerializeField]
    internal int _value;

    public Reward() { }

    public Reward(Consumable type, int value) => (_type, _value) = (type, value);

    public Reward(Reward other)
        : this(other._type, other._value) { }

    public Consumable Type
    {
        get => _type;
        set => _type = value;
    }

    public int Value
    {
        get => _value;
        set => _value = value;
    }

    public Reward Clone() => new(this);

    /// <summary>Reads the currency and the amount. Returns false if the currency is unknown or the amount is missing.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (!Enum.TryParse(json?[Keys.Type.Value].AsText, ignoreCase: true, out Consumable type))
            return false;
        if ((json[Keys.Value.Value] ?? json[Keys.ValueList.Value]) is not { } value)
            return false;
        _type = type;
        _value = value.AsInt;
        return true;
    }

    public JSONNode ToJSONString() =>
        new JSONClass { [Keys.Type.Value] = _type.ToString(), [Keys.ValueList.Value] = JSONNode.Text(_value) };

    public override string ToString() => $"{_type} : {_value}";

    /// <summary>Returns the amount with the currency's icon. An amount of 0 is shown as free.</summary>
    public string GetRewardStringWithIcon() => _value < 0 ? "" : FormatHelper.FormatPrice(_type, _value, setFreeTextifEmpty: true);

    public static List<Reward> CloneList(IEnumerable<Reward?> rewards, bool includeZeroRewards) =>
        [.. rewards.OfType<Reward>().Where(reward => includeZeroRewards || reward._value > 0).Select(static reward => reward.Clone())];

    /// <summary>Converts rewards to a JSON array.</summary>
    /// <param name="ignoreEmpty">Skips rewards with an amount of 0 or less.</param>
    public static JSONArray ListToJSONArray(IEnumerable<Reward> rewards, bool ignoreEmpty) =>
        new(rewards.Where(reward => reward._value > 0 || !ignoreEmpty).Select(static reward => reward.ToJSONString()));

    public static bool ListEquals(List<Reward> a, List<Reward> b) => a.SequenceEqual(b);
}
