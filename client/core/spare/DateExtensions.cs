namespace Zorvik.Common;

public static class DateExtensions
{
    private const double DaysPerYear = 365.2425;
    private const double DaysPerMonth = DaysPerYear / 12.0;

    /// <summary>Whole years of the mean length.</summary>
    public static int Years(this TimeSpan timespan) => (int)(timespan.Days / DaysPerYear);

    /// <summary>Whole months of the mean length.</summary>
    public static int Months(this TimeSpan timespan) => (int)(timespan.Days / DaysPerMonth);
}
