/*
 * Defines the requests that the game makes to its servers for profiles, rewards, events, ghosts,
 * server state and purchases. The request methods return nothing; where there is a result, it
 * comes through a callback. Action callbacks may be null, while the two event board requests need
 * a callback object. CreateRequestPool makes the pool that some requests accept.
 */
using Purchase;
using Social;
using Zorvik.Achievements;
using Zorvik.Common.Player;
using Zorvik.Network;
using Achievement = Zorvik.Achievements.Achievement;

namespace Network;

/// <summary>
/// Requests to the game's servers. Only the requests for player images, available events and consumed rewards use `delay`, `requestPool` and
/// `requestEmitter`. All others ignore these parameters.
/// </summary>
public interface IRequestHelper
{
    /// <summary>
    /// There is no callback, so the caller can't learn the outcome from this call.
    /// </summary>
    void PerformPlayerLogin(IPlayerProfile profile, string firstUID, string secondUID);
    void PerformUpdatePlayerProfile(IPlayerProfile profile, Action<bool>? callback);
    /// <summary>
    /// The callback has no success flag, so callers must be ready for a null profile.
    /// </summary>
    void PerformGetPublicPlayerProfile(string playerId, Action<PublicPlayerProfile?>? callback);
    void PerformChangePlayerNickname(IPlayerProfile profile, string nickname, Action<bool, string?>? callback);
    void PerformUploadPlayerLoyaltyProgram();
    /// <summary>
    /// There is no requestPool parameter here, so only the delay and the emitter can be set.
    /// </summary>
    void PerformDownloadPlayerImage(
        string targetPlayerId,
        IPlayerProfile profile,
        Action<bool, Texture?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    );
    /// <summary>
    /// The callback gets the achievement back, so one handler can serve several requests.
    /// </summary>
    void PerformUnlockAchievement(
        Achievement achievement,
        IPlayerProfile profile,
        Action<bool, Achievement, RewardList?>? callback,
        IHttpRequestEmitter? requestEmitter = null
    );
    /// <summary>
    /// Passing a delay doesn't postpone the reset, because this request ignores it.
    /// </summary>
    void PerformResetPlayerProfile(
        IPlayerProfile profile,
        QuorPlayerProfile.ProfileFlag profiles,
        bool logoutOnSuccess,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    );
    /// <summary>
    /// The callback receives only a flag, not the events themselves.
    /// </summary>
    void PerformGetAvailableEvents(
        IPlayerProfile profile,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    );
    void PerformDiscoverZone(
        int zoneId,
        bool discovered,
        IPlayerProfile profile,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    );
    /// <summary>
    /// This and the multiplayer request have the same parameters, so choosing the wrong one
    /// compiles.
    /// </summary>
    void PerformGetEventBoard(
        EventBoard eventBoard,
        IBoardAsyncCallback callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    );
    void PerformGetEventBoardMultiplayer(
        EventBoard eventBoard,
        IBoardAsyncCallback callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    );
    /// <summary>
    /// Delivers a list of reward lists, which may be null, while PerformConsumeRewards takes a
    /// single one. Three lists therefore need three calls to consume them.
    /// </summary>
    void PerformGetRewards(
        IPlayerProfile profile,
        Action<bool, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    );
    /// <summary>
    /// Unlike PerformGetRewards, this request does use its delay and pool.
    /// </summary>
    void PerformConsumeRewards(
        RewardList rewards,
        IPlayerProfile profile,
        Action<bool, RewardList?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    );
    /// <summary>
    /// Both callbacks receive the upload result, but only the first also receives rewards. Either
    /// may be null on its own.
    /// </summary>
    void PerformUploadGhost(
        IPlayerProfile profile,
        QuorGhostInfo ghost,
        Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardCallback,
        Action<QuorGhostUploadResult>? ghostCallback
    );
    void PerformUploadGhostMultiplayer(
        IPlayerProfile profile,
        QuorGhostInfo ghost,
        Action<QuorGhostUploadResult, List<RewardListRace>?>? rewardCallback,
        Action<QuorGhostUploadResult>? ghostCallback
    );
    /// <summary>
    /// The first callback receives an array and the second a single file. Both the array and the
    /// file may be null.
    /// </summary>
    void PerformGetGhosts(
        QuorGhostRequestParams ghosts,
        Action<bool, QuorGhostFile[]?, float>? callback,
        Action<QuorGhostFile?>? ghostCallback
    );
    void PerformGetGhostsMultiplayer(
        QuorGhostRequestParams ghosts,
        Action<bool, QuorGhostFile[]?, float>? callback,
        Action<QuorGhostFile?>? ghostCallback
    );
    /// <summary>
    /// Here the flag is the callback's second argument, while in the other callbacks with a flag it
    /// comes first.
    /// </summary>
    void PerformGetServerSettings(ServerSettings serverSettings, Action<ServerSettings, bool>? callback, TimeSpan? delay = null);
    /// <summary>
    /// This request and the two after it share one signature, so the compiler can't catch a mix-up.
    /// The state in the callback may be null even though the one passed in may not.
    /// </summary>
    void PerformGetServerState(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState?>? callback);
    void PerformGetMultiplayerServerState(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState?>? callback);
    void PerformGetServerUrl(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState?>? callback);
    /// <summary>
    /// DateTime can't be null, so the flag is the only sign of whether the time can be used.
    /// </summary>
    void PerformGetServerTime(Action<bool, DateTime>? callback);
    void PerformGetMultiplayerServerTime(Action<bool, DateTime>? callback);
    void PerformPingRequest(Action<bool>? callback, TimeSpan? delay = null);
    /// <summary>
    /// There is no callback to wait for, and the delay has no effect.
    /// </summary>
    void PerformLogout(IPlayerProfile profile, TimeSpan? delay = null);
    /// <summary>
    /// The callback comes before the version ID, and its first two arguments are both flags, so
    /// their order is easy to confuse.
    /// </summary>
    void PerformCheckFilesVersion(Action<bool, bool, int, List<UpdatedFile>?>? callback, int filesVersionId, TimeSpan? delay = null);
    /// <summary>
    /// The pool matters only to PerformGetAvailableEvents and PerformConsumeRewards. The other
    /// methods accept one without using it.
    /// </summary>
    QuorHttpRestRequestPool CreateRequestPool(IHttpRequestEmitter? requestEmitter, bool isLocal);

