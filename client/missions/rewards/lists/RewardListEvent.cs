/*
 * Holds the rewards of an event together with the player's rank, league points, league level and
 * the winners. RewardListFactory creates it for daily, final and complete deliveries, and
 * SetFromJSON then fills it, first through the base class and then from the event's own keys.
 * RewardListRace derives from it and reuses the event id, the JSON output and the comparison, but
 * reads its JSON in its own way.
 */
using Zorvik.Brenik.Catalogs.MapElement;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Rewards of an event. They are given daily, when the event ends, or when the player has completed it.</summary>
public class RewardListEvent : RewardList
{
    public RewardListEvent() { }

    public RewardListEvent(RewardListEvent other)
        : base(other)
    {
        Event = other.Event;
        Rank = other.Rank;
        DeltaLeaguePoints = other.DeltaLeaguePoints;
        Winners = [.. other.Winners];
    }

    public int Event { get; set; }
    public int Rank { get; set; } = 1;

    /// <summary>Whether the servers have sent the rank.</summary>
    public bool HasRank { get; set; }
    public LeagueLevel LeagueLevel { get; set; } = LeagueLevel.Starter;
    public double DeltaLeaguePoints { get; set; }
    public List<EventWinner> Winners { get; } = [];

    /// <summary>
    /// These three types must match the ones for which RewardListFactory.Make creates this class.
    /// </summary>
    public static bool CanInstantiate(RewardDeliveryType deliveryType) =>
        deliveryType is RewardDeliveryType.Daily or RewardDeliveryType.Final or RewardDeliveryType.Complete;

    public static bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() =>
        DeliveryType switch
        {
            RewardDeliveryType.Complete => CurrencyProvider.EventComplete,
            RewardDeliveryType.Final => CurrencyProvider.EventFinalReward,
            _ => CurrencyProvider.EventDailyReward,
        };

    /// <summary>
    /// The type of event is only known once the map catalog is loaded and contains the event. Until
    /// then, an e-sports event also counts as a plain Reward.
    /// </summary>
    public override InventorySource GetInventorySource() =>
        MapElementCatalog.Current is { IsCatalogLoaded: true } map
        && map.ContainsEvent(Event)
        && map.FindMapElementEvent(Event) is ESportsEvent
            ? InventorySource.ESportsReward
            : InventorySource.Reward;

    public override JSONClass ToJSONString(bool ignoreDirty)
    {
        JSONClass json = base.ToJSONString(ignoreDirty);
        json[Keys.Event.Value] = JSONNode.Text(Event);
        return json;
    }

    public override bool SetFromJSON(JSONNode json)
    {
        if (!base.SetFromJSON(json) || !HasKeys(json, Keys.Event))
            return false;
        Event = json[Keys.Event.Value].AsInt;
        HasRank = json.HasKey(Keys.Rank.Value);
        // A missing rank resets an earlier one: if rank 4 was read before, JSON without a rank
        // gives Rank 1 and HasRank false.
        Rank = HasRank ? json[Keys.Rank.Value].AsInt : 1;
        DeltaLeaguePoints = json[Keys.Points.Value].AsDouble;
        // Without winners in the JSON, the present ones stay. Invalid winners end the reading
        // here, when the event, rank and points are already replaced but the league level isn't.
        if (json[Keys.Winners.Value] is { } winners && !ReadWinners(winners))
            return false;
        if (Enum.TryParse(json[Keys.League.Value].AsText, ignoreCase: true, out LeagueLevel league))
            LeagueLevel = league;
        return true;
    }

    public override string ToString() => $"Event  : {Event}\nRank : {Rank}\n Points = {DeltaLeaguePoints}\nRewards [{base.ToString()}";

    /// <summary>
    /// Winners and league level don't count, so lists that differ only in these are equal.
    /// </summary>
    protected override bool HasSameContent(RewardList other) =>
        base.HasSameContent(other)
        && other is RewardListEvent same
        && (same.Event, same.Rank, same.DeltaLeaguePoints) == (Event, Rank, DeltaLeaguePoints);

    private bool ReadWinners(JSONNode json)
    {
        // Cleared first so that a repeated read replaces the winners instead of adding to them. If
        // an entry fails, the ones before it remain in the list.
        Winners.Clear();
        foreach (JSONNode? entry in json.AsArray)
        {
            var winner = new EventWinner();
            if (!winner.SetFromJSON(entry))
                return false;
            Winners.Add(winner);
        }
        return json is JSONArray;
    }
}
