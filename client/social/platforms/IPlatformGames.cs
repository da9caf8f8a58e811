namespace Social;

/// <summary>A player on a platform's game service.</summary>
/// <param name="PictureUrl">For players whose picture isn't sent immediately.</param>
public sealed record PlatformPlayer(string Id, string Name, Texture? Picture = null, string PictureUrl = "");

/// <summary>The player's progress in an achievement.</summary>
/// <param name="Percent">100 if it is completed.</param>
public readonly record struct PlatformProgress(string Id, bool Hidden, bool Completed, DateTime LastReportedDate, double Percent);

/// <summary>
/// A platform's service for players, friends and achievements. Desktops have no such service, so the game contains no implementation.
/// </summary>
public interface IPlatformGames
{
    /// <summary>Signs the player in. The callback gets null if that fails.</summary>
    void SignIn(Action<PlatformPlayer?> callback);
    void SignOut();

    /// <summary>Gets the address of a player's picture; empty if there is none.</summary>
    void FindPicture(string playerId, Action<string> callback);

    /// <summary>Loads the player's friends. The callback gets null if they aren't available.</summary>
    void LoadFriends(Action<PlatformPlayer[]?> callback);

    /// <summary>Gets the available achievements, without the player's progress.</summary>
    void LoadAchievements(Action<Achievement[]> callback);
    void LoadProgress(Action<PlatformProgress[]> callback);

    /// <param name="percent">0 reveals a hidden achievement.</param>
    void Report(string achievement, double percent, Action<bool>? callback);
    void ShowAchievements();
}
