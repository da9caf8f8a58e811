using System.Collections;
using System.Diagnostics;
using System.Text;

namespace Zorvik.Network;

// Sends a request, perhaps again after a time-out, and ends it.
public abstract partial class HttpClient
{
    private const float NoTimeout = 9_999_999f;

    // A new object for each request. When it changes, the routine of the former request stops.
    private object? _sendingToken;

    /// <summary>Starts to send a request that has left the queue.</summary>
    public virtual void _PerformRequest(HttpRequest request, string url, WebForm? form, Dictionary<string, string> headers)
    {
        if (request.State != HttpRequestState.Pending)
        {
            Logger.LogError(GetType().Name, $"Cannot perform a request which is not pending. Current state : {request.State}");
            return;
        }
        request.RequestRetryCount = RequestRetryCount;
        PendingRequest = request;
        _sendingToken = new object();
        if (NetworkDebugMode)
            request._PrintRequest();
        StartRequestOperation(new Attempt(this, new WaitingRequest(request, url, form, headers)), request.GetType().Name);
    }

    /// <summary>Removes an aborted request, whether it is being sent or waiting.</summary>
    public virtual void _AbortRequest(HttpRequest request)
    {
        if (request.State != HttpRequestState.Aborted)
        {
            Logger.LogError(GetType().Name, "Cannot abort a request which is not in aborted state.");
            return;
        }
        if (PendingRequest == request)
        {
            StopSending();
            PendingRequest = null;
            // This request may have paused the client, and nothing else would end that pause.
            if (_hasPausedEngine)
                PauseEngine(false);
        }
        else if (WaitingRequests.Count == 0)
            Logger.LogError(GetType().Name, "Cannot abort a request which is not in pending or waiting list.");
        else
        {
            for (LinkedListNode<WaitingRequest>? entry = WaitingRequests.First; entry is not null; entry = entry.Next)
            {
                if (entry.Value.Request != request)
                    continue;
                WaitingRequests.Remove(entry);
                return;
            }
        }
    }

    /// <summary>Removes a finished request, so that the next one can start.</summary>
    public virtual void _EndRequest(HttpRequest request)
    {
        if (request.State is not (HttpRequestState.Done or HttpRequestState.Error))
            Logger.LogError(GetType().Name, "Cannot end a request which is not in Done/Error state.");
        else if (PendingRequest != request)
            Logger.LogError(GetType().Name, "Cannot end a request which is not in pending list.");
        else
        {
            _httpStats.AddRequest(request, request.Duration, request.BytesDownloaded, request.BytesUploaded);
            PendingRequest = null;
        }
    }

    /// <summary>Runs the first step of a routine immediately, and the others in the following frames.</summary>
    protected abstract void StartRequestOperation(IEnumerator operation, string name);

    /// <summary>Returns a routine that runs the given one to its end.</summary>
    protected abstract IEnumerator ExecuteRequestOperation(IEnumerator operation);

    /// <summary>Returns whether the request can be sent. Called before each attempt.</summary>
    protected virtual bool CheckRequestValidity(HttpRequest request, string url, WebForm? form, Dictionary<string, string> headers) => true;

    /// <summary>
    /// Ends a request. If it has failed, the error handler can pause the client instead. The request then stays pending until the player has decided
    /// how to continue.
    /// </summary>
    public void TerminateRequest(HttpRequest request, HttpRequestState state)
    {
        bool hasError = request.HasHttpError();
        _onRequestComplete.Alive?.Invoke(!hasError);
        if (!hasError || _errorHandler is not { } handler)
        {
            request.OnComplete(state, true);
            return;
        }
        bool isHeld = handler.PauseEngineOnError(request);
        if (isHeld)
        {
            _hasPausedEngine = true;
            PauseEngine(true);
        }
        if (handler.TerminateOnError(request) || !isHeld)
        {
            _hasPausedEngine = false;
            request.OnComplete(state, true);
        }
        handler.OnRequestError(request);
    }

