using System.Text.Json.Nodes;

namespace Zorvik.Servers;

/// <summary>Stores which weeks have ended in a career, so that the player gets the results of each week only once.</summary>
internal static class EndedWeeks
{
    /// <summary>The key in a career's data for the ended weeks. Each contest has its own list, and so does the league.</summary>
    private const string StateKey = "ended";

    /// <summary>Marks a week as ended. Returns false if it was marked before.</summary>
    public static bool TryEnd(JsonObject career, string what, int week)
    {
        if (career[StateKey] is not JsonObject all)
        {
            all = [];
            career[StateKey] = all;
        }
        if (all[what] is not JsonArray weeks)
        {
            weeks = [];
            all[what] = weeks;
        }
        if (weeks.Any(each => JsonValues.Int(each) == week))
            return false;
        weeks.Add((JsonNode)week);
        return true;
    }

    /// <summary>Marks a week as running again. Used for weeks that ended too early because the clock was ahead.</summary>
    public static void Reopen(JsonObject career, string what, int week)
    {
        if (career[StateKey]?[what] is JsonArray weeks)
            weeks.RemoveAll(each => JsonValues.Int(each) == week);
    }
}
