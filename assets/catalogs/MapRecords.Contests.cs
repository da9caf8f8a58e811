using Purchase;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Assets.Catalogs;

// Content for a limited time: daily events, multiplayer contests and leagues. The services manage them and pay the rewards.
internal sealed partial class MapRecords
{
    private const int DaysPerWeek = 7;
    private const int TimedLaps = 1;
    private const int LeagueSlide = 7;

    private const float EventMinutes = 24f * 60f;
    private const float DrawMinutes = 8f * 60f;
    private const float CoolDownMinutes = 30f;

    /// <summary>Rewards of a daily event, and the share of each rarity.</summary>
    private static readonly (DailyEventRarity Rarity, int Points, int Tickets, float Share)[] _rarities =
    [
        (DailyEventRarity.Common, 200, 0, 0.45f),
        (DailyEventRarity.Uncommon, 240, 0, 0.28f),
        (DailyEventRarity.Rare, 320, 0, 0.16f),
        (DailyEventRarity.Epic, 420, 1, 0.08f),
        (DailyEventRarity.Legendary, 600, 2, 0.03f),
    ];

    /// <summary>Offset of a contest's icon from its circuit. With the icon on the left, the open panel doesn't cover the circuit.</summary>
    private static readonly Vector3 _contestOffset = new(-18f, 0f, 14f);

    /// <summary>A lap of a circuit, for a contest.</summary>
    /// <param name="Number">Determines the ID under which times are stored, so it must never change. New races get numbers from 15 on.</param>
    private readonly record struct TimedRace(int Number, int Circuit)
    {
        public int Id => SeriesIds.MapTimedRaces + Number;
    }

    /// <summary>
    /// The weekly time trials, which take turns. "Aside" is the offset of the icon from the first circuit. All circuits should be in view when the
    /// camera aims at the icon.
    /// </summary>
    private static readonly (string Name, int District, TimedRace[] Races, int Slide, Vector3 Aside)[] _contests =
    [
        ("Coast Time Trial", 0, [new(0, 0), new(1, 1)], 1, new(14f, 0f, -40f)),
        ("Moor Time Trial", 0, [new(14, 0), new(2, 2)], 2, new(-18f, 0f, 22f)),
        ("Desert Time Trial", 1, [new(4, 4), new(5, 5)], 4, new(-18f, 0f, 22f)),
        ("Glacier Time Trial", 1, [new(6, 6)], 0, _contestOffset),
    ];

    /// <summary>Each district is a group of contests for players with this number of stars.</summary>
    private static readonly (int Least, int Most)[] _districts = [(0, 29), (30, 999)];

    /// <summary>Contests that count for the leagues. A league's season lasts a week, and its first day is 0.</summary>
    private static readonly (string Name, int Day, int Days, TimedRace Race)[] _rankedContests =
    [
        ("League Opening", 0, 2, new(7, 0)),
        ("League Midweek", 2, 2, new(10, 3)),
        ("League Final", 4, 3, new(12, 5)),
    ];

    /// <summary>The competitions with their names, first days in the season and durations in days.</summary>
    public static IEnumerable<(string Name, int Day, int Days)> LeagueCompetitions =>
        _rankedContests.Select(static each => (each.Name, each.Day, each.Days));

    /// <summary>Points from which players are promoted, and below which they are relegated.</summary>
    private static readonly (float Up, float Down)[] _leagues =
    [
        (60f, 0f),
        (90f, 20f),
        (120f, 35f),
        (150f, 50f),
        (180f, 65f),
        (210f, 80f),
        (240f, 95f),
        (300f, 110f),
    ];

    private static void AddContests(MapElementCatalog map)
    {
        AddDailyEvents(map);
        for (int i = 0; i < _districts.Length; i++)
        {
            map.AddElement(
                new DistrictPvP
                {
                    _uniqueID = SeriesIds.MapDistricts + i,
                    _starMin = _districts[i].Least,
                    _starMax = _districts[i].Most,
                    _eventList = Enumerable
                        .Range(0, _contests.Length)
                        .Where(contest => _contests[contest].District == i)
                        .Select(static contest => SeriesIds.MapContests + contest)
                        .ToList(),
                }
            );
        }
        foreach (TimedRace race in _contests.SelectMany(static each => each.Races).Concat(_rankedContests.Select(static each => each.Race)))
            map.AddRace(BuildRace(race.Id, MapElementType.RaceTimeAttack, _courses.Value[race.Circuit], TimedLaps, 0.6f, 1f));
        for (int i = 0; i < _contests.Length; i++)
        {
            map.AddEvent(
                Describe(
                    new EventPvP { _dayActivated = DaysPerWeek },
                    SeriesIds.MapContests + i,
                    _contests[i].Name,
                    _contests[i].Slide,
                    _contests[i].Races,
                    _contests[i].Aside
                )
            );
        }
        for (int i = 0; i < _rankedContests.Length; i++)
        {
            map.AddEvent(
                Describe(
                    new EventRanked { _dayActivated = _rankedContests[i].Days },
                    SeriesIds.MapRankedContests + i,
                    _rankedContests[i].Name,
                    LeagueSlide,
                    [_rankedContests[i].Race],
                    _contestOffset
                )
            );
        }
        AddLeagues(map);

        // Events with borrowed cars choose from the races that are open to all.
        List<int> open = [.. SeriesCircuits.All.Select(static circuit => GetPackRace(circuit.Id))];
        map.AddEvent(
            new CarEvent
            {
                _uniqueID = SeriesIds.MapLentCarContests,
                _name = "Test Pilots",
                _position = new(20f, 0f, 13f),
                _roadType = RoadType.Circuit,
                _races = open,
            }
        );
        map.AddElement(
            new CarEventConfiguration
            {
                _uniqueID = SeriesIds.MapSettings + 2,
                _carEventLists = [SeriesIds.MapLentCarContests],
                _eligibleRaces = open,
            }
        );
        map.SetRewardConfiguration(
            new RewardConfiguration
            {
                _uniqueId = SeriesIds.MapSettings + 5,
                _raceBonusRatioByReward = AnimationCurve.Smooth((0f, 1f), (3f, 0.4f)),
                _raceBonusRatioByAssistance = AnimationCurve.Smooth((0f, 1f), ((float)AssistancesProfile.Mode.Novice, 0.8f)),
            }
        );
    }

