using Purchase;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Assets.Startup;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.Missions;
using Zorvik.Network;
using Zorvik.Serialization;
using Comparison = Zorvik.Missions.KivoFinishSingleRaceMission.ComparisonType;

namespace Zorvik.Assets.Catalogs;

/// <summary>All missions, with their tasks, rewards and order. The game and its services use the same table.</summary>
internal sealed partial class MissionRecords : IStartManagers, IPurchaseEntries
{
    private const int PersistentDuels = 10;
    private const int ESportLaps = 3;

    /// <summary>The seconds that the start from the grid adds to the time to beat.</summary>
    private const float StandingStart = 5f;

    /// <summary>The price of skipping a daily mission.</summary>
    private const int SkipTickets = 2;

    // Rewards of missions. Players in better leagues get more points.
    private const string Tip = "tip";
    private const string Bonus = "bonus";
    private const string Prize = "prize";
    private const string Tickets = "tickets";
    private const string Purse = "purse";
    private const string Ticket = "ticket";

    private static readonly (string Name, Consumable Currency, int Amount, int Experience)[] _rewards =
    [
        (Tip, Consumable.ResourcePoint, 60, 20),
        (Bonus, Consumable.ResourcePoint, 130, 40),
        (Prize, Consumable.ResourcePoint, 260, 70),
        (Tickets, Consumable.KivoTicket, 2, 30),
        (Purse, Consumable.KivoTicket, 5, 60),
        // E-sport missions only give tickets.
        (Ticket, Consumable.KivoTicket, 6, 0),
    ];

    private sealed record Plan(IMission Mission, string Text, string Reward);

    private static Plan[] Persistent => [new(new KivoFinishRaceMission { _raceCount = PersistentDuels }, "DUELS", Purse)];

    /// <summary>
    /// The missions that each player gets once. IDs depend on the positions in this list, so new missions must be added at the end.
    /// </summary>
    private static Plan[] OneTime =>
        [
            new(new KivoFinishSingleRaceMission(), "SINGLE", Bonus),
            new(new KivoTravelDistanceMission { _quantity = 15f, _raceMode = RaceModeType.Single }, "DISTANCE", Bonus),
            new(new KivoFinishSingleRaceMission { _minRanking = 3 }, "RANK", Tickets),
            new(new KivoWinDuelMission(), "WIN", Prize),
            new(new KivoReachLeagueMission { _leagueToReach = 7 }, "LEAGUE", Purse),
            new(new KivoFinishCleanSingleRaceMission(), "CLEAN", Bonus),
            new(new KivoPerfectStartMission { _raceMode = RaceModeType.Single }, "START", Bonus),
            new(new KivoWinDuelMission { _raceCount = 5 }, "WIN", Purse),
            new(new KivoReachLeagueMission { _leagueToReach = 6 }, "LEAGUE", Purse),
            new(new KivoFinishRaceMission { _raceMode = RaceModeType.GrandPrix }, "GRANDPRIX", Prize),
            new(new KivoWinConsecutiveDuelMission { _raceCount = 3 }, "STREAK", Purse),
            new(new KivoReachLeagueMission { _leagueToReach = 4 }, "LEAGUE", Purse),
            new(new KivoFinishSingleRaceNoAssistMission(), "NOASSIST", Prize),
            new(new KivoReachLeagueMission { _leagueToReach = 2 }, "LEAGUE", Purse),
            new(new KivoReachLeagueMission { _leagueToReach = 0 }, "BESTLEAGUE", Purse),
            new(new KivoModifyLiveryMission(), "LIVERY", Bonus),
            new(new KivoUpgradeRnDPartMission(), "UPGRADE", Bonus),
            new(new KivoPerformRndFastTrackMission(), "FASTTRACK", Bonus),
            new(
                new KivoPlaceMultipleStickersMission { _stickersSetToPlace = [Stickers(isText: true), Stickers(isText: false)] },
                "STICKERS",
                Bonus
            ),
        ];

    /// <summary>
    /// Indices in the list above, in the order of appearance. A mission to reach a league delays all later missions until the player is close to that
    /// league.
    /// </summary>
    private static readonly int[] _order = [0, 15, 2, 3, 16, 1, 4, 5, 6, 17, 18, 7, 8, 9, 10, 11, 12, 13, 14];

