namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// A reward on the league path. Players can collect it once, after they have reached the required number of cups. They keep the cups.
/// </summary>
public sealed class LeagueStepRewardData : IDeletable
{
    /// <summary>Index in the catalog's list, which the services and player profiles use as id.</summary>
    public required int RewardIndex { get; init; }

    /// <summary>Whether the reward is in the elite league.</summary>
    public required bool IsElite { get; init; }

    /// <summary>Id of the pack in the purchase catalog.</summary>
    public required string RewardUID { get; init; }
    public required int CupCost { get; init; }
    public int CreditsQuantity { get; init; }
    public int ResourcePointsQuantity { get; init; }
    public int ExperiencePointsQuantity { get; init; }

    // null unless the pack contains such an item.
    public List<string>? CarUIDs { get; internal set; }
    public List<string>? LiveryUIDs { get; internal set; }
    public List<string>? HelmetUIDs { get; internal set; }
    public List<string>? StickerUIDs { get; internal set; }

    /// <summary>The parts in the pack, or null unless it's a pack of parts.</summary>
    public PartsRewardData? PartsRewards { get; internal set; }

    /// <summary>Path of the picture. Empty for the default picture.</summary>
    public string OverrideImagePath { get; init; } = "";

    // The first of these that is true decides how the reward is shown.
    public bool IsCurrenciesReward => CreditsQuantity > 0 || ResourcePointsQuantity > 0 || ExperiencePointsQuantity > 0;
    public bool IsCustomizationReward => (CarUIDs ?? LiveryUIDs ?? HelmetUIDs ?? StickerUIDs) is not null;
    public bool IsPerfPartReward => PartsRewards is not null;

    public void Delete()
    {
        CarUIDs = null;
        LiveryUIDs = null;
        HelmetUIDs = null;
        StickerUIDs = null;
        PartsRewards = null;
    }
}

/// <summary>The number of parts of each rarity.</summary>
public sealed record PartsRewardData(
    string ImageBundlePath = "",
    int RegularPartNumber = 0,
    int RarePartNumber = 0,
    int EpicPartNumber = 0,
    int LegendaryPartNumber = 0
);
