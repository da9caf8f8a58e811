using System.Collections;

namespace Zorvik.Network;

/// <summary>
/// One thing asked of the backend. It may take several tries, but the services do it only once, and whoever asked hears of one end:
/// a success, or a failure when the game's rules refuse, after the last try, or when the request is dropped.
/// </summary>
/// <param name="id">Of something that was asked before, perhaps in an earlier launch, so that it isn't done again.</param>
public abstract partial class IGSRequest(string? id = null)
{
    // Id of the request, the same in all tries.
    private readonly string _id = id ?? Guid.NewGuid().ToString("N");
    private bool _isSuccess, _timeoutReached, _debugMode;
    private JSONNode? _response;
    private bool _isRequestOver, _hasThrown;

    public bool IsSuccess => _isSuccess;

    /// <summary>The game's rules said no: the rest of the game goes on as before.</summary>
    public bool IsRejected { get; private set; }

    /// <summary>Whoever asked has been told.</summary>
    public bool IsOver { get; private set; }

    /// <summary>The last try got no answer in time.</summary>
    public bool TimeoutReached => _timeoutReached;
    public bool DebugMode => _debugMode;

    /// <summary>How long an answer may take.</summary>
    public abstract HttpTimeOut Timeout { get; }

    /// <summary>Members of an answer's errors by which the game's rules refuse. Any other error is a failure, and worth another try.</summary>
    protected virtual IReadOnlyCollection<string> RejectionKeys => [];

    /// <summary>Counts the tries, so that a late answer to an earlier one is known.</summary>
    protected int TryNumber { get; private set; }

    /// <summary>The player isn't told of its failure, so no new connection follows from it: the requests that wait go on at once.</summary>
    public virtual bool FailsSilently => false;

    protected abstract void SendRequest();

    /// <summary>What is done in place of sending while the game runs without a backend. What doesn't succeed then has failed.</summary>
    public virtual void PerformOffline()
    {
    }

    /// <summary>Tells the player after the last try. Answers whether the requests that wait are lost as well.</summary>
    public virtual bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.LightServerError);
        return false;
    }

    /// <summary>Lets go of the request. One that never ended fails now, and the player isn't told.</summary>
    public void Delete()
    {
        if (!IsOver) End(null);
    }

    /// <summary>Makes one try.</summary>
    public IEnumerator Perform(float timeoutSeconds, bool debugMode)
    {
        _isRequestOver = _timeoutReached = _hasThrown = false;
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
        if (_isRequestOver) yield break;
        _isRequestOver = _timeoutReached = true;
        Logger.LogError(GetType().Name, FormattableString.Invariant($"Timeout reached ({timer:0.00}sec) : failure"));
    }

    /// <summary>No further try is made. Answers whether the requests that wait are lost as well.</summary>
    public bool GiveUp()
    {
        End(_response);
        if (_hasThrown) RaiseError(NetworkError.NetworkErrorType.CodeExceptionError);
        return HandleError() && !_timeoutReached;
    }

    /// <summary>
    /// Takes over what the answer brings, and begins from nothing in each try. Answers false, and logs why, when it makes no sense: then the
    /// try has failed.
    /// </summary>
    protected virtual bool Read(JSONNode data) => true;

    /// <summary>The end, after the answer was read: the place to tell whoever asked.</summary>
    protected virtual void OnSuccess(JSONNode response)
    {
    }

    /// <summary>The other end. See <see cref="IsRejected"/>.</summary>
    /// <param name="response">None when no answer came.</param>
    protected virtual void OnFailure(JSONNode? response)
    {
    }

    /// <summary>Ends the request, unless its answer can't be read.</summary>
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

    /// <summary>Ends this try. There may be another.</summary>
    protected void Fail(JSONNode? response)
    {
        Logger.LogError(GetType().Name, "Request failure : " + (response is null
            ? "response is null (source can be : no connection / exception)" : "\n - Errors :\n" + response[BackendProtocol.Errors]));
        _response = response;
        _isRequestOver = true;
    }

    private void End(JSONNode? response)
    {
        IsOver = _isRequestOver = true;
        try
        {
            if (_isSuccess) OnSuccess(response!);
            else OnFailure(response);
        }
        catch (Exception error)
        {
            RaiseException(error, "ending");
        }
    }
}
