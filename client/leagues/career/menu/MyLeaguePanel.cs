/*
 * Shows the player's league tab: progress, the season calendar, and either the ranking or a
 * replacement group. Init fills the parts and starts the ranking's load, whose end comes back
 * through OnLeaderboardLoaded. Controller navigation belongs to the calendar or to the ranking;
 * SetNavigation keeps the two navigation groups and IsCalendarNavigation in step.
 * GetFirstSelectable reads that flag when the menu asks where the selection should go.
 */
namespace Zorvik.UI;

/// <summary>The player's progress, their competitions, and the ranking of their league.</summary>
public sealed class MyLeaguePanel : MainLeaguePanel
{
    [Authored]
    internal LeagueProgressionPanel? _progressionPanel;

    [Authored]
    internal UILeagueLeaderboard? _leaderboardUI;

    // The ranking, and its replacement for players who aren't in the league.
    [Authored]
    internal SceneObject? _leaderBoardActivePlayerGroup;

    [Authored]
    internal SceneObject? _leaderBoardInactivePlayerGroup;

    [Authored]
    internal LeagueSeasonCalendar? _seasonCalendar;

    [Authored]
    internal EngineEvent _onLeadeboardLoaded = new();

    [Authored]
    internal UINavigationGroup? _calendarNavigationGroup;

    [Authored]
    internal UINavigationGroup? _leaderboardNavigationGroup;

    /// <summary>Whether navigation starts in the calendar each time the panel is opened.</summary>
    [Authored]
    internal bool _startWithCalendarNavigation = true;

    /// <summary>For players who aren't in the league yet.</summary>
    [Authored]
    internal Button? _joinButton;

    public LeagueProgressionPanel? ProgressionPanel => _progressionPanel.Alive;
    public LeagueSeasonCalendar? SeasonCalendar => _seasonCalendar.Alive;
    public bool IsCalendarNavigation { get; private set; } = true;

    private UILeagueLeaderboard? Board => _leaderboardUI.Alive;

    /// <summary>
    /// An active profile and a live board are both needed for the ranking; otherwise the
    /// replacement group is shown. If that group isn't assigned either, both groups stay as they
    /// are.
    /// </summary>
    public override void Init(QuorLeagueProfile? profile)
    {
        base.Init(profile);
        ProgressionPanel?.Init(profile);
        if (profile is { Active: true } && Board is { } board)
        {
            ShowGroups(isActive: true);
            // Subscribed before loading starts, because a load without a manager or a player
            // profile reports its failure at once instead of through a later callback.
            board.LoadingFinished += OnLeaderboardLoaded;
            board.InitializeLeaderboard();
        }
        else if (_leaderBoardInactivePlayerGroup != null)
            ShowGroups(isActive: false);
        // The calendar is filled before navigation is chosen, since SwitchToCalendarNavigation
        // counts its current tiles.
        SeasonCalendar?.Init(profile);
        if (_startWithCalendarNavigation)
            SwitchToCalendarNavigation();
    }

    public override void ResetPanel()
    {
        base.ResetPanel();
        Board?.ResetLeaderboard();
        SeasonCalendar?.ResetCalendar();
    }

    /// <summary>
    /// UILeagueMenu runs Init only on an uninitialized panel but calls this at each switch to it,
    /// so the starting navigation is chosen again here.
    /// </summary>
    public override void DisplayPanel()
    {
        base.DisplayPanel();
        if (_startWithCalendarNavigation)
            SwitchToCalendarNavigation();
    }

    /// <summary>Bound to <see cref="_joinButton"/>.</summary>
    public void OnJoinButtonPressed() => LeagueManager.TryGetInstance?.ActivateLeague();

    /// <summary>Moves the selection to the calendar, or to the ranking if there is no current competition.</summary>
    public void SwitchToCalendarNavigation()
    {
        // Without a calendar nothing changes, not even the selection.
        if (SeasonCalendar is not { } calendar)
            return;
        if (calendar.GetCurrentTiles().Count == 0)
        {
            SwitchToLeaderboardNavigation();
            return;
        }
        SetNavigation(isCalendar: true);
        LeagueMenu?.RefreshSelection();
    }

    public void SwitchToLeaderboardNavigation()
    {
        if (Board is not null)
            SetNavigation(isCalendar: false);
        LeagueMenu?.RefreshSelection();
    }

    /// <summary>
    /// Handles one load: it unsubscribes itself, and Init subscribes it again. The event is raised
    /// only after a success while the panel is visible.
    /// </summary>
    public void OnLeaderboardLoaded(bool success)
    {
        if (Board is { } board)
            board.LoadingFinished -= OnLeaderboardLoaded;
        if (success && SceneObject.ActiveInHierarchy)
            _onLeadeboardLoaded.Invoke();
    }

    /// <summary>
    /// Tries the join button, then the calendar if it has the navigation, then the ranking. Within
    /// the calendar and the ranking, an object that is already selected wins, so a refresh doesn't
    /// move the player's selection. A calendar without current tiles falls through to the ranking.
    /// </summary>
    public override SceneObject? GetFirstSelectable()
    {
        if (_joinButton != null && _joinButton.SceneObject.ActiveInHierarchy)
            return _joinButton.SceneObject;
        SceneObject? selected = EventSystem.Current?.Selected;
        if (SeasonCalendar is { } calendar && IsCalendarNavigation)
        {
            if (selected != null && calendar.TilesScrollRect.GetAllTiles().Find(tile => tile.SceneObject == selected) is TimedTile chosen)
            {
                calendar.GoToTile(chosen);
                return chosen.SceneObject;
            }
            if (calendar.GetCurrentTiles() is [var running, ..])
                return running.SceneObject;
        }
        if (Board is { ScrollRect.ContentList.Count: > 0 } board)
        {
            if (selected != null && board.ScrollRect.ContentList.FirstOrDefault(row => row.SceneObject == selected) is { } selectedRow)
                return selectedRow.SceneObject;
            // A negative index means the player has no row to center on. The list jumps without a
            // tween, so it has already moved when the row is looked up.
            if (board.PlayerIndex >= 0)
            {
                board.CenterLeaderboardToPlayer(useTween: false);
                if (board.ScrollRect.FindItemInContentList(board.PlayerIndex) is { } own)
                    return own.SceneObject;
            }
            return board.ScrollRect.GetFirstVisibleItem()?.SceneObject;
        }
        // Neither part offered a target, so navigation is marked as the calendar's again before
        // the base class chooses.
        IsCalendarNavigation = true;
        return base.GetFirstSelectable();
    }

    private void ShowGroups(bool isActive)
    {
        if (_leaderBoardInactivePlayerGroup != null)
            _leaderBoardInactivePlayerGroup.SetActive(!isActive);
        if (_leaderBoardActivePlayerGroup != null)
            _leaderBoardActivePlayerGroup.SetActive(isActive);
    }

    private void SetNavigation(bool isCalendar)
    {
        (UINavigationGroup? opened, UINavigationGroup? closed) = isCalendar
            ? (_calendarNavigationGroup, _leaderboardNavigationGroup)
            : (_leaderboardNavigationGroup, _calendarNavigationGroup);
        if (opened != null)
            opened.EnableNavigation();
        if (closed != null)
            closed.DisableNavigation();
        // Set before the help bar is refreshed, so anything that reads the flag during the refresh
        // sees the new mode.
        IsCalendarNavigation = isCalendar;
        HelpBarHelpers.RefreshHelpBar();
    }
}