    private static void AddDailyEvents(MapElementCatalog map)
    {
        DailyEventsConfiguration days = map.DailyEventsConfiguration;
        days._uniqueId = SeriesIds.MapSettings + 4;
        days._starsBeforeDailyEvents = 6;
        days._hubPosition = LeaguePlace;
        days._eventsDuration = EventMinutes;
        days._repopInterval = DrawMinutes;
        days._cooldownDuration = CoolDownMinutes;
        days._showOnlyOneEventOnMap = false;
        days._rarityConfiguration = _rarities
            .Select(static each => new DailyEventsRarityConfiguration(each.Rarity)
            {
                _pickingChance = each.Share,
                _rewardsRandomizer = new RewardRandomizer
                {
                    Rewards =
                    [
                        Sure(Consumable.ResourcePoint, each.Points),
                        .. each.Tickets > 0 ? [Sure(Consumable.KivoTicket, each.Tickets)] : Array.Empty<RandomReward>(),
                    ],
                    PickCountMin = each.Tickets > 0 ? 2 : 1,
                    PickCountMax = each.Tickets > 0 ? 2 : 1,
                },
            })
            .ToList();
        days._firstDailyEvents = SeriesCircuits
            .All[..3]
            .Select(
                static (circuit, i) =>
                    new DailyEventProfile(SeriesIds.MapSettings + 10 + i)
                    {
                        _raceId = GetPackRace(circuit.Id),
                        _targetIp = SeriesLeagues.IndicesOf(circuit.League).Lowest,
                        _raceMode = RaceModeType.Derby,
                        _aiSetup = RaceRecords.MakeRivals(0.5f, 0.75f),
                        _rarity = (DailyEventRarity)i,
                    }
            )
            .ToList();

        static RandomReward Sure(Consumable currency, int amount) =>
            new()
            {
                PickingChance = 1f,
                RewardModifier = BezierModifier.One,
                Reward = new Reward(currency, amount),
            };
    }

    private static void AddLeagues(MapElementCatalog map)
    {
        map.AddElement(
            new LeagueConfiguration
            {
                _uniqueID = SeriesIds.MapSettings + 3,
                _position = LeaguePlace,
                _starNeeded = 25,
                _events = [.. _rankedContests.Select(static (_, i) => SeriesIds.MapRankedContests + i)],
            }
        );
        for (int level = 0; level < _leagues.Length; level++)
        {
            (float up, float down) = _leagues[level];
            map.AddElement(
                new League
                {
                    _uniqueID = SeriesIds.MapLeagues + level,
                    _level = (LeagueLevel)level,
                    _dayDuration = DaysPerWeek,
                    _upPoints = up,
                    _downPoints = down,
                    _upPointsClose = 0.9f * up,
                    _upPointsCertain = 1.2f * up,
                    _downPointsClose = 1.2f * down,
                    _downPointsCertain = 0.8f * down,
                    _rewards = [new(Consumable.ResourcePoint, 100 + 50 * level), new(Consumable.KivoTicket, 1 + level / 2)],
                    _competitions = _rankedContests
                        .Select(
                            static (contest, i) =>
                                new Competition
                                {
                                    StartDay = contest.Day,
                                    DayDuration = contest.Days,
                                    Events = [SeriesIds.MapRankedContests + i],
                                }
                        )
                        .ToList(),
                }
            );
        }
    }

    /// <summary>Fills in a contest and its rewards. Better ranks receive more, but every participant gets something.</summary>
    /// <param name="slide">Index of its emblem and car.</param>
    private static T Describe<T>(T contest, int id, string name, int slide, TimedRace[] races, Vector3 aside)
        where T : EventPvP
    {
        contest._uniqueID = id;
        contest._name = name;
        contest._races = [.. races.Select(static race => race.Id)];
        contest._roadType = RoadType.Circuit;
        contest._diapoBackground = races[0].Circuit;
        contest._diapoBlazon = slide;
        contest._diapoCars = slide;
        contest._position = Places[contest._diapoBackground] + aside;
        contest._finalRewards = new RewardPool
        {
            RewardRules = [Rule(1, 250, 3), Rule(3, 160, 1), Rule(10, 90, 0)],
            DefaultRewards = Rule(int.MaxValue, 40, 0),
        };
        return contest;

        static RewardRule Rule(int lastRank, int points, int tickets) =>
            new(
                lastRank,
                tickets > 0
                    ? [new(Consumable.ResourcePoint, points), new(Consumable.KivoTicket, tickets)]
                    : [new(Consumable.ResourcePoint, points)]
            );
    }
}
