/// <summary>
/// Rarity of a part; PerformancePart reports None while it has no description.
/// </summary>
public enum PartRarity
{
    None = -1,
    Regular = 0,
    Rare = 1,
    Epic = 2,
    Legendary = 3,
}
