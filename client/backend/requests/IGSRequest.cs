using System.Collections;

namespace Zorvik.Network;

/// <summary>A request to the backend. It may take several attempts, but the caller gets only one result.</summary>
/// <param name="id">The services execute a request with the same ID only once. Null creates a new ID.</param>
public abstract partial class IGSRequest(string? id = null)
{
    // The same in all attempts.
    private readonly string _id = id ?? Guid.NewGuid().ToString("N");
    private bool _isSuccess;
    private bool _timeoutReached;
    private bool _debugMode;
    private JSONNode? _response;
    private bool _isRequestOver;
    private bool _hasThrown;

    public bool IsSuccess => _isSuccess;

    /// <summary>Whether the backend has refused the request because of the game's rules.</summary>
    public bool IsRejected { get; private set; }

    /// <summary>Whether the caller has been notified of the result.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Whether the last attempt got no response in time.</summary>
    public bool TimeoutReached => _timeoutReached;
    public bool DebugMode => _debugMode;

    public abstract HttpTimeOut Timeout { get; }

    /// <summary>Errors with which the backend refuses a request for good. After any other error, the request is repeated.</summary>
    protected virtual IReadOnlyCollection<string> RejectionKeys => [];

    /// <summary>Counts the attempts, so that late responses to earlier ones are recognized.</summary>
    protected int TryNumber { get; private set; }

    /// <summary>Whether a failure isn't shown to the player. The waiting requests then continue immediately.</summary>
    public virtual bool FailsSilently => false;

    protected abstract void SendRequest();

    /// <summary>Called instead of sending while the game runs without a backend. By default, the request fails.</summary>
    public virtual void PerformOffline() { }

    /// <summary>Notifies the player when the last attempt has failed. Returns whether to drop the waiting requests as well.</summary>
    public virtual bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.LightServerError);
        return false;
    }

    /// <summary>Ends the request. If it had no result yet, it fails without notifying the player.</summary>
    public void Delete()
    {
        if (!IsOver)
            End(null);
    }

    /// <summary>Makes one attempt.</summary>
    public IEnumerator Perform(float timeoutSeconds, bool debugMode)
    {
        _isRequestOver = false;
        _timeoutReached = false;
        _hasThrown = false;
        _response = null;
        _debugMode = debugMode;
        TryNumber++;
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
        if (_isRequestOver)
            yield break;
        _isRequestOver = true;
        _timeoutReached = true;
        Logger.LogError(GetType().Name, FormattableString.Invariant($"Timeout reached ({timer:0.00}sec) : failure"));
    }

    /// <summary>Ends the request as a failure, and handles the error. Returns whether to drop the waiting requests as well.</summary>
    public bool GiveUp()
    {
        End(_response);
        if (_hasThrown)
            RaiseError(NetworkError.NetworkErrorType.CodeExceptionError);
        return HandleError() && !_timeoutReached;
    }

    /// <summary>
    /// Applies the response. If it is invalid, logs the reason and returns false. Must replace the values that an earlier attempt has read.
    /// </summary>
    protected virtual bool Read(JSONNode data) => true;

    /// <summary>Called when the request has succeeded and its response was read. Notifies the caller.</summary>
    protected virtual void OnSuccess(JSONNode response) { }

    /// <summary>Called when the request has failed. See <see cref="IsRejected"/>.</summary>
    /// <param name="response">Null if there was no response.</param>
    protected virtual void OnFailure(JSONNode? response) { }

    /// <summary>Ends the request successfully. If the response can't be read, the attempt fails instead.</summary>
    protected void Succeed(JSONNode response)
    {
        if (!Read(response[BackendProtocol.ScriptData] ?? new JSONClass()))
        {
            Fail(response);
            return;
        }
        _isSuccess = true;
        End(response);
    }

    /// <summary>Ends this attempt as a failure. Another attempt may follow.</summary>
    protected void Fail(JSONNode? response)
    {
        string reason = response is null
            ? "response is null (source can be : no connection / exception)"
            : "\n - Errors :\n" + response[BackendProtocol.Errors];
        Logger.LogError(GetType().Name, "Request failure : " + reason);
        _response = response;
        _isRequestOver = true;
    }

    private void End(JSONNode? response)
    {
        _isRequestOver = true;
        IsOver = true;
        try
        {
            if (_isSuccess)
                OnSuccess(response!);
            else
                OnFailure(response);
        }
        catch (Exception error)
        {
            RaiseException(error, "ending");
        }
    }
}
