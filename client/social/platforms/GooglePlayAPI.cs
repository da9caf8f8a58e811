using System.Collections;

namespace Social;

/// <summary>The game service of one kind of phones. It tells where pictures lie, and the game fetches them.</summary>
public sealed class GooglePlayAPI(SocialManager socialManager) : PlatformGamesAPI(socialManager, SocialType.GooglePlay, GPLastConnectionResult)
{
    public const string GPLastConnectionResult = "GPLastConnectionResult";

    public PlatformPlayer? GooglePlayProfile => Player;

    private protected override void SignOut() => Games?.SignOut();

    private protected override IEnumerator TryGetImage(WaitingOperation operation, ImageCallback? callback)
    {
        DebugLog(" Try Get Image.");
        if (UserImage == null && Games is { } games)
        {
            string link = "";
            yield return Wait(operation, done => games.FindPicture(UserId, found => done((link = found).Length > 0)));
            if (operation.State != OperationState.Success) Logger.LogError(nameof(GooglePlayAPI), "Fail to get user image url.");
            else yield return Wait(operation, done => new ImageFetcher(UserId, link, (picture, _, _) =>
            {
                UserImage = picture;
                done(picture != null);
            }, null).Execute());
        }
        callback.Alive?.Invoke(UserImage, Myself, null);
    }

    private protected override void ResetAchievements()
    {
        if (Games is not { } games) return;
        foreach (Achievement achievement in _achievements)
        {
            games.Report(achievement.Id, 0.0, null);
            achievement.PercentCompleted = 0.0;
        }
    }
}
