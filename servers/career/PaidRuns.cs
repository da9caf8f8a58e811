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
    /// <param name="driven">When it has ended.</param>
    /// <param name="leastSeconds">Nobody drives it in less.</param>
    public static bool TryAdd(CareerEvent asked, DateTimeOffset driven, float leastSeconds)
    {
        var run = new Paid(driven.ToUnixTimeMilliseconds(), (long)(leastSeconds * 1000f), asked.Time.ToUnixTimeMilliseconds());
        List<Paid> known = [.. (asked.Career[Kept] as JsonArray ?? [asked.Career[Kept]?.DeepClone()]).Select(Read).Where(static each => each.Driven > 0)];
        if (known.Exists(each => Math.Abs(run.Driven - each.Driven) < Math.Min(run.Least, each.Least)) || known.Count >= MostKept && run.Driven < known[0].Driven
            || run.IsLate && known.Count(each => each.IsLate && Math.Abs(run.Told - each.Told) < _lateAgain.TotalMilliseconds) >= MostLate) return false;
        known.Add(run);
        asked.Career[Kept] = new JsonArray([.. known.OrderBy(static each => each.Driven).TakeLast(MostKept).Select(static each => (JsonNode)new JsonArray(each.Driven, each.Least, each.Told))]);
        return true;
    }

    private static Paid Read(JsonNode? kept) => kept is JsonArray { Count: 3 } run ? new Paid(Told.Long(run[0]), Told.Long(run[1]), Told.Long(run[2]))
        : new Paid(Told.Long(kept), long.MaxValue, Told.Long(kept));

    /// <summary>All in milliseconds.</summary>
    /// <param name="Least">Nobody drives it in less.</param>
    /// <param name="Told">When the services heard of it.</param>
    private sealed record Paid(long Driven, long Least, long Told)
    {
        public bool IsLate => Told - Driven > _onItsWay.TotalMilliseconds;
    }
}
