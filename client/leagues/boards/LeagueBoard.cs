/*
 * Keeps the parts of a ranking that have been loaded so far, as groups of entries with the range
 * of ranks that they cover. SetFromJSON reads new groups, merges them with the ones they touch,
 * sorts the result and looks up the local player's rank. ContainsRequest compares a requested
 * range with the groups, which tells a caller whether the data is already there. LeagueGroupRange
 * does the arithmetic on ranks, and LeagueBoardGroup keeps its entries in step with its range.
 */
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The players of one or all leagues, loaded in groups of consecutive ranks.</summary>
/// <param name="isWithinLeague">Whether the board only contains one league.</param>
public sealed class LeagueBoard(
    float validityDurationInSeconds,
    bool isWithinLeague,
    LeagueLevel leagueLevel,
    bool isFriends,
    bool isSeasonHistory
)
{
    private const int None = -1;

    /// <summary>
    /// Set by SetFromJSON, in seconds of Clock.RealTimeExact. IsUpToDate counts the validity from
    /// here.
    /// </summary>
    private double _creationTimeInSeconds;
    private int _playerRank = None;

    public bool IsWithinLeague => isWithinLeague;
    public LeagueLevel LeagueLevel => leagueLevel;
    public bool IsFriends => isFriends;

    /// <summary>Whether it's the final ranking of a past season.</summary>
    public bool IsSeasonHistory => isSeasonHistory;

    /// <summary>The loaded groups, sorted by rank, with gaps in between.</summary>
    public List<LeagueBoardGroup> Groups { get; } = [];
    public int Count => Groups.Sum(static group => group.Count);
    public DateTime ExpirationDate => DateTime.MaxValue;

    public void Clear()
    {
        _playerRank = None;
        Groups.Clear();
    }

    /// <summary>
    /// The last moment still counts: data read at 100 with a validity of 60 is up to date until 160
    /// inclusive.
    /// </summary>
    public bool IsUpToDate() => Clock.RealTimeExact <= _creationTimeInSeconds + validityDurationInSeconds;

    /// <summary>
    /// Returns whether the board contains the requested range. Returns false for other types of requests, because their result may have changed.
    /// </summary>
    public bool ContainsRequest(ILeagueBoardRequest? request) =>
        request is LeagueBoardRangeRequest range && Groups.Exists(group => group.ContainsRange(range.StartIndex, range.EndIndex));

    /// <summary>
    /// True for an empty list. A single request that isn't for a range makes the result false.
    /// </summary>
    public bool ContainsRequests(List<ILeagueBoardRequest> requests) => requests.TrueForAll(ContainsRequest);

    public bool ContainsPlayer(string login) => Groups.Exists(group => group.ContainsPlayer(login));

    /// <summary>Returns the player's rank, which starts at 1. Returns -1 if the loaded groups don't contain the player.</summary>
    public int GetPlayerRank(string login) => Groups.Find(group => group.ContainsPlayer(login))?.GetPlayerRank(login) ?? None;

    /// <summary>Adds the groups to the existing ones. Skips invalid entries.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.Groups.Value] is not { } entries)
            return false;
        // An answer renews the validity of the whole board, including groups that were loaded by
        // earlier answers.
        _creationTimeInSeconds = Clock.RealTimeExact;
        if (entries is not JSONArray groups)
            return false;
        bool areRead = true;
        foreach (JSONNode? node in groups)
        {
            var group = new LeagueBoardGroup();
            // The operator &= doesn't short-circuit, so the remaining groups are still read after
            // one has failed.
            areRead &= group.SetFromJSON(node);
            // A group that couldn't be read has no entries but still covers the whole int range.
            // Without this test, it would merge with all other groups and make the board look
            // fully loaded.
            if (group.Count > 0)
                Integrate(group);
        }
        // Merging comes before sorting because it changes where groups start.
        CheckOverlappingGroups();
        SortByRank();
        UpdatePlayerRank(null);
        return areRead;
    }

    /// <summary>
    /// Merges the group into all groups that it touches, not just the first. Otherwise stores the
    /// object itself, so later merges change the caller's instance too.
    /// </summary>
    public void Integrate(LeagueBoardGroup group)
    {
        bool isNew = true;
        foreach (LeagueBoardGroup existing in Groups)
        {
            if (!existing.IsOverlapOrContiguous(group))
                continue;
            // Where both have an entry for a rank, the one from the added group wins.
            existing.IntegrateGroup(group);
            isNew = false;
        }
        if (isNew)
            Groups.Add(group);
    }

    /// <summary>Merges groups that overlap or are adjacent.</summary>
    public void CheckOverlappingGroups()
    {
        // A new group can bridge a gap. With 1–10 and 21–30 loaded, adding 11–20 gives 1–20 and
        // 11–30, which are joined here to 1–30. The loop ends because the removed group touches at
        // least one that remains, so Integrate doesn't add it back and the list shrinks by one in
        // each pass.
        while (FindMergeableGroup() is { } joined)
        {
            Groups.Remove(joined);
            Integrate(joined);
        }
    }

    public void SortByRank() => Groups.Sort(static (a, b) => a.Range.StartIndex.CompareTo(b.Range.StartIndex));

    /// <param name="login">null for the local player.</param>
    public void UpdatePlayerRank(string? login)
    {
        _playerRank = None;
        login ??= LeaderBoard.GetPlayerLogin();
        // Without a login there is nobody to look for, and the rank stays -1.
        if (login.Length == 0)
            return;
        // Doesn't stop at the first match: if several groups contain the login, the last one
        // decides.
        foreach (LeagueBoardGroup group in Groups)
            if (group.ContainsPlayer(login))
                _playerRank = group.GetPlayerRank(login);
    }

    public override string ToString() =>
        $"LeaderBoard {(isWithinLeague ? leagueLevel : "Global")}Expiration : {ExpirationDate}\nRank : {_playerRank}\n"
        + string.Concat(Groups.Select(static group => $"{group}\n"));

    private LeagueBoardGroup? FindMergeableGroup()
    {
        // Tests each group against the others and returns the second of the first pair that
        // touches. The reference check is needed because a group overlaps itself.
        foreach (LeagueBoardGroup group in Groups)
            if (Groups.Find(other => !ReferenceEquals(other, group) && group.IsOverlapOrContiguous(other)) is { } joined)
                return joined;
        return null;
    }
}

