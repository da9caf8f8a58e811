using System.Globalization;
using Zorvik.Localization;

namespace Zorvik.Common;

// Formats lap times, countdowns and dates.
public static partial class StringFormattingTools
{
    private const string PARSABLE_JAVASCRIPT_DATE_FORMAT_SHORT = "yyyy-MM-dd";
    private const string PARSABLE_JAVASCRIPT_DATE_FORMAT_LONG = "yyyy-MM-ddTHH:mm:ss";
    private const double SecondsPerMinute = 60.0;

    private static readonly CultureInfo FORCED_CULTURE = CultureInfo.GetCultureInfo("en-US");

    /// <summary>Cached texts for numbers of days, by the number and the language's word.</summary>
    private static readonly Dictionary<(double Days, string Word), string> _dayCounts = [];
    private static readonly char[] _countdown = new char[32];

    /// <summary>Formats a time as in "+01:23.45". Hours aren't shown.</summary>
    public static string FormatTime(float timeInSeconds, bool noSign)
    {
        TimeSpan time = ToTime(timeInSeconds).Duration();
        return $"{Sign(timeInSeconds, noSign)}{time.Minutes:D2}:{time.Seconds:D2}.{time.Milliseconds / 10:D2}";
    }

    /// <summary>Like <see cref="FormatTime"/>, but omits the minutes if they are zero.</summary>
    /// <param name="truncMinutes">Whether minutes below 10 are written with one digit.</param>
    public static string FormatTimeToSmallest(float timeInSeconds, bool noSign, bool truncMinutes)
    {
        TimeSpan time = ToTime(timeInSeconds).Duration();
        string minutes =
            time.Minutes == 0 ? ""
            : truncMinutes ? $"{time.Minutes}:"
            : $"{time.Minutes:D2}:";
        return $"{Sign(timeInSeconds, noSign)}{minutes}{time.Seconds:D2}.{time.Milliseconds / 10:D2}";
    }

    /// <summary>Formats a lap time as in "1:23.457". Seconds that are rounded up to 60 count as a minute.</summary>
    public static string FormatLapTime(int minutes, float seconds)
    {
        double rounded = Math.Round(seconds, 3, MidpointRounding.AwayFromZero);
        minutes += (int)(rounded / SecondsPerMinute);
        return string.Create(FORCED_CULTURE, $"{minutes}:{rounded % SecondsPerMinute:00.000}");
    }

    /// <summary>Formats a time as in "02:05:09". Days are counted as hours.</summary>
    /// <param name="forceFull">Whether to show the hours and minutes even if they are zero.</param>
    public static string FormatCountdown(TimeSpan countDownValue, bool forceFull = false) =>
        WriteCountdown(countDownValue, forceFull).ToString();

    public static string FormatCountdown(double countDownSeconds, bool forceFull = false) =>
        FormatCountdown(ToTime(countDownSeconds), forceFull);

    /// <summary>Formats the remaining time as days in the player's language, or as a countdown if less than a day is left.</summary>
    public static string FormatToLocalizedDayCountdown(TimeSpan countDownValue, bool forceFull = false) =>
        CountDays(countDownValue) ?? FormatCountdown(countDownValue, forceFull);

    /// <summary>
    /// Like <see cref="FormatToLocalizedDayCountdown"/>, but doesn't create a new string each second. The result is valid until the next call.
    /// </summary>
    public static ReadOnlySpan<char> WriteLocalizedDayCountdown(TimeSpan countDownValue, bool forceFull = false) =>
        CountDays(countDownValue) is { } days ? days : WriteCountdown(countDownValue, forceFull);

