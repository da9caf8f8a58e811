/*
 * Lists the reward tiers of the season and shows the reward of the selected tier. Open subscribes
 * to language changes and fills the tab, and Close unsubscribes and clears the list. A language
 * change fills the whole tab again, which moves the selection back to the first tier.
 */
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;

namespace Zorvik.Kivo.Event.UI;

/// <summary>What the season brings at its end, tier by tier.</summary>
public sealed class GPEventUISeasonTabRewards : IGPEventUISeasonTab
{
    [Authored] internal RankTabWidget _rankTabWidget = null!;
    [Authored] internal GPEventTierView _tier = null!;

    public override void Open()
    {
        if (LanguageManager.TryGetInstance is { } languages) languages.LanguageChangedEvent += OnLanguageChanged;
        InitializeScreen();
    }

    public override void Close()
    {
        if (LanguageManager.TryGetInstance is { } languages) languages.LanguageChangedEvent -= OnLanguageChanged;
        _rankTabWidget.ClearItems();
    }

    public void InitializeScreen()
    {
        // Without a season, the tab keeps what it showed before.
        if (Season is not { } season) return;
        bool hasTiers = season.GPEventRewardsWithCondition.Count > 0;
        if (!hasTiers) Logger.LogWarning(GetType().Name, $"No rewards in SeasonDescription GPEventRewardsWithCondition{season.LocalizedName}");
        _tier.SceneObject.SetActive(hasTiers);
        _rankTabWidget.ShowTiers(season.GPEventRewardsWithCondition, SelectTierItem);
        // Index 0 exists only if there are tiers.
        if (hasTiers) _rankTabWidget.SelectRank(0, silentSelect: false);
    }

    private void SelectTierItem(int tier)
    {
        // A tier without a reward leaves the previous reward on display.
        if (Season is { } season && season.GetRewardByTier(tier) is { } reward) _tier.Show(season, null, reward, GPEventHelper.GetLeaguePool(season));
    }

    private void OnLanguageChanged(string language) => InitializeScreen();
}
