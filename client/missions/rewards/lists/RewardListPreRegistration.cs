/*
 * Holds the pre-registration rewards and a flag for the upgraded version, which is copied, written
 * to JSON and read back along with the base data.
 */
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards for players who registered before the game's release.</summary>
public sealed class RewardListPreRegistration : RewardList
{
    public RewardListPreRegistration() { }

    public RewardListPreRegistration(RewardListPreRegistration other)
        : base(other) => Upgraded = other.Upgraded;

    /// <summary>Whether the player gets the better car.</summary>
    public bool Upgraded { get; set; }

    public static bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.PreRegistration;

    public static bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.PreRegistration;

    public override JSONClass ToJSONString(bool ignoreDirty)
    {
        JSONClass json = base.ToJSONString(ignoreDirty);
        json[Keys.Upgraded.Value] = JSONNode.Text(Upgraded);
        return json;
    }

    public override bool SetFromJSON(JSONNode json)
    {
        if (!base.SetFromJSON(json))
            return false;
        // The flag is optional, so JSON without it is still valid. The present value then stays:
        // false in a new list, but true if an earlier read or a caller has set it.
        if (json[Keys.Upgraded.Value] is { } upgraded)
            Upgraded = upgraded.AsBool;
        return true;
    }

    public override string ToString() => $"UID : {UniqueId}\nUpgraded : {Upgraded}\nRewards [{base.ToString()}";
}
