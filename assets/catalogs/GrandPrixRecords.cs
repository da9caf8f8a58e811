using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes a grand prix for each circuit: a qualification, and a race in two parts. Better leagues have to be faster.</summary>
internal static class GrandPrixRecords
{
    private const int Qualification = 1, Race = 2, SeasonNumber = 1, QualifyingLaps = 1, RaceLaps = 3;

    /// <summary>Bronze, silver and gold.</summary>
    private const int TierCount = 3;

    /// <summary>Places to reach: in the first laps, then at the end.</summary>
    private const int FirstWantedPlace = 10, LastWantedPlace = 5;

    /// <summary>Seconds that a standing start costs.</summary>
    private const float StandingStart = 5f;

    // Of the time that is asked for.
    private const float PoleTime = 0.94f, WantedPlaceTime = 0.97f, RacePace = 0.96f;

    private static readonly int[] _pointsByPlace =
        [25000, 21000, 18000, 16000, 14000, 12000, 10000, 9000, 8000, 7000, 6000, 5000, 4500, 4000, 3500, 3000, 2500, 2000, 1500, 1000];

    private static readonly List<GrandPrixTier>
        _seasonTiers = BuildTiers(pointsPerTier: 75_000, factor: 5, static place => TierCount - place),
        _eventTiers = BuildTiers(pointsPerTier: 15_000, factor: 1, static place => place);

    private static readonly List<GPEventRewardsWithCondition> _eventTierRewards = [.. DescribeTiers(_eventTiers)];

    private static readonly DateTime _firstDay = new(2020, 3, 1, 0, 0, 0, DateTimeKind.Utc);

    public static SeasonalContentCatalogData Build()
    {
        var season = new GPEventSeasonDescription(SeriesIds.GrandPrixSeason) { _name = "Season", _seasonUID = SeasonNumber };
        Open(season._agentPreview, season._agentOngoing, season._agentResults);
        for (int league = 0; league < SeriesLeagues.Count; league++)
            season._gpEventLeagueIdToLeaguePoolID._leagueIdToLeaguePoolIds.Add(new LeagueIdLeaguePoolId { leagueId = league, leaguePoolId = league });
        season._gpEventRewardsWithCondition.AddRange(DescribeTiers(_seasonTiers));
        var data = new SeasonalContentCatalogData();
        data.ContentsDescriptions.Add(season);
        foreach (CircuitPlan circuit in SeriesCircuits.All)
        {
            GPEventDescription grandPrix = BuildEvent(circuit);
            season._gpEventDescriptionUIDs.Add(grandPrix.UniqueID);
            data.ContentsDescriptions.Add(grandPrix);
        }
        return data;
    }

    public static IEnumerable<GPEventSessionDescription> BuildSessions(KivoRace race, CircuitPlan circuit)
    {
        yield return Build(SeriesIds.QualifyingSessions, "Qualifying", QualifyingLaps, KivoEventObjectiveType.Time,
            league => new GPEventObjectiveValue { _value = GetLapTime(circuit, league) });
        yield return Build(SeriesIds.Sessions, "Race, first laps", RaceLaps, KivoEventObjectiveType.Rank,
            league => GetPlace(FirstWantedPlace, GetLapTime(circuit, league) * RacePace * RaceLaps + StandingStart));
        yield return Build(SeriesIds.LastSessions, "Race, last laps", RaceLaps, KivoEventObjectiveType.Rank,
            league => GetPlace(LastWantedPlace, GetLapTime(circuit, league) * RacePace * RaceLaps));

        GPEventSessionDescription Build(int firstId, string info, int laps, KivoEventObjectiveType type, Func<int, GPEventObjectiveValue> objective)
        {
            var session = new GPEventSessionDescription(firstId + circuit.Id) { _name = circuit.Name, _info = info, _raceUID = race.UniqueID, _lapCount = laps };
            session._objectives!._objectiveType = type;
            session._aiParams!._aiParamsType = GPEventAIParams.AIParamsType.Range;
            for (int league = 0; league < SeriesLeagues.Count; league++)
            {
                session._objectives._objectiveValues.Add(objective(league));
                (int lowest, int highest) = SeriesLeagues.IndicesOf(league);
                // From the front of the grid to its back.
                session._aiParams._aiParamsValues.Add(new GPEventAIParamsValueRange { _piMin = highest, _pi = lowest, _AIProfileRatioMin = 0.7f });
            }
            return session;
        }

        static GPEventObjectiveValueSubValue GetPlace(int place, float time) => new() { _value = place, _subValue = time };
    }

