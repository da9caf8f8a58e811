namespace RaceData;

/// <summary>What the players chose for this one race.</summary>
/// <param name="lapCount">Below 1, the race's own counts.</param>
/// <param name="aiDifficulty">None leaves it to the player's settings; in a race on one screen there are no rivals then.</param>
public sealed class RaceSettingsOverride(int lapCount, bool enableCollisions, bool showRacingLine, GameDifficulty? aiDifficulty = null)
{
    public int LapCount { get; } = lapCount;
    public bool EnableCollisions { get; } = enableCollisions;
    public bool ShowRacingLine { get; } = showRacingLine;
    public GameDifficulty? AiDifficulty { get; } = aiDifficulty;
}
