namespace Zorvik.Network;

/// <summary>The account that this device's user has outside the game.</summary>
public sealed class UserAccount : TrueSingleton<UserAccount>, IUserAccount
{
    private readonly IUserAccount _internal = new UserAccount_default();

    public void Init() => _internal.Init();

    public void DisconnectCurrentUser() => _internal.DisconnectCurrentUser();

    public IUser GetCurrentUser() => _internal.GetCurrentUser();

    public void GetAuthToken(AuthTokenRequest request) => _internal.GetAuthToken(request);

    public Texture? LoadImage() => _internal.LoadImage();
}
