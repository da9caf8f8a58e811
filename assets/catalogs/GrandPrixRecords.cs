using System.Collections.Concurrent;
using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;

namespace Zorvik.Assets.Catalogs;

/// <summary>
/// Creates the seasons of grands prix. Each grand prix consists of a qualifying and a race in two parts. Equal data is stored only once.
/// </summary>
internal static class GrandPrixRecords
{
    private const int Qualification = 1;
    private const int Race = 2;
    private const int QualifyingLaps = 1;
    private const int RaceLaps = 3;
    private const int None = -1;

    // Required positions after the first part of the race, and at its end.
    private const int FirstRequiredRank = 10;
    private const int LastRequiredRank = 5;

    /// <summary>Time loss of a standing start, in seconds.</summary>
    private const float StandingStart = 5f;

    // Fractions of the required lap time.
    private const float PoleTime = 0.94f;
    private const float RequiredRankTime = 0.97f;
    private const float RacePace = 0.96f;

    private static readonly List<int> _pointsByPlace =
    [
        25000,
        21000,
        18000,
        16000,
        14000,
        12000,
        10000,
        9000,
        8000,
        7000,
        6000,
        5000,
        4500,
        4000,
        3500,
        3000,
        2500,
        2000,
        1500,
        1000,
    ];

    /// <summary>The drivers in the order of their teams' strength.</summary>
    private static readonly List<int> _grid = SeriesTeams
        .All.SelectMany(static team => new[] { team.First, team.SecondDriver })
        .Select(static driver => SeriesIds.Drivers + driver.Id)
        .ToList();

    private static readonly DateTime _firstDay = new(2020, 3, 1, 0, 0, 0, DateTimeKind.Utc);
    private static readonly ConcurrentDictionary<(int Circuit, float Part), List<GPEventObjectiveValue>> _times = [];

    private static readonly ConcurrentDictionary<int, GPEventLeagueIdToLeaguePoolId> _leaguePools = [];

    private static readonly List<PoolMappingData> _freePools = DescribePools(static _ => 0);
    private static readonly List<PoolMappingData> _pools = DescribePools(GrandPrixPrizes.GetEntryCost);

    public static SeasonalContentCatalogData Build()
    {
        var data = new SeasonalContentCatalogData();
        foreach (SeasonPlan plan in SeasonPlan.All.Prepend(Endless))
        {
            data.ContentsDescriptions.Add(BuildSeason(plan));
            for (int place = 0; place < plan.Events.Length; place++)
                data.ContentsDescriptions.Add(BuildEvent(plan, place));
            foreach (SeasonPrize prize in plan.Prizes)
                data.ContentsDescriptions.Add(BuildPrize(plan, prize));
        }
        data.ContentsDescriptions.AddRange(HolidayRecords.BuildSeasons());
        data.ContentsDescriptions.AddRange(CarEventRecords.Build());
        return data;
    }

    private static List<PoolMappingData> DescribePools(Func<int, int> getCost) =>
        Enumerable
            .Range(0, SeriesLeagues.Count)
            .Select(league => new PoolMappingData
            {
                _id = league,
                _entryCost = getCost(league),
                _localization = new LocalizedString($"GP_POOL_{league}"),
            })
            .ToList();

    /// <summary>Returns the pool of each league. The given league shares its pool with all better leagues.</summary>
    private static GPEventLeagueIdToLeaguePoolId GetLeaguePools(int best) =>
        _leaguePools.GetOrAdd(best, static first => new GPEventLeagueIdToLeaguePoolId
        {
            _leagueIdToLeaguePoolIds = Enumerable
                .Range(0, SeriesLeagues.Count)
                .Select(league => new LeagueIdLeaguePoolId { leagueId = league, leaguePoolId = Math.Max(league, first) })
                .ToList(),
        });

