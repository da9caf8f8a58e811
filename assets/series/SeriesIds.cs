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

    // Ten IDs for each shape of car.
    public const int CarParts = 26800;
    public const int CarPaints = 26900;

    // The colours of cars: one for each shape, and one for each team.
    public const int CarLiveries = 28000;
    public const int TeamLiveries = 28010;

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

    // The first laps of grands prix, their last laps, and qualifying.
    public const int Sessions = 26500;
    public const int LastSessions = 26530;
    public const int QualifyingSessions = 26560;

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

    // Liveries and stickers for players' cars. Each car starts with the first one of each.
    public const int PaintedLiveries = DefaultCustomization.Livery;
    public const int CarStickers = DefaultCustomization.NumberSticker;

    /// <summary>The duels of the tutorial, one for each of the first circuits.</summary>
    public const int TutorialRaces = 26170;

    /// <summary>
    /// Descriptions of the cars that players can buy, one for each team. The shop's items have the same IDs. The models are among <see cref="Cars"/>.
    /// </summary>
    public const int SoldCars = 29100;

    /// <summary>The rewards of a season in the elite league, one for each tier.</summary>
    public const int EliteSeasonPacks = 29200;

    // The list of achievements, the only permanent mission, and the first mission of each other type. IDs aren't reused.
    public const int Achievements = 29299;
    public const int Missions = 29300;
    public const int OneTimeMissions = 29301;
    public const int DailyMissions = 29400;
    public const int ESportMissions = 29500;

    // Each season has its own range of IDs: first the season, then a grand prix for each circuit, and the prizes at the end.
    public const int Seasons = 80000;
    public const int IdsPerSeason = 40;
    public const int SeasonPrizes = 38;
    public const int HauntedSeason = HalloweenGyroButton.HALLOWEEN_SEASON_UID;

    /// <summary>Seasons for players who have qualified through e-sport missions. Each season has IdsPerSeason IDs.</summary>
    public const int MastersSeasons = 81000;

    // TrioSeason is for the cars of three teams. BalanceSeason limits the performance of the cars.
    public const int TrioSeason = 81200;
    public const int BalanceSeason = 81240;

    /// <summary>The holidays in December, one record for each year.</summary>
    public const int Holidays = 79000;

    /// <summary>Events around one car, one each month.</summary>
    public const int CarEvents = 79100;

    // The car dealer and the zones of the world map. The map's circuits use the IDs from Circuits.
    public const int MapDealer = 27100;
    public const int MapZones = 27101;

    // Tracks in the opposite direction of a circuit, and their races, by circuit.
    public const int MapReversedTracks = 70000;
    public const int MapReversedRaces = 70050;

    // Races of the map: open races and time trials by circuit, and races of championships. Each championship has ten IDs.
    public const int MapPackRaces = 70100;
    public const int MapTimedRaces = 70150;
    public const int MapCareerRaces = 70200;

    // Contests of the map. Ranked contests count for the map's leagues.
    public const int MapChampionships = 70600;
    public const int MapContests = 70650;
    public const int MapRankedContests = 70700;
    public const int MapLentCarContests = 70750;

    // General settings of the map, its groups of multiplayer contests, and the levels of its leagues.
    public const int MapSettings = 70800;
    public const int MapDistricts = 70820;
    public const int MapLeagues = 70850;
}
