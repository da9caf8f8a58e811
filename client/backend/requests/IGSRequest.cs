using System.Collections;
using Zorvik.GameManagement;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>One thing asked of the backend. The pool may run it several times before it gives up.</summary>
public abstract class IGSRequest
{
    private bool _isRequestOver;

    public bool IsSuccess { get; private set; }
    public bool TimeoutReached { get; private set; }
    public bool DebugMode { get; private set; }

    /// <summary>How long an answer may take.</summary>
    public abstract HttpTimeOut Timeout { get; }

    protected abstract void SendRequest();

    /// <summary>What is done in place of sending while the game runs without a backend.</summary>
    public virtual void PerformOffline() => OnFailure(null);

    /// <summary>Tells the player. Answers whether the requests that wait are lost as well.</summary>
    public virtual bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.LightServerError);
        return false;
    }

    /// <summary>Lets go of the request. One that never ended fails now.</summary>
    public virtual void Delete()
    {
        if (!_isRequestOver) OnFailure(null);
    }

    public IEnumerator Perform(float timeoutSeconds, Action? timeoutCallback, bool debugMode)
    {
        IsSuccess = _isRequestOver = TimeoutReached = false;
        DebugMode = debugMode;
        try
        {
            SendRequest();
        }
        catch (Exception error)
        {
            RaiseException(error, "sending");
        }
        float timer = 0f;
        while (!_isRequestOver && timer <= timeoutSeconds)
        {
            timer += Math.Clamp(Clock.UnscaledFrameTime, 0f, ZorvikTime.MAX_FRAME_DURATION_CLAMPING_FOR_TIMERS);
            yield return null;
        }
        if (_isRequestOver || timer <= timeoutSeconds) yield break;
        TimeoutReached = true;
        Logger.LogError(GetType().Name, $"Timeout reached ({timer:0.00}sec) : failure");
        OnFailure(null);
        HandleError();
        timeoutCallback?.Invoke();
    }

    protected virtual void OnSuccess(JSONNode response) => IsSuccess = _isRequestOver = true;

    /// <param name="response">None when no answer came.</param>
    protected virtual void OnFailure(JSONNode? response)
    {
        string reason = response is null ? "response is null (source can be : request deletion / timeout / exception)"
            : "\n - Errors :\n" + response[BackendProtocol.Errors];
        Logger.LogError(GetType().Name, "Request failure : " + reason);
        IsSuccess = false;
        _isRequestOver = true;
    }

    /// <summary>Sends an event of the player's game.</summary>
    protected void SendEvent(string eventKey, JSONClass? attributes = null) => CustomSend(new JSONClass
    {
        [BackendProtocol.Kind] = BackendProtocol.Event,
        [BackendProtocol.EventKey] = eventKey,
        [BackendProtocol.Attributes] = attributes ?? [],
    }, OnResponse);

    /// <summary>The request's own time-out is the only one. What comes after it counts no more.</summary>
    protected void CustomSend(JSONClass request, Action<JSONNode?> onResponse)
    {
        if (DebugMode) Logger.Log(GetType().Name, "Request JSON :\n" + LogSecrets.Mask(request.ToString()));
        GSManager.Instance.Link.Send(request, response =>
        {
            if (TimeoutReached || _isRequestOver) return;
            if (DebugMode) Logger.Log(GetType().Name, "Response JSON :\n" + LogSecrets.Mask(response?.ToString() ?? ""));
            try
            {
                onResponse(response);
            }
            catch (Exception error)
            {
                RaiseException(error, "receiving");
            }
        });
    }

    protected void RaiseException(Exception exception, string context)
    {
        Logger.LogError(GetType().Name, $"An exception ({exception.GetType().Name}) occurred during \"{context}\" of the request : "
            + $"{exception.Message}\n{exception.StackTrace}");
        OnFailure(null);
        RaiseError(NetworkError.NetworkErrorType.CodeExceptionError);
    }

    protected void RaiseError(NetworkError.NetworkErrorType error)
    {
        if (GameManager.TryGetInstance is not { } game)
            Logger.LogError(GetType().Name, "Unable to raise error as GameManager has no instance.");
        else if (game.GetGameContext<IErrorGameContext>() is { } errors) errors.RaiseError(error, replaceIfAny: false);
        else Logger.LogError(GetType().Name, "Unable to raise error as no error game context was found.");
    }

    private void OnResponse(JSONNode? response)
    {
        if (response?[BackendProtocol.Errors] is null && response is not null) OnSuccess(response);
        else OnFailure(response);
    }
}
