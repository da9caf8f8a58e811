/*
 * Checks whether a challenge request can be sent, then builds it, attaches the player and performs
 * it. The four public methods share that path: HasCallback, EnsureCanSend, Create,
 * AttachPlayerProfile, Perform. The player must be attached before Perform, because the requests
 * write the response into that profile. The service itself keeps no state about challenges;
 * results travel from the request's properties to the caller's callback.
 */
using Zorvik.Network;
using static QuorChallengeProfile;

namespace Network;

/// <summary>
/// Sends requests about challenges, in which two players drive the same races of the world map. The server keeps the players' stakes until the
/// challenge ends.
/// </summary>
public class QuorChallengeService : QuorDomainService
{
    private const string NotLoggedIn = "Cannot perform request if player is not logged in.";

    public virtual void PerformGetChallenges(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // HasCallback must come first: it proves that the callback isn't null, which the lambda's
        // callback! relies on. The lambda passes isOffline on as the result, so an offline player
        // gets true although nothing was requested.
        if (!HasCallback(callback) || !EnsureCanSend(player, NotLoggedIn, isOffline => callback!(isOffline)))
            return;
        var request = Create<QuorGetChallengesRestRequest>(callback, "Fail to get challenges.", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        request.Perform();
    }

    /// <param name="callback">Gets the services' version of the challenge.</param>
    public virtual void PerformCreateChallenge(
        QuorPlayerProfile player,
        QuorChallengeProfile challenge,
        Action<CreationStatus, QuorChallengeProfile?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // Unlike in the other methods, the offline flag is ignored here: a challenge that wasn't
        // sent is reported as Failure with a null challenge.
        if (!HasCallback(callback) || !EnsureCanSend(player, NotLoggedIn, _ => callback!(CreationStatus.Failure, null)))
            return;
        var request = Create<QuorCreateChallengeRestRequest>(OnCreateChallenge, "", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        request.Perform(challenge);

        void OnCreateChallenge(QuorCreateChallengeRestRequest request, bool isSuccess)
        {
            // Status is used instead of isSuccess because it has three outcomes. Error 10021 gives
            // AlreadyExists, for example, which reaches the caller without this warning.
            if (request.Status == CreationStatus.Failure)
                Logger.LogWarning(GetType().Name, "Fail to create challenge.");
            callback.Alive?.Invoke(request.Status, request.Challenge);
        }
    }

    /// <inheritdoc cref="PerformCreateChallenge"/>
    public virtual void PerformUpdateChallenge(
        QuorPlayerProfile player,
        QuorChallengeProfile challenge,
        ChallengeState newState,
        Action<bool, QuorChallengeProfile?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        if (!HasCallback(callback) || !EnsureCanSend(player, NotLoggedIn, isOffline => callback!(isOffline, null)))
            return;
        var request = Create<QuorUpdateChallengeRestRequest>(OnUpdateChallenge, "Fail to update challenge.", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        request.Perform(challenge, newState);

        // A successful cancellation gives true with a null challenge, because the request clears
        // Challenge then. Null alone therefore doesn't mean failure.
        void OnUpdateChallenge(QuorUpdateChallengeRestRequest request, bool isSuccess) =>
            callback.Alive?.Invoke(isSuccess, request.Challenge);
    }

    /// <param name="bestSenderTime">Seconds.</param>
    /// <param name="callback">Gets the winner's rewards.</param>
    public virtual void PerformFinishChallenge(
        QuorPlayerProfile player,
        QuorChallengeProfile challenge,
        float bestSenderTime,
        Action<bool, RewardList?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        if (!HasCallback(callback) || !EnsureCanSend(player, NotLoggedIn, isOffline => callback!(isOffline, null)))
            return;
        var request = Create<QuorFinishChallengeRestRequest>(OnFinishChallenge, "Fail to finish challenge.", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        request.Perform(challenge, bestSenderTime);

        // The request has already applied the rewards to the current player's profile, if there
        // was one, and marked them as consumed. Rewards can be set even when reading failed, so
        // isSuccess decides.
        void OnFinishChallenge(QuorFinishChallengeRestRequest request, bool isSuccess) =>
            callback.Alive?.Invoke(isSuccess, request.Rewards);
    }

    private bool HasCallback(Delegate? callback)
    {
        if (callback is null)
            Logger.LogWarning(GetType().Name, "You need to set a callback for the request to be executed.");
        return callback is not null;
    }
}