/// <summary>A range of positions on a board, including both ends.</summary>
public record struct LeagueGroupRange
{
    /// <summary>
    /// Accepts the ends in either order: 20 and 11 give 11 to 20. The setters don't reorder them.
    /// </summary>
    public LeagueGroupRange(int startIndex, int endIndex) =>
        (StartIndex, EndIndex) = (Math.Min(startIndex, endIndex), Math.Max(startIndex, endIndex));

    public int StartIndex { get; set; }
    public int EndIndex { get; set; }

    public readonly bool IsInRange(int start, int end) => ContainsRange(start, end);

    /// <summary>
    /// 1–50 contains 11–20 and also 1–50, but not 41–60.
    /// </summary>
    public readonly bool ContainsRange(int start, int end) => StartIndex <= start && EndIndex >= end;

    public readonly bool ContainsRange(LeagueGroupRange other) => ContainsRange(other.StartIndex, other.EndIndex);

    /// <summary>Returns whether there is no gap between the ranges.</summary>
    public readonly bool IsOverlapOrContiguous(LeagueGroupRange other)
    {
        // Calculated as long because a range may reach int.MinValue or int.MaxValue, where one
        // step further would wrap around as int.
        long before = (long)StartIndex - 1;
        long behind = (long)EndIndex + 1;
        // For 1–10, before is 0 and behind is 11. So 11–20 is contiguous, while 12–20 isn't, as
        // both its ends lie above 11.
        bool reachesStart = other.StartIndex >= before || other.EndIndex >= before;
        bool reachesEnd = other.StartIndex <= behind || other.EndIndex <= behind;
        return reachesStart && reachesEnd;
    }
}

