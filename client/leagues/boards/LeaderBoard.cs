using Zorvik.Kivo.Leaderboards;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

/// <summary>Players sorted by result, and the rank of the local player.</summary>
public class LeaderBoard
{
    private protected const int None = -1;

    private readonly Order _order;

    /// <summary>Whether low or high results come first.</summary>
    public enum Order
    {
        /// <summary>For times. Players with a time of 0 have no rank.</summary>
        Increase = 0,
        Decrease = 1,
    }

    public LeaderBoard(Order order = Order.Increase, IBoard? parent = null) => (_order, Parent) = (order, parent);

    /// <summary>Rank of the local player, from 1. -1 if it's unknown.</summary>
    public int PlayerRank { get; set; } = None;
    public List<RankField> RankFields { get; set; } = [];

    /// <summary>The board that contains this one.</summary>
    public IBoard? Parent { get; }
    public int Count => RankFields.Count;

    private protected Order SortOrder => _order;

    /// <summary>Returns the player's public id, or an empty string if they aren't signed in.</summary>
    public static string GetPlayerLogin() =>
        GameManager.TryGetInstance?.PlayerProfile is { } player && player.IsSigned() ? player.ServerUID : "";

    public virtual void Clear()
    {
        RankFields.Clear();
        PlayerRank = None;
    }

    public virtual LeaderBoard Clone() => Fill(new LeaderBoard(_order, Parent));

    public bool ContainsPlayer(string login) => RankFields.Exists(row => row.Login == login);

    public void RemoveRank(RankField row)
    {
        if (FindSamePlayer(row) is { } existing)
            RankFields.Remove(existing);
    }

    /// <summary>
    /// Adds a player's points from one race to their total. If the player's first race on this board has no rank, it counts 0 points. Any later race
    /// without a rank sets the total to 0 for good.
    /// </summary>
    public void IntegrateRankAdditive(RankField source, float value)
    {
        if (FindSamePlayer(source) is { } existing)
        {
            existing.HasRank &= source.HasRank;
            existing.Value =
                !existing.HasRank ? 0f
                : existing.Value < 0f ? value
                : existing.Value + value;
        }
        else
        {
            RankField added = source.Clone();
            added.HasRank = true;
            added.Value = source.HasRank ? value : 0f;
            RankFields.Add(added);
        }
        UpdatePlayerRank(null);
    }

    public void IntegrateRankReplaceIfGreater(RankField source)
    {
        Integrate(source, static (current, other) => other > current);
        SortDecrease(GetPlayerLogin());
        UpdatePlayerRank(GetPlayerLogin());
    }

    public void IntegrateRankReplaceIfLower(RankField source)
    {
        Integrate(source, static (current, other) => other < current);
        SortIncrease(GetPlayerLogin());
        UpdatePlayerRank(GetPlayerLogin());
        if (LeaderBoardManager.TryGetInstance is { DebugMode: true })
            Logger.Log(GetType().Name, $"Rankfield integrated into leaderboard. New player rank is {PlayerRank}");
    }

    // Players without a result come last. Among them, the given player comes first, or the local player if the login is empty.

    public void SortIncrease(string? login) =>
        RankFields.Sort(new RankFieldIncreaseComparer(string.IsNullOrWhiteSpace(login) ? GetPlayerLogin() : login));

    public void SortDecrease(string? login) =>
        RankFields.Sort(new RankFieldDecreaseComparer(string.IsNullOrWhiteSpace(login) ? GetPlayerLogin() : login));

    /// <summary>Sets the player's rank, for boards of which only this rank is known.</summary>
    public void SetPlayerRank(int rank)
    {
        Clear();
        PlayerRank = rank;
    }

    /// <summary>Updates the player's rank. An empty board keeps the rank from <see cref="SetPlayerRank"/>.</summary>
    /// <param name="playerLogin">null for the local player.</param>
    public virtual void UpdatePlayerRank(string? playerLogin)
    {
        if (RankFields.Count == 0)
            return;
        PlayerRank = None;
        playerLogin ??= GetPlayerLogin();
        if (string.IsNullOrWhiteSpace(playerLogin))
            return;
        if (_order == Order.Decrease)
            SortDecrease(playerLogin);
        else
            SortIncrease(playerLogin);
        int index = RankFields.FindIndex(row => row.Login == playerLogin);
        if (index >= 0 && (_order == Order.Decrease || RankFields[index] is { Value: > 0f, HasRank: true }))
            PlayerRank = index + 1;
    }

    public int GetPlayerRank(string? login)
    {
        UpdatePlayerRank(null);
        return PlayerRank;
    }

    /// <summary>Reads the entries. Keeps the current entries if the data is empty. Skips invalid entries.</summary>
    public virtual bool SetFromJSON(JSONNode? json)
    {
        if ((json?[Keys.Leaderboard.Value] ?? json?[Zorvik.Network.QuorServer.Parameters.LeaderBoard.Value]) is not JSONArray rows)
            return false;
        if (rows.Count == 0)
            return true;
        bool areRead = true;
        RankFields.Clear();
        foreach (JSONNode? entry in rows)
        {
            RankField row = CreateRankField();
            if (row.SetFromJSON(entry))
                RankFields.Add(row);
            else
            {
                Logger.LogError(GetType().Name, $"Invalid JSON : {entry}");
                areRead = false;
            }
        }
        return areRead;
    }

    /// <summary>Creates an entry for a player who isn't on the board yet.</summary>
    public RankField CreateRow() => CreateRankField();

    protected virtual RankField CreateRankField() => new();

    public override string ToString() => $"Rank : {PlayerRank}\n{string.Concat(RankFields.Select(static row => $"{row}\n"))}";

    private protected LeaderBoard Fill(LeaderBoard copy)
    {
        copy.RankFields = RankFields.ConvertAll(static row => row.Clone());
        copy.PlayerRank = PlayerRank;
        return copy;
    }

    private RankField? FindSamePlayer(RankField row) => RankFields.Find(row.IsSamePlayer);

    /// <summary>Adds the player, or updates their result if the new result is better.</summary>
    private void Integrate(RankField source, Func<float, float, bool> isBetter)
    {
        if (FindSamePlayer(source) is not { } existing)
            RankFields.Add(source.Clone());
        else if (existing.Value <= 0f || isBetter(existing.Value, source.Value))
            existing.CloneLiteFrom(source);
    }
}
