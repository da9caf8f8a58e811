using Zorvik.Common.Player;
using Zorvik.Network;

namespace Network;

/// <summary>Signs the player in and out, and exchanges the parts of their career with the services.</summary>
public partial class QuorPlayerProfileService : QuorDomainService
{
    private Listeners<Action> _disconnectionHandler;

    /// <summary>Raised when the player's sign-out has ended, even if the request failed.</summary>
    public event Action _DisconnectionHandler
    {
        add => _disconnectionHandler.Add(value);
        remove => _disconnectionHandler.Remove(value);
    }

    private QuorHttpClient Client => (QuorHttpClient)HttpClient!;

    /// <summary>Signs the player in. The result is in the player's sign-in state.</summary>
    public void PerformLogin(
        QuorPlayerProfile player,
        ServerSettings? serverSettings,
        TimeSpan? delay = null,
        Action<bool>? callback = null
    )
    {
        QuorLoginRestRequest request = PrepareLogin<QuorLoginRestRequest>(player, serverSettings, delay);
        request.LoginEvent = (request, isSuccess) =>
        {
            OnLoginResponse(request, isSuccess);
            callback?.Invoke(isSuccess);
        };
        request.Perform();
    }

    /// <summary>Signs in a player of a console with the console's account token.</summary>
    public void PerformMultiplayerLogin(QuorPlayerProfile player, ServerSettings? serverSettings, string authToken, TimeSpan? delay = null)
    {
        QuorMultiplayerLoginRestRequest request = PrepareLogin<QuorMultiplayerLoginRestRequest>(player, serverSettings, delay);
        request.LoginEvent = OnMultiplayerLoginResponse;
        request.AuthToken = authToken;
        request.Perform();
    }

    /// <summary>Signs the player out immediately, regardless of the services' response.</summary>
    public void PerformLogout(QuorPlayerProfile player, TimeSpan? delay = null)
    {
        var request = CreateRequest<QuorLogoutRestRequest>(delay);
        request.LogoutEvent = OnLogoutResponse;
        request.AttachPlayerProfile(player);
        request.Perform();
        _LogoutClient(player);
    }

    private T PrepareLogin<T>(QuorPlayerProfile player, ServerSettings? serverSettings, TimeSpan? delay)
        where T : QuorLoginRestRequest, new()
    {
        Client.GenerateNewSecret();
        player._AuthSecret = Client.AuthSecret!;
        var request = CreateRequest<T>(delay);
        request.AttachPlayerProfile(player, serverSettings);
        request.Name = "Login request";
        return request;
    }

    private void OnLoginResponse(QuorLoginRestRequest request, bool isSuccess)
    {
        request.PlayerProfile!._State = isSuccess ? SigninState.Signed : SigninState.FailSigned;
        OnMultiplayerLoginResponse(request, isSuccess);
    }

    private void OnMultiplayerLoginResponse(QuorLoginRestRequest request, bool isSuccess)
    {
        QuorPlayerProfile player = request.PlayerProfile!;
        player._MultiplayerState = isSuccess
            ? IPlayerProfile.MultiplayerSigningState.Signed
            : IPlayerProfile.MultiplayerSigningState.FailSigned;
        if (isSuccess)
            LogDebug($"User connected : {player.Nickname} with Auth : {player.AuthLogin}");
        else
            Logger.LogWarning(GetType().Name, "Fail to log user");
        Client._State = player._State;
        DestroyRequest(request);
    }

    private void OnLogoutResponse(QuorLogoutRestRequest request, bool isSuccess)
    {
        if (isSuccess)
            LogDebug($"User logout :{request.PlayerProfile!.AuthLogin}");
        else
            Logger.LogWarning(GetType().Name, "Fail to log out user on server. Log out on client is done anyway.");
        DestroyRequest(request);
        _disconnectionHandler.Alive?.Invoke();
    }

    private void _LogoutClient(IPlayerProfile playerProfile)
    {
        Client.AuthLogin = "";
        Client.AuthSecret = "";
        Client.AuthToken = "";
        playerProfile._AuthSecret = "";
        playerProfile._State = SigninState.NotSigned;
        Client._State = SigninState.NotSigned;
        playerProfile._MultiplayerState = IPlayerProfile.MultiplayerSigningState.NotSigned;
    }
}
