using Zorvik.Network;

namespace Network;

/// <summary>
/// A request that one of the services makes: names its address, reads its reply, and tells the service in any case. A reply that can't be
/// read is a failed one.
/// </summary>
public abstract class QuorServiceRestRequest(
    QuorHttpRestRequest.ReadState readWriteState, QuorHttpRestRequest.Security secureRequest, HttpTimeOut httpTimeOut)
    : QuorHttpRestRequest(readWriteState, secureRequest, httpTimeOut)
{
    /// <summary>Hears whether all went well.</summary>
    public Action<bool>? ResponseEvent { get; set; }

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
            if (!TryRead(httpResponse)) RegisterError(HttpStatus.ServerParsingError);
            HandleError();
        }
        ResponseEvent?.Invoke(HasSucceeded(httpResponse));
    }

    /// <summary>Requests in a pool share its reply, but each has to make sense of it for itself.</summary>
    protected bool HasSucceeded(HttpResponse httpResponse) => httpResponse.IsSuccess() && Response.IsSuccess();

    /// <summary>Answers false when the reply isn't what was asked for.</summary>
    protected virtual bool Read(HttpResponse response) => true;

    /// <param name="action">Goes into the address and the form. None makes it a plain question.</param>
    protected bool Perform(string baseEndPoint, string endPoint, string? action = null)
    {
        (_baseEndPoint, _endPoint, _servletAction) = (baseEndPoint, endPoint, action);
        if (action is not null) AddField(QuorServer.Actions.Action, action);
        return Perform(null);
    }

    /// <summary>Without what it is about, a request fails before anything is sent.</summary>
    protected bool HasFile([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] object? file, string purpose)
    {
        if (file is not null) return true;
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
            Logger.LogError(GetType().Name, $"The reply can't be read : {error.Message}", error);
            return false;
        }
    }
}
