/*
 * Models map events that players pay to enter and that reward them by rank. Purchase questions go
 * through MapPurchasables: the event looks itself up, forwards the call with its unique ID as item
 * ID, and gives a fixed answer if the lookup yields null. Reward questions go to one of two pools,
 * which do the ranking and scaling themselves. Clone and ToJSONString call the base version first
 * and then add this level's fields. The sealed subclasses mainly set a different element type.
 */
using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>An event in which players compete for the best times. Entering it is a purchase.</summary>
public class EventPvP : TimeEvent, IPurchasable
{
    [DtdSerializeField]
    internal RewardPool _dailyRewards = new();

    [DtdSerializeField]
    internal RewardPool _finalRewards = new();

    [DtdSerializeField]
    internal bool _ticketsNeeded;

    [DtdSerializeField, NotCompared]
    internal bool _canPractice;

    /// <summary>
    /// Runs after the TimeEvent constructor, so the time-event flag is already set. A subclass
    /// constructor runs later still and replaces this type with its own.
    /// </summary>
    public EventPvP() => _type = MapElementType.EventPvP;

    // Rewards by rank.
    public RewardPool DailyRewards
    {
        get => _dailyRewards;
        set => _dailyRewards = value;
    }

    public RewardPool FinalRewards
    {
        get => _finalRewards;
        set => _finalRewards = value;
    }

    public bool TicketsNeeded
    {
        get => _ticketsNeeded;
        set => _ticketsNeeded = value;
    }

    public bool CanPractice => _canPractice;

    /// <summary>Throws, because there are no free tickets.</summary>
    public int FreeTickets => throw new PurchaseKivoReworkException();

    // modifierInput is the player's position on the pool's scaling curve.
    public List<Reward> GetDailyRewardsForRank(int rank, float modifierInput) => GetRewardsForRank(_dailyRewards, rank, modifierInput);

    public List<Reward> GetFinalRewardsForRank(int rank, float modifierInput) => GetRewardsForRank(_finalRewards, rank, modifierInput);

    /// <summary>
    /// Works only on the pool passed in, so it also serves pools that don't belong to this event.
    /// </summary>
    public List<Reward> GetRewardsForRank(RewardPool rewardPool, int rank, float modifierInput) =>
        rewardPool.GetRewardsForRank(rank, modifierInput);

    /// <summary>
    /// The unique ID as text, for example "42" for 42. The same string identifies the event in the
    /// calls forwarded to MapPurchasables.
    /// </summary>
    public string GetItemId() => $"{_uniqueID}";

    public string GetName() => _name;

    public PurchaseType GetPurchasableType() => PurchaseType.EventPVP;

    /// <summary>
    /// Null can mean that no purchasable was found or that the one found returned no reward;
    /// callers can't tell these apart.
    /// </summary>
    public Reward? GetReward(Consumable type, float input) => MapPurchasables.Find(this)?.GetReward(GetItemId(), type, input);

    public bool IsInstantRewards() => MapPurchasables.Find(this)?.IsInstantRewards(GetItemId()) ?? false;

    /// <summary>
    /// Without a matching purchasable, the event counts as paid once.
    /// </summary>
    public ConsumableState GetConsumableState() => MapPurchasables.Find(this)?.GetConsumableState(GetItemId()) ?? ConsumableState.PaidOnce;

    public bool PlaceInInventory() => MapPurchasables.Find(this)?.PlaceInInventory(GetItemId()) ?? false;

    public override void Clone(Element source)
    {
        base.Clone(source);
        // The source must be an EventPvP or a subclass; another element type fails with an
        // InvalidCastException. The subclasses can be copied into each other.
        var other = (EventPvP)source;
        _ticketsNeeded = other._ticketsNeeded;
        // Each pool is filled in place. Assigning the source's reference instead would make both
        // events share one pool, so a change to one would show in the other.
        _dailyRewards.Clone(other._dailyRewards);
        _finalRewards.Clone(other._finalRewards);
    }

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.Rewards.Value] = new JSONClass
        {
            [Keys.DailyRewards.Value] = _dailyRewards.ToJSONString(),
            [Keys.FinalRewards.Value] = _finalRewards.ToJSONString(),
        };
        json[Keys.TicketsNeeded.Value] = JSONNode.Text(_ticketsNeeded);
        return json;
    }
}

/// <summary>An event that counts for the league.</summary>
public sealed class EventRanked : EventPvP
{
    public EventRanked() => _type = MapElementType.EventRanked;
}

/// <summary>An event of an e-sports contest.</summary>
public sealed class ESportsEvent : EventPvP
{
    public ESportsEvent() => _type = MapElementType.ESportsEvent;

    // The map has no e-sports contests.
    public SeasonalContent.ESportsEventDescription? FindOngoingESportsDescription() => null;

    /// <summary>
    /// Returns false without calling either callback, so callers have to act on the return value.
    /// </summary>
    public bool PurchaseESportsRaceRetry(Action? successFunction, Action? failureFunction) => false;
}