/// <summary>Consecutive entries of a league's board, one for each rank.</summary>
public sealed class LeagueBoardGroup
{
    private static readonly LeagueGroupRange _all = new(int.MinValue, int.MaxValue);

    /// <summary>
    /// Covers all ranks until SetFromJSON has read a range, and again after Clear.
    /// </summary>
    private LeagueGroupRange _range = _all;

    public LeagueGroupRange Range => _range;
    public List<RankFieldLeague> RankFields { get; } = [];
    public bool IsPlayerInLeaderboard { get; private set; }
    public int Count => RankFields.Count;

    public void Clear()
    {
        _range = _all;
        RankFields.Clear();
    }

    public bool IsInRange(int start, int end) => _range.IsInRange(start, end);

    public bool ContainsRange(int start, int end) => _range.ContainsRange(start, end);

    public bool ContainsRange(LeagueGroupRange range) => _range.ContainsRange(range);

    public bool ContainsGroup(LeagueBoardGroup other) => _range.ContainsRange(other._range);

    public bool IsOverlapOrContiguous(LeagueBoardGroup other) => _range.IsOverlapOrContiguous(other._range);

    public bool ContainsPlayer(string login) => RankFields.Exists(row => row.Login == login);

    public int GetPlayerRank(string login) => RankFields.Find(row => row.Login == login)?.Rank ?? -1;

    /// <summary>Reads the entries. Skips invalid entries.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        // If one of these is missing, the group keeps its range and entries unchanged.
        if (
            json?[Keys.LeaderBoard.Value] is not JSONArray rows
            || json[Keys.Start.Value] is not { } start
            || json[Keys.End.Value] is not { } end
        )
            return false;
        // The range comes from the answer, not from the entries, and can be wider than they are.
        // If 1 to 100 arrives with 40 entries, ranks 41 to 100 count as loaded too.
        _range = new LeagueGroupRange { StartIndex = start.AsInt, EndIndex = end.AsInt };
        if (json[Keys.IsPlayerInLeaderBoard.Value] is { } isThere)
            IsPlayerInLeaderboard = isThere.AsBool;
        bool areRead = true;
        foreach (JSONNode? entry in rows)
        {
            var row = new RankFieldLeague();
            if (row.SetFromJSON(entry))
                IntegrateRank(row);
            else
                areRead = false;
        }
        SortByRank();
        return areRead;
    }

    /// <summary>Adds an entry. Replaces the entry with the same rank, if any.</summary>
    public void IntegrateRank(RankFieldLeague row)
    {
        // Keeps at most one entry per rank, which SortByRank relies on for a definite order.
        int index = RankFields.FindIndex(entry => entry.Rank == row.Rank);
        if (index < 0)
            RankFields.Add(row);
        else
            RankFields[index] = row;
    }

    /// <summary>
    /// The new range spans both groups, so they must overlap or be adjacent. Merging 1–10 with
    /// 21–30 would give 1–30 and claim ranks that were not loaded.
    /// </summary>
    public void IntegrateGroup(LeagueBoardGroup other)
    {
        other.RankFields.ForEach(IntegrateRank);
        _range = new LeagueGroupRange(
            Math.Min(_range.StartIndex, other._range.StartIndex),
            Math.Max(_range.EndIndex, other._range.EndIndex)
        );
        SortByRank();
    }

    public void SortByRank() => RankFields.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));

    public override string ToString() =>
        $"LeagueRankFieldGroup : Range : [{_range.StartIndex}, {_range.EndIndex}]\n{string.Concat(RankFields.Select(static row => $"{row}\n"))}";
}
