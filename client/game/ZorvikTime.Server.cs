using System.Collections;
using Network;
using Zorvik.GameManagement;
using Zorvik.Network;

// Requests the time from the servers.
public sealed partial class ZorvikTime
{
    private bool _isRetry;

    /// <summary>Sets whether the game may request the servers' time. Duels forbid this, so that the time doesn't jump during the race.</summary>
    public void AllowServerTimeUpdate(bool allowed) => _isServerTimeUpdateAllowed = allowed;

    /// <summary>Requests the time asynchronously. Does nothing while updates aren't allowed.</summary>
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
        _isUpdatePending = false;
        _isRetry = false;
        RequestHelper.Instance.PerformGetServerTime(
            (isSuccess, referenceTime) =>
            {
                OnServerTimeReceived(isSuccess, referenceTime);
                if (!isSuccess && !isSecondTry)
                {
                    _isUpdatePending = true;
                    _isRetry = true;
                }
            }
        );
    }

    /// <summary>Requests the time and waits for the answer.</summary>
    public IEnumerator UpdateServerTimeOperation()
    {
        UpdateServerTime();
        while (_waitingServerTime)
            yield return null;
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

    /// <summary>
    /// Requests the time from the multiplayer server. Waits for the answer only if the context is a <see cref="QuorInitializerGameContext"/>.
    /// </summary>
    public IEnumerator UpdateMultiplayerServerTimeOperation(IInitializerGameContext initializerGameContext)
    {
        UpdateMultiplayerServerTime(waitForRequest: initializerGameContext is QuorInitializerGameContext);
        while (_waitingServerTime)
            yield return null;
    }

    private void OnServerTimeReceived(bool isSuccess, DateTime referenceTime)
    {
        _waitingServerTime = false;
        LastUpdateNetworkResult = isSuccess ? NetworkResult.Success : NetworkResult.Failed;
        if (isSuccess)
            _InitializeReference(referenceTime);
    }
}
