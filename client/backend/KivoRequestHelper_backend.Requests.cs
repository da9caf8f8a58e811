using Purchase;
using Zorvik.Common.Player;

namespace Network;

// These need the client of the backend. While the game has none, they fail and say so.
public sealed partial class KivoRequestHelper_backend
{
    public void PerformPlayerLogin(IPlayerProfile profile, string firstUID, string secondUID)
    {
        ReportMissing(nameof(PerformPlayerLogin));
    }

    public void PerformUpdatePlayerProfile(IPlayerProfile profile, Action<bool>? callback)
    {
        ReportMissing(nameof(PerformUpdatePlayerProfile));
        if (Utils.IsActionValid(ref callback)) callback(false);
    }

    public void PerformGetPublicPlayerProfile(string playerId, Action<PublicPlayerProfile?>? callback)
    {
        ReportMissing(nameof(PerformGetPublicPlayerProfile));
        if (Utils.IsActionValid(ref callback)) callback(null);
    }

    public void PerformChangePlayerNickname(IPlayerProfile profile, string nickname, Action<bool, string?>? callback)
    {
        ReportMissing(nameof(PerformChangePlayerNickname));
        if (Utils.IsActionValid(ref callback)) callback(false, null);
    }

    public void PerformResetPlayerProfile(
        IPlayerProfile profile, QuorPlayerProfile.ProfileFlag profiles, bool logoutOnSuccess, Action<bool>? callback,
        TimeSpan? delay = null, QuorHttpRestRequestPool? requestPool = null)
    {
        ReportMissing(nameof(PerformResetPlayerProfile));
        if (Utils.IsActionValid(ref callback)) callback(false);
    }

    public void PerformGetServerSettings(ServerSettings serverSettings, Action<ServerSettings, bool>? callback, TimeSpan? delay = null)
    {
        ReportMissing(nameof(PerformGetServerSettings));
        if (Utils.IsActionValid(ref callback)) callback(serverSettings, false);
    }

    public void PerformGetServerTime(Action<bool, DateTime>? callback)
    {
        ReportMissing(nameof(PerformGetServerTime));
        if (Utils.IsActionValid(ref callback)) callback(false, ZorvikTime.UtcNowInFrame);
    }

    public void PerformLogout(IPlayerProfile profile, TimeSpan? delay = null)
    {
        ReportMissing(nameof(PerformLogout));
    }

    public void PerformUploadLogFile(string fileName, string fileContent, string uploadUrl)
    {
        ReportMissing(nameof(PerformUploadLogFile));
    }

    public void PerformPurchase(
        QuorPurchaseContext[] contexts, IPlayerProfile profile, Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
        TimeSpan? delay = null, QuorHttpRestRequestPool? requestPool = null)
    {
        ReportMissing(nameof(PerformPurchase));
        if (Utils.IsActionValid(ref callback)) callback(false, null, null);
    }

    public void PerformAddMoney(
        IPlayerProfile profile, Consumable currency, float amount, Action<bool, ConsumablesDictionary?>? callback, TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null)
    {
        ReportMissing(nameof(PerformAddMoney));
        if (Utils.IsActionValid(ref callback)) callback(false, null);
    }

    public void PerformRemoveMoney(
        IPlayerProfile profile, Consumable currency, float amount, Action<bool, ConsumablesDictionary?>? callback, TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null)
    {
        ReportMissing(nameof(PerformRemoveMoney));
        if (Utils.IsActionValid(ref callback)) callback(false, null);
    }

    private static void ReportMissing(string operation) =>
        Logger.LogWarning(nameof(KivoRequestHelper_backend), $"{operation}: there is no backend to ask");
}
