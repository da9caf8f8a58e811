/*
 * Reports the onboarding steps of new players and their answer about driving aids. Both methods go
 * through `Report` to the adapters added in `Initialize`, but the answer has its own interface
 * method and a text that includes the value, such as `PlayerAdjustAssists, changedAssists: True`.
 */
using Analytics;

namespace Zorvik.Kivo.Analytics;

/// <summary>Reports the progress of new players.</summary>
public sealed class KivoOnboardingService(AnalyticsManager analyticsManager)
    : IAnalyticsService<IKivoOnboardingServiceAPI>(analyticsManager)
{
    public const string ONBOARDING_STEP = "onboarding_step";
    public const string STEP = "step";
    public const string CHANGE_ASSISTS = "changeAssists";

    /// <summary>
    /// Null without an analytics manager, so a caller must be ready to skip the event.
    /// </summary>
    public static KivoOnboardingService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoOnboardingService>();

    public override void Initialize() =>
        AddAdapters(new KivoProductAnalyticsOnboardingService(AnalyticsManager), new AppAnalyticsOnboardingService(AnalyticsManager));

    public void OnboardingStep(PlayerData playerData, OnboardingStepTracking step) =>
        Report(playerData, api => api.OnboardingStep(playerData, step));

    /// <summary>Called when the player has answered whether to reduce the driving aids.</summary>
    public void PlayerAdjustAssists(PlayerData playerData, bool changeAssists) =>
        Report(
            playerData,
            api => api.OnboardingChangeAssistsStep(playerData, changeAssists),
            $"{nameof(PlayerAdjustAssists)}, changedAssists: {changeAssists}"
        );
}
