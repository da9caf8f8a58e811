namespace AutoLevel;

/// <summary>The player's times in one kind of race, compared with the times to beat.</summary>
public sealed class AIAutoLevelRaceModeProfile
{
    /// <summary>The time that the player is expected to reach in the next race, as a fraction of the time to beat.</summary>
    internal float _extrapolatedTimeRatio = 1f;

    /// <summary>The player's times as fractions of the times to beat, the latest first.</summary>
    internal List<float> _timeRatios = [1f];
}
