namespace Zorvik.Kivo.Race.UI;

/// <summary>Formats sectors and gaps for result tables, which have space for two digits of seconds.</summary>
internal static class ResultTimes
{
    private const float MAXTIME = 99f;
    private const string MAXTIMESTRING = "99+  ";
    private const string MAXTIMEGAP = "+99";
    private const string MINTIMEGAP = "-99";

    public static string FormatSector(float seconds) => seconds > MAXTIME ? MAXTIMESTRING : Format(seconds);

    /// <summary>Formats a gap with its sign. Gaps below 10 seconds begin with an additional blank.</summary>
    /// <param name="gap">Positive for the slower driver.</param>
    public static string FormatGap(float gap)
    {
        float size = MathF.Abs(gap);
        bool isSlower = gap > 0f;
        if (size > MAXTIME)
            return isSlower ? MAXTIMEGAP : MINTIMEGAP;
        string padding = size < 10f ? "  " : " ";
        char sign = isSlower ? '+' : '-';
        return $"{padding}{sign}{Format(size)}";
    }

    private static string Format(float seconds) => StringFormattingTools.FormatTimeToSmallest(seconds, noSign: true, truncMinutes: true);
}
