using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A player's search for a rival.</summary>
/// <param name="Group">Only players in the same group are matched. All normal duels use the same group.</param>
/// <param name="IsAlone">Whether the player immediately gets an AI rival.</param>
/// <param name="Profile">What other players see of this player.</param>
internal sealed record MatchSearch(
    string Account,
    string Group,
    bool IsAlone,
    int Cups,
    int League,
    JsonObject Profile,
    DateTimeOffset Start
);

/// <summary>Matches the players whose cups are closest. The longer a player waits, the larger the difference may be.</summary>
internal sealed class MatchQueue(IReadOnlyList<MatchThreshold> thresholds)
{
    private readonly List<MatchSearch> _searches = [];

    /// <summary>The maximum difference in cups for each waiting time. After the last period, players without a rival get an AI rival.</summary>
    public IReadOnlyList<MatchThreshold> Thresholds { get; set; } = thresholds;

    public bool IsEmpty => _searches.Count == 0;

    /// <summary>Starts a search, which replaces the player's previous one.</summary>
    public void Start(MatchSearch search)
    {
        Stop(search.Account);
        _searches.Add(search);
    }

    public void Stop(string account) => _searches.RemoveAll(search => search.Account == account);

    /// <summary>
    /// Takes the next match from the queue: two players, or one player who gets an AI rival. Returns false if all players must wait.
    /// </summary>
    public bool TryMatch(DateTimeOffset time, out MatchSearch player, out MatchSearch? rival)
    {
        foreach (MatchSearch search in _searches)
        {
            player = search;
            rival = search.IsAlone ? null : FindRival(search, time);
            if (rival is null && !search.IsAlone && SecondsOf(search, time) < Thresholds[^1].Period)
                continue;
            _searches.Remove(search);
            if (rival is not null)
                _searches.Remove(rival);
            return true;
        }
        player = null!;
        rival = null;
        return false;
    }

    private static double SecondsOf(MatchSearch search, DateTimeOffset time) => (time - search.Start).TotalSeconds;

    private MatchSearch? FindRival(MatchSearch search, DateTimeOffset time)
    {
        MatchSearch? nearest = null;
        foreach (MatchSearch other in _searches)
        {
            // The player who has waited longer determines the maximum difference.
            if (
                other == search
                || other.IsAlone
                || other.Group != search.Group
                || Distance(other) > Math.Max(RangeOf(search, time), RangeOf(other, time))
            )
                continue;
            if (nearest is null || Distance(other) < Distance(nearest))
                nearest = other;
        }
        return nearest;

        int Distance(MatchSearch other) => Math.Abs(other.Cups - search.Cups);
    }

    private int RangeOf(MatchSearch search, DateTimeOffset time)
    {
        foreach (MatchThreshold threshold in Thresholds)
            if (SecondsOf(search, time) < threshold.Period)
                return threshold.CupsRange;
        return int.MaxValue;
    }
}
