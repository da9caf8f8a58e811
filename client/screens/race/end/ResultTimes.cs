namespace Zorvik.Kivo.Race.UI;

/// <summary>Writes sectors and gaps for tables of results, which have room for two digits of seconds.</summary>
internal static class ResultTimes
{
    private const float MAXTIME = 99f;
    private const string MAXTIMESTRING = "99+  ", MAXTIMEGAP = "+99", MINTIMEGAP = "-99";

    public static string FormatSector(float seconds) => seconds > MAXTIME ? MAXTIMESTRING : Format(seconds);

    /// <summary>Up to 10 seconds have another blank before them, so that the digits stand below each other.</summary>
    /// <param name="gap">Above 0 for the slower one.</param>
    public static string FormatGap(float gap)
    {
        float size = MathF.Abs(gap);
        bool isSlower = gap > 0f;
        return size > MAXTIME ? isSlower ? MAXTIMEGAP : MINTIMEGAP : $"{(size < 10f ? "  " : " ")}{(isSlower ? '+' : '-')}{Format(size)}";
    }

    private static string Format(float seconds) => StringFormattingTools.FormatTimeToSmallest(seconds, noSign: true, truncMinutes: true);
}
