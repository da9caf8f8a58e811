using System.Text.Json.Nodes;

namespace Zorvik.Servers;

/// <summary>The races for which a player was rewarded. Players drive only one race at a time, so overlapping races aren't rewarded.</summary>
internal static class PaidRuns
{
    /// <summary>The key of the paid runs in a career's data. Older careers contain only dates, or only the last date.</summary>
    private const string StateKey = "paid";

    /// <summary>Maximum number of stored runs. When this number is reached, runs older than the stored ones count as paid.</summary>
    private const int MaxStored = 200;

    /// <summary>
    /// Maximum number of late runs that are rewarded per day. Without a connection, the game stores at most this many runs to report them later.
    /// </summary>
    private const int MaxLateRuns = 20;

    private static readonly TimeSpan _maxTransferTime = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan _lateRunWindow = TimeSpan.FromDays(1);

    /// <summary>Adds a run to the rewarded ones. Returns false if the run may not be rewarded, for example because it was rewarded before.</summary>
    /// <param name="date">When the run ended, by the game's clock; 0 for a run that is reported immediately.</param>
    /// <param name="leastSeconds">The minimum duration of the race.</param>
    public static bool TryAdd(CareerEvent request, long date, float leastSeconds)
    {
        long now = request.Time.ToUnixTimeMilliseconds();
        var run = new PaidRun(date > 0 && date < now ? date : now, (long)(leastSeconds * 1000f), now, date);
        List<PaidRun> storedRuns = (request.Career[StateKey] as JsonArray ?? [request.Career[StateKey]?.DeepClone()])
            .Select(Read)
            .Where(static each => each.DrivenAt > 0)
            .ToList();
        // The host's clock was set back, so the last stored run seems to be in the future. Move all stored runs back in time.
        if (storedRuns.Count > 0 && storedRuns[^1].DrivenAt - now is > 0 and var ahead)
            storedRuns = storedRuns.ConvertAll(each => each.ShiftBack(ahead + run.MinDuration));
        if (date > 0 && storedRuns.Exists(each => each.Date == date))
            return false;
        // The game's clock was ahead. Move the run back to a time when the player drove no other race.
        if (date > now)
            while (storedRuns.Find(run.Overlaps) is { } other)
                run = run with { DrivenAt = other.DrivenAt - Math.Min(run.MinDuration, other.MinDuration) };
        if (storedRuns.Exists(run.Overlaps))
            return false;
        if (storedRuns.Count >= MaxStored && run.DrivenAt < storedRuns[0].DrivenAt)
            return false;
        int lateRuns = storedRuns.Count(each =>
            each.IsLate && Math.Abs(run.ReportedAt - each.ReportedAt) < _lateRunWindow.TotalMilliseconds
        );
        if (run.IsLate && lateRuns >= MaxLateRuns)
            return false;
        storedRuns.Add(run);
        request.Career[StateKey] = new JsonArray([
            .. storedRuns
                .OrderBy(static each => each.DrivenAt)
                .TakeLast(MaxStored)
                .Select(static each => (JsonNode)new JsonArray(each.DrivenAt, each.MinDuration, each.ReportedAt, each.Date)),
        ]);
        return true;
    }

    private static PaidRun Read(JsonNode? stored) =>
        stored is JsonArray { Count: >= 3 } run
            ? new PaidRun(
                JsonValues.Long(run[0]),
                JsonValues.Long(run[1]),
                JsonValues.Long(run[2]),
                JsonValues.Long(run.ElementAtOrDefault(3))
            )
            : new PaidRun(JsonValues.Long(stored), long.MaxValue, JsonValues.Long(stored), 0);

    /// <summary>All values are in milliseconds.</summary>
    /// <param name="MinDuration">The minimum duration of the race.</param>
    /// <param name="ReportedAt">When the services received the report.</param>
    /// <param name="Date">The date that the game sent. Earlier careers don't contain it.</param>
    private sealed record PaidRun(long DrivenAt, long MinDuration, long ReportedAt, long Date)
    {
        public bool IsLate => ReportedAt - DrivenAt > _maxTransferTime.TotalMilliseconds;

        public PaidRun ShiftBack(long by) => this with { DrivenAt = DrivenAt - by, ReportedAt = ReportedAt - by };

        public bool Overlaps(PaidRun other) => Math.Abs(DrivenAt - other.DrivenAt) < Math.Min(MinDuration, other.MinDuration);
    }
}
