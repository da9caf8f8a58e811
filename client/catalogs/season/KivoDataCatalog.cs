using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Catalogs;

/// <summary>The seasons of the series, with their teams, cars and drivers.</summary>
public sealed partial class KivoDataCatalog : ICatalog<KivoDataCatalog, KivoDataCatalogData, KivoDataCatalogBuilder>
{
    public const int None = -1;

    // Some log messages use the full class name as their tag.
    private static readonly string _fullTag = typeof(KivoDataCatalog).FullName!;

    public Dictionary<int, KivoSeasonData> Seasons => _data.Seasons;

    public override void Clear()
    {
        Seasons.Clear();
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.KivoSeasonData];

    public bool ContainsSeason(int uniqueID) => Seasons.ContainsKey(uniqueID);

    public void AddSeason(KivoSeasonData season) => Seasons.Add(season.UniqueID, season);

    public void RemoveSeason(int uniqueID) => Seasons.RemoveInOrder(uniqueID);

    public KivoSeasonData? GetSeasonData(int uniqueID) => Seasons.GetValueOrDefault(uniqueID);

    /// <summary>Returns the season of a year; null if there is none. Seasons are stored by id, not by year.</summary>
    public KivoSeasonData? GetKivoSeasonData(int seasonYear)
    {
        foreach (KivoSeasonData season in Seasons.Values)
            if (season.Year == seasonYear)
                return season;
        return null;
    }

    public KivoSeasonData? GetKivoSeasonData(DateTime raceRealDate) => GetKivoSeasonData(raceRealDate.Year);

    /// <summary>Returns the player's current season.</summary>
    public KivoSeasonData? GetCurrentSeasonData() => GetKivoSeasonData(KivoPlayerInfoManager.GetSeasonYear());

    // In the methods below, `seasonYear` is the id of a season, not its year. The season must exist.

    public bool ContainsTire(int uniqueID, int seasonYear) => Seasons[seasonYear].Tires.ContainsKey(uniqueID);

    public bool ContainsTeam(int uniqueID, int seasonYear) => Seasons[seasonYear].Teams.ContainsKey(uniqueID);

    public bool ContainsPilot(int uniqueID, int seasonYear) => Seasons[seasonYear].Pilots.ContainsKey(uniqueID);

    public bool ContainsHelmet(int uniqueID, int seasonYear) => Seasons[seasonYear].Helmets.ContainsKey(uniqueID);

    public void AddTire(KivoTire tire, int seasonYear) => Seasons[seasonYear].Tires.Add(tire.UniqueID, tire);

    public void AddTeam(KivoTeam team, int seasonYear) => Seasons[seasonYear].Teams.Add(team.UniqueID, team);

    public void AddPilot(KivoPilot pilot, int seasonYear) => Seasons[seasonYear].Pilots.Add(pilot.UniqueID, pilot);

    public void AddHelmet(KivoHelmet helmet, int seasonYear) => Seasons[seasonYear].Helmets.Add(helmet.UniqueID, helmet);

    public void RemoveTire(int uniqueID, int seasonYear) => Seasons[seasonYear].Tires.RemoveInOrder(uniqueID);

    public void RemoveTeam(int uniqueID, int seasonYear) => Seasons[seasonYear].Teams.RemoveInOrder(uniqueID);

    public void RemovePilot(int uniqueID, int seasonYear) => Seasons[seasonYear].Pilots.RemoveInOrder(uniqueID);

    public void RemoveHelmet(int uniqueID, int seasonYear) => Seasons[seasonYear].Helmets.RemoveInOrder(uniqueID);
}
