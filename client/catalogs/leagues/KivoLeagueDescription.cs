/*
 * Stores the leagues and the tiers of the elite league, and gives them out by index. The public
 * getters delegate to Count and Get, so both lists treat null and wrong indices alike. A wrong
 * index is logged and then gives the nearest allowed entry or null, as the caller chose.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.League;

/// <summary>The leagues, best first.</summary>
public sealed class KivoLeagueDescription(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal List<KivoLeagueElement>? _leagues = [];

    [DtdSerializeField]
    internal List<KivoEliteLeagueElement>? _eliteLeagues = [];

    public int UniqueID => _uniqueID;

    public int GetLeaguesCount() => Count(_leagues, "league");

    public int GetEliteLeaguesCount() => Count(_eliteLeagues, "elite league");

    public KivoLeagueElement? GetLeague(int leagueIndex, bool clampLeagueIndex) =>
        Get(_leagues, leagueIndex, clampLeagueIndex, 0, "league");

    /// <summary>Returns a tier of the elite league. Clamping starts at tier 1, because players can't reach tier 0.</summary>
    public KivoEliteLeagueElement? GetEliteLeague(int eliteLeagueIndex, bool clampEliteLeagueIndex) =>
        Get(
            _eliteLeagues,
            eliteLeagueIndex,
            clampEliteLeagueIndex,
            clampEliteLeagueIndex && _eliteLeagues is { Count: > 1 } ? 1 : 0,
            "elite league"
        );

    /// <summary>
    /// Puts a new list in place, so code that still holds the old one keeps its leagues. Until
    /// leagues are added, GetLeague returns null even when it clamps.
    /// </summary>
    public void Clear() => _leagues = [];

    private int Count<T>(List<T>? steps, string kind)
    {
        if (steps is not null)
            return steps.Count;
        Logger.LogError(GetType().Name, $"Unable to get {kind} (null) count");
        return 0;
    }

    private T? Get<T>(List<T>? steps, int index, bool clamps, int first, string kind)
        where T : class, ILeagueElement
    {
        if (steps is not { Count: > 0 })
        {
            Logger.LogError(GetType().Name, $"Unable to get {kind} (null or count = 0) at index {index}");
            return null;
        }
        if (index >= first && index < steps.Count)
            return steps[index];
        string name = $"{char.ToUpperInvariant(kind[0])}{kind[1..]} index {index}";
        Logger.LogWarning(GetType().Name, $"{name} doesn't exist : {(clamps ? "clamped" : "returning null")} !");
        // With four tiers and first = 1, index 0 becomes 1 and index 9 becomes 3. Math.Clamp
        // throws if the upper bound is below first, which is why GetEliteLeague passes 1 only if
        // there is more than one tier.
        return clamps ? steps[Math.Clamp(index, first, steps.Count - 1)] : null;
    }
}
