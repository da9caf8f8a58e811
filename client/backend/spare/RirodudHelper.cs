using Network;

/// <summary>Pays what is owed to players who signed up before the game was there.</summary>
public static class RirodudHelper
{
    /// <param name="beforePerformCallback">Adds to what the servers are told.</param>
    /// <param name="responseCallback">Hears whether they know that it was paid.</param>
    public static void ApplyPreRegistrationReward(QuorPlayerProfile playerProfile, RewardListPreRegistration? preRegistrationReward,
        Action<QuorHttpRestRequestPool>? beforePerformCallback = null, Action<bool, RewardList?>? responseCallback = null)
    {
        if (preRegistrationReward is not { AlreadyConsumed: false } reward) return;
        QuorHttpRestRequestPool pool = RequestHelper.Instance.CreateRequestPool(requestEmitter: null, isLocal: true);
        var uploadFlags = ProfileUploadFlags.Nothing;
        ApplyRewards(playerProfile, reward, ref uploadFlags);
        RequestHelper.Instance.PerformConsumeRewards(reward, playerProfile, responseCallback, delay: null, pool);
        if (uploadFlags != ProfileUploadFlags.Nothing)
            QuorPlayerHelper.UploadProfilesPooled(uploadFlags, ignoreDirty: false, callback: null, requestPool: pool, forcedOwnerProfile: playerProfile);
        beforePerformCallback?.Invoke(pool);
        pool.PerformPool();
    }

    /// <summary>A list of things alone changes nothing in the wallet.</summary>
    public static void ApplyRewards(QuorPlayerProfile playerProfile, RewardList reward, ref ProfileUploadFlags uploadFlags)
    {
        if (reward.Count == 0) return;
        reward.ApplyRewardsToProfile(playerProfile, silent: false);
        uploadFlags |= ProfileUploadFlags.Player;
    }
}
