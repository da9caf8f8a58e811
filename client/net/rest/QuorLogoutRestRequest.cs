using Zorvik.Network;

namespace Network;

/// <summary>Notifies the server that the player leaves.</summary>
public class QuorLogoutRestRequest : QuorServiceRestRequest
{
    public QuorLogoutRestRequest()
        : base(ReadState.Read, Security.Sign, HttpTimeOut.Short) => ResponseEvent = isSuccess => LogoutEvent?.Invoke(this, isSuccess);

    public QuorPlayerProfile? PlayerProfile { get; private set; }

    /// <summary>Called with whether the server was notified.</summary>
    public Action<QuorLogoutRestRequest, bool>? LogoutEvent { get; set; }

    public virtual void AttachPlayerProfile(QuorPlayerProfile playerProfile) => PlayerProfile = playerProfile;

    public override bool Perform() => Perform(ClientRoot, QuorServer.EndPoints.AuthLogoutEndPoint, QuorServer.Actions.AuthLogoutAction);
}
