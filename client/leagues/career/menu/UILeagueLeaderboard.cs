using Network;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>The players of a league: the best, and those around who plays here. He stands at the end as long as he has no place.</summary>
public abstract class UILeagueLeaderboard : UILeaderboard
{
    private const int None = -1;

    [Authored] internal bool _showPlayer = true;
    [Authored] internal int _nbTopPlayers = 100, _maxPlayersPerBoardGroup = 100;

    /// <summary>So many rows on each side of the player.</summary>
    [Authored] internal int _playerNeighboursRadius;

    /// <summary>Where ranks are left out.</summary>
    [Authored] internal UILeaderboardItem _listGapTemplate = null!;

    private LeagueBoard? _currentLeaderboard;

    public int NbTopPlayers => _nbTopPlayers;
    public int PlayerNeighboursRadius => _playerNeighboursRadius;

    /// <summary>Asks for a board, and hands <see cref="OnLeaderBoardReceived"/> on to whoever tells it.</summary>
    protected abstract void GetLeaderboardAsync(List<ILeagueBoardRequest> requests);
    protected abstract bool IsPlayerNeighbourhoodShown();

    protected virtual List<ILeagueBoardRequest> GetRequestsForLeaderboard()
    {
        List<ILeagueBoardRequest> requests = [new LeagueBoardRangeRequest(0, _nbTopPlayers)];
        if (IsPlayerNeighbourhoodShown()) requests.Add(new LeagueBoardAroundPlayerRequest(2 * _playerNeighboursRadius));
        return requests;
    }

    protected sealed override void LoadLeaderboard()
    {
        _currentLeaderboard = null;
        if (LeaderBoardManager.HasInstance && FindLeague() is not null) GetLeaderboardAsync(GetRequestsForLeaderboard());
        else OnLeaderboardReceived(isSuccess: false);
    }

    /// <summary>The player's own place in the leagues.</summary>
    private protected QuorLeagueProfile? FindLeague()
    {
        if (QuorPlayerProgressionHelper.FindProfile() is { } player) return player.MapProfile.LeagueProfile;
        Logger.LogError(GetType().Name, "Player profile cast failed");
        return null;
    }

    protected void OnLeaderBoardReceived(bool isSuccess, LeagueBoard? board, LeagueBoardAsyncCallback? callback, object? customData)
    {
        _currentLeaderboard = board;
        OnLeaderboardReceived(isSuccess);
    }

    /// <summary>A copy: the board itself goes on changing.</summary>
    protected override void AddLeaderboardToContainer()
    {
        if (_currentLeaderboard is not { } shown) return;
        var kept = new LeagueBoard(0f, shown.IsWithinLeague, shown.LeagueLevel, shown.IsFriends, shown.IsSeasonHistory);
        var rows = new LeagueBoardGroup();
        foreach (RankFieldLeague row in shown.Groups.SelectMany(static group => group.RankFields)) rows.IntegrateRank((RankFieldLeague)row.Clone());
        kept.Groups.Add(rows);
        LeaderboardContainer.Instance.AddLeagueBoard(kept, Name);
    }

    protected override object? GetLeaderboardFromContainer() => LeaderboardContainer.Instance.LeagueboardDictionary?.GetValueOrDefault(Name);
    protected override bool IsLeaderboardEmpty() => _currentLeaderboard is not { Count: > 0 } && !_showPlayer;

    protected override void InitializeItems()
    {
        if (_currentLeaderboard is not { } board) return;
        // Ranks of another league say nothing.
        LeagueBoard? before = ShowDeltaRanks && GetLeaderboardFromContainer() is LeagueBoard kept && kept.LeagueLevel == board.LeagueLevel ? kept : null;
        int index = 0;
        bool isPlayerThere = false;
        foreach (LeagueBoardGroup group in board.Groups)
        {
            if (index > 0) AddGap(index++);
            isPlayerThere |= group.IsPlayerInLeaderboard;
            foreach (RankFieldLeague row in group.RankFields.Take(_maxPlayersPerBoardGroup))
            {
                int rank = row.Rank < 1 ? None : before?.GetPlayerRank(row.Login) ?? None;
                isPlayerThere |= InitializeLeaderboardItem(
                    row, row.Rank, index++, showRankDelta: before is not null, isNew: rank < 0, rank < 0 ? 0 : rank - row.Rank, showPoints: true, tier: None);
            }
        }
        if (isPlayerThere || !_showPlayer || FindLeague() is not { } league || GameManager.TryGetInstance?.PlayerProfile is not { } player) return;
        AddGap(index++);
        var own = new RankFieldLeague(player.ServerUID, player.Nickname, (float)league.Points, player.FlagCountryCode, league.LeagueLevel, league.MaximumPointsReached);
        InitializeLeaderboardItem(own, None, index, showRankDelta: false, isNew: true, rankDelta: 0, showPoints: true, tier: None);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _currentLeaderboard = null;
    }

    private void AddGap(int index) => AddRow(new UILeaderboardItem.LeaderboardInitParameters(index, "Gap", _listGapTemplate.UiRect, itemClickedEvent: null, rankField: null));
}
