using Network;

/// <summary>Gives rewards to players who signed up before the game was released.</summary>
public static class RirodudHelper
{
    /// <param name="beforePerformCallback">Adds further requests to the pool.</param>
    /// <param name="responseCallback">Gets whether the servers have registered the reward.</param>
    public static void ApplyPreRegistrationReward(
        QuorPlayerProfile playerProfile,
        RewardListPreRegistration? preRegistrationReward,
        Action<QuorHttpRestRequestPool>? beforePerformCallback = null,
        Action<bool, RewardList?>? responseCallback = null
    )
    {
        if (preRegistrationReward is not { } reward || reward.AlreadyConsumed)
            return;
        QuorHttpRestRequestPool pool = RequestHelper.Instance.CreateRequestPool(requestEmitter: null, isLocal: true);
        var uploadFlags = ProfileUploadFlags.Nothing;
        ApplyRewards(playerProfile, reward, ref uploadFlags);
        RequestHelper.Instance.PerformConsumeRewards(reward, playerProfile, responseCallback, delay: null, pool);
        if (uploadFlags != ProfileUploadFlags.Nothing)
        {
            QuorPlayerHelper.UploadProfilesPooled(
                uploadFlags,
                ignoreDirty: false,
                callback: null,
                requestPool: pool,
                forcedOwnerProfile: playerProfile
            );
        }
        beforePerformCallback?.Invoke(pool);
        pool.PerformPool();
    }

    /// <summary>Adds the currencies in a reward to the player's wallet. Does nothing if the reward only consists of items.</summary>
    public static void ApplyRewards(QuorPlayerProfile playerProfile, RewardList reward, ref ProfileUploadFlags uploadFlags)
    {
        if (reward.Count == 0)
            return;
        reward.ApplyRewardsToProfile(playerProfile, silent: false);
        uploadFlags |= ProfileUploadFlags.Player;
    }
}
