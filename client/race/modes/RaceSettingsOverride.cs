namespace RaceData;

/// <summary>The players' settings for this one race.</summary>
/// <param name="lapCount">Below 1, the race's own number applies.</param>
/// <param name="aiDifficulty">Null means no AI rivals in a split-screen race, and the player's own setting in other races.</param>
public sealed class RaceSettingsOverride(int lapCount, bool enableCollisions, bool showRacingLine, GameDifficulty? aiDifficulty = null)
{
    public int LapCount { get; } = lapCount;
    public bool EnableCollisions { get; } = enableCollisions;
    public bool ShowRacingLine { get; } = showRacingLine;
    public GameDifficulty? AiDifficulty { get; } = aiDifficulty;
}
