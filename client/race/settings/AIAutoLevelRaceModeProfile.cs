namespace AutoLevel;

/// <summary>The player's times in one kind of race, compared with the times to beat.</summary>
public sealed class AIAutoLevelRaceModeProfile
{
    /// <summary>
    /// The expected ratio between the player's time in the next race and the time to beat: a weighted average of <see cref="_timeRatios"/>.
    /// </summary>
    internal float _extrapolatedTimeRatio = 1f;

    /// <summary>
    /// One value for each recent race, the latest first: the player's time divided by the time to beat, adjusted for the player's position.
    /// </summary>
    internal List<float> _timeRatios = [1f];
}
