using Zorvik.Brenik.Catalogs.MapElement;

namespace Purchase;

/// <summary>The purchase of access to a race on the world map.</summary>
public sealed class QuorPurchaseContextRaceAccess(IPurchasable race) : QuorPurchaseContext(race)
{
    public override string GenerateContext() => ItemId;
}

/// <summary>A purchase that lets the player take part in an event against other players.</summary>
public sealed class QuorPurchaseContextEventPvP(IPurchasable eventPvP) : QuorPurchaseContext(eventPvP)
{
    public override string GenerateContext() => ItemId;
}

/// <summary>The purchase of another daily event, or of another attempt at one.</summary>
public sealed class QuorPurchaseContextDailyEvent(IPurchasable purchasable, DailyEvent dailyEvent, int count)
    : QuorPurchaseContext(purchasable, count)
{
    public int DailyEventUniqueID => dailyEvent.UniqueID;
    public override bool IsAvailable => dailyEvent.EndDate > ZorvikTime.UtcNow;

    public override string GenerateContext() => $"{DailyEventUniqueID}";
}
