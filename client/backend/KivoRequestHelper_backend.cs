using Purchase;
using Social;
using Zorvik.Achievements;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Achievement = Zorvik.Achievements.Achievement;

namespace Network;

/// <summary>The series' requests to its backend. What the series does without fails at once, or does nothing.</summary>
public sealed partial class KivoRequestHelper_backend : IRequestHelper
{
    public QuorHttpRestRequestPool CreateRequestPool(IHttpRequestEmitter? requestEmitter, bool isLocal) => new();

    public void PerformUploadPlayerLoyaltyProgram()
    {
    }

    public void PerformDownloadPlayerImage(
        string targetPlayerId, IPlayerProfile profile, Action<bool, Texture?>? callback, TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null)
    {
        callback.Alive?.Invoke(false, null);
    }

    public void PerformUnlockAchievement(
        Achievement achievement, IPlayerProfile profile, Action<bool, Achievement, RewardList?>? callback,
        IHttpRequestEmitter? requestEmitter = null)
    {
        if (profile is KivoPlayerProfile player) GSManager.TryGetInstance?.AddRequest(new GSUnlockAchievementRequest(achievement, player, callback));
        else callback.Alive?.Invoke(false, achievement, null);
    }

    public void PerformGetAvailableEvents(
        IPlayerProfile profile, Action<bool>? callback, TimeSpan? delay = null, QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null)
    {
        callback.Alive?.Invoke(false);
    }

    /// <summary>The player's own record counts. The career's services hear of it with his stars.</summary>
    public void PerformDiscoverZone(
        int zoneId, bool discovered, IPlayerProfile profile, Action<bool>? callback, TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null)
    {
        QuorPlayerProfile? career = QuorPlayerProgressionHelper.FindProfile();
        career?.SetZoneDiscovered(zoneId, discovered);
        QuorPlayerProgressionHelper.SaveProfile();
        callback.Alive?.Invoke(career is not null);
    }

    /// <summary>Only the career's services know events of the map.</summary>
    public void PerformGetEventBoard(
        EventBoard eventBoard, IBoardAsyncCallback callback, TimeSpan? delay = null, IHttpRequestEmitter? requestEmitter = null)
    {
        if (QuorEventService.Current is { } service) service.PerformGetEventBoard(eventBoard, callback);
        else callback.Call(false, eventBoard);
    }

    public void PerformGetEventBoardMultiplayer(
        EventBoard eventBoard, IBoardAsyncCallback callback, TimeSpan? delay = null, IHttpRequestEmitter? requestEmitter = null) =>
        PerformGetEventBoard(eventBoard, callback, delay, requestEmitter);

    public void PerformGetRewards(
        IPlayerProfile profile, Action<bool, List<RewardList>?>? callback, TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null)
    {
        callback.Alive?.Invoke(false, null);
    }

    public void PerformConsumeRewards(
        RewardList rewards, IPlayerProfile profile, Action<bool, RewardList?>? callback, TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null)
    {
        callback.Alive?.Invoke(false, null);
    }

    public void PerformUploadGhost(
        IPlayerProfile profile, QuorGhostInfo ghost, Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardCallback,
        Action<QuorGhostUploadResult>? ghostCallback)
    {
        rewardCallback?.Invoke(QuorGhostUploadResult.Failed, null);
        ghostCallback?.Invoke(QuorGhostUploadResult.Failed);
    }

    public void PerformUploadGhostMultiplayer(
        IPlayerProfile profile, QuorGhostInfo ghost, Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardCallback,
        Action<QuorGhostUploadResult>? ghostCallback)
    {
        rewardCallback.Alive?.Invoke(QuorGhostUploadResult.Failed, null);
    }

    public void PerformGetGhosts(
        QuorGhostRequestParams ghosts, Action<bool, QuorGhostFile[]?, float>? callback, Action<QuorGhostFile?>? ghostCallback)
    {
        callback?.Invoke(false, null, 0f);
        ghostCallback?.Invoke(null);
    }

    public void PerformGetGhostsMultiplayer(
        QuorGhostRequestParams ghosts, Action<bool, QuorGhostFile[]?, float>? callback, Action<QuorGhostFile?>? ghostCallback)
    {
        callback.Alive?.Invoke(false, null, 0f);
    }

    public void PerformGetServerState(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState?>? callback)
    {
        callback.Alive?.Invoke(false, null);
    }

    public void PerformGetMultiplayerServerState(
        string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState?>? callback)
    {
        callback.Alive?.Invoke(false, null);
    }

    public void PerformGetServerUrl(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState?>? callback)
    {
        callback.Alive?.Invoke(false, null);
    }

    public void PerformGetMultiplayerServerTime(Action<bool, DateTime>? callback)
    {
        callback.Alive?.Invoke(false, ZorvikTime.UtcNowInFrame);
    }

    public void PerformPingRequest(Action<bool>? callback, TimeSpan? delay = null)
    {
        callback.Alive?.Invoke(false);
    }

    public void PerformCheckFilesVersion(Action<bool, bool, int, List<UpdatedFile>?>? callback, int filesVersionId, TimeSpan? delay = null)
    {
        callback.Alive?.Invoke(false, false, -1, null);
    }

    /// <summary>Whether the player's career is signed in to its services.</summary>
    public void PerformMultiplayerConnection(Action<bool>? callback)
    {
        bool isSigned = QuorPlayerProgressionHelper.FindProfile() is { _MultiplayerState: IPlayerProfile.MultiplayerSigningState.Signed };
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            player._MultiplayerState = isSigned ? IPlayerProfile.MultiplayerSigningState.Signed : IPlayerProfile.MultiplayerSigningState.FailSigned;
        callback.Alive?.Invoke(isSigned);
    }

    public void PerformTerminatePurchase(
        QuorPurchaseContext[] contexts, float speedUpRatio, IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback, TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null)
    {
        callback.Alive?.Invoke(false, null, null);
    }

    public void PerformCancelPurchase(
        QuorPurchaseContext[] contexts, IPlayerProfile profile, Action<bool, ConsumablesDictionary?>? callback, TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null)
    {
        callback.Alive?.Invoke(false, null);
    }

    public void PerformUploadPlayerSocialProfile(
        IPlayerProfile profile, SocialType socialType, string userId, Action<bool>? callback, TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null)
    {
        callback.Alive?.Invoke(false);
    }
}
