using System.Text;
using Zorvik.Network;

namespace Network;

/// <summary>Base class of all requests to the REST servers. Signs the request and checks the reply, as its <see cref="Security"/> requires.</summary>
public class QuorHttpRestRequest : HttpRequest, IHttpRequestListener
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

    public override Dictionary<string, string> BuildHeaders(WebForm? requestForm)
    {
        if (_secureRequest.HasFlag(Security.Sign))
        {
            QuorHttpClient client = Client;
            SetCookie(
                QuorServer.Parameters.GeneralParamAuthSign.Value,
                ComputeSign(BuildFinalEndpoint(), SignedData(), client.AuthSecret, client.AuthLogin, client.AuthToken)
            );
            SetCookie(QuorServer.Parameters.LogAuthToken.Value, client.AuthToken ?? "");
            SetCookie(QuorServer.Parameters.LogAuthLogin.Value, client.AuthLogin ?? "");
            SetCookie(QuorServer.Parameters.SupportId.Value, client.SupportId);
            GenerateTimeStamp();
        }
        return base.BuildHeaders(requestForm);
    }

    public virtual void GenerateTimeStamp() => SetCookie(QuorServer.Parameters.GeneralParamAuthTimeStamp.Value, Client.GenerateTimeStamp());

    /// <summary>Returns the signature, or an empty text if an argument is null.</summary>
    public string ComputeSign(string? url, byte[]? data, string? authSecret, string? authLogin, string? authToken)
    {
        if (url is null || data is null || authSecret is null || authLogin is null || authToken is null)
        {
            Logger.LogError(GetType().Name, "Cannot compute sign because one of the parameters is null.");
            return "";
        }
        return RestSignature.Compute(authSecret, url, authLogin, authToken, data);
    }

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

    /// <summary>Returns whether the response contains the client's token. Also true if the request doesn't require the token.</summary>
    public bool CheckTokenValidity(HttpRequest httpRequest)
    {
        if (!_secureRequest.HasFlag(Security.Token))
            return true;
        string cookie = QuorServer.Parameters.LogAuthToken.Value;
        return httpRequest.Response.HasCookie(cookie) && httpRequest.Response.GetCookie(cookie) == Client.AuthToken;
    }

    public virtual void OnHttpComplete(HttpRequest request) => _OnHttpComplete(request.Response, request.Response.IsSuccess());

    /// <summary>Reads the response, and notifies the caller. Overridden by derived classes.</summary>
    public virtual void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess) { }

    /// <summary>Returns whether an error can happen in normal play. Only the caller is notified of such an error.</summary>
    protected virtual bool IsExpected(uint errorCode) => false;

    private bool Fail(string reason)
    {
        Logger.LogError(GetType().Name, reason);
        RegisterError(HttpStatus.BadRequest);
        OnHttpComplete(this);
        return false;
    }

    /// <summary>Returns the bytes to sign: the binary parts, or the text fields if there are no binary parts.</summary>
    private byte[] SignedData()
    {
        if (HasBinaryData())
        {
            BinaryData.Sort();
            return [.. BinaryData.SelectMany(part => part.Contents)];
        }
        Fields.Sort();
        return Encoding.UTF8.GetBytes(string.Concat(Fields.Select(field => field.Value)));
    }
}
