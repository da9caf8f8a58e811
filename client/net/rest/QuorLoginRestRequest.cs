using System.Collections;
using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Logs the player in: fills the profile from the reply and tells the client what to sign with from now on.</summary>
public partial class QuorLoginRestRequest : QuorHttpRestRequest
{
    /// <summary>The server has closed the account.</summary>
    public static readonly uint DeactivatedUserProfileCode = 1015;

    public QuorLoginRestRequest() : base(ReadState.Read, Security.None, HttpTimeOut.Long)
    {
    }

    public QuorPlayerProfile? PlayerProfile { get; private set; }

    /// <summary>Hears whether the login succeeded.</summary>
    public Action<QuorLoginRestRequest, bool>? LoginEvent { get; set; }

    public virtual string CurrentPlatform => Device.Platform.ToString();

    /// <summary>Says who logs in. The profile's secret must be the client's newest.</summary>
    public virtual void AttachPlayerProfile(QuorPlayerProfile playerProfile, ServerSettings? serverSettings)
    {
        PlayerProfile = playerProfile;
        DateTime now = DateTime.Now;
        SetParameters(new Hashtable
        {
            [QuorServer.Parameters.LogAuthLogin.Value] = playerProfile.AuthLogin,
            [QuorServer.Parameters.LogAuthPassword.Value] = playerProfile._AuthPassword,
            [QuorServer.Parameters.LogAuthSecret.Value] = playerProfile._AuthSecret,
            [QuorServer.Parameters.NotificationToken.Value] = playerProfile.NotificationToken,
            [QuorServer.Parameters.Date.Value] = now.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture),
            [QuorServer.Parameters.UtcOffset.Value] = TimeZoneInfo.Local.GetUtcOffset(now).TotalHours,
            [QuorServer.Parameters.Platform.Value] = CurrentPlatform,
            [QuorServer.Parameters.ClientVersion.Value] = serverSettings != null ? serverSettings.ClientVersion : "",
        });
    }

    public override bool Perform()
    {
        _baseEndPoint = ClientRoot;
        _endPoint = QuorServer.EndPoints.AuthLoginEndPoint;
        _servletAction = QuorServer.Actions.AuthLoginAction;
        AddField(QuorServer.Actions.Action, _servletAction);
        return Perform(null);
    }

    public override void OnHttpUploadProgress(HttpRequest request, float progress)
    {
    }

    public override void OnHttpDownloadProgress(HttpRequest request, float progress)
    {
    }

    public override void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess)
    {
        if (httpSuccess)
        {
            PlayerProfile!._SetDeactivated(false);
            if (!Read(httpResponse)) RegisterError(HttpStatus.ServerParsingError);
            HandleError();
        }
        else if (httpResponse.ErrorCode == DeactivatedUserProfileCode) PlayerProfile!._SetDeactivated(true);
        LoginEvent?.Invoke(this, httpResponse.IsSuccess());
    }

    public bool ReadLoginData(HttpResponse httpResponse, JSONNode loginData) => SetProfilesFromJSON(PlayerProfile, loginData);

    private bool Read(HttpResponse httpResponse)
    {
        if (JSONNode.Parse(httpResponse.Content) is not { } loginData) return false;
        bool isRead = ReadRestSecurityInfo(httpResponse, loginData) && ReadLoginData(httpResponse, loginData);
        if (string.IsNullOrEmpty(HttpClient!.AuthLogin)) HttpClient.AuthLogin = PlayerProfile!.AuthLogin;
        return isRead;
    }

    /// <summary>Takes over what requests are signed with.</summary>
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
