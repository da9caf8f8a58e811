/*
 * Fills one row of a season's leaderboard. The base sets up what grand prix rows have in common,
 * then InitWithInfos adds the rounds and the level if the entry is a season entry.
 * ComputeRewardQuality answers from the season's description.
 */
using System.Globalization;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>One player in a season: with his level, and how many of its grands prix he has driven.</summary>
public sealed class KivoUIGPSeasonLeaderboardItem : IKivoUIGPLeaderboardItem
{
    [Authored(Optional = true)] internal Label? _roundsText, _levelText;

    /// <summary>
    /// The eventUID is a season's UID here. A missing manager or season is logged and gives NONE.
    /// </summary>
    protected override RewardQuality ComputeRewardQuality(int eventUID, int tier)
    {
        if (GPEventManager.TryGetInstance is null)
        {
            Logger.LogError(GetType().Name, "No GP event manager found or it's null.");
            return RewardQuality.NONE;
        }
        if (GPEventManager.FindSeason(eventUID) is { } season) return season.GetRewardQualityByTier(tier);
        Logger.LogError(GetType().Name, "Retrieved season description null.");
        return RewardQuality.NONE;
    }

    protected override void InitWithInfos(int eventUID, IKivoRankFieldGP? rankField, int rank, int itemIndex, Color textColor, int tierForced)
    {
        base.InitWithInfos(eventUID, rankField, rank, itemIndex, textColor, tierForced);
        // For another kind of entry both labels keep what they showed before.
        if (rankField is not KivoRankFieldGPSeason season) return;
        if (_roundsText != null)
        {
            // Rows change while somebody scrolls, and an interpolated text would box both numbers.
            const string of = " / ";
            // For round 3 of 12, "3" gives length 1, the separator raises it to 4, and "12" adds a
            // rest of 2, so 6 characters are shown. Two numbers of at most 11 characters and the
            // separator need 25, so 32 are enough.
            Span<char> rounds = stackalloc char[32];
            season.Round.TryFormat(rounds, out int length, provider: CultureInfo.InvariantCulture);
            of.CopyTo(rounds[length..]);
            length += of.Length;
            season.NbRounds.TryFormat(rounds[length..], out int rest, provider: CultureInfo.InvariantCulture);
            _roundsText!.SetText(rounds[..(length + rest)]);
            _roundsText!.Color = textColor;
        }
        if (_levelText == null) return;
        _levelText!.SetNumber(KivoExperienceHelpers.GetLevelFromXP(season.ExperiencePoints));
        _levelText.Color = textColor;
    }
}
