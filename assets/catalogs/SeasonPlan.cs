using System.Globalization;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.ESport;
using Zorvik.Kivo.Event;
using Zorvik.Missions;

namespace Zorvik.Assets.Catalogs;

/// <summary>For who has finished the first grands prix of a season.</summary>
/// <param name="Results">When it is given.</param>
internal sealed record SeasonPrize(int Id, int Events, DateTime Results);

/// <summary>A season of grands prix: when it is, where, and who may take part.</summary>
/// <param name="Text">Its name.</param>
internal sealed record SeasonPlan(int Id, string Name, string Text, GrandPrixSeasonDates Dates)
{
    /// <summary>Later ones come with the next version, or as game data.</summary>
    private const int Count = 24;

    /// <summary>So many grands prix lead to the prize in the middle.</summary>
    private const int EventsToMidPrize = 3;

    /// <summary>Every third month is for players who are on their way.</summary>
    private const int MonthsBetweenInvitations = 3, LastInvitedLeague = 7;

    private const int HauntedYear = 2027;

    /// <summary>Seasons beside the months begin on the third Monday of one and are shorter.</summary>
    private const int DaysToThirdMonday = 14, ShortDays = 14, ShortEvents = 4, TrioMonth = 2, BalanceMonth = 4;

    /// <summary>Twice a year.</summary>
    private const int Masters = 4, MonthsBetweenMasters = 6;

    /// <summary>The league of the balanced season: nobody has a better car than its best.</summary>
    private const int BalanceLeague = 6;

    /// <summary>Time enough for the missions that lead there.</summary>
    private const int DaysAnnouncedAhead = 45;

    /// <summary>Grands prix in the order in which they open.</summary>
    public (int Id, CircuitPlan Circuit)[] Events { get; init; } = [];
    public SeasonPrize[] Prizes { get; init; } = [];
    public GPEventSeasonRestriction? EntryRules { get; init; }

    /// <summary>Who is in a better league drives among those of this one.</summary>
    public int BestPool { get; init; }

    /// <summary>Nobody pays to enter, and there is no pass.</summary>
    public bool IsFree { get; init; }
    public SeasonLook Look { get; init; }

    /// <summary>What a player should know before he enters.</summary>
    public string? About { get; init; }

    public static IEnumerable<SeasonPlan> All => Enumerable.Range(0, Count).Select(MakeMonth).Concat([Haunted, Trio, Balance]).Concat(Enumerable.Range(0, Masters).Select(MakeMasters));

    /// <summary>The last two weeks before the first days of November. Everybody drives the same car.</summary>
    private static SeasonPlan Haunted =>
        MakeShort(SeriesIds.HauntedSeason, $"Haunted {HauntedYear}", "GP_SEASON_HAUNTED", new DateTime(HauntedYear, 10, 18, 10, 0, 0, DateTimeKind.Utc), days: 16, SeriesCircuits.All[^ShortEvents..]) with
        {
            EntryRules = new GPEventSeasonRestriction { _applyForcedCarUID = true, _forcedCarUID = SeriesIds.SoldCars + SeriesTeams.All[0].Id },
            Look = SeasonLook.Haunted,
            About = "GP_SEASON_HAUNTED_ABOUT",
        };

    /// <summary>A team from the front, one from the middle and one from behind.</summary>
    private static SeasonPlan Trio =>
        MakeShort(SeriesIds.TrioSeason, "Trio", "GP_SEASON_TRIO", ThirdMondayOf(TrioMonth), ShortDays, SeriesCircuits.All[..ShortEvents]) with
        {
            EntryRules = new GPEventSeasonRestriction
            {
                _applyCarsUIDs = true, _carsUIDs = [.. SeriesTeams.All.DistinctBy(static team => team.Tier).Select(static team => SeriesIds.SoldCars + team.Id)],
            },
            Look = SeasonLook.Winter,
            About = "GP_SEASON_TRIO_ABOUT",
        };

