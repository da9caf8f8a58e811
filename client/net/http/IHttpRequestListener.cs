namespace Zorvik.Network;

/// <summary>The owner of a request, which is notified of its progress.</summary>
public interface IHttpRequestListener
{
    void OnHttpDownloadProgress(HttpRequest request, float progress);
    void OnHttpUploadProgress(HttpRequest request, float progress);
    void OnHttpComplete(HttpRequest request);

    /// <summary>Returns whether the response is an error.</summary>
    bool HasHttpError(HttpRequest request);
}

/// <summary>The object for which a request is sent. It can still prevent this when the request's turn comes.</summary>
public interface IHttpRequestEmitter
{
    bool CanPerformRequest(HttpRequest request);
}

/// <summary>Decides what happens with a failed request. At least one of the two functions must return true.</summary>
public interface IHttpRequestErrorHandler
{
    void OnRequestError(HttpRequest request);

    /// <summary>Returns whether the request ends now.</summary>
    bool TerminateOnError(HttpRequest request);

    /// <summary>Returns whether nothing more is sent until the player has decided.</summary>
    bool PauseEngineOnError(HttpRequest request);
}
