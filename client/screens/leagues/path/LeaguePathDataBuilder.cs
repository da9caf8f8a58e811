/*
 * Builds the sections of the league path from the league catalog and fills them with rewards.
 * CreateLeaguePathData first adds the leagues and elite tiers, each with the rewards it unlocks on
 * entry. CreateStepRewards then turns the catalog's progression rewards into steps, with contents
 * taken from the purchase catalog, and AssignStepRewards spreads them over the sections. This last
 * step needs the sections complete and in ascending order of cups. Without a league catalog the
 * result is null, while a reward without a usable pack is only left out.
 */
using Purchase;
using Zorvik.Kivo.Catalogs.League;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Creates the league path from the catalogs.</summary>
public sealed class LeaguePathDataBuilder
{
    /// <param name="leagueRewards">The rewards by league. Leagues that aren't in the dictionary unlock no tracks or parts.</param>
    public LeaguePathData? CreateLeaguePathData(IReadOnlyDictionary<int, LeagueInfosRewards> leagueRewards)
    {
        if (
            DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()
            is not { Configuration: { } rules, Description: { } ladder } catalog
        )
        {
            Logger.LogError(nameof(LeaguePathDataBuilder), "Unable to load League Catalog");
            return null;
        }
        int eliteCount = ladder.GetEliteLeaguesCount();
        // The number is only a starting capacity, with 3 taken off for the tutorial league, league
        // 0 and tier 0. With 7 leagues, tutorial index 6 and 4 tiers, the loops add leagues 5 to 1
        // and tiers 3 to 1, which makes 8 = 7 + 4 - 3.
        var path = new LeaguePathData(rules.MaxCupsPointsAllowed, ladder.GetLeaguesCount() + eliteCount - 3);
        // Leave out the tutorial league. Replace league 0, the elite league, with its tiers. Leave out tier 0, because players can't reach it.
        for (int i = rules.OnBoardingLeagueIndex - 1; i >= 1; i--)
            Add(ladder.GetLeague(i, clampLeagueIndex: true), i, isElite: false, leagueRewards.GetValueOrDefault(i));
        // Counts down like the loop above, because a higher index means a lower tier. Tiers get no
        // summary, so they have simple rewards but no tracks or parts.
        for (int i = eliteCount - 1; i >= 1; i--)
            Add(ladder.GetEliteLeague(i, clampEliteLeagueIndex: true), i, isElite: true, summary: null);
        CreateStepRewards(catalog, path);
        return path;

        void Add(ILeagueElement? league, int index, bool isElite, LeagueInfosRewards? summary)
        {
            if (league is null)
                return;
            var section = new LeaguePathSectionData(index, isElite, league.MinCupsPoints, league.MaxCupsPoints);
            CreateLeagueRewards(section, summary, league.LeagueSimpleRewards);
            path.LeagueSections.Add(section);
        }
    }

    private static void CreateLeagueRewards(
        LeaguePathSectionData section,
        LeagueInfosRewards? summary,
        List<LeagueSimpleReward> simpleRewards
    )
    {
        foreach (LeagueSimpleReward reward in simpleRewards)
        {
            section.Rewards.AddSimpleReward(
                reward.Title.Identifier,
                reward.Description.Identifier,
                reward.BackgroundBundlePath,
                reward.MoreInfoPopupId
            );
        }
        // Elite tiers and leagues missing from the dictionary stop here, with their simple rewards
        // already added.
        if (summary is null)
            return;
        section.Rewards.AddUnlockableTracks(summary.TrackIds);
        section.Rewards.AddUnlockableParts(summary.PartsIcon);
    }

    private static void CreateStepRewards(KivoLeagueCatalog catalog, LeaguePathData path)
    {
        KivoLeagueConfiguration rules = catalog.Configuration!;
        // Without an elite league, the limit is so high that ordinary rewards count as not elite.
        int firstEliteCups = catalog.Description!.GetLeague(rules.EliteLeagueIndex, clampLeagueIndex: true)?.MinCupsPoints ?? int.MaxValue;
        var steps = new List<LeagueStepRewardData>();
        // The index must be the position in the catalog's list, because it becomes RewardIndex.
        // Refused rewards leave a gap and sorting comes later, so neither shifts the ids.
        for (int i = 0; i < rules.LeagueProgressionRewards.Count; i++)
        {
            LeagueProgressionReward reward = rules.LeagueProgressionRewards[i];
            if (CreateStepRewardFromLeagueProgressionReward(i, reward.CupsPoints >= firstEliteCups, reward) is { } step)
                steps.Add(step);
        }
        AssignStepRewards(path, steps);
    }

