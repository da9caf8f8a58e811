/*
 * Links the cars, teams and drivers of a season. A team holds three car ids: two for its drivers
 * and one for the car that players can buy. FindTeam matches all three, and the team lookups use
 * it for a given year or the current season. GetPilotFromModelDescriptionUID then rules out the
 * purchasable car. Two further methods pick a car for a season, and log an error and return None
 * if there is none.
 */
namespace Zorvik.Kivo.Catalogs;

// The cars of a season, with their teams and drivers. A year without a season has none.
public sealed partial class KivoDataCatalog
{
    /// <summary>
    /// Returns a new list, which FillTiers relies on, since it removes and shuffles entries. The
    /// order follows the Pilots dictionary and feeds a seeded shuffle, so a different order gives a
    /// duel different drivers.
    /// </summary>
    public static List<int> GetPilotsUIDsFromTeamUID(KivoSeasonData seasonData, int teamUID)
    {
        var pilots = new List<int>();
        foreach (KivoPilot pilot in seasonData.Pilots.Values)
            if (pilot.TeamUID == teamUID)
                pilots.Add(pilot.UniqueID);
        return pilots;
    }

    /// <summary>Returns the team of a car, even if it is the car that players can buy.</summary>
    public KivoTeam? GetTeamByModelDescUID(int descUID, int seasonYear) => FindTeam(GetKivoSeasonData(seasonYear), descUID);

    public KivoTeam? GetCurrentSeasonTeamByModelDescUID(int descUID) => FindTeam(GetCurrentSeasonData(), descUID);

    /// <summary>
    /// Checks the current season only, and the car that players can buy counts too.
    /// </summary>
    public bool ContainsModelDesc(int descUID) => GetCurrentSeasonTeamByModelDescUID(descUID) is not null;

    /// <summary>Returns the driver of a car. Cars that players buy have none.</summary>
    public KivoPilot? GetPilotFromModelDescriptionUID(int descUID, int seasonYear, bool silentErrors)
    {
        KivoSeasonData? season = GetKivoSeasonData(seasonYear);
        KivoTeam? team = FindTeam(season, descUID);
        bool isFirstCar = team?.FirstCarModelDescriptionUID == descUID;
        // The team was found, but through neither of its drivers' cars, so the id is that of the
        // purchasable car. Clearing team leads into the next check, so both messages are reported.
        if (team is not null && !isFirstCar && team.SecondCarModelDescriptionUID != descUID)
        {
            Report($"Model description with UID {descUID} is for the player.");
            team = null;
        }
        if (team is null)
        {
            Report($"No team found in data ({seasonYear}) for model description UID {descUID}.");
            return null;
        }
        // The season can't be null here, since a team was found in it. The first car needs a
        // driver with UseSecondTeamCar false, the second one with true.
        foreach (KivoPilot pilot in season!.Pilots.Values)
            if (pilot.TeamUID == team.UniqueID && pilot.UseSecondTeamCar != isFirstCar)
                return pilot;
        Report($"No pilot found for model description UID {descUID}.");
        return null;

        void Report(string message)
        {
            if (!silentErrors)
                Logger.LogError(_fullTag, message);
        }
    }

    /// <summary>Returns the car of the generic team.</summary>
    public int GetGenericCarModelDescriptionUID(int seasonYear)
    {
        if (GetKivoSeasonData(seasonYear)?.Teams.FindValue(static team => team.IsGenericTeam) is { } generic)
            return generic.FirstCarModelDescriptionUID;
        Logger.LogError(_fullTag, $"No generic team found in data ({seasonYear}).");
        return None;
    }

    public int GetRandomCarModelDescriptionUID(int seasonYear)
    {
        var cars = new List<int>();
        // A missing season counts as one without teams. The generic team takes part, purchasable
        // cars don't, and an id held twice is in the list twice.
        foreach (KivoTeam team in GetKivoSeasonData(seasonYear)?.Teams.Values ?? Enumerable.Empty<KivoTeam>())
            cars.AddRange([team.FirstCarModelDescriptionUID, team.SecondCarModelDescriptionUID]);
        if (cars.Count > 0)
            return cars[SharedRandom.Range(0, cars.Count)];
        Logger.LogError(_fullTag, $"No model description UID found in data ({seasonYear}).");
        return None;
    }

    private static KivoTeam? FindTeam(KivoSeasonData? season, int descUID)
    {
        if (season is null)
            return null;
        // If teams share a car id, the first team in dictionary order is returned.
        foreach (KivoTeam team in season.Teams.Values)
        {
            if (
                team.FirstCarModelDescriptionUID == descUID
                || team.SecondCarModelDescriptionUID == descUID
                || team.PurchasableCarModelDescriptionUID == descUID
            )
                return team;
        }
        return null;
    }
}
