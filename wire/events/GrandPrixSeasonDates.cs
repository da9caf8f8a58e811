namespace Zorvik.Kivo.Event;

/// <summary>The dates of a season of grands prix. A monthly season begins at the same time as a season of the best league.</summary>
/// <param name="Number">Index of the monthly season, from 0. Unused for special seasons.</param>
/// <param name="End">When driving ends and the results phase begins.</param>
/// <param name="Over">When the results phase ends.</param>
public readonly record struct GrandPrixSeasonDates(int Number, DateTime Announced, DateTime Begin, DateTime End, DateTime Over)
{
    private const int ResultDays = 7;
    private const int DaysBetweenEvents = 3;

    /// <summary>All later grands prix open on this day, because the shortest seasons end three days after it.</summary>
    private const int LastOpeningDay = 18;

    private const int LiveDays = 2;

    /// <summary>The month of season 0.</summary>
    private static readonly DateTime _first = new(2026, 12, 1);

    public static GrandPrixSeasonDates FromNumber(int number) =>
        new(
            number,
            GetStartDate(number - 1),
            GetStartDate(number),
            GetStartDate(number + 1).AddDays(-ResultDays),
            GetStartDate(number + 1)
        );

    /// <summary>Returns when a grand prix opens. It can be driven until the season ends.</summary>
    /// <param name="place">Index in the season, from 0.</param>
    public DateTime OpeningOf(int place) => Begin.AddDays(Math.Min(DaysBetweenEvents * place, LastOpeningDay));

    /// <summary>Returns the time until which the menu marks a grand prix as live.</summary>
    public DateTime LiveEndOf(int place) => OpeningOf(place).AddDays(LiveDays);

    private static DateTime GetStartDate(int number) =>
        DateTime.SpecifyKind(EliteSeasons.GetFirstMondayOfTheMonth10AM(_first.AddMonths(number)), DateTimeKind.Utc);
}
