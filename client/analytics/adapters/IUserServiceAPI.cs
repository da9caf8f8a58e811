/*
 * Declares the player events an adapter can forward to its service, from accepting the terms to
 * counts of finished races. Each event has a default body that calls ThrowNotImplemented, so
 * adding one here doesn't break existing adapters. Those defaults belong to the interface: they
 * can be called through an IUserServiceAPI reference, but not through a variable of the adapter's
 * own type.
 */
namespace Analytics;

/// <summary>Reports events about the player, such as progress, changed parts and social activity.</summary>
public interface IUserServiceAPI : IAnalyticsServiceAPI
{
    void AcceptEULA(PlayerData playerData) => ThrowNotImplemented();
    void TutorialStep(PlayerData playerData, AnalyticsTutorialParameters parameters) => ThrowNotImplemented();
    void TutorialStarted(PlayerData playerData) => ThrowNotImplemented();
    void TutorialCompleted(PlayerData playerData) => ThrowNotImplemented();
    void Achievement(PlayerData playerData, AnalyticsAchievementParameters parameters) => ThrowNotImplemented();
    /// <summary>
    /// There is no value for staying in the same league, which is reported as Down.
    /// </summary>
    void LeagueChanged(PlayerData playerData, LeagueChange change) => ThrowNotImplemented();
    /// <summary>
    /// The two LevelUp overloads are separate events to an adapter, and implementing one leaves the
    /// other at its default. Both defaults pass on the same method name, "LevelUp", so that name
    /// alone doesn't show which one was missing.
    /// </summary>
    void LevelUp(PlayerData playerData, AnalyticsRewardsParameters parameters) => ThrowNotImplemented();
    void LevelUp(PlayerData playerData, int newLevel) => ThrowNotImplemented();
    void EquipPart(PlayerData playerData, RnDPartParameters parameters) => ThrowNotImplemented();
    /// <summary>
    /// ResearchAnalytics fills partID with the description's ID here, but with the part's own
    /// UniqueID for EquipPart and UpgradePart, so the IDs of these events don't match up directly.
    /// </summary>
    void RecyclePart(PlayerData playerData, RnDPartRecycledParameters parameters) => ThrowNotImplemented();
    void UpgradePart(PlayerData playerData, RnDPartUpgradedParameters parameters) => ThrowNotImplemented();
    void MigratePlayerAccount(PlayerData playerData, string newPlayerUID) => ThrowNotImplemented();
    void SmartInvite(PlayerData playerData, AnalyticsSmartInviteParameters parameters) => ThrowNotImplemented();
    void SocialCarouselActionDone(PlayerData playerData, AnalyticsSocialCarouselParameters parameters) => ThrowNotImplemented();
    void SocialInteraction(PlayerData playerData, AnalyticsSocialInteractionParameters parameters) => ThrowNotImplemented();
    void SocialReward(PlayerData playerData, AnalyticsRewardsParameters parameters) => ThrowNotImplemented();
    void UserSocialConnection(PlayerData playerData, AnalyticsSocialConnectionParameters parameters) => ThrowNotImplemented();
    void UserSocialInformation(PlayerData playerData, AnalyticsSocialInformationParameters parameters) => ThrowNotImplemented();
    void UserMessageOpened(PlayerData playerData, AnalyticsUserMessageParameters parameters) => ThrowNotImplemented();
    void UserNotificationQuestion(PlayerData playerData, AnalyticsNotificationQuestionParameters parameters) => ThrowNotImplemented();
    void UserProgression(PlayerData playerData, AnalyticsRaceProgressionParameters parameters) => ThrowNotImplemented();
    void UserRateUsQuestion(PlayerData playerData, AnalyticsRateUsQuestionParameters parameters) => ThrowNotImplemented();
    void WatchVideoAd(PlayerData playerData, AnalyticsWatchVideoAdParameters parameters) => ThrowNotImplemented();
    void SingleRaceCompleted(PlayerData playerData, int nbSingleRace) => ThrowNotImplemented();
    void DuelRaceCompleted(PlayerData playerData, int nbDuelRace) => ThrowNotImplemented();
}
