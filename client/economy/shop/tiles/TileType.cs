namespace Zorvik.Kivo.Shop;

/// <summary>The type of a tile.</summary>
public enum TileType
{
    LeaguePack = 1,
    SeasonPass = 3,
    ConsumablePack = 4,
    PartPack = 5,
    DailyPart = 6,
    VIPBox = 7,
    FreeBox = 8,
    Team = 9,
    ShopNavigation = 10,
    Special = 11,

    /// <summary>Contains other tiles.</summary>
    Offers = 12,
    Count = 13,
}
