using System.Globalization;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.ESport;
using Zorvik.Kivo.Event;
using Zorvik.Missions;

namespace Zorvik.Assets.Catalogs;

/// <summary>A prize for players who finish every one of the first grands prix of a season.</summary>
/// <param name="Events">Number of these grands prix.</param>
/// <param name="Results">When the prize is awarded.</param>
internal sealed record SeasonPrize(int Id, int Events, DateTime Results);

/// <summary>A season of grands prix: its dates, circuits and restrictions.</summary>
/// <param name="Text">ID of its name.</param>
internal sealed record SeasonPlan(int Id, string Name, string Text, GrandPrixSeasonDates Dates)
{
    /// <summary>Number of monthly seasons. Updates of the game or its data add later seasons.</summary>
    private const int Count = 24;

    /// <summary>Number of grands prix for the mid-season prize.</summary>
    private const int EventsToMidPrize = 3;

    // Every third month requires a minimum league.
    private const int MonthsBetweenInvitations = 3;
    private const int LastInvitedLeague = 7;

    private const int HauntedYear = 2027;

    // Special seasons start on the third Monday of a month and are shorter.
    private const int DaysToThirdMonday = 14;
    private const int ShortDays = 14;
    private const int ShortEvents = 4;
    private const int TrioMonth = 2;
    private const int BalanceMonth = 4;

    // IDs of the teams whose cars are required: in the haunted season, and in the season for a strong, an average and a weak car.
    private const int HauntedTeam = 0;
    private static readonly int[] _trioTeams = [0, 3, 7];

    // Number of seasons for the best players, and the months from one to the next.
    private const int Masters = 4;
    private const int MonthsBetweenMasters = 6;

    /// <summary>League of the balanced season. This league's highest performance index is the limit for all cars.</summary>
    private const int BalanceLeague = 6;

    /// <summary>
    /// Days between the announcement and the start of a season for the best players. Players complete the required missions in this time.
    /// </summary>
    private const int DaysAnnouncedAhead = 45;

    /// <summary>The grands prix in the order in which they open.</summary>
    public (int Id, CircuitPlan Circuit)[] Events { get; init; } = [];
    public SeasonPrize[] Prizes { get; init; } = [];

    /// <summary>
    /// Number of grands prix on which the prizes are based. Later circuits don't count: otherwise, players who update during a season or after it
    /// would need more points.
    /// </summary>
    public int EventsForPrizes => Math.Min(Events.Length, SeriesCircuits.First.Length);

    public GPEventSeasonRestriction? EntryRules { get; init; }

    /// <summary>
    /// This league and all better ones share a pool: they have the same leaderboard, objectives and rewards. Each lower league has its own pool.
    /// </summary>
    public int BestPool { get; init; }

    /// <summary>Whether entering is free and there is no pass.</summary>
    public bool IsFree { get; init; }
    public SeasonLook Look { get; init; }

    /// <summary>Optional information for players before they enter.</summary>
    public string? About { get; init; }

    public static IEnumerable<SeasonPlan> All =>
        Enumerable
            .Range(0, Count)
            .Select(MakeMonth)
            .Concat([Haunted, Trio, Balance])
            .Concat(Enumerable.Range(0, Masters).Select(MakeMasters));

    /// <summary>The season from 18 October to 3 November, in which all players drive the same car.</summary>
    private static SeasonPlan Haunted =>
        MakeShort(
            SeriesIds.HauntedSeason,
            $"Haunted {HauntedYear}",
            "GP_SEASON_HAUNTED",
            new DateTime(HauntedYear, 10, 18, 10, 0, 0, DateTimeKind.Utc),
            days: 16,
            SeriesCircuits.First[^ShortEvents..]
        ) with
        {
            EntryRules = new GPEventSeasonRestriction { _applyForcedCarUID = true, _forcedCarUID = SeriesIds.SoldCars + HauntedTeam },
            Look = SeasonLook.Haunted,
            About = "GP_SEASON_HAUNTED_ABOUT",
        };

    /// <summary>The season that only allows the cars of one strong, one average and one weak team.</summary>
    private static SeasonPlan Trio =>
        MakeShort(
            SeriesIds.TrioSeason,
            "Trio",
            "GP_SEASON_TRIO",
            ThirdMondayOf(TrioMonth),
            ShortDays,
            SeriesCircuits.First[..ShortEvents]
        ) with
        {
            EntryRules = new GPEventSeasonRestriction
            {
                _applyCarsUIDs = true,
                _carsUIDs = [.. _trioTeams.Select(static team => SeriesIds.SoldCars + team)],
            },
            Look = SeasonLook.Winter,
            About = "GP_SEASON_TRIO_ABOUT",
        };

