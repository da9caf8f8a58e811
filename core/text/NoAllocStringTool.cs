namespace Zorvik.Common;

/// <summary>Writes times to the buffers of the race panels; see <see cref="NoAllocStringHelper"/>.</summary>
public sealed class NoAllocStringTool
{
    public void FormatTimeCounter(char[] timeStr, TimeSpan time, int minutesIndex, int secondsIndex, int hundredthsIndex) =>
        NoAllocStringHelper.FormatTimeCounter(timeStr, time, minutesIndex, secondsIndex, hundredthsIndex);

    /// <summary>Writes a time with a point after the seconds.</summary>
    public void FormatTimeCounterDot(char[] timeStr, TimeSpan time, int minutesIndex, int secondsIndex, int hundredthsIndex)
    {
        FormatTimeCounter(timeStr, time, minutesIndex, secondsIndex, hundredthsIndex);
        NoAllocStringHelper.ReplaceChar(timeStr, secondsIndex + 2, '.');
    }

    /// <summary>Writes a time with its sign, in seconds with truncated hundredths, for example " -05.43". Returns the same buffer.</summary>
    public char[] FormatUnsignedPartialTimeCounter(char[] timeStr, float sign, TimeSpan time, int secondsDigits)
    {
        NoAllocStringHelper.PutSeconds(timeStr, time, secondsDigits, width: 4, NoAllocStringHelper.SignOf(sign), time.Milliseconds / 10);
        return timeStr;
    }

    /// <summary>Copies a template to a buffer, which may be longer.</summary>
    public void CopyString(ReadOnlySpan<char> model, char[] destination) => model.CopyTo(destination);
}
