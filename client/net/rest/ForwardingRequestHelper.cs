using Purchase;
using Social;
using Zorvik.Achievements;
using Zorvik.Common.Player;
using Zorvik.Network;
using Achievement = Zorvik.Achievements.Achievement;

namespace Network;

/// <summary>Forwards every call unchanged.</summary>
public abstract class ForwardingRequestHelper(IRequestHelper target) : IRequestHelper
{
    private readonly IRequestHelper _internal = target;

    public void PerformPlayerLogin(IPlayerProfile profile, string firstUID, string secondUID) =>
        _internal.PerformPlayerLogin(profile, firstUID, secondUID);

    public void PerformUpdatePlayerProfile(IPlayerProfile profile, Action<bool>? callback) =>
        _internal.PerformUpdatePlayerProfile(profile, callback);

    public void PerformGetPublicPlayerProfile(string playerId, Action<PublicPlayerProfile?>? callback) =>
        _internal.PerformGetPublicPlayerProfile(playerId, callback);

    public void PerformChangePlayerNickname(IPlayerProfile profile, string nickname, Action<bool, string?>? callback) =>
        _internal.PerformChangePlayerNickname(profile, nickname, callback);

    public void PerformUploadPlayerLoyaltyProgram() => _internal.PerformUploadPlayerLoyaltyProgram();