    /// <summary>Creates a reward of the path. Returns null and logs an error if the purchase catalog has no pack for the reward.</summary>
    private static LeagueStepRewardData? CreateStepRewardFromLeagueProgressionReward(
        int rewardIndex,
        bool isElite,
        LeagueProgressionReward stepReward
    )
    {
        PurchaseDescription? goods = DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;
        if (goods?.GetCustom(stepReward.RewardUID) is not { } found)
        {
            return Refuse(
                $"Reward UID does not link a CustomDescription, Abort!\n({rewardIndex} - {stepReward.CupsPoints} - {stepReward.RewardUID})"
            );
        }
        if (found is not SpecializedPackDescription pack)
        {
            return Refuse(
                $"Reward UID does not link a SpecialEventPackDescription, Abort!\n({rewardIndex} - {stepReward.CupsPoints} - {found.Name} - {stepReward.RewardUID})"
            );
        }
        // Currencies are copied for every pack type, so an item pack that also holds credits
        // counts as a currency reward too.
        var step = new LeagueStepRewardData
        {
            RewardIndex = rewardIndex,
            IsElite = isElite,
            RewardUID = stepReward.RewardUID,
            CupCost = stepReward.CupsPoints,
            CreditsQuantity = pack.KivoCredits,
            ResourcePointsQuantity = pack.ResourcePoints,
            ExperiencePointsQuantity = pack.XP,
            OverrideImagePath = pack.ImageAssetBundlePath,
        };
        // Other pack types keep only the currencies and the picture.
        if (pack.PackType == SpecializedPackType.Item)
        {
            GenerateCustomizationUIDs(step, pack.ItemUID, goods);
        }
        else if (pack.PackType == SpecializedPackType.Parts)
        {
            step.PartsRewards = new PartsRewardData(
                pack.ImageAssetBundlePath,
                pack.RegularPartsCount,
                pack.RarePartsCount,
                pack.EpicPartsCount,
                pack.LegendaryPartsCount
            );
        }
        return step;

        static LeagueStepRewardData? Refuse(string reason)
        {
            Logger.LogError(nameof(LeaguePathDataBuilder), reason);
            return null;
        }
    }

    /// <summary>Sets the id of the item in the pack. For a bundle of items, this is the id of the bundle's car.</summary>
    private static void GenerateCustomizationUIDs(LeagueStepRewardData step, string itemUID, PurchaseDescription goods)
    {
        // The id is tried as an item first, then as a bundle. A bundle without a car gives null,
        // so no list is set and IsCustomizationReward stays false.
        ItemDescription? item = goods.GetItem(itemUID)
            ?? goods.GetBundle(itemUID)?.Items.Select(goods.GetItem).FirstOrDefault(static each => each?.Type == PurchaseType.Vehicle);
        switch (item?.Type)
        {
            case PurchaseType.Vehicle:
                step.CarUIDs = [item.UniqueID];
                break;
            case PurchaseType.KivoSticker:
                step.StickerUIDs = [item.UniqueID];
                break;
            case PurchaseType.Livery:
                step.LiveryUIDs = [item.UniqueID];
                break;
            case PurchaseType.OfficialHelmet:
                step.HelmetUIDs = [item.UniqueID];
                break;
        }
    }

    /// <summary>Assigns the rewards to the leagues by the cups that they require. Rewards beyond the last league aren't shown.</summary>
    private static void AssignStepRewards(LeaguePathData leaguePathData, List<LeagueStepRewardData> steps)
    {
        int next = 0;
        // OrderBy is stable, so rewards with equal cups keep the catalog's order. The caller's
        // list isn't changed.
        steps = [.. steps.OrderBy(static step => step.CupCost)];
        foreach (LeaguePathSectionData section in leaguePathData.LeagueSections)
        {
            // The end is exclusive. With sections that end at 500 and 1000, rewards for 300, 500
            // and 1200 cups go to the first, the second and none. The start isn't checked, so a
            // reward below the first section's start still lands in that section.
            for (; next < steps.Count && steps[next].CupCost < section.EndCupPoint; next++)
                section.AddStep(steps[next]);
        }
    }
}
