namespace Zorvik.Network;

/// <summary>
/// One exchange with a server. A service makes it, the caller fills it and performs it, the client sends it when its turn comes
/// and tells the listener how it went.
/// </summary>
public partial class HttpRequest : HttpMessage
{
    public HttpRequest(HttpTimeOut timeOut) => TimeOut = timeOut;

    public INetworkManager? NetworkManager { get; set; }
    public HttpClient? HttpClient { get; set; }
    public HttpRequestManager? HttpRequestManager { get; set; }
    public HttpErrorHandler? HttpErrorHandler { get; set; }
    public HttpRequestState State { get; private set; }
    public IHttpRequestListener? RequestListener { get; set; }
    public IHttpRequestEmitter? RequestEmitter { get; set; }
    public HttpResponse Response { get; } = new();

    /// <summary>None when there is nothing to post.</summary>
    public WebForm? RequestForm { get; private set; }

    /// <summary>Universal time before which the request doesn't go out.</summary>
    public DateTime LaunchDate { get; internal set; }
    public string Url { get; set; } = "";
    public string Name { get; set; } = "";
    public HttpTimeOut TimeOut { get; }

    /// <summary>Size that the whole reply may have, unpacked.</summary>
    public virtual int MaxResponseBytes => MaxResponseSizes.Default;

    /// <summary>Seconds of real time at which the last attempt started and ended.</summary>
    public float TimeStart { get; internal set; }
    public float TimeEnd { get; internal set; }
    public TimeSpan Duration { get; internal set; }

    /// <summary>Bytes of the last attempt.</summary>
    public float BytesDownloaded { get; internal set; }
    public float BytesUploaded { get; internal set; }

    /// <summary>Bytes that compression has saved so far, in the reply and in the request.</summary>
    public float BytesInSaved { get; internal set; }
    public float BytesOutSaved { get; internal set; }

    /// <summary>How often the request may still be sent again after a time-out.</summary>
    public int RequestRetryCount { get; internal set; }

    public float UploadProgress { get; private set; }
    public float DownloadProgress { get; private set; }
    public float GlobalProgress => 0.5f * UploadProgress + 0.5f * DownloadProgress;

    /// <summary>Leaves the request out of the statistics.</summary>
    public bool IgnoreStats { get; set; }

    /// <summary>The request travels inside another one.</summary>
    public bool IsPooled { get; set; }

    public override void Restart() => Restart(HttpRequestState.None);

    /// <summary>Makes the request ready to be sent again; what was filled in stays.</summary>
    public virtual void Restart(HttpRequestState state)
    {
        base.Restart();
        Response.Restart();
        State = state;
        TimeStart = TimeEnd = 0f;
        Duration = TimeSpan.Zero;
        UploadProgress = DownloadProgress = 0f;
        IsPooled = false;
    }

    /// <summary>
    /// Tells the listener that it is over. A listener that fails makes the request a failed one, and never keeps it from ending.
    /// </summary>
    public virtual void OnComplete(HttpRequestState state, bool endRequest)
    {
        State = state;
        if (endRequest && HttpClient is { NetworkDebugMode: true }) _PrintResponse();
        try
        {
            RequestListener?.OnHttpComplete(this);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            RegisterError(HttpStatus.ServerParsingError);
            State = HttpRequestState.Error;
        }
        if (endRequest) HttpClient?._EndRequest(this);
    }

    /// <summary>Builds the form and puts the request into the client's queue.</summary>
    public virtual bool Perform()
    {
        if (State != HttpRequestState.None || EngineHttpRequest is not null)
            Logger.LogError(GetType().Name, "Cannot perform a request which is not in the initial state. Try calling Reset().");
        PreBuildRequest();
        TraceFields();
        HttpRequestCompressor.CompressRequest(this);
        RequestForm = BuildRequestForm();
        BuildHeaders(RequestForm);
        State = HttpRequestState.Pending;
        HttpClient!._AddToRequestQueue(this, Url, RequestForm, Headers);
        if (NetworkManager != null && NetworkManager.NetworkDebugMode) TraceCaller();
        return true;
    }

    /// <summary>Gives the request up. Nobody is told.</summary>
    public virtual void Abort()
    {
        State = HttpRequestState.Aborted;
        HttpClient?._AbortRequest(this);
    }

    public virtual bool SetState(HttpRequestState state)
    {
        State = state;
        return true;
    }

    public virtual void OnHttpUploadProgress(float progress)
    {
        if (!(progress is > 0f and <= 1f)) return;
        UploadProgress = progress;
        RequestListener?.OnHttpUploadProgress(this, progress);
    }

    public virtual void OnHttpDownloadProgress(float progress)
    {
        if (!(progress is > 0f and <= 1f)) return;
        DownloadProgress = progress;
        RequestListener?.OnHttpDownloadProgress(this, progress);
    }

    /// <summary>For requests that put their content together at the last moment.</summary>
    public virtual void PreBuildRequest()
    {
    }

    public virtual WebForm? BuildRequestForm()
    {
        if (Fields.Count == 0 && BinaryData.Count == 0) return null;
        var form = new WebForm();
        foreach (HttpStringData field in Fields) form.AddField(field.Key, field.Value);
        foreach (HttpBinaryData part in BinaryData)
        {
            if (HasContent(part)) form.AddBinary(part.Key, part.Contents, part.FileName, part.MimeType);
        }
        return form;
    }

    public virtual Dictionary<string, string> BuildHeaders(WebForm? form)
    {
        if (form is null) return Headers;
        foreach ((string name, string value) in form.Headers) Headers[name] = value;
        return Headers;
    }

    public virtual bool HasHttpError() => RequestListener?.HasHttpError(this) ?? Response.IsFailed();

    /// <summary>Marks the reply as failed. The first failure stays.</summary>
    public void RegisterError(HttpStatus error)
    {
        if (Response.IsFailed() || Response.ErrorCode == (uint)error) return;
        Response.SetError((uint)error, MessageOf((uint)error));
    }

    /// <summary>Reports a failed reply to whoever shows errors to the player.</summary>
    public void HandleError()
    {
        if (Response.IsFailed()) HttpErrorHandler?.HandleError(this, Response.ErrorCode, Response.ErrorMessage);
    }

    internal string MessageOf(uint errorCode) => HttpErrorHandler?.GetErrorMessageFromCode(errorCode) ?? HttpErrorHandler.UnknownError;

    private static bool HasContent(HttpBinaryData part) => part is { Key: not null, Contents: not null };
}
