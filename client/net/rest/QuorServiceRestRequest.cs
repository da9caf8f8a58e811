using Zorvik.Network;

namespace Network;

/// <summary>A request to the game's online services. <see cref="ResponseEvent"/> is also invoked if the request fails.</summary>
public abstract class QuorServiceRestRequest(
    QuorHttpRestRequest.ReadState readWriteState,
    QuorHttpRestRequest.Security secureRequest,
    HttpTimeOut httpTimeOut
) : QuorHttpRestRequest(readWriteState, secureRequest, httpTimeOut)
{
    /// <summary>Called with whether everything succeeded.</summary>
    public Action<bool>? ResponseEvent { get; set; }

    public override void OnHttpUploadProgress(HttpRequest request, float progress) { }

    public override void OnHttpDownloadProgress(HttpRequest request, float progress) { }

    public override void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess)
    {
        if (httpSuccess)
        {
            if (!TryRead(httpResponse))
                RegisterError(HttpStatus.ServerParsingError);
            HandleError();
        }
        ResponseEvent?.Invoke(HasSucceeded(httpResponse));
    }

    /// <summary>
    /// Returns whether the request has succeeded. In a <see cref="QuorHttpRestRequestPool"/>, the parameter is the response to the whole pool, and
    /// errors of this request are in its own <see cref="HttpRequest.Response"/>.
    /// </summary>
    protected bool HasSucceeded(HttpResponse httpResponse) => httpResponse.IsSuccess() && Response.IsSuccess();

    /// <summary>Reads the response. Returns false if it isn't valid for this request.</summary>
    protected virtual bool Read(HttpResponse response) => true;

    /// <param name="action">Added to the address and the form. Null for a plain request.</param>
    protected bool Perform(string baseEndPoint, string endPoint, string? action = null)
    {
        _baseEndPoint = baseEndPoint;
        _endPoint = endPoint;
        _servletAction = action;
        if (action is not null)
            AddField(QuorServer.Actions.Action, action);
        return Perform(null);
    }

    /// <summary>Returns whether the request has its file. Without a file, the request fails and isn't sent.</summary>
    protected bool HasFile([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] object? file, string purpose)
    {
        if (file is not null)
            return true;
        Logger.LogError(GetType().Name, $"Attach a file to {purpose} before performing the request");
        ResponseEvent?.Invoke(false);
        return false;
    }

    private bool TryRead(HttpResponse response)
    {
        try
        {
            return Read(response);
        }
        catch (Exception error)
        {
            Logger.LogError(GetType().Name, $"The response can't be read : {error.Message}", error);
            return false;
        }
    }
}