    /// <param name="callback">Receives whether the file has arrived. Isn't called if the address doesn't belong to the game's services.</param>
    void PerformUploadLogFile(string fileName, string fileContent, string uploadUrl, Action<bool>? callback = null);
    void PerformMultiplayerConnection(Action<bool>? callback);

    /// <param name="callback">
    /// Called once for each item. Receives whether it was bought, the player's new balances and the rewards. The balances are empty if the server
    /// refuses the purchase, and null after any other failure.
    /// </param>
    void PerformPurchase(
        QuorPurchaseContext[] contexts,
        IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    );
    /// <summary>
    /// Takes the same callback type as PerformPurchase, so one handler fits both.
    /// </summary>
    void PerformTerminatePurchase(
        QuorPurchaseContext[] contexts,
        float speedUpRatio,
        IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    );
    /// <summary>
    /// The callback has no rewards argument, so a handler written for PerformPurchase doesn't fit
    /// here.
    /// </summary>
    void PerformCancelPurchase(
        QuorPurchaseContext[] contexts,
        IPlayerProfile profile,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    );
    /// <summary>
    /// The amount is a float, which holds whole numbers exactly only up to 16777216: 16777217
    /// becomes 16777216.
    /// </summary>
    void PerformAddMoney(
        IPlayerProfile profile,
        Consumable currency,
        float amount,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    );
    /// <summary>
    /// Has the same parameters as PerformAddMoney, so only the method's name tells the direction.
    /// </summary>
    void PerformRemoveMoney(
        IPlayerProfile profile,
        Consumable currency,
        float amount,
        Action<bool, ConsumablesDictionary?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    );
    void PerformUploadPlayerSocialProfile(
        IPlayerProfile profile,
        SocialType socialType,
        string userId,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    );
}
