namespace Zorvik.Kivo.Event;

/// <summary>The holidays come each year: from a day in December into January. Days begin with midnight, universal time.</summary>
/// <param name="End">They end with its first moment.</param>
public readonly record struct HolidayDates(DateTime Begin, DateTime End)
{
    private const string DateFormat = "yyyy-MM-dd";

    /// <summary>The holidays that a moment belongs to, or the next.</summary>
    public static HolidayDates FromDate(DateTime moment, int decemberDay, int januaryDay)
    {
        int year = moment.Month == 1 ? moment.Year - 1 : moment.Year;
        return new(new DateTime(year, 12, decemberDay), new DateTime(year + 1, 1, januaryDay));
    }

    public bool Contains(DateTime moment) => moment >= Begin && moment <= End;

    /// <summary>Name under which players' data keep a day, the first being 0.</summary>
    public string KeyOf(int day) => Begin.AddDays(day).ToString(DateFormat, System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>-1 for a day of another year.</summary>
    public int FindDay(string key, int count)
    {
        for (int day = 0; day < count; day++)
            if (KeyOf(day) == key) return day;
        return -1;
    }
}