    public void PerformDownloadPlayerImage(
        string targetPlayerId,
        IPlayerProfile profile,
        Action<bool, Texture?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => _internal.PerformDownloadPlayerImage(targetPlayerId, profile, callback, delay, requestEmitter);

    public void PerformUnlockAchievement(
        Achievement achievement,
        IPlayerProfile profile,
        Action<bool, Achievement, RewardList?>? callback,
        IHttpRequestEmitter? requestEmitter = null
    ) => _internal.PerformUnlockAchievement(achievement, profile, callback, requestEmitter);

    public void PerformResetPlayerProfile(
        IPlayerProfile profile,
        QuorPlayerProfile.ProfileFlag profiles,
        bool logoutOnSuccess,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => _internal.PerformResetPlayerProfile(profile, profiles, logoutOnSuccess, callback, delay, requestPool);

    public void PerformGetAvailableEvents(
        IPlayerProfile profile,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => _internal.PerformGetAvailableEvents(profile, callback, delay, requestPool, requestEmitter);

    public void PerformDiscoverZone(
        int zoneId,
        bool discovered,
        IPlayerProfile profile,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => _internal.PerformDiscoverZone(zoneId, discovered, profile, callback, delay, requestEmitter);

    public void PerformGetEventBoard(
        EventBoard eventBoard,
        IBoardAsyncCallback callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => _internal.PerformGetEventBoard(eventBoard, callback, delay, requestEmitter);

    public void PerformGetEventBoardMultiplayer(
        EventBoard eventBoard,
        IBoardAsyncCallback callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => _internal.PerformGetEventBoardMultiplayer(eventBoard, callback, delay, requestEmitter);

    public void PerformGetRewards(
        IPlayerProfile profile,
        Action<bool, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => _internal.PerformGetRewards(profile, callback, delay, requestPool);

    public void PerformConsumeRewards(
        RewardList rewards,
        IPlayerProfile profile,
        Action<bool, RewardList?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => _internal.PerformConsumeRewards(rewards, profile, callback, delay, requestPool);

    public void PerformUploadGhost(
        IPlayerProfile profile,
        QuorGhostInfo ghost,
        Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardCallback,
        Action<QuorGhostUploadResult>? ghostCallback
    ) => _internal.PerformUploadGhost(profile, ghost, rewardCallback, ghostCallback);

    public void PerformUploadGhostMultiplayer(
        IPlayerProfile profile,
        QuorGhostInfo ghost,
        Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardCallback,
        Action<QuorGhostUploadResult>? ghostCallback
    ) => _internal.PerformUploadGhostMultiplayer(profile, ghost, rewardCallback, ghostCallback);

    public void PerformGetGhosts(
        QuorGhostRequestParams ghosts,
        Action<bool, QuorGhostFile[]?, float>? callback,
        Action<QuorGhostFile?>? ghostCallback
    ) => _internal.PerformGetGhosts(ghosts, callback, ghostCallback);

    public void PerformGetGhostsMultiplayer(
        QuorGhostRequestParams ghosts,
        Action<bool, QuorGhostFile[]?, float>? callback,
        Action<QuorGhostFile?>? ghostCallback
    ) => _internal.PerformGetGhostsMultiplayer(ghosts, callback, ghostCallback);

    public void PerformGetServerSettings(ServerSettings serverSettings, Action<ServerSettings, bool>? callback, TimeSpan? delay = null) =>
        _internal.PerformGetServerSettings(serverSettings, callback, delay);

    public void PerformGetServerState(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState?>? callback) =>
        _internal.PerformGetServerState(clientVersion, serverRootState, callback);

    public void PerformGetMultiplayerServerState(
        string clientVersion,
        ServerRootState serverRootState,
        Action<bool, ServerRootState?>? callback
    ) => _internal.PerformGetMultiplayerServerState(clientVersion, serverRootState, callback);

    public void PerformGetServerUrl(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState?>? callback) =>
        _internal.PerformGetServerUrl(clientVersion, serverRootState, callback);

    public void PerformGetServerTime(Action<bool, DateTime>? callback) => _internal.PerformGetServerTime(callback);

    public void PerformGetMultiplayerServerTime(Action<bool, DateTime>? callback) => _internal.PerformGetMultiplayerServerTime(callback);

    public void PerformPingRequest(Action<bool>? callback, TimeSpan? delay = null) => _internal.PerformPingRequest(callback, delay);

    public void PerformLogout(IPlayerProfile profile, TimeSpan? delay = null) => _internal.PerformLogout(profile, delay);

    public void PerformCheckFilesVersion(
        Action<bool, bool, int, List<UpdatedFile>?>? callback,
        int filesVersionId,
        TimeSpan? delay = null
    ) => _internal.PerformCheckFilesVersion(callback, filesVersionId, delay);

    public QuorHttpRestRequestPool CreateRequestPool(IHttpRequestEmitter? requestEmitter, bool isLocal) =>
        _internal.CreateRequestPool(requestEmitter, isLocal);

    public void PerformUploadLogFile(string fileName, string fileContent, string uploadUrl, Action<bool>? callback = null) =>
        _internal.PerformUploadLogFile(fileName, fileContent, uploadUrl, callback);

    public void PerformMultiplayerConnection(Action<bool>? callback) => _internal.PerformMultiplayerConnection(callback);

    public void PerformPurchase(
        QuorPurchaseContext[] contexts,
        IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => _internal.PerformPurchase(contexts, profile, callback, delay, requestPool);

    public void PerformTerminatePurchase(
        QuorPurchaseContext[] contexts,
        float speedUpRatio,
        IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => _internal.PerformTerminatePurchase(contexts, speedUpRatio, profile, callback, delay, requestPool);

    public void PerformCancelPurchase(
        QuorPurchaseContext[] contexts,
        IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => _internal.PerformCancelPurchase(contexts, profile, callback, delay, requestPool);

    public void PerformAddMoney(
        IPlayerProfile profile,
        Consumable currency,
        float amount,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => _internal.PerformAddMoney(profile, currency, amount, callback, delay, requestPool);

    public void PerformRemoveMoney(
        IPlayerProfile profile,
        Consumable currency,
        float amount,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => _internal.PerformRemoveMoney(profile, currency, amount, callback, delay, requestPool);

    public void PerformUploadPlayerSocialProfile(
        IPlayerProfile profile,
        SocialType socialType,
        string userId,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    ) => _internal.PerformUploadPlayerSocialProfile(profile, socialType, userId, callback, delay, requestPool);
}
