namespace AutoLevel;

/// <summary>The player's times in one kind of race, compared with the times to beat.</summary>
public sealed class AIAutoLevelRaceModeProfile
{
    /// <summary>The ratio that is expected for the player's next race: the weighted average of <see cref="_timeRatios"/>.</summary>
    internal float _extrapolatedTimeRatio = 1f;

    /// <summary>
    /// The ratios of the player's recent races, the latest first. A ratio combines the player's time, divided by the time to beat, with the player's
    /// final position.
    /// </summary>
    internal List<float> _timeRatios = [1f];
}
