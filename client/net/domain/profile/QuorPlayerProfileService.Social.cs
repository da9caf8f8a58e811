using Social;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Network;

// Requests about social accounts, friends, and players' names and pictures.
public partial class QuorPlayerProfileService
{
    public void PerformUploadPlayerSocialProfile(
        QuorPlayerProfile player,
        SocialType socialType,
        string userId,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        Upload<QuorUploadSocialProfileRestRequest>(
            player,
            "social profile",
            isNeeded: true,
            LogOnSuccess(callback, "Social profile uploaded"),
            delay,
            requestPool,
            request => request.AttachSocialProfile(player, socialType, userId),
            "social"
        );

    public void PerformCheckSocialStatus(
        IPlayerProfile player,
        SocialType socialType,
        string userId,
        Action<bool, QuorSocialStatus?>? callback,
        TimeSpan? delay = null
    )
    {
        bool canSend = EnsureCanSend(player, "Cannot check social status for a non signed in player. Try logging in before.", isOffline =>
            callback.Alive?.Invoke(isOffline, isOffline ? new QuorSocialStatusFree() : null)
        );
        if (!canSend)
            return;
        var request = Create<QuorCheckSocialStatusRestRequest>(OnCheckSocialStatus, "Fail to Check social status.", delay);
        request.AttachSocialProfile(player, socialType, userId);
        request.Perform(null);

        void OnCheckSocialStatus(QuorCheckSocialStatusRestRequest request, bool isSuccess)
        {
            if (isSuccess)
                LogDebug("Check social status done");
            callback.Alive?.Invoke(isSuccess, request.SocialStatus);
        }
    }

    public void PerformDissociateSocialAccount(
        IPlayerProfile player,
        SocialType socialType,
        string socialId,
        Action<bool>? callback,
        TimeSpan? delay = null
    )
    {
        bool canSend = EnsureCanSend(
            player,
            "Cannot dissociate social account for a non signed in player. Try logging in before.",
            isOffline => callback.Alive?.Invoke(isOffline)
        );
        if (!canSend)
            return;
        var request = Create<QuorDissociateSocialAccountRestRequest>(
            LogOnSuccess(callback, "Dissociate social account done"),
            "Fail to dissociate social account.",
            delay
        );
        request.AttachSocialProfile(player, socialType, socialId);
        request.Perform(null);
    }

    /// <param name="callback">Gets the friends who play this game, and those who don't.</param>
    public void PerformGetConnectedFriends(
        IPlayerProfile player,
        Friend[] friends,
        Action<bool, Friend[]?, Friend[]?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        bool canSend = EnsureCanSend(player, "Cannot get connected friends for a non signed in player. Try logging in before.", isOffline =>
            callback.Alive?.Invoke(isOffline, isOffline ? friends : null, isOffline ? [] : null)
        );
        if (!canSend)
            return;
        var request = Create<QuorGetConnectedFriendsRestRequest>(OnGetConnectedFriends, "", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        request.Perform(friends);

        void OnGetConnectedFriends(QuorGetConnectedFriendsRestRequest request, bool isSuccess) =>
            callback.Alive?.Invoke(isSuccess, request.ConnectedFriends, request.UnconnectedFriends);
    }

    public void PerformGetNicknames(
        QuorPlayerProfile player,
        List<PlayerNickname> playersLogin,
        Action<bool, List<PlayerNickname>>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        bool canSend = EnsureCanSend(player, "Cannot get players nicknames for a non signed in player. Try logging in before.", isOffline =>
            callback.Alive?.Invoke(isOffline, [])
        );
        if (!canSend)
            return;
        var request = Create<QuorGetPlayersNicknameRestRequest>(OnGetNicknames, "", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        request.Perform(playersLogin);

        void OnGetNicknames(QuorGetPlayersNicknameRestRequest request, bool isSuccess) =>
            callback.Alive?.Invoke(isSuccess, request.PlayerNicknames);
    }

    public void PerformUploadPlayerImage(IPlayerProfile player, Texture? image, Action<bool>? callback, TimeSpan? delay = null)
    {
        bool canSend = EnsureCanSend(
            image == null ? null : player,
            "Cannot upload social for a non signed in player or a null image. Try logging in before.",
            isOffline => callback.Alive?.Invoke(isOffline),
            isError: true
        );
        if (!canSend)
            return;
        var request = Create<QuorUploadPlayerImageRestRequest>(OnUploadPlayerImage, "Fail to upload player's image.", delay, isError: true);
        request.AttachPlayerProfile(player, image!);
        request.Perform(null);

        void OnUploadPlayerImage(QuorUploadPlayerImageRestRequest request, bool isSuccess) =>
            LogOnSuccess(callback, "Image uploaded")(isSuccess);
    }

    /// <param name="targetPlayerId">The player's public ID.</param>
    /// <param name="callback">Gets true and null if the player has no picture.</param>
    public void PerformDownloadPlayerImage(
        string targetPlayerId,
        QuorPlayerProfile player,
        Action<bool, Texture?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        bool canSend = EnsureCanSend(
            player,
            "Cannot download image with a non signed in player. Try logging in before.",
            isOffline => callback.Alive?.Invoke(isOffline, isOffline ? new Texture(2, 2) : null),
            isError: true
        );
        if (!canSend)
            return;
        var request = Create<QuorGetPlayerImageLinkRestRequest>(
            (request, isSuccess) => OnGetPlayerImageLink(request, isSuccess, callback, requestEmitter),
            "Fail to download player's image link.",
            delay,
            requestEmitter,
            isError: true
        );
        request.AttachPlayerProfile(player);
        request.Perform(targetPlayerId);
    }

    private void OnGetPlayerImageLink(
        QuorGetPlayerImageLinkRestRequest request,
        bool isSuccess,
        Action<bool, Texture?>? callback,
        IHttpRequestEmitter? requestEmitter
    )
    {
        if (!isSuccess)
            callback.Alive?.Invoke(IsOfflineAllowed, null);
        else if (request.TargetPlayerImageLink.Length == 0)
            callback.Alive?.Invoke(true, null);
        else
            PerformDownloadPlayerImage(request.TargetPlayerImageLink, request.PlayerProfile!, callback, requestEmitter);
    }

    private void PerformDownloadPlayerImage(
        string imageUrl,
        QuorPlayerProfile player,
        Action<bool, Texture?>? callback,
        IHttpRequestEmitter? requestEmitter
    )
    {
        if (!IsChildOfServices(imageUrl))
        {
            Logger.LogWarning(GetType().Name, "A picture's link doesn't belong to the services");
            callback.Alive?.Invoke(false, null);
            return;
        }
        var request = Create<QuorDownloadPlayerImageRestRequest>(
            OnDownloadPlayerImage,
            "Fail to download player's image.",
            null,
            requestEmitter,
            isError: true
        );
        request.AttachPlayerProfile(player);
        request.Perform(imageUrl);

        void OnDownloadPlayerImage(QuorDownloadPlayerImageRestRequest request, bool isSuccess) =>
            callback.Alive?.Invoke(isSuccess || IsOfflineAllowed, request.TargetPlayerImage);
    }

    private Action<bool> LogOnSuccess(Action<bool>? callback, string done) =>
        isSuccess =>
        {
            if (isSuccess)
                LogDebug(done);
            callback.Alive?.Invoke(isSuccess);
        };
}
