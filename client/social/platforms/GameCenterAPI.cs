using System.Collections;
using MessageBoard;

namespace Social;

/// <summary>Connects the game to a phone platform's game service, which sends the player's picture together with their name.</summary>
public sealed class GameCenterAPI(SocialManager socialManager)
    : PlatformGamesAPI(socialManager, SocialType.GameCenter, GCLastConnectionResult)
{
    public const string GCLastConnectionResult = "GCLastConnectionResult";

    /// <summary>Seconds to wait for the sign-in.</summary>
    public const float MaxGCOperationDuration = 30f;

    private ConfirmDialogData? _errorPopup;

    public GameCenterMe GameCenterProfile { get; } = new();
    public override string UserName => GameCenterProfile.UserName;

    /// <summary>Sets the progress of all achievements to 0 after the platform has reset them. Nothing calls this method.</summary>
    public void OnAchievementsReseted(bool success)
    {
        DebugLog($" Achievements reseted : {success}");
        if (!success)
            return;
        foreach (Achievement achievement in _achievements)
            achievement.PercentCompleted = 0.0;
    }

    private protected override double SignInTimeout => MaxGCOperationDuration;

    private protected override void OnBeforeRequest(string wish = "") => DebugLog($"{wish}.");

    private protected override void OnFailed(string what) => Logger.LogWarning(nameof(GameCenterAPI), what);

    private protected override void OnSignedIn(PlatformPlayer player)
    {
        GameCenterProfile.UserId = player.Id;
        GameCenterProfile.UserName = player.Name;
        GameCenterProfile.UserImage = player.Picture;
    }

    private protected override void OnSignInTimeout() =>
        _errorPopup = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            "SOCIAL_GAMECENTER_ERROR_AUTHENTICATE",
            null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );

    private protected override void OnLateSignIn()
    {
        if (_errorPopup is { } shown)
            ConfirmDialogManager.TryGetInstance?.DiscardDialog(shown.Dialog);
        _errorPopup = null;
    }

    private protected override IEnumerator TryGetImage(WaitingOperation operation, ImageCallback? callback)
    {
        DebugLog($" Try to get user image : {UserImage != null}");
        callback.Alive?.Invoke(UserImage, CurrentUserId, null);
        yield break;
    }
}

/// <summary>The player's data on this service. Empty before the sign-in.</summary>
public sealed class GameCenterMe
{
    public string UserId { get; internal set; } = "";
    public Texture? UserImage { get; internal set; }
    public string UserName { get; internal set; } = "";
}