    /// <summary>The daily missions. IDs depend on the positions in this list, so new missions must be added at the end.</summary>
    private static Plan[] Daily =>
        [
            new(new KivoWinDuelMission { _raceCount = 2 }, "WIN", Bonus),
            new(new KivoFinishSingleRaceMission { _lapsComparisonType = Comparison.EqualsOrMore, _lapsCount = 3 }, "LAPS", Bonus),
            new(new KivoWinCleanDuelMission(), "CLEANDUEL", Bonus),
            new(new KivoTravelDistanceMission { _quantity = 20f, _raceMode = RaceModeType.Single }, "DISTANCE", Bonus),
            new(new KivoCompleteRandomTrackDuelMission { _maxRaces = 2 }, "TRACK", Bonus),
            new(new KivoPerfectStartMission { _raceCount = 2, _raceMode = RaceModeType.Single }, "START", Bonus),
            new(new KivoWinDuelWithTimeOffsetMission { _minTimeOffset = 1f }, "LEAD", Prize),
            new(new KivoFinishCleanSingleRaceMission(), "CLEAN", Tip),
            new(new KivoBeatHigherRankDuelMission(), "HIGHER", Prize),
            new(new KivoCompleteRandomSegmentDuelMission { _minRaces = 2, _maxRaces = 3 }, "SEGMENT", Bonus),
            new(new KivoFinishRaceMission { _raceMode = RaceModeType.GrandPrix }, "GRANDPRIX", Prize),
            new(new KivoWinDuelWithMinSpeedMission { _minSpeed = 260f }, "SPEED", Bonus),
            new(new KivoWinDuelMission { _raceCount = 4 }, "WIN", Prize),
            new(
                new KivoFinishSingleRaceMission
                {
                    _difficultyComparisonType = Comparison.Equals,
                    _raceDifficulty = GameDifficulty.Hard,
                    _minRanking = 3,
                },
                "HARD",
                Prize
            ),
            new(new KivoWinConsecutiveDuelMission { _raceCount = 2 }, "STREAK", Prize),
            new(new KivoTravelDistanceMission { _quantity = 40f, _raceMode = RaceModeType.Single }, "DISTANCE", Prize),
            new(new KivoFinishSingleRaceNoAssistMission(), "NOASSIST", Prize),
            new(new KivoWinDuelWithMinSpeedMission { _minSpeed = 300f }, "SPEED", Prize),
            new(new KivoCompleteRandomTrackDuelMission { _minRanking = 1, _maxRaces = 2 }, "TRACKWIN", Prize),
            new(new KivoWinDuelWithTimeOffsetMission { _minTimeOffset = 3f }, "LEAD", Purse),
            new(new KivoUpgradeRnDPartMission(), "UPGRADE", Bonus),
            new(new KivoMultipleCustomizationMission { _mustChangeLiveryColor = true, _mustChangeSticker = true }, "LOOK", Tip),
            new(new KivoOpenFreePackMission(), "FREEBOX", Tip),
            new(new KivoModifyLiveryColorsMission(), "COLOUR", Tip),
            new(new KivoModifyStickerMission(), "STICKER", Tip),
        ];

    /// <summary>
    /// The missions of each group of leagues: indices in the list above, in the order of appearance. League 0 uses the same missions as league 1. The
    /// tutorial league has none.
    /// </summary>
    private static readonly (int[] Leagues, int[] Missions)[] _pools =
    [
        ([5, 6, 7, 8], [0, 1, 20, 2, 3, 22, 4, 5, 21, 6, 7, 8, 9, 24, 10, 11]),
        ([1, 2, 3, 4], [12, 13, 20, 2, 15, 18, 22, 5, 21, 14, 16, 8, 10, 23, 17, 19, 9]),
    ];

    /// <summary>The e-sport missions. The first one can't be skipped.</summary>
    private static Plan[] ESport =>
        [
            .. SeriesCircuits
                .All.Take(6)
                .Select(
                    static (circuit, place) =>
                        new Plan(
                            new KivoFinishSingleESportRaceMission
                            {
                                _trackUID = SeriesIds.Circuits + circuit.Id,
                                _lapsCount = ESportLaps,
                                _maxPiAllowed = 640 + 20 * place,
                                _timeToBeat = MathF.Round(ESportLaps * GrandPrixRecords.GetLapTime(circuit, 2) + StandingStart),
                            },
                            "ESPORT",
                            Ticket
                        )
                ),
            new(new KivoReachEsportLeagueMission { _leagueToReach = 2 }, "ELITE", Ticket),
        ];

    public static void AddTo(StartParts start)
    {
        var settings = start.Content.Data<KivoMissionsSettings>("Missions", static settings =>
            settings.RawData = DtdTools.Serialize(Build())
        );
        start.Managers.AddComponent<KivoMissionsManager>()._settings = [settings];
    }

