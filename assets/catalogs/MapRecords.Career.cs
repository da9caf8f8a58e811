using Purchase;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Assets.Catalogs;

// The path through the career. Players can win the stars for a region in the previous regions, with any car.
internal sealed partial class MapRecords
{
    private const int IdsPerCup = 10;

    /// <param name="Name">The same in all languages. Screens add the type of event.</param>
    /// <param name="Stars">Number of stars required.</param>
    /// <param name="League">The league that determines the strength of the rivals' cars.</param>
    /// <param name="Worst">Driving quality of the worst rival.</param>
    /// <param name="Best">Driving quality of the best rival.</param>
    /// <param name="Circuits">Each circuit has one race.</param>
    private sealed record Cup(
        int Id,
        string Name,
        int Zone,
        int Stars,
        int League,
        int Laps,
        float Worst,
        float Best,
        float X,
        float Z,
        int[] Circuits
    );

    /// <param name="Wide">Distance from the centre to the western and eastern borders.</param>
    /// <param name="Deep">Distance from the centre to the northern and southern borders.</param>
    internal sealed record Region(int Id, int Stars, float X, float Z, float Wide, float Deep)
    {
        public int ZoneId => Id + 1;
        public Vector3 Middle => new(X, 0f, Z);
    }

    /// <summary>Regions by ID, starting with 0.</summary>
    internal static readonly Region[] Regions =
    [
        new(0, 0, -62f, -24f, 70f, 62f),
        new(1, 12, 76f, -34f, 64f, 52f),
        new(2, 36, 22f, 64f, 92f, 34f),
    ];

    private static readonly Cup[] _cups =
    [
        new(0, "Nordic", 0, 0, 9, 2, 0.5f, 0.7f, -66f, 2f, [0, 1, 2]),
        new(1, "Riviera", 0, 3, 8, 2, 0.55f, 0.78f, -76f, -56f, [1, 2, 0]),
        new(2, "Emerald", 0, 9, 8, 3, 0.55f, 0.82f, -16f, -44f, [2, 0, 1]),
        new(3, "Andes", 1, 12, 7, 2, 0.6f, 0.85f, 66f, -52f, [3, 1, 4]),
        new(4, "Savanna", 1, 18, 6, 3, 0.65f, 0.9f, 63f, 8f, [4, 0, 3, 2]),
        new(GuestCup, "Invitation", 1, 16, 6, 3, 0.65f, 0.9f, 30f, -26f, [3, 2, 4]),
        new(6, "Pacific", 2, 36, 5, 3, 0.7f, 0.95f, 36f, 54f, [5, 3, 6, 4]),
        new(7, "Arctic", 2, 44, 4, 3, 0.75f, 1f, 2f, 72f, [6, 1, 5, 4]),
    ];

    /// <summary>Additional points for each new star of a race.</summary>
    private static readonly int[] _newStars = [5, 15, 25];

    /// <summary>This championship requires a car from the dealer, so it isn't part of the main path.</summary>
    private const int GuestCup = 5;

    /// <summary>Positions of the main path's championships, in the order in which they unlock.</summary>
    public static IEnumerable<Vector3> CareerPath =>
        _cups.Where(static cup => cup.Id != GuestCup).Select(static cup => new Vector3(cup.X, 0f, cup.Z));

    public static IEnumerable<Vector3> CupPlaces => _cups.Select(static cup => new Vector3(cup.X, 0f, cup.Z));

    /// <summary>The IDs under which the dealer's cars are stored in players' inventories.</summary>
    public static IEnumerable<int> SoldCars => SoldTeams.Select(static team => SeriesIds.SoldCars + team.Id);

    public static IReadOnlyList<Zone> MakeZones() =>
        [
            .. Regions.Select(static region => new Zone
            {
                _uniqueID = SeriesIds.MapZones + region.Id,
                _zoneId = region.ZoneId,
                _starCountToUnlock = region.Stars,
                _position = region.Middle,
                _eventList = [.. _cups.Where(cup => cup.Zone == region.Id).Select(static cup => SeriesIds.MapChampionships + cup.Id)],
                _levelList = region.Id == 0 ? [Dealer] : [],
                _cameraDiscoverPosition = new(region.X, 70f, region.Z - 55f),
                _cameraDiscoverRotation = new(52f, 0f, 0f),
            }),
        ];

