using Social;

namespace SocialGameplay;

/// <summary>A request to connect the player's account with a social network.</summary>
public sealed class ConnectionOperation(SocialType socialType, Action<SocialType, Result>? callback)
{
    public SocialType SocialType => socialType;
    public Action<SocialType, Result>? Callback => callback;

    /// <summary>Whether the network was asked to connect.</summary>
    internal bool HasBegun { get; set; }
}

// Connects the player's account with social networks.
public sealed partial class SocialGameplayManager
{
    /// <summary>Operations that have no result yet.</summary>
    private readonly List<ConnectionOperation> _operations = [];

    /// <summary>
    /// Connects the player's account with an account of the network. The callback may first get <see cref="Result.DuringSaveTransfer"/>.
    /// </summary>
    /// <param name="forceAutoConnectProtection">Whether to connect without waiting for networks that connect automatically.</param>
    public void Connect(SocialType socialType, Action<SocialType, Result>? callback, bool forceAutoConnectProtection = false)
    {
        if (FindUsable(socialType) is not { } network)
        {
            _operations.RemoveAll(operation => !operation.HasBegun && IsSame(operation));
            callback.Alive?.Invoke(socialType, Result.Failed);
            return;
        }
        ConnectionOperation operation = _operations.Find(IsSame) ?? StoreConnectionAttempt(socialType, callback);
        if (operation.HasBegun)
            return;
        if (DuringAutoConnect && !forceAutoConnectProtection)
        {
            AddAutoConnectListener(OnAutoConnectFinished);
            return;
        }
        operation.HasBegun = true;
        network.Connect(result => OnSocialAPIConnected(operation, result));

        bool IsSame(ConnectionOperation operation) => operation.SocialType == socialType && operation.Callback == callback;
    }

    private ConnectionOperation StoreConnectionAttempt(SocialType socialType, Action<SocialType, Result>? callback)
    {
        var operation = new ConnectionOperation(socialType, callback);
        _operations.Add(operation);
        return operation;
    }

    private void OnAutoConnectFinished()
    {
        foreach (ConnectionOperation operation in _operations.Where(static operation => !operation.HasBegun).ToArray())
            Connect(operation.SocialType, operation.Callback);
    }

    private void OnSocialAPIConnected(ConnectionOperation operation, SocialAPI.ResultState result)
    {
        if (result != SocialAPI.ResultState.Success)
        {
            OnAuthorizationChecked(SharingAccountManager.Result.DoNotConnect, operation);
        }
        else
        {
            SharingAccountManager.Instance.CheckSocialNetworkConnectionAuthorisation(
                operation,
                OnAuthorizationChecked,
                OnSaveTransferMenuOpened
            );
        }
    }

    private static void OnSaveTransferMenuOpened(ConnectionOperation operation) =>
        operation.Callback.Alive?.Invoke(operation.SocialType, Result.DuringSaveTransfer);

    private void OnAuthorizationChecked(SharingAccountManager.Result verdict, ConnectionOperation operation)
    {
        SocialType network = operation.SocialType;
        if (verdict is SharingAccountManager.Result.DoNotConnect or SharingAccountManager.Result.Error)
        {
            GetSocialAPI(network)?.Close();
            SendSocialNetworkConnectedEvent(operation, verdict == SharingAccountManager.Result.Error ? Result.Failed : Result.Cancelled);
        }
        else
        {
            if (network == SocialType.Facebook)
            {
                GetSocialAPI(network)?.GetImage(OnImageRetrieved, -1, -1);
                SendFacebookInformationsAnalytics();
            }
            SendSocialNetworkConnectedEvent(operation, Result.Success);
            SaveSocialProfile(GetSocialAPI(network)?.UserId ?? "", network);
        }
        _operations.Remove(operation);
    }

    /// <summary>Notifies the listeners of a result, and then the operation's own callback.</summary>
    private void SendSocialNetworkConnectedEvent(ConnectionOperation operation, Result result)
    {
        _socialNetworkConnected.Add(operation.Callback);
        _socialNetworkConnected.Alive?.Invoke(operation.SocialType, result);
        _socialNetworkConnected.Remove(operation.Callback);
    }

    private void OnImageRetrieved(Texture? image, string userId, object? customData)
    {
        if (image == null || userId.Length == 0 || Player is not { } player)
            return;
        player.SocialProfile.FacebookUserId = GetSocialAPI(SocialType.Facebook)?.UserId ?? userId;
        player.SocialProfile.FacebookImage = image;
        _socialNetworkImageRetrieved.Alive?.Invoke(SocialType.Facebook);
    }
}
