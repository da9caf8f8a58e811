namespace Social;

/// <summary>Somebody as a platform's game service tells him.</summary>
/// <param name="PictureUrl">For players whose picture isn't told at once.</param>
public sealed record PlatformPlayer(string Id, string Name, Texture? Picture = null, string PictureUrl = "");

/// <summary>How far the player has come with an achievement.</summary>
/// <param name="Percent">100 for one that is done.</param>
public readonly record struct PlatformProgress(string Id, bool Hidden, bool Completed, DateTime LastReportedDate, double Percent);

/// <summary>What a platform offers to all of its games. A desktop has no such service, so nothing here stands behind it.</summary>
public interface IPlatformGames
{
    /// <summary>Answers null for whoever isn't signed in.</summary>
    void SignIn(Action<PlatformPlayer?> callback);
    void SignOut();

    /// <summary>Where a player's picture lies; empty when he has none.</summary>
    void FindPicture(string playerId, Action<string> callback);

    /// <summary>Null when they can't be told.</summary>
    void LoadFriends(Action<PlatformPlayer[]?> callback);

    /// <summary>What there is to achieve, without the player's progress.</summary>
    void LoadAchievements(Action<Achievement[]> callback);
    void LoadProgress(Action<PlatformProgress[]> callback);

    /// <param name="percent">0 reveals a hidden one.</param>
    void Report(string achievement, double percent, Action<bool>? callback);
    void ShowAchievements();
}