    public static IEnumerable<GPEventSessionDescription> BuildSessions(KivoRace race, CircuitPlan circuit)
    {
        yield return Build(
            SeriesIds.QualifyingSessions,
            "Qualifying",
            QualifyingLaps,
            KivoEventObjectiveType.Time,
            league => new GPEventObjectiveValue { _value = GetLapTime(circuit, league) }
        );
        yield return Build(SeriesIds.Sessions, "Race, first laps", RaceLaps, KivoEventObjectiveType.Rank, league =>
            GetPlace(FirstRequiredRank, GetLapTime(circuit, league) * RacePace * RaceLaps + StandingStart)
        );
        yield return Build(SeriesIds.LastSessions, "Race, last laps", RaceLaps, KivoEventObjectiveType.Rank, league =>
            GetPlace(LastRequiredRank, GetLapTime(circuit, league) * RacePace * RaceLaps)
        );

        GPEventSessionDescription Build(
            int firstId,
            string info,
            int laps,
            KivoEventObjectiveType type,
            Func<int, GPEventObjectiveValue> objective
        )
        {
            var session = new GPEventSessionDescription(firstId + circuit.Id)
            {
                _name = circuit.Name,
                _info = info,
                _raceUID = race.UniqueID,
                _lapCount = laps,
            };
            session._objectives!._objectiveType = type;
            session._aiParams!._aiParamsType = GPEventAIParams.AIParamsType.Range;
            for (int league = 0; league < SeriesLeagues.Count; league++)
            {
                session._objectives._objectiveValues.Add(objective(league));
                (int lowest, int highest) = SeriesLeagues.IndicesOf(league);
                // The strongest opponent starts first: `_piMin` is the performance index at the front of the grid, `_pi` the one at the back.
                session._aiParams._aiParamsValues.Add(
                    new GPEventAIParamsValueRange
                    {
                        _piMin = highest,
                        _pi = lowest,
                        _AIProfileRatioMin = 0.7f,
                    }
                );
            }
            return session;
        }

        static GPEventObjectiveValueSubValue GetPlace(int place, float time) => new() { _value = place, _subValue = time };
    }

    /// <summary>A season that never ends, so that new players always have something to drive.</summary>
    private static SeasonPlan Endless =>
        new(
            SeriesIds.GrandPrixSeason,
            "Season",
            "GP_SEASON_OPEN",
            new GrandPrixSeasonDates(None, DateTime.MinValue, _firstDay, DateTime.MaxValue, DateTime.MaxValue)
        )
        {
            Events = [.. SeriesCircuits.All.Select(static circuit => (SeriesIds.GrandPrixEvents + circuit.Id, circuit))],
            IsFree = true,
            Look = SeasonLook.Summer,
            About = "GP_SEASON_OPEN_ABOUT",
        };

    /// <summary>Returns the lap time that a league requires in qualifying, in seconds.</summary>
    public static float GetLapTime(CircuitPlan circuit, int league) => circuit.LapRecord * (1.05f + 0.013f * league);

    private static GPEventSeasonDescription BuildSeason(SeasonPlan plan)
    {
        GrandPrixSeasonDates dates = plan.Dates;
        var season = new GPEventSeasonDescription(plan.Id)
        {
            _name = plan.Name,
            _localizedName = new LocalizedString(plan.Text),
            _seasonUID = plan.Id,
            _restriction = plan.EntryRules ?? new GPEventSeasonRestriction(),
            _gpEventDescriptionUIDs = [.. plan.Events.Select(static prix => prix.Id)],
            _gpEventSpecialDescriptionUIDs = [.. plan.Prizes.Select(static prize => prize.Id)],
            _poolMappingsData = plan.IsFree ? _freePools : _pools,
            _gpEventLeagueIdToLeaguePoolID = GetLeaguePools(plan.BestPool),
            _uiSpriteTitlePath = SeasonPictures.TitleOf(plan.Look),
            _uiSpriteBackgroundPath = SeasonPictures.BackgroundOf(plan.Look),
            _uiSpriteRewardsPath = SeasonPictures.Prizes,
            _uiDisplayTeasingCondition = true,
            _uiSeasonRewardDisclaimerText = plan.About is { } about ? new LocalizedString(about) : null,
        };
        if (season.Restriction is { ApplyMinimumEsportMissionsCompleted: true })
            season._uiFindOutMorePopupID = (int)PopupType.Esport2020Explanation;
        SetDays(season._agentPreview, season._agentOngoing, season._agentResults, dates, dates.Begin);
        season._gpEventRewardsWithCondition.AddRange(
            GrandPrixPrizes.OfSeason(plan.EventsForPrizes, hasEnd: plan.Dates.End < DateTime.MaxValue)
        );
        if (plan.IsFree)
            return season;
        season._useSeasonPass = true;
        season._seasonPassFactor = GrandPrixPrizes.PassFactor;
        season._rewardsWhenSeasonPassBought = GrandPrixPrizes.OfPass;
        season._eventPassPopupBullets = GrandPrixPrizes.PassBullets;
        season._uiOverrideShopTileSprite = true;
        return season;
    }

