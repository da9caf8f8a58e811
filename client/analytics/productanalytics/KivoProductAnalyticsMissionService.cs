using Analytics;

namespace Zorvik.Kivo.Analytics;

public sealed class KivoProductAnalyticsMissionService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IKivoMissionServiceAPI
{
    public void EndMission(PlayerData playerData, MissionEndData missionEndData)
    {
        var properties = new EventProperties
        {
            ["quest_id"] = missionEndData.MissionId,
            ["quest_type"] = missionEndData.MissionType,
            ["quest_rewards"] = missionEndData.RewardType,
            ["quest_status"] = missionEndData.EventType,
        };
        if (missionEndData.OneTimeStep >= 0)
            properties["one_time_step"] = missionEndData.OneTimeStep;
        if (missionEndData.MissionDuration >= 0)
            properties["timed_quest_duration"] = missionEndData.MissionDuration;
        if (missionEndData.EventType == MissionEventType.Collected)
            properties["quest_reward_amount"] = missionEndData.RewardAmount;
        Send(playerData, KivoMissionService.QUEST_EVENT, properties);
    }
}

public sealed class KivoProductAnalyticsOnboardingService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IKivoOnboardingServiceAPI
{
    public void OnboardingStep(PlayerData playerData, OnboardingStepTracking step) =>
        Send(playerData, KivoOnboardingService.ONBOARDING_STEP, new EventProperties { [KivoOnboardingService.STEP] = step });

    public void OnboardingChangeAssistsStep(PlayerData playerData, bool changeAssists) =>
        Send(
            playerData,
            KivoOnboardingService.ONBOARDING_STEP,
            new EventProperties
            {
                [KivoOnboardingService.STEP] = OnboardingStepTracking.AdjustAssists,
                [KivoOnboardingService.CHANGE_ASSISTS] = changeAssists,
            }
        );
}

public sealed class KivoProductAnalyticsCustoService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        ICustoServiceAPI
{
    public void CarTeamChanged(PlayerData playerData, string teamName) =>
        Send(playerData, KivoCustoService.CUSTOM_OFFICIAL, new EventProperties { [KivoCustoService.OFFICIAL_LIVERY] = teamName });

    public void LiveryChanged(PlayerData playerData, int liveryUID) =>
        Send(playerData, KivoCustoService.CUSTOM_SKIN, new EventProperties { [KivoCustoService.LIVERY_UID] = liveryUID });
}
