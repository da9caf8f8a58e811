/*
 * Maps tutorial progress and customisation changes to app analytics events. Two onboarding steps
 * have events of their own, and the others share one event that carries the step's name.
 */
using Zorvik.Kivo.Analytics;

namespace Analytics;

public sealed class AppAnalyticsOnboardingService(AnalyticsManager analyticsManager)
    : IAppAnalyticsService(analyticsManager),
        IKivoOnboardingServiceAPI
{
    public void OnboardingStep(PlayerData playerData, OnboardingStepTracking step)
    {
        // Reaching League8Reached ends the tutorial and DisplayEULA begins it. Any other step,
        // such as AdjustAssists, is sent as a "tutorial" event with its enum name as text, so
        // renaming a member changes the reported value.
        if (step == OnboardingStepTracking.League8Reached)
            Send(AppAnalyticsName.TutorialComplete);
        else if (step == OnboardingStepTracking.DisplayEULA)
            Send(AppAnalyticsName.TutorialBegin);
        else
            Send(AppAnalyticsParameters.Tutorial, new EventProperties { [KivoOnboardingService.STEP] = $"{step}" });
    }

    /// <summary>
    /// The choice is sent as the text "True" or "False", not as a boolean.
    /// </summary>
    public void OnboardingChangeAssistsStep(PlayerData playerData, bool changeAssists) =>
        Send(
            KivoOnboardingService.ONBOARDING_STEP,
            new EventProperties
            {
                [KivoOnboardingService.STEP] = $"{OnboardingStepTracking.AdjustAssists}",
                [KivoOnboardingService.CHANGE_ASSISTS] = $"{changeAssists}",
            }
        );
}

public sealed class AppAnalyticsCustoService(AnalyticsManager analyticsManager) : IAppAnalyticsService(analyticsManager), ICustoServiceAPI
{
    public void CarTeamChanged(PlayerData playerData, string teamName) =>
        Send(KivoCustoService.CUSTOM_OFFICIAL, new EventProperties { [KivoCustoService.OFFICIAL_LIVERY] = teamName });

    /// <summary>
    /// The livery's number is sent as an integer, whereas a team is sent as text.
    /// </summary>
    public void LiveryChanged(PlayerData playerData, int liveryUID) =>
        Send(KivoCustoService.CUSTOM_SKIN, new EventProperties { [KivoCustoService.LIVERY_UID] = liveryUID });
}
