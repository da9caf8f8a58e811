/*
 * Queues the player's league rewards by type and shows them one type at a time. EnqueueReward
 * sorts them into the two lists here or passes daily ones to RewardMessageManager. ShowRewards
 * then walks through _rewardMenuOrder, with _currentRewardIndex as its position. When the window
 * of a type has finished, its handler empties the list and calls ShowNextRewardMenu, until the
 * order is used up and LeagueRewardsFinishedEvent is raised.
 */
using NewContent;
using Rewards;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;

/// <summary>The types of rewards from the league.</summary>
public enum LeagueRewardType
{
    /// <summary>Shown in the general window for rewards, not in a screen of the league.</summary>
    Daily = 0,
    CompetitionEnd = 1,
    SeasonEnd = 2,
}

// Shows the rewards from the league, one type after the other.
public sealed partial class LeagueManager
{
    /// <summary>Whether to show the player's rewards before the league menu opens.</summary>
    [Authored]
    internal bool _showRewardsAtMenuOpening;

    /// <summary>
    /// The order in which the types are shown. A type that isn't listed is skipped. The default has
    /// one place for each type, but they all hold 0, which is Daily, so the order has to be
    /// authored.
    /// </summary>
    [Authored]
    internal LeagueRewardType[] _rewardMenuOrder = new LeagueRewardType[Enum.GetValues<LeagueRewardType>().Length];

    private readonly List<RewardList> _seasonEndRewards = [];
    private readonly List<RewardList> _competitionEndRewards = [];
    /// <summary>
    /// Position in _rewardMenuOrder. It's -1 before the first type because ShowNextRewardMenu
    /// increases it before reading.
    /// </summary>
    private int _currentRewardIndex = None;
    private Listeners<Action<LeagueLevel>> _playerPromotedEvent;
    private Listeners<Action<LeagueLevel>> _playerDemotedEvent;
    private Listeners<Action> _leagueRewardsFinishedEvent;

    // Raised with the new level.
    public event Action<LeagueLevel> PlayerPromotedEvent
    {
        add => _playerPromotedEvent.Add(value);
        remove => _playerPromotedEvent.Remove(value);
    }

    public event Action<LeagueLevel> PlayerDemotedEvent
    {
        add => _playerDemotedEvent.Add(value);
        remove => _playerDemotedEvent.Remove(value);
    }

    /// <summary>Raised when all rewards have been shown.</summary>
    public event Action LeagueRewardsFinishedEvent
    {
        add => _leagueRewardsFinishedEvent.Add(value);
        remove => _leagueRewardsFinishedEvent.Remove(value);
    }

    public List<RewardList> SeasonEndRewards => _seasonEndRewards;
    public List<RewardList> CompetitionEndRewards => _competitionEndRewards;

    public void EnqueueLeagueRewardsFromProfile()
    {
        // Loops over a copy, so the profile's list may change while rewards are queued. Without a
        // profile, nothing is queued.
        foreach (RewardList list in QuorPlayerProgressionHelper.GetProfile()?.Rewards.ToArray() ?? [])
            EnqueueReward(list);
    }

    /// <summary>Queues rewards. Ignores rewards that aren't from the league.</summary>
    public void EnqueueReward(RewardList rewardList)
    {
        // Daily rewards go to RewardMessageManager, which has its own queue. They are skipped if
        // there is no manager or if it already has them.
        if (rewardList.DeliveryType == RewardDeliveryType.League)
            AddOnce(_seasonEndRewards, rewardList);
        else if (rewardList.DeliveryType == RewardDeliveryType.Final && IsFromRankedEvent(rewardList))
            AddOnce(_competitionEndRewards, rewardList);
        else if (
            rewardList.DeliveryType == RewardDeliveryType.Daily
            && RewardMessageManager.TryGetInstance is { } messages
            && !messages.HasReward(rewardList.UniqueId)
        )
            messages.EnqueueReward(rewardList);

        static void AddOnce(List<RewardList> lists, RewardList added)
        {
            // The profile is read again whenever the menu opens, so the same reward can arrive
            // more than once.
            if (!lists.Exists(list => list.UniqueId == added.UniqueId))
                lists.Add(added);
        }
    }

    public void ShowRewards()
    {
        // Starts again from the first type. If there is nothing to show,
        // LeagueRewardsFinishedEvent is raised before this method returns, so listeners have to
        // subscribe beforehand.
        _currentRewardIndex = None;
        ShowNextRewardMenu();
    }

    public static bool IsRewardFromLeague(RewardList rewardList) =>
        rewardList.DeliveryType is RewardDeliveryType.Daily or RewardDeliveryType.League
        || (rewardList.DeliveryType == RewardDeliveryType.Final && IsFromRankedEvent(rewardList));

    /// <summary>
    /// False if the catalogue isn't loaded or doesn't know the event. Final rewards are then
    /// neither queued nor marked on the icon.
    /// </summary>
    private static bool IsFromRankedEvent(RewardList rewardList) =>
        rewardList is RewardListEvent { Event: var id }
        && MapElementCatalog.Current is { } map
        && map.ContainsEvent(id)
        && map.FindMapElementEvent(id) is { Type: MapElementType.EventRanked };

