using Zorvik.Common.Player;

/// <summary>Holds what the running game has one of.</summary>
public sealed class GameManager : Singleton<GameManager>
{
    /// <summary>None until the player is known.</summary>
    public IPlayerProfile? PlayerProfile { get; set; }
}
