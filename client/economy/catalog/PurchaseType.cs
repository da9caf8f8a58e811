/*
 * Gives each kind an explicit number, so a new kind can take a free one, up to 255, without
 * shifting the others.
 */
namespace Purchase;

/// <summary>The kinds of things that are sold.</summary>
public enum PurchaseType : byte
{
    Default = 0,
    GridExpand = 10,
    Building = 20,
    ShopTheme = 25,
    Vehicle = 30,
    VehiclePart = 40,
    VehiclePaint = 45,
    VehicleDecal = 50,
    Bundle = 80,
    Engineer = 85,
    EngineerTraining = 90,
    EventPVP = 100,
    Race = 110,
    Consumable = 120,
    Repair = 130,
    Custom = 140,
    Store = 150,
    DailyEventReroll = 160,
    DailyEventRetry = 170,
    Lottery = 180,
    PerformancePart = 190,
    KivoSticker = 200,
    Livery = 201,
    OfficialHelmet = 202,
    GamertagBanner = 204,
    GamertagBadge = 205,
    /// <summary>
    /// Higher than the other values, but not the number of kinds, since the numbering has gaps.
    /// </summary>
    Count = 210,
}
