using System.Collections;
using System.Globalization;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Network;

/// <summary>Logs the player in, and reads their profile from the response. The client can then sign requests.</summary>
public partial class QuorLoginRestRequest : QuorServiceRestRequest
{
    /// <summary>The error code for an account that the server has closed.</summary>
    public static readonly uint DeactivatedUserProfileCode = 1015;

    public QuorLoginRestRequest()
        : base(ReadState.Read, Security.None, HttpTimeOut.Long) =>
        ResponseEvent = isSuccess =>
        {
            if (PlayerProfile is { } player)
            {
                player._MultiplayerState = isSuccess
                    ? IPlayerProfile.MultiplayerSigningState.Signed
                    : IPlayerProfile.MultiplayerSigningState.FailSigned;
            }
            if (isSuccess)
                QuorPlayerProgressionHelper.SaveProfile();
            LoginEvent?.Invoke(this, isSuccess);
        };

    public QuorPlayerProfile? PlayerProfile { get; private set; }

    /// <summary>Called with whether the login succeeded.</summary>
    public Action<QuorLoginRestRequest, bool>? LoginEvent { get; set; }

    public virtual string CurrentPlatform => Device.Platform.ToString();

    /// <summary>Sets the player to log in. Their `_AuthSecret` must already be set, because the request sends it to the server.</summary>
    public virtual void AttachPlayerProfile(QuorPlayerProfile playerProfile, ServerSettings? serverSettings)
    {
        PlayerProfile = playerProfile;
        DateTime now = DateTime.Now;
        SetParameters(
            new Hashtable
            {
                [QuorServer.Parameters.LogAuthLogin.Value] = playerProfile.AuthLogin,
                [QuorServer.Parameters.LogAuthPassword.Value] = playerProfile._AuthPassword,
                [QuorServer.Parameters.LogAuthSecret.Value] = playerProfile._AuthSecret,
                [QuorServer.Parameters.NotificationToken.Value] = playerProfile.NotificationToken,
                [QuorServer.Parameters.Date.Value] = now.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture),
                [QuorServer.Parameters.UtcOffset.Value] = TimeZoneInfo.Local.GetUtcOffset(now).TotalHours,
                [QuorServer.Parameters.Platform.Value] = CurrentPlatform,
                [QuorServer.Parameters.ClientVersion.Value] = serverSettings != null ? serverSettings.ClientVersion : "",
            }
        );
    }

    public override bool Perform() => Perform(ClientRoot, QuorServer.EndPoints.AuthLoginEndPoint, QuorServer.Actions.AuthLoginAction);

    public override void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess)
    {
        if (httpSuccess || httpResponse.ErrorCode == DeactivatedUserProfileCode)
            PlayerProfile!._SetDeactivated(!httpSuccess);
        base._OnHttpComplete(httpResponse, httpSuccess);
    }

    public bool ReadLoginData(HttpResponse httpResponse, JSONNode loginData) => SetProfilesFromJSON(PlayerProfile, loginData);

    protected override bool Read(HttpResponse response)
    {
        if (JSONNode.Parse(response.Content) is not { } loginData)
            return false;
        bool isRead = ReadRestSecurityInfo(response, loginData) && ReadLoginData(response, loginData);
        if (string.IsNullOrEmpty(HttpClient!.AuthLogin))
            HttpClient.AuthLogin = PlayerProfile!.AuthLogin;
        return isRead;
    }

    /// <summary>Stores what requests are signed with.</summary>
    private bool ReadRestSecurityInfo(HttpResponse httpResponse, JSONNode loginData)
    {
        if (loginData[QuorServer.Parameters.LogAuthToken.Value] is not { } token || string.IsNullOrEmpty(PlayerProfile!._AuthSecret))
            return false;
        var client = (QuorHttpClient)HttpClient!;
        client.AuthLogin = httpResponse.TryGetCookie(QuorServer.Parameters.LogAuthLogin.Value);
        client.AuthToken = token.AsText;
        client.AuthSecret = PlayerProfile._AuthSecret;
        client.SupportId = httpResponse.TryGetCookie(QuorServer.Parameters.SupportId.Value);
        return true;
    }
}