    private static void AddCareer(MapElementCatalog map)
    {
        foreach (Zone zone in MakeZones())
            map.AddZone(zone);
        foreach (Cup cup in _cups)
            AddCup(map, cup);
        map.AddElement(
            new ProgressionPathsConfiguration
            {
                _uniqueID = SeriesIds.MapSettings,
                _pathList =
                [
                    new ProgressionPath
                    {
                        _name = "Career",
                        _championshipList = _cups
                            .Where(static cup => cup.Id != GuestCup)
                            .Select(static cup => SeriesIds.MapChampionships + cup.Id)
                            .ToList(),
                    },
                ],
            }
        );
        map.ComputeNeededChampionships();
    }

    private static void AddCup(MapElementCatalog map, Cup cup)
    {
        int firstRace = SeriesIds.MapCareerRaces + cup.Id * IdsPerCup;
        (int lowest, int highest) = SeriesLeagues.IndicesOf(cup.League);
        var championship = new ChampionshipSolo
        {
            _uniqueID = SeriesIds.MapChampionships + cup.Id,
            _name = cup.Name,
            _position = new(cup.X, 0f, cup.Z),
            _starCountToUnlock = cup.Stars,
            _roadType = RoadType.Circuit,
            _races = [.. cup.Circuits.Select((_, place) => firstRace + place)],
            _completeRewards = [new(Consumable.ResourcePoint, 300 + 100 * cup.Id), new(Consumable.KivoTicket, 3 + cup.Id)],
            _suggestedIP = lowest,
            _derbyMinIP = lowest,
            _derbyMaxIP = highest,
            _diapoBackground = cup.Circuits[0],
            _diapoBlazon = cup.Id,
            _diapoCars = cup.Id,
        };
        for (int place = 0; place < cup.Circuits.Length; place++)
        {
            MapRace race = BuildRace(
                firstRace + place,
                MapElementType.RaceDerby,
                _courses.Value[cup.Circuits[place]],
                cup.Laps,
                cup.Worst,
                cup.Best
            );
            race._instantReward = RewardStars(
                CareerServiceRules.GetWinnerReward(_courses.Value[cup.Circuits[place]].Circuit.LapRecord * cup.Laps).ResourcePoints
            );
            // The championship's recommended performance index applies.
            race._suggestedIPOverride = -1;
            // The first race unlocks the second and the third, and either of them unlocks the fourth.
            race._neededRacesToUnlock = place switch
            {
                0 => [],
                1 or 2 => [firstRace],
                _ => [firstRace + 1, firstRace + 2],
            };
            if (cup.Id == GuestCup)
            {
                race._overrideVehicleProfiles = true;
                race._predifinedModelDescUIDs = Enumerable
                    .Range(0, PackRivals)
                    .Select(static rival => RivalOf(SoldTeams[rival % SoldTeams.Length], rival / SoldTeams.Length))
                    .ToList();
            }
            map.AddRace(race);
        }
        if (cup.Id == GuestCup)
            championship._vehicleDescriptions = [.. SoldTeams.Select(static team => SeriesIds.SoldCars + team.Id)];
        map.AddEvent(championship);

        static RewardStar RewardStars(int points) =>
            new()
            {
                _rewardBaseList = new RewardStar.SerializableRewardList { _rewards = [new(Consumable.ResourcePoint, points)] },
                _starList = _newStars
                    .Select(
                        static (points, place) =>
                            new RewardStar.SerializableRewardList { _star = place + 1, _rewards = [new(Consumable.ResourcePoint, points)] }
                    )
                    .ToList(),
            };

        static int RivalOf(TeamPlan team, int car) => SeriesIds.Cars + team.Id * SeriesIds.CarsPerTeam + car;
    }
}
