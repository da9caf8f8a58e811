using Zorvik.Network;

namespace Network;

/// <summary>A signed request about a player. The response may update the player's profile.</summary>
public abstract class QuorPlayerRestRequest<TPlayer>(
    QuorHttpRestRequest.ReadState readWriteState,
    HttpTimeOut httpTimeOut,
    string endPoint,
    string? action,
    QuorHttpRestRequest.Security secureRequest = QuorHttpRestRequest.Security.All
) : QuorServiceRestRequest(readWriteState, secureRequest, httpTimeOut)
    where TPlayer : class
{
    public TPlayer? PlayerProfile { get; set; }

    /// <summary>The action that the services perform, or null if the path alone identifies the request.</summary>
    protected virtual string? Action => action;

    public virtual void AttachPlayerProfile(TPlayer playerProfile) => PlayerProfile = playerProfile;

    /// <summary>
    /// Returns true for the error about an unknown session, which occurs after a restart of the services. The player is then signed in again
    /// automatically.
    /// </summary>
    protected override bool IsExpected(uint errorCode) => errorCode == (uint)HttpStatus.Unauthorized;

    public override bool Perform(QuorHttpRestRequestPool? requestPool)
    {
        _baseEndPoint = ClientRoot;
        _endPoint = endPoint;
        _servletAction = Action;
        if (Action is { } name)
            AddField(QuorServer.Actions.Action, name);
        return base.Perform(requestPool);
    }

    /// <summary>Sends the request without a pool.</summary>
    protected bool Send() => Perform((QuorHttpRestRequestPool?)null);

    /// <summary>Fails the request without sending it. The caller is notified.</summary>
    protected bool Fail(string complaint)
    {
        Logger.LogError(GetType().Name, complaint);
        RegisterError(HttpStatus.BadRequest);
        ResponseEvent?.Invoke(false);
        return false;
    }

    /// <summary>Parses the response. Returns null if it isn't JSON.</summary>
    protected static JSONNode? Parse(HttpResponse response) =>
        string.IsNullOrEmpty(response.Content) ? null : JSONNode.Parse(response.Content);

    /// <summary>Returns a part of the response, or null if the part or the player is missing.</summary>
    protected JSONNode? Find(HttpResponse response, Server.Parameter key)
    {
        if (Parse(response) is not { } data)
            return null;
        if (PlayerProfile is null)
            Logger.LogError(GetType().Name, "Cannot update null player profile.");
        else if (data[key.Value] is { } found)
            return found;
        else
            Logger.LogError(GetType().Name, "Cannot update player profile as there are missing informations in JSON response.");
        return null;
    }
}
