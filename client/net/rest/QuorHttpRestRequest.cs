using Zorvik.Network;

namespace Network;

/// <summary>Base class of all requests to the REST servers. Derived classes read the response in <see cref="_OnHttpComplete"/>.</summary>
public partial class QuorHttpRestRequest : HttpRequest, IHttpRequestListener
{
    /// <summary>What protects a request and its reply.</summary>
    [Flags]
    public enum Security
    {
        None = 0,

        /// <summary>The request is signed.</summary>
        Sign = 1,

        /// <summary>The reply must carry the client's token.</summary>
        Token = 2,
        All = Sign | Token,
    }

    /// <summary>What a request does to the server's data, and what a client may do.</summary>
    [Flags]
    public enum ReadState
    {
        Read = 1,
        Write = 2,
    }

    private const uint WrongToken = 1011;

    protected Security _secureRequest;
    protected ReadState _readWriteState;
    protected string _baseEndPoint = "";
    protected string _endPoint = "";
    protected string? _servletAction = "";
    protected object? _customData;

    public QuorHttpRestRequest(ReadState readWriteState, Security secureRequest, HttpTimeOut httpTimeOut)
        : base(httpTimeOut) => (_readWriteState, _secureRequest) = (readWriteState, secureRequest);

    public Security SecureRequest => _secureRequest;
    public ReadState ReadWriteState => _readWriteState;

    /// <summary>The server's root, without a slash at its end.</summary>
    public string BaseEndPoint
    {
        get => _baseEndPoint;
        set => _baseEndPoint = value;
    }

    /// <summary>The path behind the root, from <see cref="QuorServer.EndPoints"/>.</summary>
    public string EndPoint
    {
        get => _endPoint;
        set => _endPoint = value;
    }

    /// <summary>The action, from <see cref="QuorServer.Actions"/>.</summary>
    public string? ServletAction
    {
        get => _servletAction;
        set => _servletAction = value;
    }

    /// <summary>Data of the caller.</summary>
    public object? CustomData
    {
        get => _customData;
        set => _customData = value;
    }

    /// <summary>
    /// Whether the request needs a connection that is encrypted or stays on this machine. False only for requests without data of the player.
    /// </summary>
    protected virtual bool NeedsPrivateRoot => true;

    /// <summary>The root of the client's server, which most requests go to.</summary>
    protected string ClientRoot => HttpClient != null ? HttpClient.BaseEndPoint : "";

    private QuorHttpClient Client => (QuorHttpClient)HttpClient!;

    public override bool Perform() => Perform(null);

    /// <summary>Sends the request, or adds it to the pool if pools are enabled.</summary>
    public virtual bool Perform(QuorHttpRestRequestPool? requestPool)
    {
        RequestListener = this;
        Url = _baseEndPoint + BuildFinalEndpoint();
        if (HttpClient == null)
            return Fail("Cannot execute request without an HttpClient.");
        if (!CompatibleReadState())
            return Fail("Cannot execute request as the read state is not compatible with HttpClient.");
        if (NeedsPrivateRoot && !WebAddress.IsPrivate(Url))
            return Fail($"Cannot execute request as \"{Url}\" is not encrypted.");
        // A pool would lose the binary parts.
        if (requestPool is not null && NetworkManager != null && NetworkManager.UseRequestsPool && !HasBinaryData())
            return requestPool.AddRequest(this);
        return base.Perform();
    }

    public string BuildFinalEndpoint() => string.IsNullOrEmpty(_servletAction) ? _endPoint : $"{_endPoint}/{_servletAction}";

    /// <summary>Returns whether the client is allowed to do what this request does.</summary>
    public bool CompatibleReadState() => (Client.ClientReadState & _readWriteState) != 0;

    public virtual void OnHttpStatus(HttpRequest request) => Logger.LogWarning(GetType().Name, "OnHttpStatus To be implemented");

    public virtual void OnHttpUploadProgress(HttpRequest request, float progress) =>
        Logger.LogWarning(GetType().Name, "OnHttpUploadProgress To be implemented");

    public virtual void OnHttpDownloadProgress(HttpRequest request, float progress) =>
        Logger.LogWarning(GetType().Name, "OnHttpDownloadProgress To be implemented");

    public virtual bool HasHttpError(HttpRequest request)
    {
        if (request != this)
            Logger.LogError(GetType().Name, "Receive an OnHttpComplete from a request different than me.");
        if (request.Response.IsSuccess() && !CheckTokenValidity(request))
            request.Response.SetError(WrongToken, request.MessageOf(WrongToken));
        if (IsExpected(request.Response.ErrorCode))
            return false;
        request.HandleError();
        return request.Response.IsFailed();
    }

    /// <summary>Returns whether an error can happen in normal play. Only the caller is notified of such an error.</summary>
    protected virtual bool IsExpected(uint errorCode) => false;

    public virtual void OnHttpComplete(HttpRequest request) => _OnHttpComplete(request.Response, request.Response.IsSuccess());

    /// <summary>Reads the response, and notifies the caller.</summary>
    public virtual void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess) { }

    private bool Fail(string reason)
    {
        Logger.LogError(GetType().Name, reason);
        RegisterError(HttpStatus.BadRequest);
        OnHttpComplete(this);
        return false;
    }
}
