/*
 * Holds the rewards for reaching a level, along with that level. NewLevel is added to the JSON
 * after the base class has written its part, and read only after the base class has accepted the
 * JSON.
 */
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards of a new level.</summary>
public sealed class RewardListLevelUp : RewardList
{
    public RewardListLevelUp() { }

    public RewardListLevelUp(RewardListLevelUp other)
        : base(other) => NewLevel = other.NewLevel;

    public int NewLevel { get; set; }

    public static bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.LevelUp;

    public static bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.LevelUp;

    public override JSONClass ToJSONString(bool ignoreDirty)
    {
        JSONClass json = base.ToJSONString(ignoreDirty);
        json[Keys.Level.Value] = JSONNode.Text(NewLevel);
        return json;
    }

    public override bool SetFromJSON(JSONNode json)
    {
        if (!base.SetFromJSON(json) || !HasKeys(json, Keys.Event))
            return false;
        NewLevel = json[Keys.Level.Value].AsInt;
        return true;
    }

    public override string ToString() => $"NewLevel  : {NewLevel}\nRewards [{base.ToString()}";

    /// <summary>
    /// The level counts as content: lists for levels 4 and 5 differ even if their rewards are
    /// equal. The type pattern also rules out lists of other occasions.
    /// </summary>
    protected override bool HasSameContent(RewardList other) =>
        base.HasSameContent(other) && other is RewardListLevelUp same && same.NewLevel == NewLevel;
}
