using Social;
using static Social.SocialAPI;

/// <summary>For developers: tests the requests of a platform's game service and logs the responses.</summary>
public abstract class DebugPlatformGames<T> : DebugPanel
    where T : PlatformGamesAPI
{
    /// <summary>The name in log lines about progress. Both services use the same name there.</summary>
    private const string ProgressService = "GooglePlay";

    private Texture? _googlePlayUserImage;

    /// <summary>Name of the service in log lines about the connection and friends.</summary>
    private protected abstract string ServiceName { get; }

    private protected static T? Service => SocialManager.TryGetInstance?.GetAvailableSocialAPI<T>();

    private protected abstract void ShowAchievements(Achievement[] achievements);

    private protected override void Fill(DeveloperWindow window)
    {
        window.Buttons(
            2,
            ("Initialize", () => Service?.Initialize(result => LogAnswer($" {typeof(T).Name} Initialize Response : {result}"))),
            ("Connect", () => Service?.Connect(result => ShowFriends("Connect", result))),
            ("Image", GetImage),
            ("Close", static () => Service?.Close()),
            ("Fetch Friends", () => Service?.FetchFriends(askForPermission: false, result => ShowFriends("FetchFriends", result))),
            ("Show Achievements UI", static () => Service?.ShowAchievementUI()),
            ("Get Achievements", GetAchievements),
            ("Update Achievements +1", () => UpdateFirst(1.0)),
            ("Update Achievements +5", () => UpdateFirst(5.0)),
            ("Reset Achievements", ResetAchievements)
        );
        window.Picture(() => _googlePlayUserImage);
    }

    private protected static string Describe(IEnumerable<Achievement> achievements) =>
        string.Concat(achievements.Select(static achievement => $"{achievement}\n"));

    private void LogAnswer(string answer) => Logger.Log(GetType().Name, answer);

    private void Warn(string answer) => Logger.LogWarning(GetType().Name, answer);

    private void ShowFriends(string what, ResultState result)
    {
        if (result == ResultState.Success)
            LogAnswer($" {ServiceName} {what} : {DebugSocial.Describe(Service)}");
        else
            Warn($"{ServiceName} Fail to {what}.");
    }

    private void GetImage() =>
        Service?.GetImage(
            (picture, _, _) =>
            {
                LogAnswer($" {typeof(T).Name} ImageResponse : {picture != null}");
                if (picture != null)
                    LogAnswer($" {typeof(T).Name} image size : {picture.Width} x {picture.Height}");
                _googlePlayUserImage = picture;
            },
            -1,
            -1
        );

    private void GetAchievements() =>
        Service?.GetAchievements(
            (result, achievements) =>
            {
                if (result == ResultState.Success)
                    ShowAchievements(achievements ?? []);
                else
                    Warn($"{typeof(T).Name} Fail to Get Achievements.");
            }
        );

    private void UpdateFirst(double progress)
    {
        if (Service is not { Achievements: [var first, ..] } service)
        {
            Warn("No achievement is known yet.");
        }
        else
        {
            service.ReportAchievementProgress(first, progress, (result, achievement) =>
            {
                if (result == ResultState.Success)
                    LogAnswer($" {ProgressService} Achievements Updated {achievement}");
                else
                    Warn($"{ProgressService} Fail to Update Achievements.");
            });
        }
    }

    private void ResetAchievements() =>
        Service?.ResetAllAchievements(result =>
        {
            if (result == ResultState.Success)
                Log.Info($"[DebugSocial] {typeof(T).Name} Achievements reseted : \n{Describe(Service?.Achievements ?? [])}");
            else
                Warn($"{typeof(T).Name} Fail to Reset Achievements.");
        });
}

/// <inheritdoc/>
public sealed class DebugGooglePlay : DebugPlatformGames<GooglePlayAPI>
{
    private protected override string ServiceName => "GooglePlay";

    private protected override void ShowAchievements(Achievement[] achievements)
    {
        Log.Info($"[DebugSocial] {nameof(GooglePlayAPI)} Get {achievements.Length} Achievements :");
        foreach (Achievement achievement in achievements)
            Log.Info($"{achievement}");
    }
}

/// <inheritdoc/>
public sealed class DebugGameCenter : DebugPlatformGames<GameCenterAPI>
{
    private protected override string ServiceName => nameof(GameCenterAPI);

    private protected override void ShowAchievements(Achievement[] achievements) =>
        Log.Info($"[DebugSocial] {nameof(GameCenterAPI)} Achievements Get : \n{Describe(achievements)}");
}
