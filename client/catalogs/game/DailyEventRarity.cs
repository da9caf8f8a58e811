/// <summary>
/// Lists the rarities, contiguous from 0 so that loops can stop before _Count.
/// </summary>
public enum DailyEventRarity
{
    Common = 0,
    Uncommon = 1,
    Rare = 2,
    Epic = 3,
    Legendary = 4,
    _Count = 5,
}
