using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>What the season's grands prix consist of and what is won in them, as the game's data has it.</summary>
public sealed class GrandPrixRules
{
    private readonly JsonObject _leaguePools;
    private readonly Dictionary<int, JsonObject> _events, _sessions;

    private GrandPrixRules(JsonObject table)
    {
        SeasonUID = Whole(table[Keys.GPEvents.SeasonUID.Value]);
        _leaguePools = (JsonObject)table[Keys.GPEvents.GPEventLeagueIdToLeaguePoolID.Value]!;
        (_events, _sessions) = (Index(Keys.GPEvents.GPEventsArray), Index(Keys.GPEvents.Sessions));

        Dictionary<int, JsonObject> Index(Server.Parameter list) =>
            table[list.Value]!.AsArray().ToDictionary(static record => Whole(record![Keys.UID.Value]), static record => (JsonObject)record!);
    }

    public int SeasonUID { get; }

    /// <summary>None without a table.</summary>
    public static GrandPrixRules? Read(string? folder)
    {
        string file = Path.Combine(folder ?? "", ServiceTables.GrandsPrix);
        return folder is not null && File.Exists(file) ? new GrandPrixRules(JsonNode.Parse(File.ReadAllBytes(file))!.AsObject()) : null;
    }

    /// <summary>Leagues that aren't listed share pool 0.</summary>
    public int FindPool(int league) => Whole(_leaguePools[league.ToString(CultureInfo.InvariantCulture)]);

    /// <summary>None for a grand prix that the season doesn't have.</summary>
    public IReadOnlyList<JsonObject>? FindSeries(int eventUID) =>
        _events.TryGetValue(eventUID, out JsonObject? found) ? [.. found[Keys.GPEvents.Series.Value]!.AsArray().OfType<JsonObject>()] : null;

    public string FindObjectiveType(int sessionUID) => (string)_sessions[sessionUID][Keys.GPEvents.Objectives.Value]![Keys.Type.Value]!;

    /// <summary>Ticks or a place.</summary>
    public long FindObjective(int sessionUID, int pool, Server.Parameter value) =>
        Long(_sessions[sessionUID][Keys.GPEvents.Objectives.Value]![Keys.Values.Value]![pool]![value.Value]);

    /// <summary>Numbers may be written as texts.</summary>
    public static int Whole(JsonNode? number) => (int)Long(number);

    public static long Long(JsonNode? number) =>
        long.TryParse(number?.ToString(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long value) ? value : 0;
}
