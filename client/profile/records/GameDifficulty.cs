/// <summary>
/// Names the difficulty levels of the player's settings, which start at Medium.
/// </summary>
public enum GameDifficulty
{
    Easy = 0,
    Medium = 1,
    Hard = 2,
}
