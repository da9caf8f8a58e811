/*
 * Ties together the leaderboard, event info, calendar, countdown and reward list of one
 * competition, and moves the selection between the calendar and the ranking. The three-argument
 * Init stores the event id and the menu, then calls the one-argument Init, which fills the widgets
 * from them. The leaderboard answers later through LoadingFinished, and the handler may then pass
 * the selection from an empty calendar to the ranking. IsCalendarNavigation records which side has
 * the selection, and GetFirstSelectable reads it to choose an element.
 */
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A competition of the league: its races, the ranking, and the rewards for each rank.</summary>
public sealed class EventLeaguePanel : ILeagueUIBehaviour
{
    /// <summary>
    /// The event id before Init. It fails the EventId &gt; 0 check, so no leaderboard is requested
    /// for it.
    /// </summary>
    private const int None = -1;

    [Authored]
    internal UIEventLeaderboard? _eventLeaderboard;

    [Authored]
    internal EventUIInfo? _eventInfo;

    [Authored]
    internal EventUICalendar? _eventCalendar;

    [Authored]
    internal UIEventRewardListPanel? _rewardListPanel;

    /// <summary>Time until the end of the competition.</summary>
    [Authored]
    internal UICircularWIPGauge? _timeLeft;

    [Authored]
    internal EngineEvent _onLeaderboardLoaded = new();

    // Invoked to show and hide the rewards.
    [Authored]
    internal EngineEvent _onShowRewardPanel = new();

    [Authored]
    internal EngineEvent _onHideRewardPanel = new();

    [Authored]
    internal UINavigationGroup? _calendarNavigationGroup;

    [Authored]
    internal UINavigationGroup? _leaderboardNavigationGroup;

    [Authored]
    internal bool _startWithCalendarNavigation = true;

    public int EventId { get; private set; } = None;
    public UIEventLeaderboard? EventLeaderboard => _eventLeaderboard.Alive;
    public UILeagueMenu? LeagueMenu { get; private set; }
    public bool IsCalendarNavigation { get; private set; } = true;
    public bool RewardsPanelShown { get; private set; }

    private EventUICalendar? Calendar => _eventCalendar.Alive;

    public void Init(QuorLeagueProfile profile, UILeagueMenu leagueMenu, int eventId)
    {
        // Both values must be set before Init(profile), which looks up the event by EventId and
        // may use LeagueMenu to refresh the selection.
        EventId = eventId;
        LeagueMenu = leagueMenu;
        Init(profile);
    }

    /// <summary>
    /// May run again on the same panel. With a null profile the leaderboard and the reward list
    /// stay as they are, the calendar gets null and the countdown is hidden.
    /// </summary>
    public override void Init(QuorLeagueProfile? profile)
    {
        QuorEventProfile? own = profile?.GetEvent(EventId);
        // Null if there is no current catalog, if the catalog lacks the id, or if the element
        // found isn't an EventRanked.
        EventRanked? competition =
            MapElementCatalog.Current is { } map && map.ContainsEvent(EventId) ? map.FindMapElementEvent(EventId) as EventRanked : null;
        if (RewardsPanelShown)
            HideRewardsPanel();
        if (EventId > 0 && own is not null && EventLeaderboard is { } board)
        {
            // Removing the handler before adding it keeps a single subscription when Init runs
            // again before loading has finished. Subscribing before InitializeLeaderboard also
            // catches an event raised during that call.
            board.LoadingFinished -= OnLeaderboardLoaded;
            board.LoadingFinished += OnLeaderboardLoaded;
            board.InitializeLeaderboard(own);
        }
        if (_eventInfo != null)
            _eventInfo.Init(competition);
        Calendar?.Init(own);
        ShowTimeLeft(own);
        if (_rewardListPanel != null && own is not null)
            _rewardListPanel.Init(competition, None, own.IsRegistered, loadItems: false);
        // The ranking may still be empty here. If the calendar has no current tile either, the
        // switch changes nothing yet, and OnLeaderboardLoaded tries it again.
        if (_startWithCalendarNavigation)
            SwitchToCalendarNavigation();
    }

    private void ShowTimeLeft(QuorEventProfile? own)
    {
        if (_timeLeft is not { } countdown)
            return;
        DateTime end = own is null ? DateTime.MinValue : EventHelpers.GetDelayedEventRankedEndDate(own);
        DateTime now = ZorvikTime.UtcNow;
        // The start counts as running and the end doesn't, so the countdown disappears at the
        // moment it reaches zero.
        bool isRunning = own is not null && own.StartDate <= now && end > now;
        countdown.SceneObject.SetActive(isRunning);
        // Passes the full length in seconds, and the end moved from the UtcNow clock to the Now
        // clock by adding the time left. If the event began 3 days ago and ends in 1 day, that is
        // 345600 seconds and Now plus 1 day.
        if (isRunning)
            countdown.Initialize((end - own!.StartDate).TotalSeconds, ZorvikTime.Now + (end - now));
    }

