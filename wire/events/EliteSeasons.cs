using System.Globalization;

namespace Zorvik.Kivo.Event;

/// <summary>
/// The seasons of the best league. A season begins on the first Monday of a month at 10:00 UTC, and ends when the next season begins.
/// </summary>
public static class EliteSeasons
{
    private const char SEASON_PARTITION_CODE_SEPARATOR = '-';

    private static readonly DateTime FIRST_AUGUST_RESET_TO_AVOID = new(2019, 8, 5, 10, 0, 0);
    private static readonly DateTime MID_AUGUST_DATE = new(2019, 8, 15, 10, 0, 0);

    /// <summary>Returns a date in the month that gives the season its name.</summary>
    public static DateTime GetCurrentSeasonMonth(DateTime referenceDate)
    {
        DateTime date = SkipFirstAugustReset(referenceDate);
        return date < GetFirstMondayOfTheMonth10AM(date) ? date.AddMonths(-1) : date;
    }

    public static DateTime GetSeasonEndDate(DateTime referenceDate)
    {
        DateTime date = SkipFirstAugustReset(referenceDate);
        DateTime monday = GetFirstMondayOfTheMonth10AM(date);
        return date < monday ? monday : GetFirstMondayOfTheMonth10AM(date.AddMonths(1));
    }

    /// <summary>Returns the season's ID for the services, for example "2026-0" for January 2026.</summary>
    public static string GetSeasonPartitionCode(DateTime referenceDate)
    {
        DateTime month = GetCurrentSeasonMonth(referenceDate);
        return string.Create(CultureInfo.InvariantCulture, $"{month.Year}{SEASON_PARTITION_CODE_SEPARATOR}{month.Month - 1}");
    }

    public static bool IsBefore(string partitionCode, string other) => CountMonths(partitionCode) < CountMonths(other);

    public static DateTime GetFirstMondayOfTheMonth10AM(DateTime referenceDate)
    {
        int month = referenceDate < FIRST_AUGUST_RESET_TO_AVOID ? 9 : referenceDate.Month;
        var day = new DateTime(referenceDate.Year, month, 1, 10, 0, 0);
        while (day.DayOfWeek != DayOfWeek.Monday)
            day = day.AddDays(1);
        return day;
    }

    private static int CountMonths(string partitionCode) =>
        partitionCode.Split(SEASON_PARTITION_CODE_SEPARATOR) is [var year, var month]
        && int.TryParse(year, CultureInfo.InvariantCulture, out int years)
        && int.TryParse(month, CultureInfo.InvariantCulture, out int months)
            ? years * 12 + months
            : 0;

    private static DateTime SkipFirstAugustReset(DateTime date) => date < FIRST_AUGUST_RESET_TO_AVOID ? MID_AUGUST_DATE : date;
}
