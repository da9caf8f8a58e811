using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The rewards of a season or a grand prix, one tier at a time.</summary>
public sealed class GPEventRewardDetailsPanel : Component
{
    [Authored]
    internal RankTabWidget _rankTabWidget = null!;

    [Authored]
    internal GPEventTierView _rewardPanel = null!;

    [Authored]
    internal Button _closeButton = null!;

    private Dictionary<int, IRewardWithCondition> _rewardsById = [];
    private GPEventSeasonDescription? _season;
    private GPEventDescription? _grandPrix;
    private int _poolId;
    private Action? _popupCloseAction;

    /// <summary>
    /// Shows the rewards of an event, starting with the best tier. This is the highest tier number of a grand prix, but the lowest of a season.
    /// </summary>
    public void InitializeReward(IKivoEventDescription eventDescription, IKivoEventProfile eventProfile, Action popupCloseAction)
    {
        _popupCloseAction = popupCloseAction;
        _grandPrix = eventDescription as GPEventDescription;
        _season = _grandPrix is { } prix ? GPEventManager.TryGetInstance?.FindSeason(prix) : eventDescription as GPEventSeasonDescription;
        _rankTabWidget.ClearItems();
        if (_season is not { } season)
        {
            Logger.LogWarning(nameof(GPEventRewardDetailsPanel), "unable to read seasonDescription");
            return;
        }
        _poolId = eventProfile is GPEventSeasonProfile own ? own.PoolId : GPEventHelper.GetLeaguePool(season);
        IEnumerable<IRewardWithCondition> tiers = _grandPrix is { } grandPrix
            ? grandPrix
                .GPEventRewardsWithCondition.OrderByDescending(static tier => tier.Tier)
                .Select(tier => grandPrix.GetEventReward(tier.Tier, _poolId))
                .OfType<IRewardWithCondition>()
            : season.GPEventRewardsWithCondition.OrderBy(static tier => tier.Tier);
        _rewardsById = tiers.ToDictionary(static tier => tier.Tier);
        _rankTabWidget.ShowTiers(_rewardsById.Values, SelectItem);
        if (_rewardsById.Count > 0)
            _rankTabWidget.SelectRank(0, silentSelect: false);
    }

    // Bound to the button.
    public void Close() => _popupCloseAction?.Invoke();

    private void SelectItem(int id)
    {
        if (_rewardsById.TryGetValue(id, out IRewardWithCondition? reward))
            _rewardPanel.Show(_season!, _grandPrix, reward, _poolId);
        else
            Logger.LogWarning(nameof(GPEventRewardDetailsPanel), $"Can't find any reward with id: {id}");
    }
}