    private IEnumerator Send(WaitingRequest sent)
    {
        (HttpRequest request, string url, WebForm? form, Dictionary<string, string> headers) = sent;
        if (!WebAddress.IsWeb(url) || !CheckRequestValidity(request, url, form, headers))
        {
            Logger.LogError(GetType().Name, $"{request} is not valid, we cannot continue.");
            request.RegisterError(HttpStatus.BadRequest);
            TerminateRequest(request, HttpRequestState.Error);
            yield break;
        }
        _onRequestStart.Alive?.Invoke();

        var watch = Stopwatch.StartNew();
        request.TimeStart = Clock.RealTime;
        float timeOut = GetRequestTimeOut(request);
        WebTransfer transfer;
        if (form is null)
            transfer = WebTransfer.Get(url, mostBytes: request.MaxResponseBytes);
        else
        {
            transfer = WebTransfer.Post(url, form.Body, headers, mostBytes: request.MaxResponseBytes);
            request.BytesUploaded = form.Body.Length + headers.Sum(header => Encoding.Unicode.GetByteCount(header.Key + header.Value));
        }
        request.EngineHttpRequest = transfer;
        while (!transfer.IsDone && (!ActiveTimeOut || Clock.RealTime - request.TimeStart < timeOut))
        {
            request.OnHttpUploadProgress(transfer.UploadProgress);
            request.OnHttpDownloadProgress(transfer.DownloadProgress);
            if (!ActiveTimeOut)
                timeOut = NoTimeout;
            yield return null;
        }

        Read(request, transfer);
        bool isTimeOut = request.Response.IsDisposed();
        if (!isTimeOut)
            request.BytesDownloaded = transfer.DownloadedBytes;
        if (isTimeOut && request.RequestRetryCount > 0 && !AllowOfflineMode)
        {
            _httpStats.AddRequest(request, watch.Elapsed, request.BytesDownloaded, request.BytesUploaded);
            request.RequestRetryCount--;
            yield return TimeBetweenRequestRetriesInSeconds;
            if (NetworkDebugMode)
            {
                Logger.LogWarning(
                    GetType().Name,
                    $"Retry request [{request.Response.ErrorMessage}] {request}. Still {request.RequestRetryCount} retries left."
                );
            }
            yield return ExecuteRequestOperation(new Attempt(this, sent));
            yield break;
        }
        request.TimeEnd = Clock.RealTime;
        request.Duration = watch.Elapsed;
        TerminateRequest(request, request.Response.IsSuccess() ? HttpRequestState.Done : HttpRequestState.Error);
    }

    /// <summary>Reads the result of a transfer, and ends the transfer if it has taken too long.</summary>
    private static void Read(HttpRequest request, WebTransfer transfer)
    {
        try
        {
            request.Response.ProcessResponse(request, transfer, request.HttpErrorHandler);
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(HttpClient), $"{request} received an unreadable response: {error.Message}", error);
            request.RegisterError(HttpStatus.ServerParsingError);
        }
        transfer.Abort();
    }

    /// <summary>Ends the request after an exception in a callback. Otherwise the queue would stop.</summary>
    private void Fail(HttpRequest request, Exception error)
    {
        Log.Exception(error);
        if (PendingRequest != request)
            return;
        if (_hasPausedEngine)
            PauseEngine(false);
        StopSending();
        request.RegisterError(HttpStatus.ServerParsingError);
        request.OnComplete(HttpRequestState.Error, true);
    }

    private void StopSending()
    {
        _sendingToken = null;
        PendingRequest?.EngineHttpRequest?.Abort();
    }

    /// <summary>The routine of one attempt. It ends by itself once the client has dropped the request.</summary>
    private sealed class Attempt(HttpClient client, WaitingRequest sent) : IEnumerator
    {
        private readonly object? _sendingToken = client._sendingToken;
        private readonly IEnumerator _steps = client.Send(sent);

        public object? Current => _steps.Current;

        public bool MoveNext()
        {
            if (client._sendingToken != _sendingToken)
                return false;
            try
            {
                return _steps.MoveNext();
            }
            catch (Exception error)
            {
                client.Fail(sent.Request, error);
                return false;
            }
        }

        void IEnumerator.Reset() => throw new NotSupportedException();
    }
}
