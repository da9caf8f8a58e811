namespace Zorvik.Kivo.UI;

/// <summary>The way in which a reward is displayed.</summary>
public enum RewardUIType
{
    ResourcePoint = 0,
    RandomParts = 1,
    CommonParts = 2,
    GuaranteedRareParts = 3,
    GuaranteedEpicParts = 4,
    GuaranteedLegendaryParts = 5,
    KivoCredits = 6,
    Stickers = 7,
    Helmet = 8,
    Livery = 9,
    Car = 10,
    PhysicalReward = 11,
}
