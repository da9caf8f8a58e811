using Zorvik.Network;

namespace Network;

/// <summary>Tells the server that the player leaves.</summary>
public class QuorLogoutRestRequest : QuorHttpRestRequest
{
    public QuorLogoutRestRequest() : base(ReadState.Read, Security.Sign, HttpTimeOut.Short)
    {
    }

    public QuorPlayerProfile? PlayerProfile { get; private set; }

    /// <summary>Hears whether the server took note.</summary>
    public Action<QuorLogoutRestRequest, bool>? LogoutEvent { get; set; }

    public virtual void AttachPlayerProfile(QuorPlayerProfile playerProfile) => PlayerProfile = playerProfile;

    public override bool Perform()
    {
        _baseEndPoint = ClientRoot;
        _endPoint = QuorServer.EndPoints.AuthLogoutEndPoint;
        _servletAction = QuorServer.Actions.AuthLogoutAction;
        AddField(QuorServer.Actions.Action, _servletAction);
        return Perform(null);
    }

    public override void OnHttpUploadProgress(HttpRequest request, float progress)
    {
    }

    public override void OnHttpDownloadProgress(HttpRequest request, float progress)
    {
    }

    public override void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess) => LogoutEvent?.Invoke(this, httpSuccess);
}
