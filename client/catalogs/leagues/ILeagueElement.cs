using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Catalogs.League;

/// <summary>The common members of leagues and of the tiers of the elite league.</summary>
public interface ILeagueElement
{
    int MinCupsPoints { get; }
    int MaxCupsPoints { get; }
    KivoAiRivalDifficultySettings AiRivalDifficultySettings { get; }

    /// <summary>The minimum skill of the AI rival in duels, from 0 to 1.</summary>
    float MinAiProfileRatio { get; }
    float MaxAiProfileRatio { get; }
    KivoLeagueWinStreakSettings WinStreakSettings { get; }
    float RewardMultiplier { get; }

    /// <summary>
    /// Minimum speed at which a collision breaks parts. "Very important" opponents are human rivals, "important" opponents are AI rivals.
    /// </summary>
    float MinVelocityWithVeryImportantOpponentToBreakPartInKmph { get; }
    float MinVelocityWithImportantOpponentToBreakPartInKmph { get; }
    List<LeagueSimpleReward> LeagueSimpleRewards { get; }

    /// <summary>Returns the progress through the league with this number of cups, from 0 to 1.</summary>
    float GetProgressionPercentage(int cupsPoints);

    /// <summary>Returns whether the league has its own offset for a rival's performance index.</summary>
    bool TryGetAiSegmentPiOffset(int pi, SegmentType segment, out float piOffset);
    bool TryGetAiTrackPiOffset(int pi, int trackId, out float piOffset);

    internal static float GetProgression(ILeagueElement step, int cupsPoints)
    {
        if (step.MinCupsPoints != step.MaxCupsPoints)
            return Maths.Clamp01((cupsPoints - step.MinCupsPoints) / (float)(step.MaxCupsPoints - step.MinCupsPoints));
        Logger.LogWarning(step.GetType().Name, "Can not compute progression percentage as min and max cups points are the same.");
        return 0f;
    }
}
