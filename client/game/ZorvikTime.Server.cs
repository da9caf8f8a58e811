using System.Collections;
using Network;
using Zorvik.GameManagement;
using Zorvik.Network;

// Asking the servers what time it is.
public sealed partial class ZorvikTime
{
    private bool _isRetry;

    /// <summary>A duel runs on one time from start to end: it forbids updates meanwhile.</summary>
    public void AllowServerTimeUpdate(bool allowed) => _isServerTimeUpdateAllowed = allowed;

    /// <summary>The answer comes later. Nothing is asked while updates aren't allowed.</summary>
    public void UpdateServerTime()
    {
        if (!_isServerTimeUpdateAllowed || !INetworkManager.HasInstance || IsForcedOffline)
        {
            _waitingServerTime = false;
            return;
        }
        LastUpdateNetworkResult = NetworkResult.None;
        _waitingServerTime = true;
        bool isSecondTry = _isRetry;
        (_isUpdatePending, _isRetry) = (false, false);
        RequestHelper.Instance.PerformGetServerTime((isSuccess, referenceTime) =>
        {
            OnServerTimeReceived(isSuccess, referenceTime);
            if (!isSuccess && !isSecondTry) _isUpdatePending = _isRetry = true;
        });
    }

    /// <summary>Asks, and ends with the answer.</summary>
    public IEnumerator UpdateServerTimeOperation()
    {
        UpdateServerTime();
        while (_waitingServerTime) yield return null;
    }

    public void UpdateMultiplayerServerTime(bool waitForRequest)
    {
        if (!INetworkManager.HasInstance)
        {
            _waitingServerTime = false;
            return;
        }
        LastUpdateNetworkResult = NetworkResult.None;
        _waitingServerTime = waitForRequest;
        RequestHelper.Instance.PerformGetMultiplayerServerTime(OnServerTimeReceived);
    }

    /// <summary>Asks, and ends with the answer where somebody waits for it.</summary>
    public IEnumerator UpdateMultiplayerServerTimeOperation(IInitializerGameContext initializerGameContext)
    {
        UpdateMultiplayerServerTime(waitForRequest: initializerGameContext is QuorInitializerGameContext);
        while (_waitingServerTime) yield return null;
    }

    private void OnServerTimeReceived(bool isSuccess, DateTime referenceTime)
    {
        _waitingServerTime = false;
        LastUpdateNetworkResult = isSuccess ? NetworkResult.Success : NetworkResult.Failed;
        if (isSuccess) _InitializeReference(referenceTime);
    }
}
