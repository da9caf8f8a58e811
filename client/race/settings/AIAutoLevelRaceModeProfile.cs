namespace AutoLevel;

/// <summary>How the player's times compare with those that he had to beat, in one kind of race.</summary>
public sealed class AIAutoLevelRaceModeProfile
{
    /// <summary>What is expected of the next race.</summary>
    internal float _extrapolatedTimeRatio = 1f;

    /// <summary>The latest first.</summary>
    internal List<float> _timeRatios = [1f];
}
