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

/// <summary>The object for which a request is sent. It can cancel the request just before the client sends it.</summary>
public interface IHttpRequestEmitter
{
    bool CanPerformRequest(HttpRequest request);
}

/// <summary>Decides what happens after a request has failed.</summary>
public interface IHttpRequestErrorHandler
{
    void OnRequestError(HttpRequest request);

    /// <summary>Returns whether the request ends now. It also ends if <see cref="PauseEngineOnError"/> returns false.</summary>
    bool TerminateOnError(HttpRequest request);

    /// <summary>Returns whether the client pauses until the player has decided how to continue.</summary>
    bool PauseEngineOnError(HttpRequest request);
}
