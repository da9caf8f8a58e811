/*
 * Sends one achievement to the services and reports the reward through a callback. The service
 * creates the request, sets the player and calls Perform, which refuses missing data or sends the
 * achievement's ID with the platform. Read then takes the rewards from the reply and unlocks the
 * achievement in the profile. The request object keeps the achievement and rewards until the
 * callback reads them.
 */
using System.Collections;
using Zorvik.Achievements;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Claims the reward for an achievement. Unused, because the game sends a <see cref="GSUnlockAchievementRequest"/> instead.</summary>
public class QuorAchievementService : QuorDomainService
{
    /// <param name="callback">Gets the reward.</param>
    public void PerformUnlockAchievement(
        Achievement? achievement,
        QuorPlayerProfile? playerProfile,
        Action<bool, Achievement?, RewardList?>? callback,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // The null stands where other services pass a delay, as this method offers none.
        var request = Create<QuorUnlockAchievementRestRequest>(
            OnPerformUnlockAchievement,
            "Fail to unlock achievements.",
            null,
            requestEmitter
        );
        // Must come before Perform, which fails the request when the profile is missing.
        request.PlayerProfile = playerProfile;
        request.Perform(achievement);

        // Check the flag first: rewards may be filled even though unlocking in the profile failed
        // afterwards.
        void OnPerformUnlockAchievement(QuorUnlockAchievementRestRequest request, bool isSuccess) =>
            callback.Alive?.Invoke(isSuccess, request.Achievement, request.Rewards);
    }
}

public sealed class QuorUnlockAchievementRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.AchievementsEndPoint,
        QuorServer.Actions.UnlockAchievementAction
    )
{
    /// <summary>
    /// A field rather than an automatic property, because Read passes it as an out argument.
    /// </summary>
    private RewardList? _rewards;

    public Achievement? Achievement { get; private set; }

    /// <summary>The last list of rewards that was received.</summary>
    public RewardList? Rewards
    {
        get => _rewards;
        set => _rewards = value;
    }

    public bool Perform(Achievement? achievement)
    {
        // Stored before the check, so the callback gets the requested achievement even after a
        // refusal.
        Achievement = achievement;
        // Read relies on this check when it uses the profile and achievement without testing them.
        if (achievement is null || PlayerProfile is null)
            return Fail("Cannot perform request with null response or player profile.");
        SetParameters(
            new Hashtable { [Keys.Achievement.Value] = achievement.CommonId, [Keys.Platform.Value] = Achievement.CurrentPlatform }
        );
        return Send();
    }

    /// <summary>
    /// The order matters: the profile is touched only after the rewards have been read, so an
    /// unreadable reply unlocks nothing.
    /// </summary>
    protected override bool Read(HttpResponse response) =>
        Parse(response)?[Keys.Rewards.Value] is { } rewards
        && RewardListFactory.TryReadReward(rewards, out _rewards)
        && PlayerProfile!.UnlockAchievement(Achievement!.CommonId);
}
