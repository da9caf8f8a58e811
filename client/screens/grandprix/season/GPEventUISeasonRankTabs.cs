using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The players ranked around the local player, with the player's tier and its neighbours.</summary>
public sealed class GPEventUISeasonTabMyRank : IGPEventUISeasonTab
{
    [Authored]
    internal KivoUIGPSeasonLeaderboard _leaderboard = null!;

    [Authored]
    internal GPEventTierInfos _nextTier = null!;

    [Authored]
    internal GPEventTierInfos _currentTier = null!;

    [Authored]
    internal GPEventTierInfos _previousTier = null!;

    [Authored]
    internal LocalizedRichText _leagueMinimumText = null!;

    private GSGetSeasonRankRequest? _leaderboardRequest;

    public override void Open()
    {
        GPEventTierInfos.HideAll(_previousTier, _currentTier, _nextTier);
        if (Season is not { } season)
            return;
        bool isLocked = IsLeagueTooLow(season, _leagueMinimumText);
        _leaderboard.SceneObject.SetActive(!isLocked);
        if (isLocked)
            return;
        _leaderboard.ResetLeaderboard();
        // Seasons with a restricted choice of cars have no ranking.
        if (season.Restriction is { ApplyCarsUIDs: true })
        {
            _leaderboard.LoadLeaderboardFinished(season, null);
            return;
        }
        _leaderboard.InitializeLeaderboard();
        GSGetSeasonRankRequest? request = null;
        request = new GSGetSeasonRankRequest(season.UniqueID, (_, board) =>
        {
            if (ReferenceEquals(request, _leaderboardRequest))
                OnGSGetEventLeaderboard(season, board);
        });
        _leaderboardRequest = request;
        GSManager.Instance.AddRequest(request);
    }

    public override void Close() => _leaderboardRequest = null;

    private void OnGSGetEventLeaderboard(GPEventSeasonDescription season, KivoLeaderBoardGPSeason? board)
    {
        _leaderboardRequest = null;
        _leaderboard.LoadLeaderboardFinished(season, board);
        if (board is { PlayerRank: > 0, RankFields.Count: > 0 })
            GPEventTierInfos.ShowAround(season, board, _previousTier, _currentTier, _nextTier);
    }
}

/// <summary>The best players of each reward tier.</summary>
public sealed class GPEventUISeasonTabStandings : IGPEventUISeasonTab
{
    [Authored]
    internal KivoUIGPSeasonLeaderboard _leaderboardUI = null!;

    [Authored]
    internal RankTabWidget _rankTabWidget = null!;

    [Authored]
    internal LocalizedRichText _leagueMinimumText = null!;

    private GSGetSeasonLeaderboardRequest? _leaderboardRequest;

    public override void Open()
    {
        if (Season is not { } season)
            return;
        bool isLocked = IsLeagueTooLow(season, _leagueMinimumText);
        bool isRanked = season.Restriction is not { ApplyCarsUIDs: true };
        _leaderboardUI.SceneObject.SetActive(!isLocked);
        _rankTabWidget.SceneObject.SetActive(!isLocked && isRanked);
        if (isLocked)
            return;
        _leaderboardUI.ResetLeaderboard();
        _rankTabWidget.ShowTiers(isRanked ? season.GPEventRewardsWithCondition : [], OnTabChangedEvent);
        if (isRanked && season.GPEventRewardsWithCondition.Count > 0)
            _rankTabWidget.SelectRank(0, silentSelect: false);
        else
            _leaderboardUI.LoadLeaderboardFinished(season, null);
    }

    public override void Close()
    {
        _rankTabWidget.ClearItems();
        _leaderboardRequest = null;
    }

    private void OnTabChangedEvent(int tier)
    {
        if (Season is not { } season)
            return;
        _leaderboardUI.ResetLeaderboard();
        _leaderboardUI.InitializeLeaderboard();
        GSGetSeasonLeaderboardRequest? request = null;
        request = new GSGetSeasonLeaderboardRequest(season.UniqueID, tier, (_, board) =>
        {
            if (!ReferenceEquals(request, _leaderboardRequest))
                return;
            _leaderboardRequest = null;
            _leaderboardUI.LoadLeaderboardFinished(season, board);
        });
        _leaderboardRequest = request;
        GSManager.Instance.AddRequest(request);
    }
}
