using Purchase;
using Zorvik.Assets.Series;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>Rewards for each new level. Players reach about five levels on the first evening.</summary>
internal static class LevelRewards
{
    private const int LevelsPerTickets = 5;
    private const int LevelsPerParts = 3;
    private const int LevelsPerRarePart = 6;
    private const int LevelsPerEpicPart = 15;
    private const int LevelOfHelmet = 10;

    /// <summary>Returns the reward for a new level, or null for the initial level.</summary>
    public static RewardPack? Build(int level)
    {
        if (level == 0)
            return null;
        return new RewardPack
        {
            ResourcePoints = 100 + 25 * level,
            KivoTickets = Comes(LevelsPerTickets) ? 5 + level / 2 : 0,
            PartsByRarity = Comes(LevelsPerParts)
                ? [2 + level / LevelsPerEpicPart, Comes(LevelsPerRarePart) ? 1 : 0, Comes(LevelsPerEpicPart) ? 1 : 0]
                : [],
            Items = level == LevelOfHelmet ? new() { [$"{PurchaseType.OfficialHelmet}"] = [$"{SeriesIds.OtherHelmets}"] } : [],
        };

        bool Comes(int everyLevels) => level % everyLevels == 0;
    }
}
