using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The player's rank in an event or a race.</summary>
/// <param name="CacheId">The id that the services use for the board.</param>
/// <param name="Expiration">In UTC.</param>
public readonly record struct RankLine(int EventId, int Rank, string CacheId, DateTime Expiration)
{
    public RankLine(int eventId, int rank, string cacheId)
        : this(eventId, rank, cacheId, DateTime.MaxValue) { }
}

/// <summary>The player's ranks in several events.</summary>
public sealed class RankingBoard
{
    public HashSet<RankLine> RankLines { get; set; } = [];
    public int Count => RankLines.Count;

    public void SetRank(int key, int rank, string cacheId) => RankLines.Add(new RankLine(key, rank, cacheId));

    public bool TryGetRank(int eventId, out int rank)
    {
        foreach (RankLine line in RankLines)
        {
            if (line.EventId != eventId)
                continue;
            rank = line.Rank;
            return true;
        }
        rank = 0;
        return false;
    }

    /// <summary>Reads the ranks. Changes nothing if the data is empty. Skips incomplete entries.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.RankingBoard.Value] is not JSONArray entries)
            return false;
        if (entries.Count == 0)
            return true;
        bool areRead = true;
        RankLines.Clear();
        foreach (JSONNode? entry in entries)
        {
            if (
                entry?[Keys.Event.Value] is { } id
                && entry[Keys.CacheID.Value] is { } cache
                && entry[Keys.Rank.Value] is { } rank
                && entry[Keys.ExpirationDate.Value] is { } end
            )
                RankLines.Add(new RankLine(id.AsInt, rank.AsInt, cache.AsText, EventBoard.ParseExpirationDate(end)));
            else
                areRead = false;
        }
        return areRead;
    }

    public override string ToString() =>
        "\n" + string.Concat(RankLines.Select(static line => $"[({line.CacheId}) - ({line.Expiration:t})] {line.EventId} : {line.Rank}\n"));
}
