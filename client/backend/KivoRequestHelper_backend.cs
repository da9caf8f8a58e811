using Purchase;
using Social;
using Zorvik.Achievements;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Achievement = Zorvik.Achievements.Achievement;

namespace Network;

/// <summary>
/// Sends the world map's requests to the services that store the player's progress on the map (the career), and all others to the backend.
/// Requests that the game doesn't need fail immediately.
/// </summary>
public sealed partial class KivoRequestHelper_backend : IRequestHelper
{
    public QuorHttpRestRequestPool CreateRequestPool(IHttpRequestEmitter? requestEmitter, bool isLocal) => new();

    public void PerformUploadPlayerLoyaltyProgram() { }

    public void PerformDownloadPlayerImage(
        string targetPlayerId,
        IPlayerProfile profile,
        Action<bool, Texture?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        if (CareerConnection.Find<QuorPlayerProfileService>() is { } service)
            service.PerformDownloadPlayerImage(targetPlayerId, CareerConnection.Signed!, callback, delay, requestEmitter);
        else
            callback.Alive?.Invoke(false, null);
    }

    public void PerformUnlockAchievement(
        Achievement achievement,
        IPlayerProfile profile,
        Action<bool, Achievement, RewardList?>? callback,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        if (profile is KivoPlayerProfile player)
            GSManager.TryGetInstance?.AddRequest(new GSUnlockAchievementRequest(achievement, player, callback));
        else
            callback.Alive?.Invoke(false, achievement, null);
    }

    /// <summary>Requests the world map's open events. Signs the player in to the career's services first if necessary.</summary>
    public void PerformGetAvailableEvents(
        IPlayerProfile profile,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    ) =>
        CareerConnection.WithCareer(career =>
        {
            if (career is not null && CareerConnection.Find<QuorEventService>() is { } service)
                service.PerformGetAvailableEvents(career, callback, delay, requestPool, requestEmitter);
            else
                callback.Alive?.Invoke(false);
        });

    /// <summary>
    /// Stores in the player's career whether a zone was discovered. The career's services receive this together with the player's stars.
    /// </summary>
    public void PerformDiscoverZone(
        int zoneId,
        bool discovered,
        IPlayerProfile profile,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        QuorPlayerProfile? career = QuorPlayerProgressionHelper.FindProfile();
        career?.SetZoneDiscovered(zoneId, discovered);
        QuorPlayerProgressionHelper.SaveProfile();
        callback.Alive?.Invoke(career is not null);
    }

    /// <summary>Requests the leaderboard of an event on the map. Only the career's services have such leaderboards.</summary>
    public void PerformGetEventBoard(
        EventBoard eventBoard,
        IBoardAsyncCallback callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) =>
        CareerConnection.WithCareer(_ =>
        {
            if (QuorEventService.Current is { } service)
                service.PerformGetEventBoard(eventBoard, callback);
            else
                callback.Call(false, eventBoard);
        });

    public void PerformGetEventBoardMultiplayer(
        EventBoard eventBoard,
        IBoardAsyncCallback callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => PerformGetEventBoard(eventBoard, callback, delay, requestEmitter);

    public void PerformGetRewards(
        IPlayerProfile profile,
        Action<bool, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) =>
        CareerConnection.WithCareer(career =>
        {
            if (career is not null && CareerConnection.Find<QuorRewardService>() is { } service)
                service.PerformGetRewards(career, callback, delay, requestPool);
            else
                callback.Alive?.Invoke(false, null);
        });

    public void PerformConsumeRewards(
        RewardList rewards,
        IPlayerProfile profile,
        Action<bool, RewardList?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        if (CareerConnection.Find<QuorRewardService>() is { } service)
            service.PerformConsumeRewards(rewards, CareerConnection.Signed, callback, delay, requestPool);
        else
            callback.Alive?.Invoke(false, null);
    }

    public void PerformUploadGhost(
        IPlayerProfile profile,
        QuorGhostInfo ghost,
        Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardCallback,
        Action<QuorGhostUploadResult>? ghostCallback
    )
    {
        PendingRuns.Send(ghost, rewardCallback, ghostCallback, Upload);

        void Upload(Action<QuorGhostUploadResult, List<RewardListRace>?> rewarded, Action<QuorGhostUploadResult> noted)
        {
            if (CareerConnection.Find<QuorGhostManagerService>() is { } service)
            {
                service.PerformUploadGhost(CareerConnection.Signed!, ghost, rewarded, noted);
                return;
            }
            rewarded(QuorGhostUploadResult.Failed, null);
            noted(QuorGhostUploadResult.Failed);
        }
    }

    public void PerformUploadGhostMultiplayer(
        IPlayerProfile profile,
        QuorGhostInfo ghost,
        Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardCallback,
        Action<QuorGhostUploadResult>? ghostCallback
    ) => PerformUploadGhost(profile, ghost, rewardCallback, ghostCallback);

    public void PerformGetGhosts(
        QuorGhostRequestParams ghosts,
        Action<bool, QuorGhostFile[]?, float>? callback,
        Action<QuorGhostFile?>? ghostCallback
    )
    {
        if (CareerConnection.Find<QuorGhostManagerService>() is { } service)
        {
            service.PerformGetGhosts(ghosts, callback, ghostCallback);
            return;
        }
        callback?.Invoke(false, null, 0f);
        ghostCallback?.Invoke(null);
    }

    public void PerformGetGhostsMultiplayer(
        QuorGhostRequestParams ghosts,
        Action<bool, QuorGhostFile[]?, float>? callback,
        Action<QuorGhostFile?>? ghostCallback
    ) => PerformGetGhosts(ghosts, callback, ghostCallback);

    public void PerformGetServerState(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState?>? callback)
    {
        callback.Alive?.Invoke(false, null);
    }

    public void PerformGetMultiplayerServerState(
        string clientVersion,
        ServerRootState serverRootState,
        Action<bool, ServerRootState?>? callback
    )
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

    /// <summary>Signs the player in to the career's services if necessary. The callback receives whether the player is signed in.</summary>
    public void PerformMultiplayerConnection(Action<bool>? callback) =>
        CareerConnection.WithCareer(career =>
        {
            if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            {
                player._MultiplayerState = career is not null
                    ? IPlayerProfile.MultiplayerSigningState.Signed
                    : IPlayerProfile.MultiplayerSigningState.FailSigned;
            }
            callback.Alive?.Invoke(career is not null);
        });

    public void PerformTerminatePurchase(
        QuorPurchaseContext[] contexts,
        float speedUpRatio,
        IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        callback.Alive?.Invoke(false, null, null);
    }

    public void PerformCancelPurchase(
        QuorPurchaseContext[] contexts,
        IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        callback.Alive?.Invoke(false, null);
    }

    public void PerformUploadPlayerSocialProfile(
        IPlayerProfile profile,
        SocialType socialType,
        string userId,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        callback.Alive?.Invoke(false);
    }
}
