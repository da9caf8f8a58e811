/*
 * Adds season figures to a leaderboard row: the rounds driven out of the total, and a level
 * computed from experience points. InitWithInfos runs the base class first, then fills whichever
 * of the two labels are assigned, in the text colour given for the row. The reward quality comes
 * from the season's own description and falls back to NONE, with an error in the log, if there is
 * no event manager or season.
 */
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A player's row on the leaderboard of a season. Shows the player's level and how many grands prix they have driven.</summary>
public sealed class KivoUIGPSeasonLeaderboardItem : IKivoUIGPLeaderboardItem
{
    [Authored]
    internal Label? _roundsText;

    [Authored]
    internal Label? _levelText;

    protected override RewardQuality ComputeRewardQuality(int eventUID, int tier)
    {
        if (GPEventManager.TryGetInstance is null)
        {
            Logger.LogError(GetType().Name, "No GP event manager found or it's null.");
            return RewardQuality.NONE;
        }
        // The eventUID is looked up as a season here, not in the seasonal content catalog that a
        // grand prix row uses.
        if (GPEventManager.FindSeason(eventUID) is { } season)
            return season.GetRewardQualityByTier(tier);
        Logger.LogError(GetType().Name, "Retrieved season description null.");
        return RewardQuality.NONE;
    }

    protected override void InitWithInfos(
        int eventUID,
        IKivoRankFieldGP? rankField,
        int rank,
        int itemIndex,
        Color textColor,
        int tierForced
    )
    {
        base.InitWithInfos(eventUID, rankField, rank, itemIndex, textColor, tierForced);
        if (rankField is not KivoRankFieldGPSeason season)
            return;
        if (_roundsText != null)
        {
            // Builds text such as "3 / 12" in a stack buffer. Even two int values of 11 characters
            // each plus the separator need 25 characters, which fits in 32.
            var rounds = new Letters(stackalloc char[32]);
            rounds.Add(season.Round);
            rounds.Add(" / ");
            rounds.Add(season.NbRounds);
            _roundsText.SetText(rounds.Text);
            _roundsText.Color = textColor;
        }
        if (_levelText == null)
            return;
        _levelText.SetNumber(KivoExperienceHelpers.GetLevelFromXP(season.ExperiencePoints));
        _levelText.Color = textColor;
    }
}