    /// <summary>The same for the services.</summary>
    public static GrandPrixRules BuildRules()
    {
        List<ISeasonalContentDescription> contents = Build().ContentsDescriptions;
        GPEventSeasonDescription season = contents.OfType<GPEventSeasonDescription>().Single();
        Dictionary<int, GPEventSessionDescription> sessions = SeriesCircuits.All
            .SelectMany(static circuit => BuildSessions(new KivoRace(SeriesIds.GrandPrixRaces + circuit.Id), circuit)).ToDictionary(static session => session.UniqueID);
        return new GrandPrixRules
        {
            SeasonUID = season.UniqueID,
            SeasonTiers = _seasonTiers,
            EventTiers = _eventTiers,
            SerieReward = new RewardPack { ResourcePoints = 40 },
            LeaguePools = season._gpEventLeagueIdToLeaguePoolID.LeagueIdToLeaguePoolIds.ToDictionary(static pair => pair.leagueId, static pair => pair.leaguePoolId),
            Events = contents.OfType<GPEventDescription>()
                .ToDictionary(static grandPrix => grandPrix.UniqueID, grandPrix => grandPrix.GPEventSeries.ConvertAll(BuildSerie)),
        };

        GrandPrixSerieRules BuildSerie(GPEventSerie serie) => new()
        {
            Id = serie.Id, Sessions = serie.SessionUIDs.ConvertAll(uid => BuildSession(sessions[uid])), Points = serie.Points, LeastPoints = serie.MinPoints,
            PointsPerMillisecond = serie.SerieType == GPEventSerieType.Race ? serie.PointsBonusSecondary : serie.PointsBonus,
            PointsByPlace = serie.PointsArray, LastPlace = serie.MaxBeginRank, PoleTimes = serie.PolePositionTimes.ConvertAll(GetTicks),
            WantedPlaceTimes = serie.R1PositionTimes.ConvertAll(GetTicks),
        };

        static GrandPrixSessionRules BuildSession(GPEventSessionDescription session)
        {
            KivoEventObjectiveType type = session.Objectives!.ObjectiveType;
            return new GrandPrixSessionRules(session.UniqueID, type.ToString(), session.Objectives.ObjectiveValues.ConvertAll(value => new GrandPrixObjective(
                KivoEventObjectiveTypeHelper.ConvertScoreToServer(type, value.Value),
                KivoEventObjectiveTypeHelper.ConvertSubScoreToServer(type, (value as GPEventObjectiveValueSubValue)?.SubValue ?? 0f))))
            {
                LeastTime = Array.Find(SeriesCircuits.All, circuit => SeriesIds.GrandPrixRaces + circuit.Id == session._raceUID)!.LeastLap.Ticks * session._lapCount,
            };
        }

        static long GetTicks(GPEventObjectiveValue value) => KivoEventObjectiveTypeHelper.ConvertScoreToServer(KivoEventObjectiveType.Time, value.Value);
    }

    /// <summary>Each tier brings more than the one before.</summary>
    /// <param name="number">Of the tier at a place from 1 for the least: a season's best is 0, that of a grand prix 3.</param>
    private static List<GrandPrixTier> BuildTiers(int pointsPerTier, int factor, Func<int, int> number) => [.. Enumerable.Range(1, TierCount)
        .Select(tier => new GrandPrixTier(pointsPerTier * tier - pointsPerTier / 2,
            new RewardPack { KivoTickets = 4 * tier * factor, ResourcePoints = 100 * tier * factor, Parts = tier * factor }, number(tier)))];

    /// <summary>The same for the game, the best tier first. All pools of leagues share it.</summary>
    private static IEnumerable<GPEventRewardsWithCondition> DescribeTiers(List<GrandPrixTier> tiers) => tiers.Select((tier, i) => new GPEventRewardsWithCondition
    {
        _name = $"{(RewardQuality)i}", _tier = tier.Tier, _rewardQuality = (RewardQuality)i,
        _gpEventValueCondition = new GPEventValueCondition
        {
            _conditionType = GPEventValueCondition.ConditionType.Points, _minValue = tier.Points,
            _maxValue = i + 1 < tiers.Count ? tiers[i + 1].Points : int.MaxValue,
        },
        _rewards = [new GPEventReward { _kivoCredits = tier.Reward.KivoTickets, _resourcePoints = tier.Reward.ResourcePoints }],
    }).Reverse();

    /// <summary>From the first day on and for good.</summary>
    private static void Open(SeasonalContentAgent preview, SeasonalContentAgent ongoing, SeasonalContentAgent results) =>
        (preview._utcEnd, ongoing._utcStart, results._utcStart) = (_firstDay, _firstDay, DateTime.MaxValue);

    private static float GetLapTime(CircuitPlan circuit, int league) => circuit.LapRecord * (1.05f + 0.013f * league);

    private static GPEventDescription BuildEvent(CircuitPlan circuit)
    {
        DateTime start = _firstDay;
        var grandPrix = new GPEventDescription(SeriesIds.GrandPrixEvents + circuit.Id) { _name = $"{circuit.Name} Grand Prix", _seasonUID = SeasonNumber };
        Open(grandPrix._agentPreview, grandPrix._agentOngoing, grandPrix._agentResults);
        grandPrix._gpEventRewardsWithCondition.AddRange(_eventTierRewards);
        grandPrix._gpEventSeries.Add(new GPEventSerie(Qualification, start)
        {
            _name = "Qualifying", _serieType = GPEventSerieType.Qualification, _sessionUIDs = [SeriesIds.QualifyingSessions + circuit.Id],
            _points = 10000, _minPoints = 1000, _pointsBonus = 1,
        });
        grandPrix._gpEventSeries.Add(new GPEventSerie(Race, start.AddDays(1))
        {
            _name = "Race", _serieType = GPEventSerieType.Race,
            _sessionUIDs = [SeriesIds.Sessions + circuit.Id, SeriesIds.LastSessions + circuit.Id],
            _pointsArray = [.. _pointsByPlace], _pointsBonusSecondary = 1, _maxBeginRank = _pointsByPlace.Length,
            _r1PositionTimes = GetTimes(WantedPlaceTime), _polePositionTimes = GetTimes(PoleTime),
            // Teams stand in the order of their strength.
            _pilotsUIDGridPosition = [.. SeriesTeams.All.SelectMany(static team => new[] { team.First, team.SecondDriver })
                .Select(static driver => SeriesIds.Drivers + driver.Id)],
        });
        return grandPrix;

        List<GPEventObjectiveValue> GetTimes(float part) =>
            [.. Enumerable.Range(0, SeriesLeagues.Count).Select(league => new GPEventObjectiveValue { _value = GetLapTime(circuit, league) * part })];
    }
}
