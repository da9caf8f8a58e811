using Zorvik.Analytics;

namespace Zorvik.Kivo.Analytics;

/// <summary>The steps that new players take.</summary>
public enum OnboardingStepTracking
{
    /// <summary>The terms of use are on the screen.</summary>
    DisplayEULA = 14,
}

/// <summary>Counts how far new players come.</summary>
public abstract class KivoOnboardingService
{
    public abstract void OnboardingStep(PlayerData player, OnboardingStepTracking step);
    public abstract void PlayerAdjustAssists(PlayerData player, bool isAdjusted);
}

/// <summary>Counts what players do in the main menu.</summary>
public abstract class KivoMainMenuService
{
    /// <summary>None while nothing is counted.</summary>
    public static KivoMainMenuService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoMainMenuService>();

    public abstract void AssignGoldPaint(PlayerData player);
}