    private static SeasonPlan Balance =>
        MakeShort(SeriesIds.BalanceSeason, "Balance", "GP_SEASON_BALANCE", ThirdMondayOf(BalanceMonth), ShortDays, SeriesCircuits.All[^ShortEvents..]) with
        {
            EntryRules = new GPEventSeasonRestriction { _applyCappedPI = true, _cappedPI = SeriesLeagues.IndicesOf(BalanceLeague).Highest },
            BestPool = BalanceLeague,
            Look = SeasonLook.Spring,
        };

    /// <param name="month">Of the grands prix, from 0.</param>
    private static DateTime ThirdMondayOf(int month) => GrandPrixSeasonDates.FromNumber(month).Begin.AddDays(DaysToThirdMonday);

    private static SeasonPlan MakeShort(int id, string name, string text, DateTime begin, int days, CircuitPlan[] circuits)
    {
        DateTime end = begin.AddDays(days);
        return new SeasonPlan(id, name, text, new GrandPrixSeasonDates(begin.Year, begin.AddDays(-14), begin, end, end.AddDays(7)))
        {
            Events = [.. circuits.Select(circuit => (id + 1 + circuit.Id, circuit))], Prizes = [new SeasonPrize(id + SeriesIds.SeasonPrizes, circuits.Length, end)],
        };
    }

    /// <summary>For the best: who has completed enough e-sport missions may enter, and pays nothing.</summary>
    private static SeasonPlan MakeMasters(int number)
    {
        DateTime begin = ThirdMondayOf(1 + MonthsBetweenMasters * number);
        CircuitPlan[] circuits = [.. Enumerable.Range(ShortEvents * number, ShortEvents).Select(static place => SeriesCircuits.All[place % SeriesCircuits.All.Length])];
        SeasonPlan season = MakeShort(SeriesIds.MastersSeasons + number * SeriesIds.IdsPerSeason, string.Create(CultureInfo.InvariantCulture, $"Masters {begin:yyyy-MM}"), "GP_SEASON_MASTERS",
            begin, ShortDays, circuits);
        return season with
        {
            Dates = season.Dates with { Announced = begin.AddDays(-DaysAnnouncedAhead) },
            EntryRules = new GPEventSeasonRestriction
            {
                _applyMinimumEsportMissionsCompleted = true, _missionsCompletedCount = new KivoESportDescription().QualificationRequiredMissionsCount, _missionsType = (int)MissionType.ESport,
            },
            IsFree = true,
            Look = SeasonLook.Masters,
        };
    }

    /// <summary>Each begins on another circuit.</summary>
    private static SeasonPlan MakeMonth(int number)
    {
        GrandPrixSeasonDates dates = GrandPrixSeasonDates.FromNumber(number);
        int id = SeriesIds.Seasons + number * SeriesIds.IdsPerSeason, count = SeriesCircuits.All.Length;
        CircuitPlan[] circuits = [.. Enumerable.Range(0, count).Select(place => SeriesCircuits.All[(place + number) % count])];
        return new SeasonPlan(id, dates.Begin.ToString("yyyy-MM", CultureInfo.InvariantCulture), $"GP_SEASON_{dates.Begin.Month}", dates)
        {
            Events = [.. circuits.Select(circuit => (id + 1 + circuit.Id, circuit))],
            Prizes = [new SeasonPrize(id + SeriesIds.SeasonPrizes, EventsToMidPrize, dates.OpeningOf(EventsToMidPrize + 1)), new SeasonPrize(id + SeriesIds.SeasonPrizes + 1, count, dates.End)],
            EntryRules = number % MonthsBetweenInvitations == MonthsBetweenInvitations - 1
                ? new GPEventSeasonRestriction { _applyMinimumLeagueId = true, _minimumLeagueId = LastInvitedLeague } : null,
            Look = (SeasonLook)(dates.Begin.Month % 12 / 3),
        };
    }
}