    /// <summary>Formats a time as in "02 hours 05 minutes ". Parts that are zero are omitted unless forceFull is set.</summary>
    public static string FormatToFullTime(long timeInTicks, bool forceFull)
    {
        TimeSpan time = TimeSpan.FromTicks(timeInTicks).Duration();
        return $"{Part(time.Days, "D2", "days")}{Part(time.Hours, "D2", "hours")}{Part(time.Minutes, "D2", "minutes")}"
            + $"{Part(time.Seconds, "D2", "seconds")}{Part(time.Milliseconds, "D3", "ms")}";

        string Part(int value, string digits, string unit) => value > 0 || forceFull ? $"{value.ToString(digits)} {unit} " : "";
    }

    /// <summary>Returns a date as "2026-12-30".</summary>
    public static string GetJSParsableDateShort(DateTime date) =>
        date.ToString(PARSABLE_JAVASCRIPT_DATE_FORMAT_SHORT, CultureInfo.InvariantCulture);

    public static string GetJSParsableDateLong(DateTime date) =>
        date.ToString(PARSABLE_JAVASCRIPT_DATE_FORMAT_LONG, CultureInfo.InvariantCulture);

    /// <summary>Parses a date as in "2026-12-30T18:05:00". Throws if the text has another format.</summary>
    public static DateTime GetDateLongFromJSParsable(string text) =>
        DateTime.ParseExact(text, PARSABLE_JAVASCRIPT_DATE_FORMAT_LONG, CultureInfo.InvariantCulture);

    private static ReadOnlySpan<char> WriteCountdown(TimeSpan left, bool forceFull)
    {
        int hours = (int)left.TotalHours;
        int minutes = left.Minutes;
        int seconds = left.Seconds;
        int length;
        if (hours > 0 || forceFull)
            _countdown.AsSpan().TryWrite($"{hours:D2}:{minutes:D2}:{seconds:D2}", out length);
        else if (minutes > 0)
            _countdown.AsSpan().TryWrite($"{minutes:D2}:{seconds:D2}", out length);
        else
            _countdown.AsSpan().TryWrite($"{seconds:D2}", out length);
        return _countdown.AsSpan(0, length);
    }

    /// <summary>
    /// Returns a text such as "2 days" in the player's language. Returns null for less than a day or if the translation is missing.
    /// </summary>
    private static string? CountDays(TimeSpan left)
    {
        if (left.TotalDays < 1.0)
            return null;
        double days = Math.Round(left.TotalDays, MidpointRounding.AwayFromZero);
        if (FindDayWord(isOne: days == 1.0) is not { } word)
            return null;
        // Countdowns call this every second and get the same text all day.
        if (_dayCounts.TryGetValue((days, word), out string? cached))
            return cached;
        // German nouns are always capitalised.
        bool isGerman = CultureInfo.CurrentCulture.TwoLetterISOLanguageName == "de";
        string text = $"{days} {(isGerman ? word : word.ToLower(CultureInfo.CurrentCulture))}";
        _dayCounts[(days, word)] = text;
        return text;
    }

    private static string Sign(float time, bool noSign) =>
        noSign ? ""
        : time < 0f ? "-"
        : "+";

    /// <summary>Converts seconds to a time. Rounds to milliseconds, because the built-in conversion truncates.</summary>
    internal static TimeSpan ToTime(double seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0));

    /// <summary>Returns the word for one day or for several days in the player's language, or null if there is none.</summary>
    private static string? FindDayWord(bool isOne)
    {
        if (!LanguageManager.HasInstance)
            return Warn("Unable to get a DateTimeLocalization");
        DateTimeLocalization? words = LanguageManager.Instance.DateTimeLocHelper;
        if (words == null)
            return Warn("DateTimeLocalization retrieved is null");
        string? word = (isOne ? words.DayLocalizedWord ?? words.DaysLocalizedWord : words.DaysLocalizedWord)?.Text;
        return string.IsNullOrEmpty(word) ? Warn("Unable to get a localized days text") : word;

        static string? Warn(string reason)
        {
            Logger.LogWarning(nameof(StringFormattingTools), reason);
            return null;
        }
    }
}
