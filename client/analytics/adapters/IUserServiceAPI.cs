namespace Analytics;

/// <summary>What players do outside of races and shops.</summary>
public interface IUserServiceAPI : IAnalyticsServiceAPI
{
    void AcceptEULA(PlayerData playerData) => Refuse();
    void TutorialStep(PlayerData playerData, AnalyticsTutorialParameters parameters) => Refuse();
    void TutorialStarted(PlayerData playerData) => Refuse();
    void TutorialCompleted(PlayerData playerData) => Refuse();
    void Achievement(PlayerData playerData, AnalyticsAchievementParameters parameters) => Refuse();
    void LeagueChanged(PlayerData playerData, LeagueChange change) => Refuse();
    void LevelUp(PlayerData playerData, AnalyticsRewardsParameters parameters) => Refuse();
    void LevelUp(PlayerData playerData, int newLevel) => Refuse();
    void EquipPart(PlayerData playerData, RnDPartParameters parameters) => Refuse();
    void RecyclePart(PlayerData playerData, RnDPartRecycledParameters parameters) => Refuse();
    void UpgradePart(PlayerData playerData, RnDPartUpgradedParameters parameters) => Refuse();
    void MigratePlayerAccount(PlayerData playerData, string newPlayerUID) => Refuse();
    void SmartInvite(PlayerData playerData, AnalyticsSmartInviteParameters parameters) => Refuse();
    void SocialCarouselActionDone(PlayerData playerData, AnalyticsSocialCarouselParameters parameters) => Refuse();
    void SocialInteraction(PlayerData playerData, AnalyticsSocialInteractionParameters parameters) => Refuse();
    void SocialReward(PlayerData playerData, AnalyticsRewardsParameters parameters) => Refuse();
    void UserSocialConnection(PlayerData playerData, AnalyticsSocialConnectionParameters parameters) => Refuse();
    void UserSocialInformation(PlayerData playerData, AnalyticsSocialInformationParameters parameters) => Refuse();
    void UserMessageOpened(PlayerData playerData, AnalyticsUserMessageParameters parameters) => Refuse();
    void UserNotificationQuestion(PlayerData playerData, AnalyticsNotificationQuestionParameters parameters) => Refuse();
    void UserProgression(PlayerData playerData, AnalyticsRaceProgressionParameters parameters) => Refuse();
    void UserRateUsQuestion(PlayerData playerData, AnalyticsRateUsQuestionParameters parameters) => Refuse();
    void WatchVideoAd(PlayerData playerData, AnalyticsWatchVideoAdParameters parameters) => Refuse();
    void SingleRaceCompleted(PlayerData playerData, int nbSingleRace) => Refuse();
    void DuelRaceCompleted(PlayerData playerData, int nbDuelRace) => Refuse();
}
