namespace AutoLevel;

/// <summary>How the player's times compare with those that he had to beat, in one kind of race.</summary>
public sealed class AIAutoLevelRaceModeProfile
{
    /// <summary>The time that is expected of the player in the next race, as a share of the one to beat.</summary>
    internal float _extrapolatedTimeRatio = 1f;

    /// <summary>The player's times as shares of those to beat, the latest first.</summary>
    internal List<float> _timeRatios = [1f];
}
