using System.Text.Json.Nodes;

namespace Zorvik.Servers;

/// <summary>The weeks whose end a career has been told and paid, however often the machine's clock passes it.</summary>
internal static class EndedWeeks
{
    /// <summary>In a career, by what has ended.</summary>
    private const string StateKey = "ended";

    /// <summary>False for a week that ended before.</summary>
    public static bool TryEnd(JsonObject career, string what, int week)
    {
        if (career[StateKey] is not JsonObject all) career[StateKey] = all = [];
        if (all[what] is not JsonArray weeks) all[what] = weeks = [];
        if (weeks.Any(known => JsonValues.Int(known) == week)) return false;
        weeks.Add((JsonNode)week);
        return true;
    }

    /// <summary>The week still runs: its end lies ahead again.</summary>
    public static void Reopen(JsonObject career, string what, int week)
    {
        if (career[StateKey]?[what] is JsonArray weeks) weeks.RemoveAll(known => JsonValues.Int(known) == week);
    }
}
