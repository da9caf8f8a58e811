namespace Purchase;

/// <summary>The values on which the price of a purchase may depend.</summary>
public enum ModifierInputType : byte
{
    PurchaseCount = 0,
    UserStars = 1,
    ItemCount = 2,
    EngineerCount = 3,
    EventTier = 4,
    SeasonalContent = 5,
}
