namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A reward on the way through the leagues. Players collect it once, when they have had the cups for it.</summary>
public sealed class LeagueStepRewardData : IDeletable
{
    /// <summary>Place of the reward in the catalog's list, by which services and players' records know it.</summary>
    public required int RewardIndex { get; init; }

    /// <summary>Within the elite league.</summary>
    public required bool IsElite { get; init; }

    /// <summary>Id of the pack in the purchase catalog.</summary>
    public required string RewardUID { get; init; }
    public required int CupCost { get; init; }
    public int CreditsQuantity { get; init; }
    public int ResourcePointsQuantity { get; init; }
    public int ExperiencePointsQuantity { get; init; }

    // None but for a pack that holds such a thing.
    public List<string>? CarUIDs { get; internal set; }
    public List<string>? LiveryUIDs { get; internal set; }
    public List<string>? HelmetUIDs { get; internal set; }
    public List<string>? StickerUIDs { get; internal set; }

    /// <summary>None but for a pack of parts.</summary>
    public PartsRewardData? PartsRewards { get; internal set; }

    /// <summary>Empty for the usual picture.</summary>
    public string OverrideImagePath { get; init; } = "";

    // Asked in this order.
    public bool IsCurrenciesReward => CreditsQuantity > 0 || ResourcePointsQuantity > 0 || ExperiencePointsQuantity > 0;
    public bool IsCustomizationReward => (CarUIDs ?? LiveryUIDs ?? HelmetUIDs ?? StickerUIDs) is not null;
    public bool IsPerfPartReward => PartsRewards is not null;

    public void Delete() => (CarUIDs, LiveryUIDs, HelmetUIDs, StickerUIDs, PartsRewards) = (null, null, null, null, null);
}

/// <summary>So many parts of each rarity.</summary>
public sealed record PartsRewardData(
    string ImageBundlePath = "", int RegularPartNumber = 0, int RarePartNumber = 0, int EpicPartNumber = 0, int LegendaryPartNumber = 0);
