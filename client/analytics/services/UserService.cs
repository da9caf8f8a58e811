/*
 * Sends player events to product analytics, the social network and app analytics, with one adapter
 * for each. An event method normally gives Report a lambda that calls the adapters' method in
 * IUserServiceAPI. UserRegistration and ClickedAd don't use Report, so they check
 * AreAnalyticsEnabled and write the debug event themselves. KivoUserService uses the same
 * interface for race counts and has the attribution adapter, which is not added here.
 */
using Zorvik.GameManagement;

namespace Analytics;

/// <summary>Reports events about the player, such as progress, changed parts and social activity.</summary>
public sealed class UserService(AnalyticsManager analyticsManager) : IAnalyticsService<IUserServiceAPI>(analyticsManager)
{
    /// <summary>
    /// UserRegistration looks up the social network adapter added here. Without it, that method
    /// would only write its debug event.
    /// </summary>
    public override void Initialize() =>
        AddAdapters(
            new ProductAnalyticsUserService(AnalyticsManager),
            new SocialNetworkUserService(AnalyticsManager),
            new AppAnalyticsUserService(AnalyticsManager)
        );

    /// <summary>Called when the backend has created an account for this device.</summary>
    public void UserRegistration(string userID)
    {
        // The method receives only an ID, so the player data for the check comes from the game
        // context.
        if (!AnalyticsManager.AreAnalyticsEnabled(IPlayerProfileGameContext.GetAnalyticsPlayerData()))
            return;
        (GetSpecificAPI(AnalyticsAPI.SocialNetwork) as SocialNetworkUserService)?.LogCompletedRegistrationEvent(userID);
        // Written even if no social network adapter was found, because the null check above skips
        // only the adapter call.
        FireEvent_dbg(nameof(UserRegistration));
    }

    public void AcceptEULA(PlayerData playerData) => Report(playerData, api => api.AcceptEULA(playerData));

    public void TutorialStep(PlayerData playerData, AnalyticsTutorialParameters parameters) =>
        Report(playerData, api => api.TutorialStep(playerData, parameters));

    /// <summary>
    /// The adapters know this event as SocialReward. Search for that name to find what is sent.
    /// </summary>
    public void Reward(PlayerData playerData, AnalyticsRewardsParameters parameters) =>
        Report(playerData, api => api.SocialReward(playerData, parameters));

    public void Achievement(PlayerData playerData, AnalyticsAchievementParameters parameters) =>
        Report(playerData, api => api.Achievement(playerData, parameters));

    /// <summary>
    /// SocialNetworkUserService joins the change to playerData.CurrentLeagueTier, which it reads
    /// when the event is reported. Whether the caller updates the tier before or after this call
    /// can therefore decide which tier is sent.
    /// </summary>
    public void LeagueChanged(PlayerData playerData, LeagueChange change) =>
        Report(playerData, api => api.LeagueChanged(playerData, change));

    /// <summary>
    /// The type of the second argument selects the adapters' overload: this one carries rewards,
    /// the next one only the new level. Calling both for one level makes two reports.
    /// </summary>
    public void LevelUp(PlayerData playerData, AnalyticsRewardsParameters parameters) =>
        Report(playerData, api => api.LevelUp(playerData, parameters));

    public void LevelUp(PlayerData playerData, int newLevel) => Report(playerData, api => api.LevelUp(playerData, newLevel));

    public void UserProgression(PlayerData playerData, AnalyticsRaceProgressionParameters parameters) =>
        Report(playerData, api => api.UserProgression(playerData, parameters));

    /// <summary>
    /// Equipping, upgrading and recycling each have their own parameter type and adapter method, so
    /// a new detail for one leaves the other two alone.
    /// </summary>
    public void EquipPart(PlayerData playerData, RnDPartParameters parameters) =>
        Report(playerData, api => api.EquipPart(playerData, parameters));

    public void UpgradePart(PlayerData playerData, RnDPartUpgradedParameters parameters) =>
        Report(playerData, api => api.UpgradePart(playerData, parameters));

    public void RecyclePart(PlayerData playerData, RnDPartRecycledParameters parameters) =>
        Report(playerData, api => api.RecyclePart(playerData, parameters));

    // Messages, questions and videos.

    public void UserMessageOpened(PlayerData playerData, AnalyticsUserMessageParameters parameters) =>
        Report(playerData, api => api.UserMessageOpened(playerData, parameters));

    public void UserNotificationQuestion(PlayerData playerData, AnalyticsNotificationQuestionParameters parameters) =>
        Report(playerData, api => api.UserNotificationQuestion(playerData, parameters));

    public void UserRateUsQuestion(PlayerData playerData, AnalyticsRateUsQuestionParameters parameters) =>
        Report(playerData, api => api.UserRateUsQuestion(playerData, parameters));

    /// <param name="attributionEventToken">Not used, because this class doesn't send events to the attribution service.</param>
    public void WatchVideoAd(PlayerData playerData, AnalyticsWatchVideoAdParameters parameters, string attributionEventToken) =>
        Report(playerData, api => api.WatchVideoAd(playerData, parameters));

    /// <summary>Only logs the click. No external service receives it.</summary>
    public void ClickedAd(PlayerData playerData, AnalyticsWatchVideoAdParameters parameters)
    {
        // There is no adapter call to hand to Report, so the check is made here and guards only
        // the debug event.
        if (AnalyticsManager.AreAnalyticsEnabled(playerData))
            FireEvent_dbg(nameof(ClickedAd));
    }

    // Friends.

    public void UserSocialConnection(PlayerData playerData, AnalyticsSocialConnectionParameters parameters) =>
        Report(playerData, api => api.UserSocialConnection(playerData, parameters));

    /// <summary>
    /// Separate from UserSocialConnection, which has another parameter type and adapter method. One
    /// call doesn't trigger the other.
    /// </summary>
    public void UserSocialInformation(PlayerData playerData, AnalyticsSocialInformationParameters parameters) =>
        Report(playerData, api => api.UserSocialInformation(playerData, parameters));

    public void SocialInteraction(PlayerData playerData, AnalyticsSocialInteractionParameters parameters) =>
        Report(playerData, api => api.SocialInteraction(playerData, parameters));

    public void SocialCarouselActionDone(PlayerData playerData, AnalyticsSocialCarouselParameters parameters) =>
        Report(playerData, api => api.SocialCarouselActionDone(playerData, parameters));

    public void SmartInvite(PlayerData playerData, AnalyticsSmartInviteParameters parameters) =>
        Report(playerData, api => api.SmartInvite(playerData, parameters));

    /// <param name="newPlayerUID">The new ID on the server, never a login name.</param>
    public void MigratePlayerAccount(PlayerData playerData, string newPlayerUID) =>
        Report(playerData, api => api.MigratePlayerAccount(playerData, newPlayerUID));
}
