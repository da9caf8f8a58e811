/*
 * Switches between two rankings, the current season with its podium and the previous season, by
 * toggling two groups. ShowCurrentSeason and ShowPreviousSeason set the groups, start the loads
 * they need through Load, and refresh the help bar and the selection. IsInCurrentSeason is written
 * only in ShowGroups and decides what the switch button, back and disabling do. Finished loads
 * return through HandleBoardLoaded, which unsubscribes and raises the matching event if the panel
 * is visible.
 */
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>The best players of all leagues in this season, or the final ranking of the player's league in the last season.</summary>
public sealed class TopPlayersLeaguePanel : MainLeaguePanel
{
    [Authored]
    internal SceneObject? _currentSeasonGroup;

    [Authored]
    internal SceneObject? _previousSeasonGroup;

    [Authored]
    internal UILeagueLeaderboard? _currentSeasonLeaderboard;

    [Authored]
    internal UILeagueLeaderboard? _podiumLeaderboard;

    [Authored]
    internal UILeagueLeaderboard? _previousSeasonLeaderboard;

    // Invoked when the ranking has been loaded while the panel is visible.
    [Authored]
    internal EngineEvent _onCurrentSeasonLoaded = new();

    [Authored]
    internal EngineEvent _onPreviousSeasonLoaded = new();

    public bool IsInCurrentSeason { get; private set; } = true;

    public override void Init(QuorLeagueProfile? profile)
    {
        base.Init(profile);
        ShowCurrentSeason(initializeLeaderboards: true);
    }

    /// <summary>
    /// Resets the three boards, then puts the current season's group back in front without starting
    /// a load.
    /// </summary>
    public override void ResetPanel()
    {
        base.ResetPanel();
        ReadOnlySpan<UILeagueLeaderboard?> boards = [_currentSeasonLeaderboard, _podiumLeaderboard, _previousSeasonLeaderboard];
        foreach (UILeagueLeaderboard? board in boards)
            if (board != null)
                board.ResetLeaderboard();
        ShowGroups(isCurrent: true);
    }

    /// <summary>Bound to a button.</summary>
    public void SwitchSeason()
    {
        if (IsInCurrentSeason)
            ShowPreviousSeason();
        else
            ShowCurrentSeason(initializeLeaderboards: true);
    }

    /// <summary>
    /// Pass false to change the view without starting any load, as OnDisable does.
    /// </summary>
    public void ShowCurrentSeason(bool initializeLeaderboards)
    {
        ShowGroups(isCurrent: true);
        if (initializeLeaderboards)
        {
            Load(_currentSeasonLeaderboard, OnCurrentSeasonLoaded);
            // The podium loads without a listener, so no event of this panel reports its end.
            Load(_podiumLeaderboard, null);
        }
        Refresh();
    }

    public void ShowPreviousSeason()
    {
        ShowGroups(isCurrent: false);
        Load(_previousSeasonLeaderboard, OnPreviousSeasonLoaded);
        Refresh();
    }

    /// <summary>Returns to the current season if the previous one is shown.</summary>
    public override bool OnBack()
    {
        if (IsInCurrentSeason)
            return base.OnBack();
        // Going back is used up by the change of season: the result is true and the base class
        // isn't asked.
        ShowCurrentSeason(initializeLeaderboards: true);
        return true;
    }

    /// <summary>
    /// A board in a hidden group yields no row, so the order of the two seasons matters only if
    /// both are visible.
    /// </summary>
    public override SceneObject? GetFirstSelectable() =>
        FindFirstRow(_currentSeasonLeaderboard) ?? FindFirstRow(_previousSeasonLeaderboard) ?? base.GetFirstSelectable();

    protected override void OnDisable()
    {
        base.OnDisable();
        // Returns to the current season while closing, so the next opening doesn't start on the
        // previous one.
        if (!IsInCurrentSeason)
            ShowCurrentSeason(initializeLeaderboards: false);
    }

    /// <summary>Loads a ranking. Does nothing if the ranking is loading or has been loaded.</summary>
    private static void Load(UILeaderboard? board, Action<bool>? loaded)
    {
        // This check also keeps a listener from being added a second time while its first load is
        // still running.
        if (board == null || board.IsLoadingLeaderboard || board.IsLeaderboardLoaded)
            return;
        if (loaded is not null)
            board.LoadingFinished += loaded;
        board.InitializeLeaderboard();
    }

    private static SceneObject? FindFirstRow(UILeaderboard? board) =>
        board != null && board.SceneObject.ActiveInHierarchy && board.ScrollRect.ContentList is [var first, ..] ? first.SceneObject : null;

    /// <summary>
    /// Load attaches this handler only to a board that exists, which is why the field is taken as
    /// non-null. Naming the method again creates an equal delegate, so the removal finds the one
    /// that was added.
    /// </summary>
    private void OnCurrentSeasonLoaded(bool isSuccess) =>
        HandleBoardLoaded(_currentSeasonLeaderboard!, OnCurrentSeasonLoaded, isSuccess, _onCurrentSeasonLoaded);

    private void OnPreviousSeasonLoaded(bool isSuccess) =>
        HandleBoardLoaded(_previousSeasonLeaderboard!, OnPreviousSeasonLoaded, isSuccess, _onPreviousSeasonLoaded);

    private void HandleBoardLoaded(UILeaderboard board, Action<bool> listener, bool isSuccess, EngineEvent loaded)
    {
        board.LoadingFinished -= listener;
        if (isSuccess && SceneObject.ActiveInHierarchy)
            loaded.Invoke();
    }

    private void ShowGroups(bool isCurrent)
    {
        // Set before the callers run Refresh, so the help bar and the menu see the new season.
        IsInCurrentSeason = isCurrent;
        if (_currentSeasonGroup != null)
            _currentSeasonGroup.SetActive(isCurrent);
        if (_previousSeasonGroup != null)
            _previousSeasonGroup.SetActive(!isCurrent);
    }

    private void Refresh()
    {
        HelpBarHelpers.RefreshHelpBar();
        if (LeagueMenu is { } menu && menu != null)
            menu.RefreshSelection();
    }
}
