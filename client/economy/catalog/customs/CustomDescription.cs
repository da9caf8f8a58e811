using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

public enum CustomPurchaseType
{
    Default = 0,
    Time = 10,
    Rewind = 15,
    DailyEventReroll = 20,
    DailyEventRetry = 30,
    RecreativeActivity = 40,
    FirstTime = 50,
    SocialAction = 60,
    Tutorial = 70,
    Tier = 80,
    ESportsEntry = 90,
    PerformancePartsPack = 100,
    ThemedPack = 110,
    DailyPart = 111,
    LeaguePack = 120,
    GrandPrixRetry = 130,
    SeasonPass = 140,
    PhysicalReward = 150,
    DailyMissionRetry = 200,
    SpecialEventPack = 210,
    SpecializedPack = 211,
}

/// <summary>Base class of entries that only exist in the purchase catalog, such as packs and rewinds.</summary>
public abstract class CustomDescription : ItemDescription
{
    [DtdSerializeField]
    internal CustomPurchaseType _customType;

    /// <summary>Flags that distinguish entries of the same type. Their meaning depends on the type.</summary>
    [DtdSerializeField]
    internal BitArray _segregationFlag = new();

    protected CustomDescription(CustomPurchaseType customType = CustomPurchaseType.Default) =>
        (_type, _customType) = (PurchaseType.Custom, customType);

    /// <summary>Whether the catalog contains at most one entry of the class.</summary>
    public static bool IsUnique => false;

    public CustomPurchaseType CustomType => _customType;
    public BitArray SegregationFlag
    {
        get => _segregationFlag;
        set => _segregationFlag = value;
    }

    private protected override string[] UncomparedFields => [.. base.UncomparedFields, nameof(_customType)];

    /// <summary>Returns whether the entry matches the flag. If several flags are combined, one match is enough.</summary>
    public virtual bool MatchSegregation(int flag) => _segregationFlag.GetBit(flag);

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.CustomType.Value] = _customType.ToString();
        json[Keys.Segregation.Value] = JSONNode.Text(_segregationFlag.Data);
        return json;
    }
}
