using Analytics;
using Zorvik.Kivo.ResearchAndDevelopment;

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

    /// <summary>A visit to the page of research is over.</summary>
    public abstract void VisitRnD(PlayerData player, VisitRnDData visit);

    /// <param name="creditsSpent">Tickets for not having to wait.</param>
    public abstract void LootBoxCollect(PlayerData player, IReadOnlyList<PerformancePartDescription> parts, bool fastTracked, int creditsSpent);

    /// <summary>A second blueprint is researched beside the first.</summary>
    public abstract void LaunchParallelResearch(PlayerData player);

    /// <summary>The player leaves the garage after he has painted.</summary>
    public abstract void VisitCustomization(PlayerData player, VisitCustomizationData visit);
}

/// <summary>What the player has changed in the garage since he came.</summary>
public record struct VisitCustomizationData(bool HasChangedLivery, bool HasChangedLiveryColor, bool HasChangedSticker, bool HasChangedStickerColor, bool HasChangedCar);

/// <summary>Counts which cars and liveries players choose.</summary>
public abstract class KivoCustoService
{
    /// <inheritdoc cref="KivoMainMenuService.Get"/>
    public static KivoCustoService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoCustoService>();

    /// <param name="team">Its name.</param>
    public abstract void CarTeamChanged(PlayerData player, string team);
    public abstract void LiveryChanged(PlayerData player, int livery);
}
