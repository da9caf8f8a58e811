namespace Zorvik.Kivo.Event;

/// <summary>The annual holidays, from a day in December into January. Days begin at midnight UTC.</summary>
/// <param name="End">The holidays end at the start of this day.</param>
public readonly record struct HolidayDates(DateTime Begin, DateTime End)
{
    private const string DateFormat = "yyyy-MM-dd";

    /// <summary>Returns the holidays for a date. In January, these are the holidays that began in the previous year.</summary>
    public static HolidayDates FromDate(DateTime moment, int decemberDay, int januaryDay)
    {
        int year = moment.Month == 1 ? moment.Year - 1 : moment.Year;
        return new(new DateTime(year, 12, decemberDay), new DateTime(year + 1, 1, januaryDay));
    }

    public bool Contains(DateTime moment) => moment >= Begin && moment <= End;

    /// <summary>Returns the date of a day, which is the day's key in players' data.</summary>
    /// <param name="day">0 for the first day of the holidays.</param>
    public string KeyOf(int day) => Begin.AddDays(day).ToString(DateFormat, System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>Returns the index of the day with this key, or -1 if no day has this key.</summary>
    public int FindDay(string key, int count)
    {
        for (int day = 0; day < count; day++)
            if (KeyOf(day) == key)
                return day;
        return -1;
    }
}
