using Zorvik.Localization;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Formats ranks and times for leaderboards.</summary>
public static class RankFieldHelpers
{
    private const string NoTime = "--:--:--";
    private const string NoRank = "--";

    /// <summary>Size of the letters after a rank, relative to its digits.</summary>
    private const float OrdinalSize = 0.66f;

    public static string FormatRank(int rank) => rank < 1 ? "" : LocalizationTools.FormatOrdinal(rank);

    public static void FormatRankWithTextSize(Label? label, int rank, bool emptyIfRankZero)
    {
        if (label == null)
            Logger.LogError("SetRankTextWithSize", "Cannot set text on a null text mesh.");
        else
            label.Text = GetRankWithTextSize(label, rank, emptyIfRankZero);
    }

    /// <summary>Returns a rank with its ordinal suffix, which is smaller than the number.</summary>
    public static string GetRankWithTextSize(Label label, int rank, bool emptyIfRankZero)
    {
        if (rank < 1)
            return emptyIfRankZero ? "" : NoRank;
        return $"{rank}<size={(int)(label.FontSize * OrdinalSize)}>{LocalizationTools.GetOrdinalSuffix(rank)}</size>";
    }

    /// <summary>Returns the player's rank, from 1; -1 if the player isn't in the list or has no result.</summary>
    public static int GetPlayerRankInList(IReadOnlyList<RankField> list, string login)
    {
        for (int i = 0; i < list.Count; i++)
            if (list[i].Login == login)
                return list[i].Value > 0f ? i + 1 : -1;
        return -1;
    }

    /// <param name="characterSpacing">The width of each character; 0 leaves it unchanged.</param>
    /// <param name="useSpacingFirst">Whether to add a space before the time.</param>
    public static string FormatTime(float seconds, float characterSpacing, bool useSpacingFirst)
    {
        string time = (useSpacingFirst ? " " : "") + (seconds > 0f ? FormatHelper.FormatMMSSMSMS(seconds) : NoTime);
        return characterSpacing > 0f ? $"<mspace={characterSpacing}>{time}{MonospaceHelper.END_MONO_SPACE}" : time;
    }

    public static string FormatTime(float seconds, bool useSpacingFirst, float fontSize) =>
        FormatTime(seconds, MonospaceHelper.ComputeSpacing(fontSize), useSpacingFirst);
}
