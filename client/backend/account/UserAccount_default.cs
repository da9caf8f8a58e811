namespace Zorvik.Network;

/// <summary>
/// Replaces a console's user account on desktop computers. The user has no name or picture, and their token is a setting of the network manager.
/// </summary>
public sealed class UserAccount_default : IUserAccount
{
    public void Init() { }

    public void DisconnectCurrentUser() { }

    public IUser GetCurrentUser() => new User_default();

    public void GetAuthToken(AuthTokenRequest request)
    {
        request.SetToken(INetworkManager.HasInstance ? INetworkManager.Instance.UserAccountToken : "");
        if (!request.IsSuccess)
            Logger.LogError(nameof(UserAccount_default), "No account token is set : external services don't know this user");
        request.SetFinished();
    }

    public Texture? LoadImage() => null;

    private sealed class User_default : IUser
    {
        public string Nickname => "";
    }
}
