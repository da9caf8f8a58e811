using SeasonalContent;
using Support;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The rewards at the end of the season, tier by tier.</summary>
public sealed class GPEventUISeasonTabRewards : IGPEventUISeasonTab
{
    [Authored]
    internal RankTabWidget _rankTabWidget = null!;

    [Authored]
    internal GPEventTierView _tier = null!;

    [Authored]
    internal HelpDeskSection _helpSection = HelpDeskSection.SeasonTransition;

    /// <summary>The special event that ends the season.</summary>
    private GPEventSpecialDescription? _endSeasonDescription;

    public override void Open()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        InitializeScreen();
    }

    public override void Close()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        _rankTabWidget.ClearItems();
    }

    public void InitializeScreen()
    {
        if (GetCurrentGPEventSeasonDescription() is not { } season)
        {
            Logger.LogError(GetType().Name, "Cant open Tab, unable to fetch data");
            return;
        }
        _endSeasonDescription = GetEndSeasonDescription(season);
        bool hasTiers = season.HasRewards;
        if (!hasTiers)
            Logger.LogWarning(GetType().Name, $"No rewards in SeasonDescription GPEventRewardsWithCondition{season.LocalizedName}");
        _tier.SceneObject.SetActive(hasTiers);
        // Keep the selected tier.
        int rank = _rankTabWidget.CurrentRank;
        _rankTabWidget.ShowTiers(hasTiers ? season.GPEventRewardsWithCondition : [], SelectTierItem);
        if (hasTiers)
            _rankTabWidget.SelectRank(rank, silentSelect: false);
    }

    // Bound to the button.
    public void OpenHelpSection()
    {
        if (SupportManager.TryGetInstance is { } support)
            support.ShowSingleFAQ(_helpSection, showInBrowser: true);
        else
            Logger.Log(GetType().Name, $"No support manager found (section : {_helpSection})");
    }

    /// <summary>Returns the special event halfway through the season, or null if the season has only a final event.</summary>
    public static GPEventSpecialDescription? GetMidSeasonDescription(GPEventSeasonDescription season) =>
        season.GetFirstSpecialEvent() == season.GetLastSpecialEvent()
            ? null
            : GPEventHelper.GetEventDescription<GPEventSpecialDescription>(season.GetFirstSpecialEvent());

    public static GPEventSpecialDescription? GetEndSeasonDescription(GPEventSeasonDescription season) =>
        GPEventHelper.GetEventDescription<GPEventSpecialDescription>(season.GetLastSpecialEvent());

    /// <summary>Returns the season for which the panel was opened, or else the most important active season.</summary>
    private GPEventSeasonDescription? GetCurrentGPEventSeasonDescription() =>
        Season
        ?? GPEventHelper.GetPrioritaryAgent([], GPEventManager.TryGetInstance?.ActiveSeasonAgents ?? [], out _)?.ContentDescription
            as GPEventSeasonDescription;

    private void SelectTierItem(int tier)
    {
        if (GetCurrentGPEventSeasonDescription() is not { } season || season.GetRewardByTier(tier) is not { } reward)
            return;
        _tier.Show(season, null, reward, GPEventHelper.GetLeaguePool(season));
        IKivoEventDescription content = _endSeasonDescription ?? (IKivoEventDescription)season;
        // Count down to the start first, and afterwards to the results.
        DateTime begin = content.GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start);
        DateTime results = content.GetUtcDate(SeasonalContentPhase.Results, SeasonalPhaseEvent.Start);
        _tier.SetScreenInfoForRank(
            content.LocalizedName is { Length: > 0 } name ? name : content.Name,
            reward.ComputeLocalizedRewardQuality(),
            SeasonalManager.GetSeasonalUTCNow() < begin ? begin : results
        );
    }

    private void OnLanguageChanged(string language) => InitializeScreen();
}
