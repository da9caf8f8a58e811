namespace Zorvik.Common;

/// <summary>
/// Writes numbers and times to a reused buffer, so that running clocks don't allocate memory. Numbers with too many digits are shown as nines.
/// </summary>
public static class NoAllocStringHelper
{
    public const char EMPTY_CHAR = ' ';

    /// <summary>The maximum number of digits in an int.</summary>
    private const int BUFFER_SIZE = 10;

    public static void EmptyString(char[] str) => str.AsSpan().Fill(EMPTY_CHAR);

    public static void ReplaceChar(char[] str, int index, char newChar)
    {
        if ((uint)index < (uint)str.Length)
            str[index] = newChar;
    }

    /// <summary>Returns the number of digits, but 1 for the most negative number.</summary>
    public static int ComputeNbDigits(int value)
    {
        int count = 1;
        for (int rest = value == int.MinValue ? 0 : Math.Abs(value); rest >= 10; rest /= 10)
            count++;
        return count;
    }

    /// <summary>Writes a number to the whole span, with leading zeros.</summary>
    public static void FormatDigits(int value, Span<char> digits)
    {
        long rest = Math.Max(value, 0);
        for (int i = digits.Length - 1; i >= 0; i--, rest /= 10)
            digits[i] = (char)('0' + rest % 10);
        if (rest > 0)
            digits.Fill('9');
    }

    /// <summary>Writes a number at the end of the buffer and fills the rest with spaces. Returns the number of digits.</summary>
    public static int FormatNumber(char[] str, int value)
    {
        int count = ComputeNbDigits(value);
        WarnIfShort(str, count);
        EmptyString(str);
        PutDigits(str, str.Length - count, value, count);
        return count;
    }

    /// <summary>Writes a number at the start of the buffer and leaves the rest unchanged. Returns the number of characters.</summary>
    public static int FormatNumber(char[] str, float value, int nbDecimals)
    {
        int whole = (int)value;
        int count = ComputeNbDigits(whole);
        int length = nbDecimals == 0 ? count : count + 1 + nbDecimals;
        WarnIfShort(str, length);
        PutDigits(str, 0, whole, count);
        if (nbDecimals == 0)
            return length;
        float power = 1f;
        for (int i = 0; i < nbDecimals; i++)
            power *= 10f;
        ReplaceChar(str, count, '.');
        PutDigits(str, count + 1, (int)((value - whole) * power), nbDecimals);
        return length;
    }

    public static void FormatSpeedCounter(char[] speedStr, int speedValue, int startIndex) =>
        PutDigits(speedStr, startIndex, speedValue, 3);

    /// <summary>Writes minutes, seconds and rounded hundredths, with two digits at each index. Hours aren't shown.</summary>
    public static void FormatTimeCounter(char[] timeStr, TimeSpan time, int minutesIndex, int secondsIndex, int hundredthsIndex) =>
        PutTime(timeStr, time, minutesIndex, secondsIndex, hundredthsIndex, RoundedHundredths(time));

    /// <summary>Writes a time with its sign and truncated hundredths.</summary>
    public static void FormatUnsignedTimeCounter(
        char[] timeStr,
        float sign,
        TimeSpan time,
        int signIndex,
        int minutesIndex,
        int secondsIndex,
        int hundredthsIndex
    )
    {
        ReplaceChar(timeStr, signIndex, SignOf(sign));
        PutTime(timeStr, time, minutesIndex, secondsIndex, hundredthsIndex, time.Milliseconds / 10);
    }

    /// <summary>Writes a time in seconds with truncated hundredths, for example "125.43".</summary>
    public static void FormatPartialTimeCounter(char[] timeStr, TimeSpan time, int secondsDigits) =>
        PutSeconds(timeStr, time, secondsDigits, width: 3, EMPTY_CHAR, time.Milliseconds / 10);

    /// <summary>Writes a time with its sign, in seconds with rounded hundredths, for example " -05.43".</summary>
    public static void FormatUnsignedPartialTimeCounter(char[] timeStr, float sign, TimeSpan time, int secondsDigits) =>
        PutSeconds(timeStr, time, secondsDigits, width: 4, SignOf(sign), RoundedHundredths(time));

    internal static char SignOf(float sign) => sign < 0f ? '-' : '+';

    /// <summary>Writes the sign, the seconds, a point and the hundredths. The point is always at index `width`.</summary>
    internal static void PutSeconds(char[] str, TimeSpan time, int digitCount, int width, char sign, int hundredths)
    {
        Span<char> digits = stackalloc char[digitCount];
        FormatDigits(time.Minutes * 60 + time.Seconds, digits);
        for (int place = 0; place < width; place++)
        {
            int digit = place - width + digitCount;
            char character =
                digit >= 0 ? digits[digit]
                : digit == -1 ? sign
                : EMPTY_CHAR;
            ReplaceChar(str, place, character);
        }
        ReplaceChar(str, width, '.');
        PutDigits(str, width + 1, hundredths, 2);
    }

    private static int RoundedHundredths(TimeSpan time) => (int)Math.Round(time.Milliseconds / 10.0);

    private static void PutTime(char[] str, TimeSpan time, int minutesIndex, int secondsIndex, int hundredthsIndex, int hundredths)
    {
        PutDigits(str, minutesIndex, time.Minutes, 2);
        PutDigits(str, secondsIndex, time.Seconds, 2);
        PutDigits(str, hundredthsIndex, hundredths, 2);
    }

    private static void PutDigits(char[] str, int index, int value, int count)
    {
        Span<char> digits = stackalloc char[BUFFER_SIZE];
        digits = digits[..count];
        FormatDigits(value, digits);
        for (int i = 0; i < count; i++)
            ReplaceChar(str, index + i, digits[i]);
    }

    private static void WarnIfShort(char[] str, int length)
    {
        if (str.Length < length)
            Logger.LogWarning(nameof(NoAllocStringHelper), "The string is not long enough for the given integer value.");
    }
}
