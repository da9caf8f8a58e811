using SeasonalContent;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A tier of a season or a grand prix: the points that it requires and its rewards.</summary>
public sealed class GPEventTierView : Component
{
    /// <summary>The cup of the tier.</summary>
    [Authored]
    internal GPEventRewardTypeSprite _quality = null!;

    /// <summary>Contains "%%points%%".</summary>
    [Authored]
    internal LocalizedRichText _condition = null!;

    [Authored]
    internal RewardUIPanel _rewardPanel = null!;

    [Authored]
    internal Image? _rewardsBackgroundImage;

    private GPEventSeasonDescription? _season;

    // Whether these are the rewards of the whole season, and whether the season pass multiplies them.
    private bool _isOfSeason;
    private bool _isMultiplied;

    /// <param name="grandPrix">null for the season as a whole.</param>
    public void Show(GPEventSeasonDescription season, GPEventDescription? grandPrix, IRewardWithCondition tier, int poolId)
    {
        _season = season;
        if (_rewardsBackgroundImage != null)
            GPEventManager.TryGetInstance?.SeasonUIResourcesManager.SetSeasonBackgroundSprite(season, _rewardsBackgroundImage);
        int points = grandPrix is null ? season.GetMinScoreForRewardTier(tier.Tier) : grandPrix.GetMinScoreForRewardTier(tier.Tier);
        _condition.AddReplacementNumber("%%points%%", GPEventHelper.GetGPPointToShow(points));
        _quality.Show(tier.RewardQuality);

        // Grands prix give their rewards immediately, and the season pass doesn't affect them.
        _isOfSeason = grandPrix is null;
        _isMultiplied = grandPrix is null && season.UseSeasonPass && SeasonPassHelper.DoPlayerOwnSeasonPass(season.UniqueID);
        DateTime results = grandPrix is null
            ? season.GetUtcDate(SeasonalContentPhase.Results, SeasonalPhaseEvent.Start)
            : DateTime.MaxValue;
        SetScreenInfoForRank(tier.ComputeLocalizedRewardQuality(), grandPrix?.LocalizedName ?? season.LocalizedName, results);
        (_rewardPanel.RewardHeader as GPEventDetailRewardHeader)?.SetQuality(tier.RewardQuality);

        // A season's tier has a reward for each league pool. A grand prix's tier only has the reward for the player's pool.
        int place = grandPrix is null ? poolId : 0;
        if ((uint)place < (uint)tier.Rewards.Count)
        {
            _rewardPanel.RewardList.InitializeReward(
                UIRewardHelper.GetRewardFromGPEventReward(tier.Rewards[place]),
                _isMultiplied,
                _isMultiplied ? season.SeasonPassFactor : 1f
            );
        }
        else
        {
            Logger.LogError(nameof(GPEventTierView), $"No reward found for pool id : {poolId}");
        }
        foreach (RewardUIItem item in _rewardPanel.RewardList.RewardUIItems)
            if (item.BackgroundImage is { } ground)
                GPEventManager.TryGetInstance?.SeasonUIResourcesManager.SetRewardBackgroundSprite(season, ground);
    }

    /// <summary>Changes the header of the tier.</summary>
    /// <param name="date">Target of the countdown, or DateTime.MaxValue for no countdown.</param>
    public void SetScreenInfoForRank(string title, string subtitle, DateTime date)
    {
        if (_season is { } season)
        {
            _rewardPanel.RewardHeader.SetHeaderInfo(
                title,
                subtitle,
                date == DateTime.MaxValue ? DateTime.MinValue : date,
                _isOfSeason && SeasonPassHelper.IsEventPassForSale(season),
                _isMultiplied,
                season.SeasonPassFactor
            );
        }
    }

    // Bound to the button beside the countdown.
    public void OnEventButtonPress()
    {
        if (_season is { } season)
            SeasonPassHelper.OpenShopPopUpForSeasonPass(season.UniqueID);
    }
}

/// <summary>Creates tabs for reward tiers.</summary>
internal static class GPEventTierTabs
{
    /// <param name="chosen">Called with the tier, or -1 for none. Replaces all other listeners.</param>
    public static void ShowTiers(this RankTabWidget tabs, IEnumerable<IRewardWithCondition> tiers, Action<int> chosen)
    {
        tabs.ClearItems();
        tabs.ClearTabChangeEvents();
        tabs.TabChangedEvent += chosen;
        foreach (IRewardWithCondition tier in tiers)
        {
            tabs.AddItem(
                tier.Tier,
                tier.ComputeLocalizedRewardQuality(),
                GPEventHelper.GetRewardQualityColor(tier.RewardQuality),
                selected: false
            );
        }
    }
}
