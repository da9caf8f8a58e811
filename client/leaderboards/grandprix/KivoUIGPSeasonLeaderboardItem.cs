using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>One player in a season: with his level, and how many of its grands prix he has driven.</summary>
public sealed class KivoUIGPSeasonLeaderboardItem : IKivoUIGPLeaderboardItem
{
    [Authored(Optional = true)] internal Label? _roundsText, _levelText;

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
        if (rankField is not KivoRankFieldGPSeason season) return;
        Write(_roundsText, $"{season.Round} / {season.NbRounds}");
        Write(_levelText, $"{KivoExperienceHelpers.GetLevelFromXP(season.ExperiencePoints)}");

        void Write(Label? label, string text)
        {
            if (label != null) (label!.Text, label.Color) = (text, textColor);
        }
    }
}
