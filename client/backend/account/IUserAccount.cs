namespace Zorvik.Network;

/// <summary>Who plays, as the device knows it.</summary>
public interface IUser
{
    string Nickname { get; }
}

/// <summary>The device's own accounts: consoles have some.</summary>
public interface IUserAccount
{
    void Init();
    void DisconnectCurrentUser();
    IUser GetCurrentUser();

    /// <summary>The request tells when it is finished.</summary>
    void GetAuthToken(AuthTokenRequest request);
    Texture? LoadImage();
}
