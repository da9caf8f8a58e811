using Zorvik.Localization;

/// <summary>What menus and input devices need to know about the game. Without a game, for example in tests, the values are neutral.</summary>
public class GameProxy
{
    public static GameProxy Current { get; set; } = new();

    /// <summary>The texts in the player's language. Null if there are none.</summary>
    public virtual Localization? Texts => null;

    /// <summary>Whether the screen is covered while the game loads a level or closes one.</summary>
    public virtual bool IsInTransition => false;

    /// <summary>Whether players may currently change their devices.</summary>
    public virtual bool CanChangeDevices => true;

    /// <summary>Whether the players are currently playing, and not in a menu or a pause.</summary>
    public virtual bool IsPlaying => false;

    /// <summary>Whether the game continues while a menu is open.</summary>
    public virtual bool RunsBehindMenu => false;

    /// <summary>Whether the pause menu is open. After the race, the game may still be paused without this menu.</summary>
    public virtual bool IsPauseMenuOpen => false;

    /// <summary>Returns whether the player with this device has to have one.</summary>
    public virtual bool IsDeviceNeeded(int deviceId) => true;
}
