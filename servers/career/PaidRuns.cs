using System.Text.Json.Nodes;

namespace Zorvik.Servers;

/// <summary>When a player has driven the races that he was paid for. Nobody drives two at once, and none is paid twice.</summary>
internal static class PaidRuns
{
    /// <summary>In a career. Once there were only dates, and before that only the last one.</summary>
    private const string Kept = "paid";

    /// <summary>What is older than all of these was paid, too.</summary>
    private const int MostKept = 200;

    /// <summary>A game keeps so many runs that nobody has heard of, and tells them when the line works again.</summary>
    private const int MostLate = 20;

    private static readonly TimeSpan _onItsWay = TimeSpan.FromMinutes(1), _lateAgain = TimeSpan.FromDays(1);

    /// <summary>False for a run that brings nothing.</summary>
    /// <param name="date">When it has ended, by the game's clock; 0 for one that is told at once.</param>
    /// <param name="leastSeconds">Nobody drives it in less.</param>
    public static bool TryAdd(CareerEvent asked, long date, float leastSeconds)
    {
        long now = asked.Time.ToUnixTimeMilliseconds();
        var run = new Paid(date > 0 && date < now ? date : now, (long)(leastSeconds * 1000f), now, date);
        List<Paid> known = [.. (asked.Career[Kept] as JsonArray ?? [asked.Career[Kept]?.DeepClone()]).Select(Read).Where(static each => each.Driven > 0)];
        // The host's clock was put back. All that he had driven by then lies before this race all the same.
        if (known.Count > 0 && known[^1].Driven - now is > 0 and var ahead) known = known.ConvertAll(each => each.Earlier(ahead + run.Least));
        if (date > 0 && known.Exists(each => each.Date == date)) return false;
        // The game's clock was ahead. Where there was time for the race since it is taken to have been driven then.
        if (date > now) while (known.Find(run.Meets) is { } other) run = run with { Driven = other.Driven - Math.Min(run.Least, other.Least) };
        if (known.Exists(run.Meets) || known.Count >= MostKept && run.Driven < known[0].Driven
            || run.IsLate && known.Count(each => each.IsLate && Math.Abs(run.Told - each.Told) < _lateAgain.TotalMilliseconds) >= MostLate) return false;
        known.Add(run);
        asked.Career[Kept] = new JsonArray([.. known.OrderBy(static each => each.Driven).TakeLast(MostKept).Select(static each => (JsonNode)new JsonArray(each.Driven, each.Least, each.Told, each.Date))]);
        return true;
    }

    private static Paid Read(JsonNode? kept) => kept is JsonArray { Count: >= 3 } run ? new Paid(Told.Long(run[0]), Told.Long(run[1]), Told.Long(run[2]), Told.Long(run.ElementAtOrDefault(3)))
        : new Paid(Told.Long(kept), long.MaxValue, Told.Long(kept), 0);

    /// <summary>All in milliseconds.</summary>
    /// <param name="Least">Nobody drives it in less.</param>
    /// <param name="Told">When the services heard of it.</param>
    /// <param name="Date">As the game named it. Earlier careers don't know.</param>
    private sealed record Paid(long Driven, long Least, long Told, long Date)
    {
        public bool IsLate => Told - Driven > _onItsWay.TotalMilliseconds;

        public Paid Earlier(long by) => this with { Driven = Driven - by, Told = Told - by };

        public bool Meets(Paid other) => Math.Abs(Driven - other.Driven) < Math.Min(Least, other.Least);
    }
}
