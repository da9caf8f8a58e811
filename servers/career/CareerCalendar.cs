namespace Zorvik.Servers;

/// <summary>Computes the days and weeks of events on the map. A week begins on Monday, in UTC.</summary>
internal static class CareerCalendar
{
    /// <summary>The start of the first week, a Monday.</summary>
    private static readonly DateTimeOffset _first = new(2024, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public static int DayOf(DateTimeOffset time) => (int)Math.Floor((time - _first).TotalDays);

    public static int WeekOf(DateTimeOffset time) => (int)Math.Floor((time - _first).TotalDays / 7.0);

    public static DateTimeOffset BeginOfDay(int day) => _first.AddDays(day);

    public static DateTimeOffset BeginOfWeek(int week) => _first.AddDays(week * 7);
}
