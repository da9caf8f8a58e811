using System.Text.Json.Nodes;

namespace Zorvik.Servers;

/// <summary>When a player has driven the races that he was paid for. Nobody drives two at once, and none is paid twice.</summary>
internal static class PaidRuns
{
    /// <summary>In a career. Once there were only dates, and before that only the last one.</summary>
    private const string StateKey = "paid";

    /// <summary>What is older than all of these was paid, too.</summary>
    private const int MaxStored = 200;

    /// <summary>A game keeps so many runs that nobody has heard of, and tells them when the line works again.</summary>
    private const int MaxLateRuns = 20;

    private static readonly TimeSpan _maxTransferTime = TimeSpan.FromMinutes(1), _lateRunWindow = TimeSpan.FromDays(1);

    /// <summary>False for a run that brings nothing.</summary>
    /// <param name="date">When it has ended, by the game's clock; 0 for one that is told at once.</param>
    /// <param name="leastSeconds">Nobody drives it in less.</param>
    public static bool TryAdd(CareerEvent asked, long date, float leastSeconds)
    {
        long now = asked.Time.ToUnixTimeMilliseconds();
        var run = new PaidRun(date > 0 && date < now ? date : now, (long)(leastSeconds * 1000f), now, date);
        List<PaidRun> known = [.. (asked.Career[StateKey] as JsonArray ?? [asked.Career[StateKey]?.DeepClone()]).Select(Read).Where(static each => each.DrivenAt > 0)];
        // The host's clock was put back. All that he had driven by then lies before this race all the same.
        if (known.Count > 0 && known[^1].DrivenAt - now is > 0 and var ahead) known = known.ConvertAll(each => each.ShiftBack(ahead + run.MinDuration));
        if (date > 0 && known.Exists(each => each.Date == date)) return false;
        // The game's clock was ahead. Where there was time for the race since it is taken to have been driven then.
        if (date > now) while (known.Find(run.Overlaps) is { } other) run = run with { DrivenAt = other.DrivenAt - Math.Min(run.MinDuration, other.MinDuration) };
        if (known.Exists(run.Overlaps) || known.Count >= MaxStored && run.DrivenAt < known[0].DrivenAt
            || run.IsLate && known.Count(each => each.IsLate && Math.Abs(run.ReportedAt - each.ReportedAt) < _lateRunWindow.TotalMilliseconds) >= MaxLateRuns) return false;
        known.Add(run);
        asked.Career[StateKey] = new JsonArray([.. known.OrderBy(static each => each.DrivenAt).TakeLast(MaxStored).Select(static each => (JsonNode)new JsonArray(each.DrivenAt, each.MinDuration, each.ReportedAt, each.Date))]);
        return true;
    }

    private static PaidRun Read(JsonNode? kept) => kept is JsonArray { Count: >= 3 } run ? new PaidRun(JsonValues.Long(run[0]), JsonValues.Long(run[1]), JsonValues.Long(run[2]), JsonValues.Long(run.ElementAtOrDefault(3)))
        : new PaidRun(JsonValues.Long(kept), long.MaxValue, JsonValues.Long(kept), 0);

    /// <summary>All in milliseconds.</summary>
    /// <param name="MinDuration">Nobody drives it in less.</param>
    /// <param name="ReportedAt">When the services heard of it.</param>
    /// <param name="Date">As the game named it. Earlier careers don't know.</param>
    private sealed record PaidRun(long DrivenAt, long MinDuration, long ReportedAt, long Date)
    {
        public bool IsLate => ReportedAt - DrivenAt > _maxTransferTime.TotalMilliseconds;

        public PaidRun ShiftBack(long by) => this with { DrivenAt = DrivenAt - by, ReportedAt = ReportedAt - by };

        public bool Overlaps(PaidRun other) => Math.Abs(DrivenAt - other.DrivenAt) < Math.Min(MinDuration, other.MinDuration);
    }
}
