namespace Purchase;

/// <summary>The numbers of a purchase that may change its price.</summary>
public enum ModifierInputType : byte
{
    PurchaseCount = 0,
    UserStars = 1,
    ItemCount = 2,
    EngineerCount = 3,
    EventTier = 4,
    SeasonalContent = 5,
}
