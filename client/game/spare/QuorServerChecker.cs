using System.Collections;
using Zorvik.Network;

namespace Zorvik.GameManagement;

/// <summary>Checks whether a server answers.</summary>
public sealed class QuorServerChecker
{
    /// <summary>Whether the server answered in the last run, with any response.</summary>
    public bool IsSuccess { get; private set; }

    public IEnumerator Run(string url)
    {
        IsSuccess = false;
        if (url.Length == 0)
        {
            Logger.LogError(nameof(QuorServerChecker), "Cannot run server test on empty url.");
            yield break;
        }
        WebTransfer transfer = WebTransfer.Get(url, mostBytes: MaxResponseSizes.Default);
        yield return transfer;
        IsSuccess = !transfer.IsNetworkError;
        if (!INetworkManager.HasInstance || !INetworkManager.Instance.NetworkDebugMode)
            yield break;
        if (IsSuccess)
            Logger.Log(nameof(QuorServerChecker), "Success to contact server " + url);
        else
            Logger.LogWarning(nameof(QuorServerChecker), $"Unable to contact server {url} : {transfer.Error}");
    }
}
