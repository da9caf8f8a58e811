namespace Zorvik.Common;

public static class DateExtensions
{
    private const double DaysPerYear = 365.2425;
    private const double DaysPerMonth = DaysPerYear / 12.0;

    /// <summary>Returns whole years, based on their mean length.</summary>
    public static int Years(this TimeSpan timespan) => (int)(timespan.Days / DaysPerYear);

    /// <summary>Returns whole months, based on their mean length.</summary>
    public static int Months(this TimeSpan timespan) => (int)(timespan.Days / DaysPerMonth);
}
