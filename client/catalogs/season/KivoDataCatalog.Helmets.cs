namespace Zorvik.Kivo.Catalogs;

// Helmets and drivers of all seasons.
public sealed partial class KivoDataCatalog
{
    /// <summary>The IDs of unknown helmets that were already logged, so that each is logged only once.</summary>
    private readonly HashSet<int> _missingHelmets = [];

    public KivoHelmet? GetKivoHelmet(int UID)
    {
        foreach (KivoSeasonData season in Seasons.Values)
            if (season.Helmets.TryGetValue(UID, out KivoHelmet? helmet))
                return helmet;
        if (_missingHelmets.Add(UID))
            Logger.LogError(_fullTag, $"Unable to find helmet with UID {UID}");
        return null;
    }

    public List<KivoHelmet> GetAllKivoHelmets(bool currentSeason)
    {
        if (currentSeason)
            return [.. GetCurrentSeasonData()?.Helmets.Values ?? Enumerable.Empty<KivoHelmet>()];
        return [.. Seasons.Values.SelectMany(static season => season.Helmets.Values)];
    }

    public List<KivoPilot> GetAllKivoPilots() => [.. Seasons.Values.SelectMany(static season => season.Pilots.Values)];

    /// <summary>Adds a helmet to the list of its team, once for each season. Returns the largest number of teams in a season.</summary>
    /// <param name="ownedHelmets">
    /// The helmets of each team. The key is the team's position, as returned by <see cref="KivoSeasonData.GetTeamOrderForHelmetId"/>.
    /// </param>
    public int TryRegisterHelmetInDictionnary(KivoHelmet helmet, Dictionary<int, List<KivoHelmet>> ownedHelmets)
    {
        int longest = 0;
        foreach (KivoSeasonData season in Seasons.Values)
        {
            int place = season.GetTeamOrderForHelmetId(helmet.UniqueID);
            if (!ownedHelmets.TryGetValue(place, out List<KivoHelmet>? helmets))
            {
                helmets = [];
                ownedHelmets.Add(place, helmets);
            }
            helmets.Insert(0, helmet);
            longest = Math.Max(longest, season.TeamsOrder.Count);
        }
        return longest;
    }
}
