namespace Zorvik.Common;

/// <summary>The race panels' way to write times into their buffers; see <see cref="NoAllocStringHelper"/>.</summary>
public sealed class NoAllocStringTool
{
    public void FormatTimeCounter(char[] timeStr, TimeSpan time, int minutesIndex, int secondsIndex, int hundredthsIndex) =>
        NoAllocStringHelper.FormatTimeCounter(timeStr, time, minutesIndex, secondsIndex, hundredthsIndex);

    /// <summary>Writes a time into letters, with the point behind the seconds.</summary>
    public void FormatTimeCounterDot(char[] timeStr, TimeSpan time, int minutesIndex, int secondsIndex, int hundredthsIndex)
    {
        FormatTimeCounter(timeStr, time, minutesIndex, secondsIndex, hundredthsIndex);
        NoAllocStringHelper.ReplaceChar(timeStr, secondsIndex + 2, '.');
    }

    /// <summary>" -05.43" from the first place on, with hundredths cut off. Answers the same buffer.</summary>
    public char[] FormatUnsignedPartialTimeCounter(char[] timeStr, float sign, TimeSpan time, int secondsDigits)
    {
        NoAllocStringHelper.PutSeconds(timeStr, time, secondsDigits, width: 4, NoAllocStringHelper.SignOf(sign), time.Milliseconds / 10);
        return timeStr;
    }

    /// <summary>Lays out a buffer, which may be longer than the model.</summary>
    public void CopyString(ReadOnlySpan<char> model, char[] destination) => model.CopyTo(destination);
}
