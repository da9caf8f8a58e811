using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;

namespace Zorvik.Assets.Series;

/// <summary>
/// The IDs of the game's records. If a type has several records, the constant is the first ID, to which each entry's own Id is added, for example
/// <see cref="TeamPlan.Id"/>. Saved games and servers use the resulting IDs, so they must never change, even if an entry moves in its list. A new
/// circuit gets the next free Id. New drivers and tyres get an Id of at least 100, and new teams one of at least 110, because lower ones can conflict
/// with other records.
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

    /// <summary>Car models, three for each team: its two racing cars, and the one that players can buy.</summary>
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

    /// <summary>The cars that players can buy, one for each team. Each is a separate car, even if others have the same shape.</summary>
    public const int SoldCars = 29100;

    /// <summary>The rewards of a season in the elite league, one for each tier.</summary>
    public const int EliteSeasonPacks = 29200;

    /// <summary>
    /// The list of achievements, the mission that never ends, one-time missions, daily missions, and missions for e-sport events. IDs aren't reused.
    /// </summary>
    public const int Achievements = 29299, Missions = 29300, OneTimeMissions = 29301, DailyMissions = 29400, ESportMissions = 29500;

    /// <summary>
    /// Each season has its own range: the season itself, one grand prix for each circuit, and at the end of the range its prizes.
    /// </summary>
    public const int Seasons = 80000, IdsPerSeason = 40, SeasonPrizes = 38, HauntedSeason = HalloweenGyroButton.HALLOWEEN_SEASON_UID;

    /// <summary>Seasons for players who have qualified through e-sport missions. Each has a range like the others.</summary>
    public const int MastersSeasons = 81000;

    /// <summary>The season for the cars of three teams, and the one that limits the cars' performance.</summary>
    public const int TrioSeason = 81200, BalanceSeason = 81240;

    /// <summary>The holidays in December, one record for each year.</summary>
    public const int Holidays = 79000;

    /// <summary>Events around one car, one each month.</summary>
    public const int CarEvents = 79100;

    /// <summary>
    /// The world map: its car dealer and its zones. Tracks have the same IDs on the map as in other races, so that laps count for both.
    /// </summary>
    public const int MapDealer = 27100, MapZones = 27101;

    /// <summary>Tracks in the opposite direction of a circuit, and their races, by circuit.</summary>
    public const int MapReversedTracks = 70000, MapReversedRaces = 70050;

    /// <summary>Races of the map: open races and time trials by circuit, and races of championships. Each championship has ten IDs.</summary>
    public const int MapPackRaces = 70100, MapTimedRaces = 70150, MapCareerRaces = 70200;

    /// <summary>Contests of the map: championships, multiplayer contests, those that count for the leagues, and those with borrowed cars.</summary>
    public const int MapChampionships = 70600, MapContests = 70650, MapRankedContests = 70700, MapLentCarContests = 70750;

    /// <summary>General settings of the map, its groups of multiplayer contests, and the levels of its leagues.</summary>
    public const int MapSettings = 70800, MapDistricts = 70820, MapLeagues = 70850;
}
