using Zorvik.Localization;

namespace Zorvik.Assets.Catalogs;

/// <summary>Words for ranks, units and dates.</summary>
internal static class LanguageWords
{
    /// <summary>The highest number in the table of ordinal suffixes. All higher numbers share the general suffix.</summary>
    private const int OrdinalCount = 100;

    private static readonly OrdinalLocalization _ordinals = new()
    {
        Name = "Ordinals",
        _numbers = [.. Enumerable.Range(1, OrdinalCount).Select(static number => new LocalizedString(OrdinalOf(number)))],
        _generic = new LocalizedString("ORDINAL_OTHER"),
    };

    private static readonly TimeSpanLocalization _timeUnits = new()
    {
        Name = "TimeUnits",
        _unitsShort =
        [
            .. Enum.GetNames<HandledTimeSpanUnits>().Select(static unit => new LocalizedString($"TIME_{unit.ToUpperInvariant()}_SHORT")),
        ],
        _unitsLong =
        [
            .. Enum.GetNames<HandledTimeSpanUnits>().Select(static unit => new LocalizedString($"TIME_{unit.ToUpperInvariant()}_LONG")),
        ],
    };

    private static readonly DateTimeLocalization _dates = new()
    {
        Name = "Dates",
        _localizedMonths =
        [
            .. Enum.GetValues<DateTimeLocalization.Month>().Select(static month => new LocalizedString($"MONTH_{(int)month}")),
        ],
        _dayLocalizedWord = new LocalizedString("TIME_DAY"),
        _daysLocalizedWord = new LocalizedString("TIME_DAYS_LONG"),
    };

    private static readonly UnitsLocalization _units = new()
    {
        Name = "Units",
        _kph = new LocalizedString("UNIT_KPH"),
        _mph = new LocalizedString("UNIT_MPH"),
        _meter = new LocalizedString("UNIT_METER"),
        _second = new LocalizedString("UNIT_SECOND"),
    };

    public static IEnumerable<DataAsset> All => [_ordinals, _timeUnits, _dates, _units];

    public static void AddTo(LanguageManager languages)
    {
        languages._ordinalNumbers = _ordinals;
        languages._timeSpanUnits = _timeUnits;
        languages._dateTimeLocHelper = _dates;
        languages._units = _units;
    }

    /// <summary>Returns the ID of an ordinal number's suffix. In English, 21 ends like 1, but 11 doesn't.</summary>
    private static string OrdinalOf(int number) =>
        number switch
        {
            <= 3 => $"ORDINAL_{number}",
            > 20 when number % 10 is >= 1 and <= 3 => $"ORDINAL_X{number % 10}",
            _ => "ORDINAL_OTHER",
        };
}
