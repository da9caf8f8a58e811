using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A player who looks for a rival.</summary>
/// <param name="Group">Only players of one group meet. Whoever may join the host can drive against all others there.</param>
/// <param name="IsAlone">Gets a rival without a player, at once.</param>
/// <param name="Profile">What others see of the player.</param>
internal sealed record MatchSearch(
    string Account, string Group, bool IsAlone, int Cups, int League, JsonObject Profile, DateTimeOffset Start);

/// <summary>Brings players together who are nearest in cups. The longer somebody waits, the further away a rival may be.</summary>
internal sealed class MatchQueue(IReadOnlyList<MatchThreshold> thresholds)
{
    private readonly List<MatchSearch> _searches = [];

    /// <summary>When searches widen. After the last time there is a rival without a player.</summary>
    public IReadOnlyList<MatchThreshold> Thresholds { get; set; } = thresholds;

    public bool IsEmpty => _searches.Count == 0;

    /// <summary>Takes the place of what the player searched before.</summary>
    public void Start(MatchSearch search)
    {
        Stop(search.Account);
        _searches.Add(search);
    }

    public void Stop(string account) => _searches.RemoveAll(search => search.Account == account);

    /// <summary>Takes out a pair, or somebody who gets a rival without a player. Answers false when all must wait.</summary>
    public bool TryMatch(DateTimeOffset time, out MatchSearch player, out MatchSearch? rival)
    {
        foreach (MatchSearch search in _searches)
        {
            (player, rival) = (search, search.IsAlone ? null : FindRival(search, time));
            if (rival is null && !search.IsAlone && SecondsOf(search, time) < Thresholds[^1].Period) continue;
            _searches.Remove(search);
            if (rival is not null) _searches.Remove(rival);
            return true;
        }
        (player, rival) = (null!, null);
        return false;
    }

    private static double SecondsOf(MatchSearch search, DateTimeOffset time) => (time - search.Start).TotalSeconds;

    private MatchSearch? FindRival(MatchSearch search, DateTimeOffset time)
    {
        MatchSearch? nearest = null;
        foreach (MatchSearch other in _searches)
        {
            // Whoever has waited longer decides how far is too far.
            if (other == search || other.IsAlone || other.Group != search.Group
                || Distance(other) > Math.Max(RangeOf(search, time), RangeOf(other, time))) continue;
            if (nearest is null || Distance(other) < Distance(nearest)) nearest = other;
        }
        return nearest;

        int Distance(MatchSearch other) => Math.Abs(other.Cups - search.Cups);
    }

    private int RangeOf(MatchSearch search, DateTimeOffset time)
    {
        foreach (MatchThreshold threshold in Thresholds)
            if (SecondsOf(search, time) < threshold.Period) return threshold.CupsRange;
        return int.MaxValue;
    }
}
