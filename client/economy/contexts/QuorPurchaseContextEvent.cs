using Zorvik.Brenik.Catalogs.MapElement;

namespace Purchase;

/// <summary>The way into a race of the world map.</summary>
public sealed class QuorPurchaseContextRaceAccess(IPurchasable race) : QuorPurchaseContext(race)
{
    public override string GenerateContext() => ItemId;
}

/// <summary>A place in an event against other players.</summary>
public sealed class QuorPurchaseContextEventPvP(IPurchasable eventPvP) : QuorPurchaseContext(eventPvP)
{
    public override string GenerateContext() => ItemId;
}

/// <summary>Another daily event, or another attempt at it.</summary>
public sealed class QuorPurchaseContextDailyEvent(IPurchasable purchasable, DailyEvent dailyEvent, int count) : QuorPurchaseContext(purchasable, count)
{
    public int DailyEventUniqueID => dailyEvent.UniqueID;

    public override string GenerateContext() => $"{DailyEventUniqueID}";
}
