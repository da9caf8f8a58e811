using Zorvik.Localization;

/// <summary>The words for months and days in the player's language.</summary>
public sealed class DateTimeLocalization : DataAsset
{
    private const int MonthsPerYear = 12;

    [Authored]
    internal LocalizedString?[] _localizedMonths = new LocalizedString?[MonthsPerYear];

    [Authored]
    internal LocalizedString? _dayLocalizedWord;

    [Authored]
    internal LocalizedString? _daysLocalizedWord;

    public enum Month
    {
        January = 1,
        February = 2,
        March = 3,
        April = 4,
        May = 5,
        June = 6,
        July = 7,
        August = 8,
        September = 9,
        October = 10,
        November = 11,
        December = 12,
    }

    public LocalizedString?[] LocalizedMonths => _localizedMonths;

    /// <summary>The word for one day.</summary>
    public LocalizedString? DayLocalizedWord => _dayLocalizedWord;

    /// <summary>The word for several days.</summary>
    public LocalizedString? DaysLocalizedWord => _daysLocalizedWord;

    public string? GetLocalizedMonth(Month month) => GetLocalizedMonth((int)month);

    /// <summary>Returns the name of a month, where 1 is January, or null if there is no name for it.</summary>
    public string? GetLocalizedMonth(int monthIndex)
    {
        if (monthIndex < 1 || monthIndex > _localizedMonths.Length)
            return null;
        string? name = _localizedMonths[monthIndex - 1]?.Text;
        return string.IsNullOrEmpty(name) ? null : name;
    }
}
