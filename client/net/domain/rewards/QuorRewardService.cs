/*
 * Offers three reward operations, each of which checks its arguments, creates a request, attaches
 * the player and performs it. Missing arguments are logged and answered with failure before the
 * method returns, so callers must expect the callback to run during the call. The requests
 * themselves update the profile when a reply is read; the handlers here only log and pass on the
 * result.
 */
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Network;

/// <summary>Fetches and collects the rewards that the services store for the player.</summary>
public class QuorRewardService : QuorDomainService
{
    /// <summary>
    /// Shared by collecting and the tutorial; fetching logs its own text.
    /// </summary>
    private const string NothingToConsume = "Cannot perform request if callback or player profile is null";

    /// <summary>Fetches the rewards that the services store. Rewards that exist only on this device are kept.</summary>
    public void PerformGetRewards(
        IPlayerProfile? player,
        Action<bool, List<RewardList>?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        if (player is null)
        {
            Logger.LogWarning(GetType().Name, "Cannot perform request if player profile is null");
            callback.Alive?.Invoke(false, null);
            return;
        }
        var request = Create<QuorGetRewardsRestRequest>(OnRewardsResponse, "Fail to get rewards for the event.", delay);
        request.AttachPlayerProfile(player);
        request.Perform(requestPool);

        // The list comes from the player's profile, so a failed fetch may still hand over the
        // rewards already there. Only the flag tells whether they are fresh.
        void OnRewardsResponse(QuorGetRewardsRestRequest request, bool isSuccess) => callback.Alive?.Invoke(isSuccess, request.Rewards);
    }

    /// <summary>Asks the services to grant a list of rewards. The caller adds the rewards to the player's profile in the game.</summary>
    public void PerformConsumeRewards(
        RewardList? rewards,
        IPlayerProfile? player,
        Action<bool, RewardList?>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null
    )
    {
        if (rewards is null || player is null)
        {
            Logger.LogWarning(GetType().Name, NothingToConsume);
            callback.Alive?.Invoke(false, null);
            return;
        }
        // Collecting twice counts as success: nothing is sent, and the profile's list isn't
        // touched here.
        if (rewards.AlreadyConsumed)
        {
            callback.Alive?.Invoke(true, rewards);
            return;
        }
        var request = Create<QuorConsumeRewardsRestRequest>(OnConsumeRewardsResponse, "", delay);
        request.AttachPlayerProfile(player);
        // The overload with the list is required, because the request refuses to go out without
        // one.
        request.Perform(rewards, requestPool);

        void OnConsumeRewardsResponse(QuorConsumeRewardsRestRequest request, bool isSuccess)
        {
            if (!isSuccess)
                Logger.LogWarning(GetType().Name, $"Fail to consume rewards : {rewards}");
            // The caller gets its own list back on failure too, so it must test the flag before
            // granting anything.
            callback.Alive?.Invoke(isSuccess, rewards);
        }
    }

    /// <summary>
    /// Takes no reward list, because the content comes from the reply. Unlike with collected
    /// rewards, the request applies them to the profile itself.
    /// </summary>
    public void PerformTutorialRewards(QuorPlayerProfile? player, Action<bool, RewardListTutorial?>? callback, TimeSpan? delay = null)
    {
        if (player is null)
        {
            Logger.LogWarning(GetType().Name, NothingToConsume);
            callback.Alive?.Invoke(false, null);
            return;
        }
        var request = Create<QuorApplyTutorialRewardsRestRequest>(OnTutorialRewardsResponse, "", delay);
        request.AttachPlayerProfile(player);
        // Naming the argument shows what the null is: this request is never put into a pool.
        request.Perform(requestPool: null);

        void OnTutorialRewardsResponse(QuorApplyTutorialRewardsRestRequest request, bool isSuccess)
        {
            if (!isSuccess)
                Logger.LogWarning(GetType().Name, $"Fail to consume rewards : {request.Rewards}");
            // On success the rewards are already in the profile, so the callback is for display or
            // follow-up only.
            callback.Alive?.Invoke(isSuccess, request.Rewards);
        }
    }
}