    /// <summary>Marks the league's icon if there are rewards.</summary>
    private static void CheckRewards()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is { } player && player.Rewards.Exists(IsRewardFromLeague))
            NewContentManager.TryGetInstance?.TryAddNewContent(NodeSpecificType.LeagueIcon, 1);
    }

    private void ShowNextRewardMenu()
    {
        // Returning leaves the index on the type being shown, and the next call goes on behind it.
        // With the order SeasonEnd, CompetitionEnd, Daily and only competition rewards, the first
        // call stops at 1. The second starts at 2, finds nothing, reaches 3 and raises the event.
        for (_currentRewardIndex++; _currentRewardIndex < _rewardMenuOrder.Length; _currentRewardIndex++)
            if (ShowRewardMenu(_rewardMenuOrder[_currentRewardIndex]))
                return;
        _leagueRewardsFinishedEvent.Alive?.Invoke();
    }

    /// <summary>Shows the rewards of a type. Returns false if there are none.</summary>
    private bool ShowRewardMenu(LeagueRewardType type)
    {
        // A type whose condition fails ends up in the default case, so ShowNextRewardMenu goes on
        // to the next one.
        switch (type)
        {
            case LeagueRewardType.SeasonEnd when _seasonEndRewards.Count > 0:
                // Returns true even though the menu may still be loading.
                // OnSeasonEndMenuInstantiated shows it in that case.
                Load(_leagueSeasonEndMenuContainer, ShowSeasonEndMenu);
                return true;
            case LeagueRewardType.CompetitionEnd when _competitionEndRewards.Count > 0:
                Load(_leagueCompetitionEndMenuContainer, ShowCompetitionEndMenu);
                return true;
            case LeagueRewardType.Daily
                when RewardMessageManager.TryGetInstance is { } messages && messages.ContainsRewardOfType(RewardDeliveryType.Daily):
                messages.RewardClosedEvent += OnRewardClosedEvent;
                // The handler is attached before this call so that it can't miss a window that
                // closes early. It's detached again if nothing was shown.
                if (messages.ShowRewards())
                    return true;
                messages.RewardClosedEvent -= OnRewardClosedEvent;
                return false;
            default:
                return false;
        }
    }

    /// <summary>Shows the next type of rewards after the last reward window has closed.</summary>
    private void OnRewardClosedEvent(RewardList list)
    {
        // While another reward window is open, the handler stays attached and waits for the next
        // one to close.
        if (RewardMessageManager.TryGetInstance is not { } messages || messages.RewardUIOpened)
            return;
        // Detached before going on, so that windows closed later don't advance the order again.
        messages.RewardClosedEvent -= OnRewardClosedEvent;
        if (_showRewardsAtMenuOpening)
            ShowNextRewardMenu();
    }

    private void OnSeasonEndMenuInstantiated(LeagueSeasonEndMenu menu)
    {
        StopWaiting(ref _waitingOperation);
        ShowSeasonEndMenu(menu);
    }

    private void ShowSeasonEndMenu(LeagueSeasonEndMenu menu)
    {
        // A menu that is shown again while open keeps its context instead of getting a second one.
        if (menu.MenuContext is null)
            MenuContext.MenuContextManager.PushContext(new MenuContextSeasonEndMenu(menu, null));
        menu.RewardsDisplayFinished += OnSeasonEndMenuFinished;
        menu.Init(_seasonEndRewards);
    }

    private void OnSeasonEndMenuFinished(RewardList last)
    {
        if (SeasonEndMenu is { } menu)
            menu.RewardsDisplayFinished -= OnSeasonEndMenuFinished;
        // Only the last list decides whether the player was promoted or demoted. Equal levels
        // raise neither event.
        if (last is RewardListLeague season)
        {
            if (season.PreviousLeagueLevel < season.LeagueLevel)
                _playerPromotedEvent.Alive?.Invoke(season.LeagueLevel);
            else if (season.PreviousLeagueLevel > season.LeagueLevel)
                _playerDemotedEvent.Alive?.Invoke(season.LeagueLevel);
        }
        // The list must be empty before the next opening, or the same rewards would be shown
        // again. The menu was given this same list, not a copy.
        _seasonEndRewards.Clear();
        Unload(_leagueSeasonEndMenuContainer, fade: true);
        ShowNextRewardMenu();
    }

    private void OnCompetitionEndMenuInstantiated(LeagueCompetitionEndMenu menu)
    {
        StopWaiting(ref _waitingOperation);
        ShowCompetitionEndMenu(menu);
    }

    private void ShowCompetitionEndMenu(LeagueCompetitionEndMenu menu)
    {
        // Pushed as modal, and only if the menu has no context yet.
        if (menu.MenuContext is null)
            MenuContext.MenuContextManager.PushContext(new MenuContext(menu, null, MenuContext.ContextFlags.Modal));
        menu.RewardsDisplayFinished += OnCompetitionEndMenuFinished;
        menu.Init(_competitionEndRewards);
    }

    /// <summary>
    /// Continues the chain as for the season's end, but raises no event about the player's level.
    /// </summary>
    private void OnCompetitionEndMenuFinished(RewardList last)
    {
        if (CompetitionEndMenu is { } menu)
            menu.RewardsDisplayFinished -= OnCompetitionEndMenuFinished;
        _competitionEndRewards.Clear();
        Unload(_leagueCompetitionEndMenuContainer, fade: true);
        ShowNextRewardMenu();
    }
}
