namespace Zorvik.Network;

/// <summary>A request to a server, with its response. The client sends the requests in order, and notifies their listeners.</summary>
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

    /// <summary>The form that is posted; null if there is nothing to post.</summary>
    public WebForm? RequestForm { get; private set; }

    /// <summary>The earliest time at which the request is sent, in UTC.</summary>
    public DateTime LaunchDate { get; internal set; }
    public string Url { get; set; } = "";
    public string Name { get; set; } = "";
    public HttpTimeOut TimeOut { get; }

    /// <summary>Maximum size of the whole response after decompression.</summary>
    public virtual int MaxResponseBytes => MaxResponseSizes.Default;

    /// <summary>Start and end of the last attempt, in seconds of real time.</summary>
    public float TimeStart { get; internal set; }
    public float TimeEnd { get; internal set; }
    public TimeSpan Duration { get; internal set; }

    /// <summary>Bytes of the last attempt.</summary>
    public float BytesDownloaded { get; internal set; }
    public float BytesUploaded { get; internal set; }

    /// <summary>Bytes that compression has saved so far, in the response and in the request.</summary>
    public float BytesInSaved { get; internal set; }
    public float BytesOutSaved { get; internal set; }

    /// <summary>Remaining number of repetitions after a time-out.</summary>
    public int RequestRetryCount { get; internal set; }

    public float UploadProgress { get; private set; }
    public float DownloadProgress { get; private set; }
    public float GlobalProgress => 0.5f * UploadProgress + 0.5f * DownloadProgress;

    /// <summary>Whether to leave the request out of the statistics.</summary>
    public bool IgnoreStats { get; set; }

    /// <summary>Whether the request is sent inside another one.</summary>
    public bool IsPooled { get; set; }

    public override void Restart() => Restart(HttpRequestState.None);

    /// <summary>Resets the request, so that it can be sent again. Its content is kept.</summary>
    public virtual void Restart(HttpRequestState state)
    {
        base.Restart();
        Response.Restart();
        State = state;
        TimeEnd = 0f;
        TimeStart = 0f;
        Duration = TimeSpan.Zero;
        DownloadProgress = 0f;
        UploadProgress = 0f;
        IsPooled = false;
    }

    /// <summary>Notifies the listener of the result. If the listener throws, the request counts as failed.</summary>
    public virtual void OnComplete(HttpRequestState state, bool endRequest)
    {
        State = state;
        if (endRequest && HttpClient is { NetworkDebugMode: true })
            _PrintResponse();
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
        if (endRequest)
            HttpClient?._EndRequest(this);
    }

    /// <summary>Builds the form, and adds the request to the client's queue.</summary>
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
        if (NetworkManager != null && NetworkManager.NetworkDebugMode)
            TraceCaller();
        return true;
    }

    /// <summary>Aborts the request without notifying the listener.</summary>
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
        if (!(progress is > 0f and <= 1f))
            return;
        UploadProgress = progress;
        RequestListener?.OnHttpUploadProgress(this, progress);
    }

    public virtual void OnHttpDownloadProgress(float progress)
    {
        if (!(progress is > 0f and <= 1f))
            return;
        DownloadProgress = progress;
        RequestListener?.OnHttpDownloadProgress(this, progress);
    }

    /// <summary>Called before the form is built. Requests can create their content here.</summary>
    public virtual void PreBuildRequest() { }

    public virtual WebForm? BuildRequestForm()
    {
        if (Fields.Count == 0 && BinaryData.Count == 0)
            return null;
        var form = new WebForm();
        foreach (HttpStringData field in Fields)
            form.AddField(field.Key, field.Value);
        foreach (HttpBinaryData part in BinaryData)
        {
            if (HasContent(part))
                form.AddBinary(part.Key, part.Contents, part.FileName, part.MimeType);
        }
        return form;
    }

    public virtual Dictionary<string, string> BuildHeaders(WebForm? form)
    {
        if (form is null)
            return Headers;
        foreach ((string name, string value) in form.Headers)
            Headers[name] = value;
        return Headers;
    }

    public virtual bool HasHttpError() => RequestListener?.HasHttpError(this) ?? Response.IsFailed();

    /// <summary>Marks the response as failed. The first failure is kept.</summary>
    public void RegisterError(HttpStatus error)
    {
        if (Response.IsFailed() || Response.ErrorCode == (uint)error)
            return;
        Response.SetError((uint)error, MessageOf((uint)error));
    }

    /// <summary>Passes the error of a failed response to the error handler.</summary>
    public void HandleError()
    {
        if (Response.IsFailed())
            HttpErrorHandler?.HandleError(this, Response.ErrorCode, Response.ErrorMessage);
    }

    internal string MessageOf(uint errorCode) => HttpErrorHandler?.GetErrorMessageFromCode(errorCode) ?? HttpErrorHandler.UnknownError;

    private static bool HasContent(HttpBinaryData part) => part is { Key: not null, Contents: not null };
}