    private static SeasonPlan Balance =>
        MakeShort(
            SeriesIds.BalanceSeason,
            "Balance",
            "GP_SEASON_BALANCE",
            ThirdMondayOf(BalanceMonth),
            ShortDays,
            SeriesCircuits.First[^ShortEvents..]
        ) with
        {
            EntryRules = new GPEventSeasonRestriction { _applyCappedPI = true, _cappedPI = SeriesLeagues.IndicesOf(BalanceLeague).Highest },
            BestPool = BalanceLeague,
            Look = SeasonLook.Spring,
        };

    /// <param name="month">Number of the monthly season, from 0.</param>
    private static DateTime ThirdMondayOf(int month) => GrandPrixSeasonDates.FromNumber(month).Begin.AddDays(DaysToThirdMonday);

    private static SeasonPlan MakeShort(int id, string name, string text, DateTime begin, int days, CircuitPlan[] circuits)
    {
        DateTime end = begin.AddDays(days);
        return new SeasonPlan(id, name, text, new GrandPrixSeasonDates(begin.Year, begin.AddDays(-14), begin, end, end.AddDays(7)))
        {
            Events = [.. circuits.Select(circuit => (id + 1 + circuit.Id, circuit))],
            Prizes = [new SeasonPrize(id + SeriesIds.SeasonPrizes, circuits.Length, end)],
        };
    }

    /// <summary>Creates a season for the best players. It is free, but requires completed e-sports missions.</summary>
    private static SeasonPlan MakeMasters(int number)
    {
        DateTime begin = ThirdMondayOf(1 + MonthsBetweenMasters * number);
        CircuitPlan[] circuits = Enumerable
            .Range(ShortEvents * number, ShortEvents)
            .Select(static place => SeriesCircuits.First[place % SeriesCircuits.First.Length])
            .ToArray();
        SeasonPlan season = MakeShort(
            SeriesIds.MastersSeasons + number * SeriesIds.IdsPerSeason,
            string.Create(CultureInfo.InvariantCulture, $"Masters {begin:yyyy-MM}"),
            "GP_SEASON_MASTERS",
            begin,
            ShortDays,
            circuits
        );
        return season with
        {
            Dates = season.Dates with { Announced = begin.AddDays(-DaysAnnouncedAhead) },
            EntryRules = new GPEventSeasonRestriction
            {
                _applyMinimumEsportMissionsCompleted = true,
                _missionsCompletedCount = new KivoESportDescription().QualificationRequiredMissionsCount,
                _missionsType = (int)MissionType.ESport,
            },
            IsFree = true,
            Look = SeasonLook.Masters,
        };
    }

    /// <summary>
    /// Creates a monthly season. Each month starts on the next of the first circuits. Later circuits always come last, so that the prizes and the
    /// dates of the others don't depend on them.
    /// </summary>
    private static SeasonPlan MakeMonth(int number)
    {
        GrandPrixSeasonDates dates = GrandPrixSeasonDates.FromNumber(number);
        int id = SeriesIds.Seasons + number * SeriesIds.IdsPerSeason;
        int count = SeriesCircuits.First.Length;
        CircuitPlan[] circuits =
        [
            .. Enumerable.Range(0, count).Select(place => SeriesCircuits.First[(place + number) % count]),
            .. SeriesCircuits.Later.Where(each => each.Release <= dates.Begin).Select(static each => each.Circuit),
        ];
        return new SeasonPlan(id, dates.Begin.ToString("yyyy-MM", CultureInfo.InvariantCulture), $"GP_SEASON_{dates.Begin.Month}", dates)
        {
            Events = [.. circuits.Select(circuit => (id + 1 + circuit.Id, circuit))],
            Prizes =
            [
                new SeasonPrize(id + SeriesIds.SeasonPrizes, EventsToMidPrize, dates.OpeningOf(EventsToMidPrize + 1)),
                new SeasonPrize(id + SeriesIds.SeasonPrizes + 1, count, dates.End),
            ],
            EntryRules =
                number % MonthsBetweenInvitations == MonthsBetweenInvitations - 1
                    ? new GPEventSeasonRestriction { _applyMinimumLeagueId = true, _minimumLeagueId = LastInvitedLeague }
                    : null,
            Look = (SeasonLook)(dates.Begin.Month % 12 / 3),
        };
    }
}
