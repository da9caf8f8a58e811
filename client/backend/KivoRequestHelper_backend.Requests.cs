using System.Collections;
using System.Text;
using Purchase;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Network;

// Requests to the backend.
public sealed partial class KivoRequestHelper_backend
{
    public void PerformPlayerLogin(IPlayerProfile profile, string firstUID, string secondUID) =>
        GSManager.Instance.AddRequest(new GSAuthenticateRequest(profile, firstUID, secondUID));

    public void PerformUpdatePlayerProfile(IPlayerProfile profile, Action<bool>? callback) =>
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(profile, callback));

    public void PerformGetPublicPlayerProfile(string playerId, Action<PublicPlayerProfile?>? callback) =>
        GSManager.Instance.AddRequest(new GSGetKivoPublicPlayerDataRequest(playerId, callback));

    public void PerformChangePlayerNickname(IPlayerProfile profile, string nickname, Action<bool, string?>? callback) =>
        GSManager.Instance.AddRequest(new GSChangeNicknameRequest(profile, nickname, callback));

    public void PerformResetPlayerProfile(
        IPlayerProfile profile,
        QuorPlayerProfile.ProfileFlag profiles,
        bool logoutOnSuccess,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => GSManager.Instance.AddRequest(new GSResetKivoPlayerRequest_dbg(callback));

    /// <summary>
    /// Chooses a backend server and connects to it, unless it refuses players. The callback receives the game's own settings, not the given ones.
    /// </summary>
    public void PerformGetServerSettings(ServerSettings serverSettings, Action<ServerSettings, bool>? callback, TimeSpan? delay = null)
    {
        ServerSettings ownSettings = GameManager.Instance.ServerSettings!;
        ((KivoNetworkManager)INetworkManager.Instance).GetAndApplyServer(ownSettings, callback, startServerConnection: true);
    }

    public void PerformGetServerTime(Action<bool, DateTime>? callback)
    {
        if (GameLoop.IsRunning)
            GSManager.Instance.AddRequest(new GSGetServerTimeRequest(callback));
        else
            callback?.Invoke(true, DateTime.UtcNow);
    }

    public void PerformLogout(IPlayerProfile profile, TimeSpan? delay = null) =>
        GSManager.TryGetInstance?.Disconnect(clearRequestPool: true);

    /// <summary>Uploads a log file. Logs reveal a lot about a player, so only the game's own services may receive them.</summary>
    public void PerformUploadLogFile(string fileName, string fileContent, string uploadUrl, Action<bool>? callback = null)
    {
        if (!ServiceAddress.IsKnown(uploadUrl))
            return;
        RoutineManager.Start(UploadFileRoutine());

        IEnumerator UploadFileRoutine()
        {
            var form = new WebForm();
            form.AddBinary("file", Encoding.UTF8.GetBytes(fileContent), fileName, "text/plain");
            WebTransfer transfer = WebTransfer.Post(uploadUrl, form);
            yield return transfer;
            if (transfer.Error.Length > 0)
                Logger.LogError(nameof(KivoRequestHelper_backend), "Error happened while uploading log file:\n" + transfer.Error);
            callback.Alive?.Invoke(transfer.Error.Length == 0);
        }
    }

    /// <summary>Buys items and calls the callback for each of them. The player must be signed in.</summary>
    public void PerformPurchase(
        QuorPurchaseContext[] contexts,
        IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        KivoPlayerProfile? player = KivoPlayerProfile.Current;
        if (player is null)
            Logger.LogError(nameof(KivoRequestHelper_backend), "Player profile cast failed");
        else if (!player.IsSigned())
            Logger.LogWarning(nameof(KivoRequestHelper_backend), "Player needs to be logged in to make purchase");
        foreach (QuorPurchaseContext context in contexts)
        {
            if (player?.IsSigned() == true)
                GSManager.Instance.AddRequest(new GSPurchaseVirtualGoodRequest(player, context, callback));
            else
                callback.Alive?.Invoke(false, null, null);
        }
    }

    public void PerformAddMoney(
        IPlayerProfile profile,
        Consumable currency,
        float amount,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => GSManager.Instance.AddRequest(new GSCreditCurrencyRequest_dbg(profile, currency, amount, callback));

    public void PerformRemoveMoney(
        IPlayerProfile profile,
        Consumable currency,
        float amount,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => PerformAddMoney(profile, currency, -amount, callback, delay, requestPool);
}
