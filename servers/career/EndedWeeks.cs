using System.Text.Json.Nodes;

namespace Zorvik.Servers;

/// <summary>The weeks whose end a career has been told and paid, however often the machine's clock passes it.</summary>
internal static class EndedWeeks
{
    /// <summary>In a career, by what has ended.</summary>
    private const string Kept = "ended";

    /// <summary>False for a week that ended before.</summary>
    public static bool TryEnd(JsonObject career, string what, int week)
    {
        if (career[Kept] is not JsonObject all) career[Kept] = all = [];
        if (all[what] is not JsonArray weeks) all[what] = weeks = [];
        if (weeks.Any(known => Told.Int(known) == week)) return false;
        weeks.Add((JsonNode)week);
        return true;
    }

    /// <summary>The week still runs: its end lies ahead again.</summary>
    public static void Forget(JsonObject career, string what, int week)
    {
        if (career[Kept]?[what] is JsonArray weeks) weeks.RemoveAll(known => Told.Int(known) == week);
    }
}
