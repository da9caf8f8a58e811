/*
 * Holds the rewards of a single race, identified by event, race and star. It inherits the event id
 * and its JSON output from RewardListEvent, but SetFromJSON replaces the event's version without
 * calling it, so rank, points and winners keep their defaults.
 */
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards of one race.</summary>
public sealed class RewardListRace : RewardListEvent
{
    public RewardListRace() { }

    public RewardListRace(RewardListRace other)
        : base(other)
    {
        Race = other.Race;
        Star = other.Star;
        DollarBonusForRewind = other.DollarBonusForRewind;
        DollarBonusForAssistance = other.DollarBonusForAssistance;
    }

    public int Race { get; set; }
    public int Star { get; set; }

    // Bonuses for driving without assists and rewinds.
    public int DollarBonusForRewind { get; set; }
    public int DollarBonusForAssistance { get; set; }

    public static new bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.Instant;

    /// <summary>
    /// Redeclared because the inherited method would call the event's CanInstantiate, which rejects
    /// Instant.
    /// </summary>
    public static new bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.RaceReward;

    public override JSONClass ToJSONString(bool ignoreDirty)
    {
        JSONClass json = base.ToJSONString(ignoreDirty);
        json[Keys.Race.Value] = JSONNode.Text(Race);
        json[Keys.Star.Value] = JSONNode.Text(Star);
        return json;
    }

    /// <summary>Reads the rewards. Ignores data that only events have, such as the winners.</summary>
    public override bool SetFromJSON(JSONNode json)
    {
        // The event isn't among the required keys, unlike in RewardListEvent.
        if (!HasKeys(json, Keys.Rewards, Keys.Race, Keys.Star))
            return false;
        // JSON without a delivery type counts as an instant reward.
        DeliveryType = HasKeys(json, Keys.RewardDeliveryType) ? GetDeliveryType(json) : RewardDeliveryType.Instant;
        Event = json[Keys.Event.Value].AsInt;
        Race = json[Keys.Race.Value].AsInt;
        Star = json[Keys.Star.Value].AsInt;
        return ReadContent(json);
    }

    public override string ToString() => $"Race : {Race}\nStar : {Star}\n{base.ToString()}";

    /// <summary>
    /// The base compares event, rank and points; the star isn't compared, so lists that differ only
    /// in it are equal.
    /// </summary>
    protected override bool HasSameContent(RewardList other) =>
        base.HasSameContent(other) && other is RewardListRace same && same.Race == Race;
}
