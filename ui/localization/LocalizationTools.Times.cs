using System.Globalization;

namespace Zorvik.Localization;

// Durations and dates.
public static partial class LocalizationTools
{
    private static readonly Dictionary<TimeSeparator, string> FORMATTED_SEPARATOR = new()
    {
        [TimeSeparator.None] = "",
        [TimeSeparator.Space] = " ",
        [TimeSeparator.LineBreak] = "\n",
        [TimeSeparator.NonBreakingSpace] = "\u00A0",
    };

    /// <summary>The last results, for reuse. Countdowns request a text every second, but many of their texts change less often.</summary>
    private static readonly string[] _lastDurations = new string[8];
    private static int _nextDuration;
    private static char[] _textBuffer = new char[32];

    /// <summary>The separator between the two parts of a duration.</summary>
    public enum TimeSeparator
    {
        None = 0,
        Space = 1,
        LineBreak = 2,
        NonBreakingSpace = 3,
    }

    /// <summary>Formats a duration with two adjacent units at most: "2d 05h", "4min 09s", "45s".</summary>
    public static string FormatDDHHMMSS(float durationInSeconds, TimeSeparator separator) =>
        FormatDDHHMMSS(StringFormattingTools.ToTime(durationInSeconds), separator);

    public static string FormatDDHHMMSS(TimeSpan span, TimeSeparator separator)
    {
        ReadOnlySpan<char> duration = WriteDDHHMMSS(span, separator);
        foreach (string? last in _lastDurations)
            if (last is not null && duration.SequenceEqual(last))
                return last;
        _nextDuration = (_nextDuration + 1) % _lastDurations.Length;
        string text = duration.ToString();
        _lastDurations[_nextDuration] = text;
        return text;
    }

    /// <summary>Like FormatDDHHMMSS, but without creating a string. The characters are valid until the next call.</summary>
    public static ReadOnlySpan<char> WriteDDHHMMSS(TimeSpan span, TimeSeparator separator)
    {
        string between = FORMATTED_SEPARATOR.GetValueOrDefault(separator, " ");
        _formatBuilder.Clear();
        Add(span.Days, HandledTimeSpanUnits.Days);
        Add(span.Hours, HandledTimeSpanUnits.Hours);
        if (span.Days == 0)
        {
            Add(span.Minutes, HandledTimeSpanUnits.Minutes);
            if (span.Hours == 0)
                Add(span.Seconds, HandledTimeSpanUnits.Seconds);
        }
        if (_formatBuilder.Length == 0)
            return "-";
        if (_formatBuilder.Length > _textBuffer.Length)
            _textBuffer = new char[_formatBuilder.Length * 2];
        _formatBuilder.CopyTo(0, _textBuffer, _formatBuilder.Length);
        return _textBuffer.AsSpan(0, _formatBuilder.Length);

        void Add(int amount, HandledTimeSpanUnits unit)
        {
            if (amount == 0)
                return;
            if (_formatBuilder.Length == 0)
                _formatBuilder.Append(amount);
            else
                _formatBuilder.Append(between).Append(amount is >= 0 and < 10 ? "0" : "").Append(amount);
            _formatBuilder.Append(FormatTimeUnit(unit, UnitTextLength.Short));
        }
    }

    /// <summary>Formats a date like "14 July", and in German "14. Juli".</summary>
    public static string FormatddMMMM(DateTime date)
    {
        bool hasDot = CultureInfo.CurrentCulture.DateTimeFormat.MonthDayPattern.StartsWith("d.", StringComparison.Ordinal);
        return $"{date.Day}{(hasDot ? "." : "")} {FormatMonth(date)}";
    }

    public static string? FormatMonth(DateTime time) =>
        LanguageManager.TryGetInstance?.DateTimeLocHelper is { } months
            ? months.GetLocalizedMonth(time.Month)
            : time.ToString("MMMM", CultureInfo.CurrentCulture);

    public static string FormatTimeUnit(HandledTimeSpanUnits unit, UnitTextLength length) =>
        FormatTimeUnit(LanguageManager.TryGetInstance?.TimeSpanUnits, unit, length);

    public static string FormatTimeUnit(TimeSpanLocalization? units, HandledTimeSpanUnits unit, UnitTextLength length) =>
        units == null ? TimeSpanLocalization.DefaultUnits[unit] : units.GetLocalizedUnit(unit, length);
}
