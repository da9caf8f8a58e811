/*
 * Loads a league ranking and turns it into rows. LoadLeaderboard builds the requests and passes
 * them to the derived class, whose callback OnLeaderBoardReceived stores the board and then
 * notifies the base class. InitializeItems builds rows from the stored board, with gaps between
 * its groups, and adds the player's own row if it is missing. A copy of the board is kept in a
 * shared container under this object's Name, and InitializeItems reads that entry to show how
 * ranks have moved.
 */
using Network;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>Base class for the rankings of leagues and friends.</summary>
public abstract class UILeagueLeaderboard : UILeaderboard
{
    /// <summary>
    /// Stands for a missing rank, and is also passed where no tier applies.
    /// </summary>
    private const int None = -1;

    [Authored]
    internal bool _showPlayer = true;

    [Authored]
    internal int _nbTopPlayers = 100;

    [Authored]
    internal int _maxPlayersPerBoardGroup = 100;

    /// <summary>Number of entries on each side of the player.</summary>
    [Authored]
    internal int _playerNeighboursRadius;

    /// <summary>Shown between ranks that aren't consecutive.</summary>
    [Authored]
    internal UILeaderboardItem _listGapTemplate = null!;

    private LeagueBoard? _currentLeaderboard;

    public int NbTopPlayers => _nbTopPlayers;
    public int PlayerNeighboursRadius => _playerNeighboursRadius;

    /// <summary>Requests the board. Must pass <see cref="OnLeaderBoardReceived"/> as the callback.</summary>
    protected abstract void GetLeaderboardAsync(List<ILeagueBoardRequest> requests);
    protected abstract bool IsPlayerNeighbourhoodShown();

    /// <summary>
    /// Asks for the top players and, if the derived class wants it, the player's surroundings. A
    /// radius of 5 requests 10 entries, 5 on each side.
    /// </summary>
    protected virtual List<ILeagueBoardRequest> GetRequestsForLeaderboard()
    {
        List<ILeagueBoardRequest> requests = [new LeagueBoardRangeRequest(0, _nbTopPlayers)];
        if (IsPlayerNeighbourhoodShown())
            requests.Add(new LeagueBoardAroundPlayerRequest(2 * _playerNeighboursRadius));
        return requests;
    }

    protected sealed override void LoadLeaderboard()
    {
        // Cleared first, so a failed load can't leave the previous board to be displayed.
        // InitializeItems adds nothing while this is null.
        _currentLeaderboard = null;
        if (LeaderBoardManager.HasInstance && FindLeague() is not null)
            GetLeaderboardAsync(GetRequestsForLeaderboard());
        else
            OnLeaderboardReceived(isSuccess: false);
    }

    /// <summary>Returns the player's league profile.</summary>
    private protected QuorLeagueProfile? FindLeague()
    {
        if (QuorPlayerProgressionHelper.FindProfile() is { } player)
            return player.MapProfile.LeagueProfile;
        Logger.LogError(GetType().Name, "Player profile cast failed");
        return null;
    }

    /// <summary>
    /// Differs from the base class's OnLeaderboardReceived only in the capital B. The board must be
    /// stored before that method is called, as the rows are built from the field.
    /// </summary>
    protected void OnLeaderBoardReceived(bool isSuccess, LeagueBoard? board, LeagueBoardAsyncCallback? callback, object? customData)
    {
        _currentLeaderboard = board;
        OnLeaderboardReceived(isSuccess);
    }

    /// <summary>Stores a copy of the current board, because the original will change.</summary>
    protected override void AddLeaderboardToContainer()
    {
        if (_currentLeaderboard is not { } shown)
            return;
        var copy = new LeagueBoard(0f, shown.IsWithinLeague, shown.LeagueLevel, shown.IsFriends, shown.IsSeasonHistory);
        var rows = new LeagueBoardGroup();
        // Flattens the groups into one and clones each row, so later changes to the live rows
        // don't alter the stored ranks.
        foreach (RankFieldLeague row in shown.Groups.SelectMany(static group => group.RankFields))
            rows.IntegrateRank((RankFieldLeague)row.Clone());
        copy.Groups.Add(rows);
        LeaderboardContainer.Instance.AddLeagueBoard(copy, Name);
    }

    protected override object? GetLeaderboardFromContainer() =>
        LeaderboardContainer.Instance.LeagueboardDictionary?.GetValueOrDefault(Name);

    /// <summary>
    /// With _showPlayer set the list doesn't count as empty, since the player's own row can still
    /// be added.
    /// </summary>
    protected override bool IsLeaderboardEmpty() => _currentLeaderboard is not { Count: > 0 } && !_showPlayer;

    protected override void InitializeItems()
    {
        if (_currentLeaderboard is not { } board)
            return;
        // Ranks from another league can't be compared.
        LeagueBoard? before =
            ShowDeltaRanks && GetLeaderboardFromContainer() is LeagueBoard previous && previous.LeagueLevel == board.LeagueLevel
                ? previous
                : null;
        // Counts list positions, gaps included, and is separate from the rank. After a first group
        // of three rows, the gap takes position 3 and the next group starts at 4.
        int index = 0;
        bool isPlayerThere = false;
        foreach (LeagueBoardGroup group in board.Groups)
        {
            if (index > 0)
                AddGap(index++);
            // The group's own flag counts as well as the rows, because the limit below may cut off
            // the player's row.
            isPlayerThere |= group.IsPlayerInLeaderboard;
            foreach (RankFieldLeague row in group.RankFields.Take(_maxPlayersPerBoardGroup))
            {
                // The player's earlier rank, or None if the row has no valid rank or there is no
                // board to compare with. The difference is old minus new, so moving from 12 to 9
                // gives +3; a negative earlier rank marks the row as new with a difference of 0.
                int rank = row.Rank < 1 ? None : before?.GetPlayerRank(row.Login) ?? None;
                isPlayerThere |= InitializeLeaderboardItem(
                    row,
                    row.Rank,
                    index++,
                    showRankDelta: before is not null,
                    isNew: rank < 0,
                    rank < 0 ? 0 : rank - row.Rank,
                    showPoints: true,
                    tier: None
                );
            }
        }
        // Past this point the player is on none of the groups, so a row is made from the local
        // profile, without a rank and after a gap.
        if (isPlayerThere || !_showPlayer || FindLeague() is not { } league || GameManager.TryGetInstance?.PlayerProfile is not { } player)
            return;
        AddGap(index++);
        var own = new RankFieldLeague(
            player.ServerUID,
            player.Nickname,
            (float)league.Points,
            player.FlagCountryCode,
            league.LeagueLevel,
            league.MaximumPointsReached
        );
        InitializeLeaderboardItem(own, None, index, showRankDelta: false, isNew: true, rankDelta: 0, showPoints: true, tier: None);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _currentLeaderboard = null;
    }

    /// <summary>
    /// A gap is an ordinary row with its own template, but without a click handler or rank data.
    /// </summary>
    private void AddGap(int index) =>
        AddRow(
            new UILeaderboardItem.LeaderboardInitParameters(index, "Gap", _listGapTemplate.UiRect, itemClickedEvent: null, rankField: null)
        );
}
