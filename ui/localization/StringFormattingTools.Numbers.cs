using System.Globalization;
using Zorvik.Localization;

namespace Zorvik.Common;

// Formats numbers with thousands separators, and parses numbers in the same way in every language.
public static partial class StringFormattingTools
{
    /// <summary>Floats below this value fit into a decimal.</summary>
    private const float MaxExactValue = 1e28f;

    private static NumberFormatInfo? _dotThousandPointSeparator;
    private static NumberFormatInfo? _dotThousandSeparator;
    private static CultureInfo? _pointCulture;
    private static CultureInfo? _separatorCulture;
    private static string? _separatorLanguage;

    /// <summary>Formats a number with the thousands separator of the selected language.</summary>
    public static string DotThousandSeparator(int value) => value.ToString("N", Separator());

    /// <summary>Writes a number with thousands separators to the caller's buffer and returns the filled part.</summary>
    /// <param name="letters">32 characters are enough for every number.</param>
    public static ReadOnlySpan<char> DotThousandSeparator(int value, Span<char> letters) =>
        value.TryFormat(letters, out int length, "N", Separator()) ? letters[..length] : [];

    /// <summary>Formats a number with points as thousands separators, as in 1.234.567, in every language.</summary>
    public static string DotThousandPointSeparator(int value) => value.ToString("N", PointSeparator());

    /// <summary>Formats a number with points as thousands separators. Only the first seven digits are exact: 16777216 becomes "16.777.220".</summary>
    public static string DotThousandPointSeparator(float value) =>
        MathF.Abs(value) < MaxExactValue
            ? decimal.Round((decimal)value, MidpointRounding.AwayFromZero).ToString("N", PointSeparator())
            : value.ToString("N", PointSeparator());

    /// <summary>Parses a whole number. Returns 0 for null and -1 for a text that isn't a whole number.</summary>
    public static int ConvertToInt(string? text)
    {
        try
        {
            return text is null ? 0 : int.Parse(text, CultureInfo.InvariantCulture);
        }
        catch (FormatException)
        {
            return LogInvalidInput("Input string is not a sequence of digits");
        }
        catch (OverflowException)
        {
            return LogInvalidInput("The number cannot fit in an Int32");
        }
    }

    /// <summary>Parses a number with a decimal point. Returns 0 for null and -1 for a text that isn't a number.</summary>
    public static float ConvertToFloat(string? text)
    {
        if (text is null)
            return 0f;
        if (!float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value))
            return LogInvalidInput("Input string is not a sequence of digits");
        return float.IsInfinity(value) ? LogInvalidInput("The number cannot fit in an Int32") : value;
    }

    public static bool ConvertToBoolean(string? text)
    {
        if (text is not null && !bool.TryParse(text, out _))
            LogInvalidInput("Input string is not equal to Boolean.TrueString or Boolean.FalseString");
        return bool.TryParse(text, out bool value) && value;
    }

    private static int LogInvalidInput(string reason)
    {
        Logger.LogError(nameof(StringFormattingTools), reason);
        return -1;
    }

    private static NumberFormatInfo Separator()
    {
        string? language = LanguageManager.HasInstance ? LanguageManager.Instance.SelectedLanguageCode : null;
        bool isSameCulture = language is not null || ReferenceEquals(_separatorCulture, CultureInfo.CurrentCulture);
        if (_dotThousandSeparator is not null && language == _separatorLanguage && isSameCulture)
            return _dotThousandSeparator;
        _separatorLanguage = language;
        _separatorCulture = language is null ? CultureInfo.CurrentCulture : LanguageManager.FindSpecificCulture(language);
        _dotThousandSeparator = WithoutDecimals(_separatorCulture);
        return _dotThousandSeparator;
    }

    private static NumberFormatInfo PointSeparator()
    {
        if (_dotThousandPointSeparator is null || !ReferenceEquals(_pointCulture, CultureInfo.CurrentCulture))
        {
            _pointCulture = CultureInfo.CurrentCulture;
            _dotThousandPointSeparator = WithoutDecimals(_pointCulture);
            _dotThousandPointSeparator.NumberGroupSizes = [3];
            _dotThousandPointSeparator.NumberGroupSeparator = ".";
        }
        return _dotThousandPointSeparator;
    }

    private static NumberFormatInfo WithoutDecimals(CultureInfo culture)
    {
        var format = (NumberFormatInfo)culture.NumberFormat.Clone();
        format.NumberDecimalDigits = 0;
        return format;
    }
}