    public static void AddTo(PurchaseDescription catalog)
    {
        foreach ((string name, Consumable currency, int amount, int experience) in _rewards)
        {
            foreach (int league in LeaguesOf(currency))
            {
                var reward = new ConsumableDescription
                {
                    _uniqueID = IdOf(name, league),
                    _name = $"MISSION{name.ToUpperInvariant()}",
                    _isRewardOnly = true,
                    _instantRewards = true,
                    _placeInInventory = false,
                };
                reward.AddReward(currency, currency == Consumable.ResourcePoint ? PurchaseRecords.Scale(amount, league) : amount);
                if (experience > 0)
                    reward.AddReward(Consumable.XP, experience);
                catalog._consumableDescriptionsDico.Add(reward.UniqueID, reward);
            }
        }
        var skip = new ConsumableDescription
        {
            _uniqueID = new KivoMissionsSettingsData().DailyMissionSkipItemId,
            _name = "MISSIONSKIP",
            _instantRewards = true,
            _placeInInventory = false,
        };
        skip.SetDefaultPrice(Consumable.KivoTicket, SkipTickets);
        catalog._consumableDescriptionsDico.Add(skip.UniqueID, skip);
    }

    /// <summary>Returns the rules for claiming the rewards of missions, by the mission's ID.</summary>
    public static Dictionary<int, MissionRules> BuildRules(PurchaseDescription goods)
    {
        KivoMissionsSettingsData data = Build();
        IEnumerable<IMission> missions = data
            .PersistentMissions.Concat(data.PredefinedMissions)
            .Concat(data.DailyMissions)
            .OfType<IMission>();
        return missions.ToDictionary(static mission => mission.UniqueID, DescribeRules);

        MissionRules DescribeRules(IMission mission) =>
            new(
                mission.MissionType == MissionType.Predefined,
                GoodsRecords.Open(goods, mission.GlobalRewardUID),
                mission.MissionType == MissionType.Permanent ? PersistentDuels : 0
            )
            {
                ByLeague = Enumerable
                    .Range(0, mission.LeagueRewardUIDs!.Count)
                    .Select(league => GoodsRecords.Open(goods, mission.LeagueRewardUIDs[league]))
                    .ToList(),
            };
    }

    public static List<ESportMissionRules> BuildESportRules(PurchaseDescription goods)
    {
        KivoMissionsSettingsData data = Build();
        return data
            .EsportMissions.OfType<IMission>()
            .Select(
                (mission, place) =>
                    new ESportMissionRules(
                        $"{mission.UniqueID}",
                        place >= data.OneTimeEsportMissionsCount,
                        GoodsRecords.Open(goods, mission.GlobalRewardUID)
                    )
            )
            .ToList();
    }

    public static KivoMissionsSettingsData Build()
    {
        List<IMission?> oneTime = Make(OneTime, SeriesIds.OneTimeMissions, MissionType.Predefined);
        return new KivoMissionsSettingsData
        {
            PersistentMissions = Make(Persistent, SeriesIds.Missions, MissionType.Permanent),
            PredefinedMissions = [.. _order.Select(place => oneTime[place])],
            DailyMissions = Make(Daily, SeriesIds.DailyMissions, MissionType.Daily),
            EsportMissions = Make(ESport, SeriesIds.ESportMissions, MissionType.ESport),
            _dailyMissionsPools = _pools
                .Select(static pool => new KivoMissionsPool
                {
                    _requiredLeagues = [.. pool.Leagues],
                    _missionsPool =
                    [
                        .. pool.Missions.Select(static place => new KivoPooledMissionData(SeriesIds.DailyMissions + place, 1f)),
                    ],
                })
                .ToList(),
        };
    }

    private static List<IMission?> Make(Plan[] plans, int firstId, MissionType type)
    {
        var missions = new List<IMission?>();
        foreach ((IMission mission, string text, string reward) in plans)
        {
            mission._uniqueID = firstId + missions.Count;
            mission._missionType = type;
            mission._isDailyMission = type == MissionType.Daily;
            mission._localizedTitle = new LocalizedString($"MISSION_{text}");
            mission._descriptionSingular = new LocalizedString($"MISSION_{text}_TEXT");
            Consumable currency = _rewards.First(each => each.Name == reward).Currency;
            mission._rewardUID = IdOf(reward, LeaguesOf(currency)[^1]);
            // E-sport missions are for the best league alone.
            if (type != MissionType.ESport)
            {
                mission._leagueRewardUIDs = LeaguesOf(currency) is [_, _, ..] leagues
                    ? leagues.ToDictionary(static league => league, league => IdOf(reward, league))
                    : [];
            }
            missions.Add(mission);
        }
        return missions;
    }

    /// <summary>Returns all text or image stickers. Leaves out numbers, because every new car already has one.</summary>
    private static List<int> Stickers(bool isText) =>
        CarSticker
            .All.Where(sticker => sticker.IsText == isText && sticker.Type != StickerType.Number)
            .Select(static sticker => sticker.UniqueID)
            .ToList();

    /// <summary>Returns the leagues with their own rewards. Tickets are worth the same in all leagues.</summary>
    private static int[] LeaguesOf(Consumable currency) =>
        currency == Consumable.ResourcePoint ? [.. Enumerable.Range(0, PurchaseRecords.LeaguesWithPacks + 1)] : [0];

    private static string IdOf(string reward, int league) => $"kivo.mission.{reward}.{league}";
}
