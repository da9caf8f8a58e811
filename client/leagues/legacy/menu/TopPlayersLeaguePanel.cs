/*
 * Switches between two leaderboards, one for the current season and one for the previous. Init and
 * the public switches go through Show, which sets the flag, toggles the groups and requests the
 * shown board if it isn't loaded. ResetPanel clears both boards.
 */
namespace Zorvik.UI;

/// <summary>The best players of all leagues, or how the player's league has ended last time.</summary>
public sealed class TopPlayersLeaguePanel : MainLeaguePanel
{
    [Authored] internal SceneObject _currentSeasonGroup = null!, _previousSeasonGroup = null!;
    [Authored] internal UILeagueLeaderboard _currentSeasonLeaderboard = null!, _previousSeasonLeaderboard = null!;

    public bool IsInCurrentSeason { get; private set; } = true;

    public override void Init(QuorLeagueProfile? profile)
    {
        base.Init(profile);
        Show(isCurrent: true);
    }

    public override void ResetPanel()
    {
        base.ResetPanel();
        _currentSeasonLeaderboard.ResetLeaderboard();
        _previousSeasonLeaderboard.ResetLeaderboard();
    }

    /// <summary>Bound to a button.</summary>
    public void SwitchSeason() => Show(!IsInCurrentSeason);

    public void ShowPreviousSeason() => Show(isCurrent: false);

    /// <param name="initializeLeaderboards">Asks for them anew.</param>
    public void ShowCurrentSeason(bool initializeLeaderboards)
    {
        Show(isCurrent: true);
        // Show skips a board that is loaded already; this asks again even then.
        if (initializeLeaderboards) _currentSeasonLeaderboard.InitializeLeaderboard();
    }

    private void Show(bool isCurrent)
    {
        IsInCurrentSeason = isCurrent;
        _currentSeasonGroup.SetActive(isCurrent);
        _previousSeasonGroup.SetActive(!isCurrent);
        UILeagueLeaderboard shown = isCurrent ? _currentSeasonLeaderboard : _previousSeasonLeaderboard;
        // The hidden board isn't asked for, so the previous season is first requested when someone
        // switches to it.
        if (!shown.IsLeaderboardLoaded) shown.InitializeLeaderboard();
    }
}
