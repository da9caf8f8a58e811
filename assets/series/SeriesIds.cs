using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;

namespace Zorvik.Assets.Series;

/// <summary>
/// The IDs of the game's records. Saved games and servers store these IDs, so they must never change. If a type has several records, the constant is
/// the first ID. Each record adds its own Id to it, for example <see cref="TeamPlan.Id"/>. New circuits get the next free Id. New drivers and tyres
/// get Ids from 100 on, new teams from 110 on, because lower Ids can conflict with other records.
/// </summary>
internal static class SeriesIds
{
    public const int Texts = 14000;

    public const int Season = 25600;
    public const int Tyres = 25601;
    public const int Teams = 25608;
    public const int GenericTeam = 25618;
    public const int DriversHelmets = 25620;
    public const int Drivers = 25650;

    /// <summary>Car models, three for each team: two race cars, and a car that players can buy.</summary>
    public const int Cars = 29027;
    public const int GenericCar = DefaultCustomization.Car;
    public const int CarsPerTeam = 3;

    /// <summary>Car descriptions, one for each shape. The models of racing cars refer to them.</summary>
    public const int CarShapes = 26720;

    /// <summary>One for each shape of car.</summary>
    public const int CarMakers = 26730;

    /// <summary>Ten IDs for each shape of car.</summary>
    public const int CarParts = 26800, CarPaints = 26900;

    /// <summary>The colours of cars: one for each shape, and one for each team.</summary>
    public const int CarLiveries = 28000, TeamLiveries = 28010;

    /// <summary>The helmet that replaces unknown ones. Guests and new players wear <see cref="OfflineHelmet"/>.</summary>
    public const int DefaultHelmet = 27527;
    public const int OfflineHelmet = 25640;
    public const int OtherHelmets = 27528;

    public const int Circuits = 26000;
    public const int SingleRaces = 26100;
    public const int DuelRaces = 26200;
    public const int GrandPrixRaces = 26300;
    public const int RaceEvents = 26400;

    /// <summary>The duels on each circuit, which require the circuit's league or a better one.</summary>
    public const int DuelEvents = 26410;

    /// <summary>The first laps of grands prix, their last laps, and qualifying.</summary>
    public const int Sessions = 26500, LastSessions = 26530, QualifyingSessions = 26560;
    public const int RacesConfiguration = 26600;

    public const int Leagues = 26700;
    public const int LeagueConfiguration = 26701;
    public const int Experience = 26702;
    public const int GameSettings = 26703;
    public const int FrameworkSettings = 26704;
    public const int Purchases = 26705;
    public const int RaceSettings = 26706;
    public const int Research = 26708;
    public const int AiSettings = 26710;
    public const int Customization = 26711;
    public const int ResearchParts = 27000;
    public const int GrandPrixSeason = 26800;
    public const int GrandPrixEvents = 26801;

    /// <summary>Liveries and stickers for players' cars. Each car starts with the first one of each.</summary>
    public const int PaintedLiveries = DefaultCustomization.Livery, CarStickers = DefaultCustomization.NumberSticker;

    /// <summary>The duels of the tutorial, one for each of the first circuits.</summary>
    public const int TutorialRaces = 26170;

    /// <summary>
    /// Descriptions of the cars that players can buy, one for each team. The shop's items have the same IDs. The models are among <see cref="Cars"/>.
    /// </summary>
    public const int SoldCars = 29100;

    /// <summary>The rewards of a season in the elite league, one for each tier.</summary>
    public const int EliteSeasonPacks = 29200;

    /// <summary>The list of achievements, the only permanent mission, and the first mission of each other type. IDs aren't reused.</summary>
    public const int Achievements = 29299, Missions = 29300, OneTimeMissions = 29301, DailyMissions = 29400, ESportMissions = 29500;

    /// <summary>Each season has its own range of IDs: first the season, then a grand prix for each circuit, and the prizes at the end.</summary>
    public const int Seasons = 80000, IdsPerSeason = 40, SeasonPrizes = 38, HauntedSeason = HalloweenGyroButton.HALLOWEEN_SEASON_UID;

    /// <summary>Seasons for players who have qualified through e-sport missions. Each season has IdsPerSeason IDs.</summary>
    public const int MastersSeasons = 81000;

    /// <summary>TrioSeason is for the cars of three teams. BalanceSeason limits the performance of the cars.</summary>
    public const int TrioSeason = 81200, BalanceSeason = 81240;

    /// <summary>The holidays in December, one record for each year.</summary>
    public const int Holidays = 79000;

    /// <summary>Events around one car, one each month.</summary>
    public const int CarEvents = 79100;

    /// <summary>The car dealer and the zones of the world map. The map's circuits use the IDs from <see cref="Circuits"/>.</summary>
    public const int MapDealer = 27100, MapZones = 27101;

    /// <summary>Tracks in the opposite direction of a circuit, and their races, by circuit.</summary>
    public const int MapReversedTracks = 70000, MapReversedRaces = 70050;

    /// <summary>Races of the map: open races and time trials by circuit, and races of championships. Each championship has ten IDs.</summary>
    public const int MapPackRaces = 70100, MapTimedRaces = 70150, MapCareerRaces = 70200;

    /// <summary>Contests of the map. Ranked contests count for the map's leagues.</summary>
    public const int MapChampionships = 70600, MapContests = 70650, MapRankedContests = 70700, MapLentCarContests = 70750;

    /// <summary>General settings of the map, its groups of multiplayer contests, and the levels of its leagues.</summary>
    public const int MapSettings = 70800, MapDistricts = 70820, MapLeagues = 70850;
}