    /// <param name="place">Index in the season, from 0.</param>
    private static GPEventDescription BuildEvent(SeasonPlan plan, int place)
    {
        (int id, CircuitPlan circuit) = plan.Events[place];
        DateTime start = plan.Dates.End == DateTime.MaxValue ? plan.Dates.Begin : plan.Dates.OpeningOf(place);
        var grandPrix = new GPEventDescription(id) { _name = $"{circuit.Name} Grand Prix", _seasonUID = plan.Id };
        // Menus show the grand prix that was announced first. So announce the next one to open a little earlier than those after it.
        SetDays(
            grandPrix._agentPreview,
            grandPrix._agentOngoing,
            grandPrix._agentResults,
            plan.Dates with
            {
                Announced = plan.Dates.Announced.AddSeconds(place),
            },
            start
        );
        if (plan.Dates.End < DateTime.MaxValue)
            grandPrix._utcLiveEnd = plan.Dates.LiveEndOf(place);
        grandPrix._gpEventRewardsWithCondition.AddRange(GrandPrixPrizes.OfEvent);
        grandPrix._gpEventSeries.Add(
            new GPEventSerie(Qualification, start)
            {
                _name = "Qualifying",
                _serieType = GPEventSerieType.Qualification,
                _sessionUIDs = [SeriesIds.QualifyingSessions + circuit.Id],
                _points = 10000,
                _minPoints = 1000,
                _pointsBonus = 1,
            }
        );
        grandPrix._gpEventSeries.Add(
            new GPEventSerie(Race, start)
            {
                _name = "Race",
                _serieType = GPEventSerieType.Race,
                _sessionUIDs = [SeriesIds.Sessions + circuit.Id, SeriesIds.LastSessions + circuit.Id],
                _pointsArray = _pointsByPlace,
                _pointsBonusSecondary = 1,
                _maxBeginRank = _pointsByPlace.Count,
                _r1PositionTimes = GetTimes(circuit, RequiredRankTime),
                _polePositionTimes = GetTimes(circuit, PoleTime),
                _pilotsUIDGridPosition = _grid,
            }
        );
        return grandPrix;
    }

    private static GPEventSpecialDescription BuildPrize(SeasonPlan plan, SeasonPrize prize)
    {
        var special = new GPEventSpecialDescription(prize.Id)
        {
            _name = $"{plan.Name}, after {prize.Events} grands prix",
            _localizedName = new LocalizedString(prize.Results == plan.Dates.End ? "GP_SEASON_FINALE" : "GP_SEASON_HALF"),
            _seasonUID = plan.Id,
            _gpEventDescriptionToFinishUIDs = [.. plan.Events.Take(prize.Events).Select(static prix => prix.Id)],
            _gpEventRewardsWithCondition = [GrandPrixPrizes.ForFinishing(prize.Events)],
        };
        SetDays(
            special._agentPreview,
            special._agentOngoing,
            special._agentResults,
            plan.Dates with
            {
                End = prize.Results,
            },
            plan.Dates.Begin
        );
        return special;
    }

    /// <summary>Sets the dates of the phases. Each phase starts when the previous one ends.</summary>
    private static void SetDays(
        SeasonalContentAgent preview,
        SeasonalContentAgent ongoing,
        SeasonalContentAgent results,
        GrandPrixSeasonDates season,
        DateTime start
    )
    {
        preview._utcStart = season.Announced;
        preview._utcEnd = start;
        ongoing._utcStart = start;
        ongoing._utcEnd = season.End;
        results._utcStart = season.End;
        results._utcEnd = season.Over;
    }

    /// <summary>Returns a fraction of the required lap time for each league. All seasons share the list.</summary>
    private static List<GPEventObjectiveValue> GetTimes(CircuitPlan circuit, float part)
    {
        if (!_times.TryGetValue((circuit.Id, part), out List<GPEventObjectiveValue>? times))
        {
            times = Enumerable
                .Range(0, SeriesLeagues.Count)
                .Select(league => new GPEventObjectiveValue { _value = GetLapTime(circuit, league) * part })
                .ToList();
            _times[(circuit.Id, part)] = times;
        }
        return times;
    }
}
