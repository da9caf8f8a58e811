namespace Zorvik.Network;

/// <summary>The player, as the device identifies them.</summary>
public interface IUser
{
    string Nickname { get; }
}

/// <summary>The device's own accounts, which consoles have.</summary>
public interface IUserAccount
{
    void Init();
    void DisconnectCurrentUser();
    IUser GetCurrentUser();

    /// <summary>Requests the user's token. The result is stored in the request.</summary>
    void GetAuthToken(AuthTokenRequest request);
    Texture? LoadImage();
}
