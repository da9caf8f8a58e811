using System.Collections;

namespace Social;

/// <summary>
/// Connects the game to the game service of a phone platform. The service sends a link to the player's picture, which the game downloads.
/// </summary>
public sealed class GooglePlayAPI(SocialManager socialManager)
    : PlatformGamesAPI(socialManager, SocialType.GooglePlay, GPLastConnectionResult)
{
    public const string GPLastConnectionResult = "GPLastConnectionResult";

    public GooglePlayMe GooglePlayProfile { get; } = new();
    public override string UserName => GooglePlayProfile.UserName;

    private protected override void OnSignedIn(PlatformPlayer player)
    {
        GooglePlayProfile.UserId = player.Id;
        GooglePlayProfile.UserName = player.Name;
        GooglePlayProfile.UserImage = player.Picture;
        Log.Info($"{player.Id} {player.Name} is now connected");
    }

    private protected override void SignOut() => Games?.SignOut();

    private protected override IEnumerator TryGetImage(WaitingOperation operation, ImageCallback? callback)
    {
        DebugLog(" Try Get Image.");
        if (UserImage == null && Games is { } games)
        {
            yield return Wait(operation, done => games.FindPicture(UserId, found => done(OnImageUrlReceived(found))));
            if (operation.State != OperationState.Success)
                Logger.LogError(nameof(GooglePlayAPI), "Fail to get user image url.");
            else
                yield return Download(operation, GooglePlayProfile.UserImageURL);
        }
        else
            operation.State = OperationState.Success;
        callback.Alive?.Invoke(UserImage, CurrentUserId, null);
    }

    private bool OnImageUrlReceived(string url)
    {
        GooglePlayProfile.UserImageURL = url;
        return url.Length > 0;
    }

    /// <summary>Downloads the player's picture. The link must use HTTPS, so that it can't lead to a file on this device.</summary>
    private IEnumerator Download(WaitingOperation operation, string link)
    {
        operation.State = OperationState.Running;
        string error = "The link leads to no web page";
        if (Uri.TryCreate(link, UriKind.Absolute, out Uri? address) && address.Scheme == Uri.UriSchemeHttps)
        {
            WebTransfer transfer = WebTransfer.Get(link, mostBytes: FriendsImageManager.MaxBytes);
            yield return transfer;
            error = transfer.Error;
            if (error.Length == 0)
                UserImage = Texture.TryRead(transfer.Bytes, FriendsImageManager.MaxSideLength);
        }
        if (error.Length > 0)
            Logger.LogError(nameof(GooglePlayAPI), $"Fail to get user image from url {link}");
        operation.State = UserImage != null ? OperationState.Success : OperationState.Failed;
        DebugLog($"Get image finished : {operation.State} : {UserImage?.Width ?? 0}x{UserImage?.Height ?? 0}");
    }

    private protected override void ResetAllAchievementsProgress()
    {
        if (Games is not { } games)
            return;
        foreach (Achievement achievement in _achievements)
        {
            games.Report(achievement.Id, 0.0, null);
            achievement.PercentCompleted = 0.0;
        }
    }
}

/// <summary>The player's data on this service. Empty before the sign-in.</summary>
public sealed class GooglePlayMe
{
    public string UserId { get; internal set; } = "";
    public Texture? UserImage { get; internal set; }

    /// <summary>The address of the player's picture, once the game has requested it.</summary>
    public string UserImageURL { get; internal set; } = "";
    public string UserName { get; internal set; } = "";
}