    /// <summary>Moves the selection to the calendar, or to the ranking if there is no current race.</summary>
    public void SwitchToCalendarNavigation()
    {
        if (Calendar is not { } calendar)
            return;
        if (calendar.GetCurrentTiles().Count == 0)
            SwitchToLeaderboardNavigation();
        else
            SwitchNavigation(isCalendar: true);
    }

    /// <summary>Moves the selection to the ranking. Stays in the calendar if the ranking is empty.</summary>
    public void SwitchToLeaderboardNavigation()
    {
        // Without rows IsCalendarNavigation keeps its value, and just the selection is refreshed.
        if (HasRows)
            SwitchNavigation(isCalendar: false);
        else
            RefreshSelection();
    }

    /// <summary>Bound to a button.</summary>
    public void ShowRewardsPanel()
    {
        _onShowRewardPanel.Invoke();
        RewardsPanelShown = true;
        // Leaves the calendar if the ranking has rows. HideRewardsPanel doesn't switch back.
        if (IsCalendarNavigation)
            SwitchToLeaderboardNavigation();
        HelpBarHelpers.RefreshHelpBar();
    }

    /// <inheritdoc cref="ShowRewardsPanel"/>
    public void HideRewardsPanel()
    {
        _onHideRewardPanel.Invoke();
        RewardsPanelShown = false;
        HelpBarHelpers.RefreshHelpBar();
    }

    public bool IsRewardsPanelShown() => RewardsPanelShown;

    /// <summary>Closes the rewards if they are shown. Returns whether they were closed.</summary>
    public bool OnBack()
    {
        if (!RewardsPanelShown)
            return false;
        HideRewardsPanel();
        return true;
    }

    /// <summary>
    /// Returns the element to select in the calendar or the ranking. Prefers the current selection, then a current race or the player's row.
    /// </summary>
    public SceneObject? GetFirstSelectable()
    {
        SceneObject? selected = EventSystem.Current?.Selected;
        if (IsCalendarNavigation && Calendar is { } calendar)
        {
            // Keeps the selection if it is a tile of the calendar, even one that isn't current.
            if (selected != null && calendar.TilesScrollRect.GetAllTiles().Any(tile => ReferenceEquals(tile.SceneObject, selected)))
                return selected;
            if (calendar.GetCurrentTiles() is [var running, ..])
                return running.SceneObject;
        }
        // Also reached in calendar navigation when no tile is current. The row is then returned
        // without changing IsCalendarNavigation.
        if (HasRows)
        {
            ScrollRectList rows = EventLeaderboard!.ScrollRect;
            if (selected != null && rows.ContentList.Any(row => ReferenceEquals(row.SceneObject, selected)))
                return selected;
            if (EventLeaderboard.PlayerIndex >= 0)
            {
                // Scrolls at once, without a tween, so that the search below runs on the list
                // after it has moved to the player. If the row still isn't found, the first
                // visible one is used.
                EventLeaderboard.CenterLeaderboardToPlayer(useTween: false);
                if (rows.FindItemInContentList(EventLeaderboard.PlayerIndex) is { } own)
                    return own.SceneObject;
            }
            return rows.GetFirstVisibleItem()?.SceneObject;
        }
        // Neither side has anything to select, so the flag goes back to the calendar. The
        // navigation groups aren't touched.
        IsCalendarNavigation = true;
        return null;
    }

    protected override void OnDestroy()
    {
        // Needed if the panel is destroyed before the ranking has loaded, because the handler
        // removes itself just when it runs.
        if (EventLeaderboard is { } board)
            board.LoadingFinished -= OnLeaderboardLoaded;
        LeagueMenu = null;
    }

    private bool HasRows => EventLeaderboard is { ScrollRect.ContentList.Count: > 0 };

    private void SwitchNavigation(bool isCalendar)
    {
        (UINavigationGroup? open, UINavigationGroup? closed) = isCalendar
            ? (_calendarNavigationGroup, _leaderboardNavigationGroup)
            : (_leaderboardNavigationGroup, _calendarNavigationGroup);
        if (open != null)
            open.EnableNavigation();
        if (closed != null)
            closed.DisableNavigation();
        // Must be set before RefreshSelection, since GetFirstSelectable decides by this flag.
        IsCalendarNavigation = isCalendar;
        HelpBarHelpers.RefreshHelpBar();
        RefreshSelection();
    }

    private void RefreshSelection()
    {
        if (LeagueMenu is { } menu && menu != null)
            menu.RefreshSelection();
    }

    private void OnLeaderboardLoaded(bool isSuccess)
    {
        // Handles one answer per Init. The event below needs a successful load and a visible
        // panel, but the switch away from an empty calendar is tried in any case.
        EventLeaderboard!.LoadingFinished -= OnLeaderboardLoaded;
        if (isSuccess && SceneObject.ActiveInHierarchy)
            _onLeaderboardLoaded.Invoke();
        if (IsCalendarNavigation && Calendar is { } calendar && calendar.GetCurrentTiles().Count == 0)
            SwitchToLeaderboardNavigation();
    }
}
