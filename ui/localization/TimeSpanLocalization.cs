/*
 * Supplies the name of a time unit in a short or long form, taken from arrays that content fills
 * and that are indexed by the numeric value of the unit. Without a localized text the short
 * default is used, even if the long form was requested.
 */
namespace Zorvik.Localization;

public enum HandledTimeSpanUnits
{
    Days = 0,
    Hours = 1,
    Minutes = 2,
    Seconds = 3,
}

public enum UnitTextLength
{
    Short = 0,
    Long = 1,
}

/// <summary>Short and long names of time units.</summary>
public sealed class TimeSpanLocalization : DataAsset
{
    /// <summary>Names of units for which the language has no text.</summary>
    public static readonly Dictionary<HandledTimeSpanUnits, string> DefaultUnits = new()
    {
        [HandledTimeSpanUnits.Days] = "d",
        [HandledTimeSpanUnits.Hours] = "h",
        [HandledTimeSpanUnits.Minutes] = "min",
        [HandledTimeSpanUnits.Seconds] = "s",
    };

    [Authored]
    internal LocalizedString?[] _unitsShort = new LocalizedString?[DefaultUnits.Count];

    [Authored]
    internal LocalizedString?[] _unitsLong = new LocalizedString?[DefaultUnits.Count];

    public LocalizedString?[] UnitsShort => _unitsShort;
    public LocalizedString?[] UnitsLong => _unitsLong;

    public string GetLocalizedUnit(HandledTimeSpanUnits unit, UnitTextLength length)
    {
        LocalizedString?[] units = length == UnitTextLength.Long ? _unitsLong : _unitsShort;
        // The cast to uint makes a negative unit fail the same check as one beyond the array's
        // end. Such a unit gives null here and then throws at the lookup in `DefaultUnits`.
        string? text = (uint)unit < (uint)units.Length ? units[(int)unit]?.Text : null;
        return string.IsNullOrEmpty(text) ? DefaultUnits[unit] : text;
    }
}
