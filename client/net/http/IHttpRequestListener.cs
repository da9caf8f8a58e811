namespace Zorvik.Network;

/// <summary>The owner of a request: hears how it goes.</summary>
public interface IHttpRequestListener
{
    void OnHttpDownloadProgress(HttpRequest request, float progress);
    void OnHttpUploadProgress(HttpRequest request, float progress);
    void OnHttpComplete(HttpRequest request);

    /// <summary>Judges the reply.</summary>
    bool HasHttpError(HttpRequest request);
}

/// <summary>On whose behalf a request goes out. It is asked once more when the request's turn comes.</summary>
public interface IHttpRequestEmitter
{
    bool CanPerformRequest(HttpRequest request);
}

/// <summary>Decides what becomes of a failed request. At least one of the two questions must be answered with yes.</summary>
public interface IHttpRequestErrorHandler
{
    void OnRequestError(HttpRequest request);

    /// <summary>Whether the request ends now.</summary>
    bool TerminateOnError(HttpRequest request);

    /// <summary>Whether nothing more is sent until the player has decided.</summary>
    bool PauseEngineOnError(HttpRequest request);
}
