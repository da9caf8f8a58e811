using Zorvik.Brenik.Catalogs.MapElement;

namespace Purchase;

/// <summary>Access to a race of the world map.</summary>
public sealed class QuorPurchaseContextRaceAccess(IPurchasable race) : QuorPurchaseContext(race)
{
    public override string GenerateContext() => ItemId;
}

/// <summary>Participation in an event against other players.</summary>
public sealed class QuorPurchaseContextEventPvP(IPurchasable eventPvP) : QuorPurchaseContext(eventPvP)
{
    public override string GenerateContext() => ItemId;
}

/// <summary>Another daily event, or another attempt at one.</summary>
public sealed class QuorPurchaseContextDailyEvent(IPurchasable purchasable, DailyEvent dailyEvent, int count) : QuorPurchaseContext(purchasable, count)
{
    public int DailyEventUniqueID => dailyEvent.UniqueID;

    public override string GenerateContext() => $"{DailyEventUniqueID}";
}
