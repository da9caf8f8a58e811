namespace Zorvik.Kivo.Event;

/// <summary>
/// The calendar of the grands prix. Their seasons follow those of the best league: each begins with one and ends a week before the next, which leaves
/// time for its results. It is announced when the previous season begins, so that each phase follows the last.
/// </summary>
/// <param name="Number">The number of earlier seasons.</param>
public readonly record struct GrandPrixSeasonDates(int Number, DateTime Announced, DateTime Begin, DateTime End, DateTime Over)
{
    private const int ResultDays = 7, DaysBetweenEvents = 3, LiveDays = 2;

    /// <summary>The month of season 0.</summary>
    private static readonly DateTime _first = new(2026, 12, 1);

    public static GrandPrixSeasonDates FromNumber(int number) =>
        new(number, GetStartDate(number - 1), GetStartDate(number), GetStartDate(number + 1).AddDays(-ResultDays), GetStartDate(number + 1));

    /// <summary>Returns when a grand prix opens. It can be driven until the season ends.</summary>
    /// <param name="place">Index in the season, from 0.</param>
    public DateTime OpeningOf(int place) => Begin.AddDays(DaysBetweenEvents * place);

    /// <summary>Returns when the races between players end in a grand prix.</summary>
    public DateTime LiveEndOf(int place) => OpeningOf(place).AddDays(LiveDays);

    private static DateTime GetStartDate(int number) => DateTime.SpecifyKind(EliteSeasons.GetFirstMondayOfTheMonth10AM(_first.AddMonths(number)), DateTimeKind.Utc);
}
