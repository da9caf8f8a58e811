namespace Zorvik.Kivo.Leaderboards;

/// <summary>Times as leaderboards write them.</summary>
public static class RankFieldHelpers
{
    private const string NoTime = "--:--:--";

    /// <param name="characterSpacing">The room for each letter; 0 leaves them as they are.</param>
    /// <param name="useSpacingFirst">Sets a blank before the time.</param>
    public static string FormatTime(float seconds, float characterSpacing, bool useSpacingFirst)
    {
        string time = (useSpacingFirst ? " " : "") + (seconds > 0f ? FormatHelper.FormatMMSSMSMS(seconds) : NoTime);
        return characterSpacing > 0f ? $"<mspace={characterSpacing}>{time}{MonospaceHelper.END_MONO_SPACE}" : time;
    }

    public static string FormatTime(float seconds, bool useSpacingFirst, float fontSize) =>
        FormatTime(seconds, MonospaceHelper.ComputeSpacing(fontSize), useSpacingFirst);
}
