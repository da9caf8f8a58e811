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
    private const int Half = 3;

    /// <summary>Every third month is for players who are on their way.</summary>
    private const int MonthsBetweenInvitations = 3, LastInvitedLeague = 7;

    private const int HauntedYear = 2027, HauntedEvents = 4;

    /// <summary>Twice a year, from the third Monday of a month on.</summary>
    private const int Masters = 4, MastersEvents = 4, MonthsBetweenMasters = 6, DaysToMasters = 14, DaysOfMasters = 14;

    /// <summary>Time enough for the missions that lead there.</summary>
    private const int DaysOfWarning = 45;

    /// <summary>In the order in which they open.</summary>
    public (int Id, CircuitPlan Circuit)[] Events { get; init; } = [];
    public SeasonPrize[] Prizes { get; init; } = [];
    public GPEventSeasonRestriction? EntryRules { get; init; }

    /// <summary>Nobody pays to enter, and there is no pass.</summary>
    public bool IsFree { get; init; }
    public SeasonLook Look { get; init; }

    /// <summary>What a player should know before he enters.</summary>
    public string? About { get; init; }

    public static IEnumerable<SeasonPlan> All => Enumerable.Range(0, Count).Select(MakeMonth).Append(Haunted).Concat(Enumerable.Range(0, Masters).Select(MakeMasters));

    private static SeasonPlan Haunted
    {
        get
        {
            // The last two weeks before the first days of November.
            DateTime begin = new(HauntedYear, 10, 18, 10, 0, 0, DateTimeKind.Utc), end = begin.AddDays(16);
            int id = SeriesIds.HauntedSeason;
            return new SeasonPlan(id, $"Haunted {HauntedYear}", "GP_SEASON_HAUNTED", new GrandPrixSeasonDates(HauntedYear, begin.AddDays(-14), begin, end, end.AddDays(7)))
            {
                Events = [.. SeriesCircuits.All[^HauntedEvents..].Select(circuit => (id + 1 + circuit.Id, circuit))],
                Prizes = [new SeasonPrize(id + SeriesIds.SeasonPrizes, HauntedEvents, end)],
                // Everybody drives the same car.
                EntryRules = new GPEventSeasonRestriction { _applyForcedCarUID = true, _forcedCarUID = SeriesIds.SoldCars + SeriesTeams.All[0].Id },
                Look = SeasonLook.Haunted, About = "GP_SEASON_HAUNTED_ABOUT",
            };
        }
    }

    /// <summary>For the best: who has completed enough e-sport missions may enter, and pays nothing.</summary>
    private static SeasonPlan MakeMasters(int number)
    {
        DateTime begin = GrandPrixSeasonDates.Of(1 + MonthsBetweenMasters * number).Begin.AddDays(DaysToMasters), end = begin.AddDays(DaysOfMasters);
        int id = SeriesIds.MastersSeasons + number * SeriesIds.IdsPerSeason, count = SeriesCircuits.All.Length;
        return new SeasonPlan(id, $"Masters {begin:yyyy-MM}", "GP_SEASON_MASTERS", new GrandPrixSeasonDates(number, begin.AddDays(-DaysOfWarning), begin, end, end.AddDays(7)))
        {
            Events = [.. Enumerable.Range(MastersEvents * number, MastersEvents).Select(place => SeriesCircuits.All[place % count]).Select(circuit => (id + 1 + circuit.Id, circuit))],
            Prizes = [new SeasonPrize(id + SeriesIds.SeasonPrizes, MastersEvents, end)],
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
        GrandPrixSeasonDates dates = GrandPrixSeasonDates.Of(number);
        int id = SeriesIds.Seasons + number * SeriesIds.IdsPerSeason, count = SeriesCircuits.All.Length;
        CircuitPlan[] circuits = [.. Enumerable.Range(0, count).Select(place => SeriesCircuits.All[(place + number) % count])];
        return new SeasonPlan(id, $"{dates.Begin:yyyy-MM}", $"GP_SEASON_{dates.Begin.Month}", dates)
        {
            Events = [.. circuits.Select(circuit => (id + 1 + circuit.Id, circuit))],
            Prizes = [new SeasonPrize(id + SeriesIds.SeasonPrizes, Half, dates.OpeningOf(Half + 1)), new SeasonPrize(id + SeriesIds.SeasonPrizes + 1, count, dates.End)],
            EntryRules = number % MonthsBetweenInvitations == MonthsBetweenInvitations - 1
                ? new GPEventSeasonRestriction { _applyMinimumLeagueId = true, _minimumLeagueId = LastInvitedLeague } : null,
            Look = (SeasonLook)(dates.Begin.Month % 12 / 3),
        };
    }
}
