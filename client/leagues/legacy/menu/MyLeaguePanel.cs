/*
 * Shows the player's own league: progression, season calendar, and either the leaderboard or a
 * group for those who don't take part, by the profile's Active flag. Init fills these from one
 * profile, and ResetPanel clears board and calendar. IsCalendarNavigation says which of the two
 * has the keys, and GetFirstSelectable reads it to find what to select.
 */
namespace Zorvik.UI;

/// <summary>Where the player stands, his competitions, and the players of his league. Keys are either in the calendar or on the board.</summary>
public sealed class MyLeaguePanel : MainLeaguePanel
{
    [Authored] internal LeagueProgressionPanel _progressionPanel = null!;
    [Authored] internal UILeagueLeaderboard _leaderboardUI = null!;

    /// <summary>In the place of the board for who doesn't take part.</summary>
    [Authored] internal SceneObject _leaderBoardActivePlayerGroup = null!, _leaderBoardInactivePlayerGroup = null!;
    [Authored] internal LeagueSeasonCalendar _seasonCalendar = null!;
    [Authored] internal Button _joinButton = null!;

    public bool IsCalendarNavigation { get; private set; } = true;

    public override void Init(QuorLeagueProfile? profile)
    {
        base.Init(profile);
        _progressionPanel.Init(profile);
        bool isActive = profile is { Active: true };
        _leaderBoardActivePlayerGroup.SetActive(isActive);
        _leaderBoardInactivePlayerGroup.SetActive(!isActive);
        // The board is asked for only when its group is shown; a null profile counts as inactive.
        if (isActive) _leaderboardUI.InitializeLeaderboard();
        _seasonCalendar.Init(profile);
        IsCalendarNavigation = true;
    }

    public override void ResetPanel()
    {
        base.ResetPanel();
        _leaderboardUI.ResetLeaderboard();
        _seasonCalendar.ResetCalendar();
    }

    /// <summary>Bound to the button of who doesn't take part yet.</summary>
    public void OnJoinButtonPressed() => LeagueManager.TryGetInstance?.ActivateLeague();

    public void SwitchToCalendarNavigation() => SwitchNavigation(isCalendar: true);
    public void SwitchToLeaderboardNavigation() => SwitchNavigation(isCalendar: false);

    public override SceneObject? GetFirstSelectable()
    {
        // The join button wins while it's visible, then the first current tile in calendar mode,
        // then the board. Without a current tile, calendar mode falls through to the board as
        // well, and an empty board gives null.
        if (_joinButton.SceneObject.ActiveInHierarchy) return _joinButton.SceneObject;
        if (IsCalendarNavigation && _seasonCalendar.GetCurrentTiles() is [var running, ..]) return running.SceneObject;
        if (_leaderboardUI.ScrollRect.ContentList.Count == 0) return null;
        // Scrolls before the lookup below, which takes the player's row or else the first visible
        // one. A negative index skips it.
        if (_leaderboardUI.PlayerIndex >= 0) _leaderboardUI.CenterLeaderboardToPlayer(useTween: false);
        return (_leaderboardUI.ScrollRect.FindItemInContentList(_leaderboardUI.PlayerIndex)?.UiRect ?? _leaderboardUI.ScrollRect.GetFirstVisibleItem())?.SceneObject;
    }

    private void SwitchNavigation(bool isCalendar)
    {
        // Stored first, so that both refreshes meet the new mode.
        IsCalendarNavigation = isCalendar;
        HelpBarHelpers.RefreshHelpBar();
        LeagueMenu?.RefreshSelection();
    }
}
