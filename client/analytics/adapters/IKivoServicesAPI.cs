/*
 * Groups the game's own events into one interface per area, so that an adapter can take on a
 * single area without the others. Every event has a default body that calls ThrowNotImplemented,
 * which passes on the adapter's type name and the event's method name. An adapter replaces a
 * default by declaring a public method with exactly the same signature.
 */
using Analytics;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Analytics;

// The events of the shop, the main menu, missions, the tutorial and customisation.

public interface IKivoShopServiceAPI : IAnalyticsServiceAPI
{
    /// <summary>
    /// If a signature changes here but not in an adapter, the adapter still compiles, and calls
    /// through the interface silently go to the default body. Change both together.
    /// </summary>
    void NotEnoughCurrency(PlayerData playerData, PurchaseData purchaseData) => ThrowNotImplemented();
    void PurchaseIntent(PlayerData playerData, PurchaseData purchaseData) => ThrowNotImplemented();
    void PurchaseConfirm(PlayerData playerData, PurchaseData purchaseData) => ThrowNotImplemented();
    void SeasonPassDisplay(PlayerData playerData) => ThrowNotImplemented();
    void SeasonPassSelectItem(PlayerData playerData, SeasonPassData seasonPassData) => ThrowNotImplemented();
    void VIPDailyPackCollected(PlayerData playerData) => ThrowNotImplemented();
    void VIPDisplay(PlayerData playerData) => ThrowNotImplemented();
}

public interface IKivoMainMenuServiceAPI : IAnalyticsServiceAPI
{
    void AssignGoldPaint(PlayerData playerData) => ThrowNotImplemented();
    void ChooseCard(PlayerData playerData) => ThrowNotImplemented();
    void LaunchParallelResearch(PlayerData playerData) => ThrowNotImplemented();
    /// <summary>
    /// The list of parts may be null, so implementations must check it before counting or
    /// enumerating.
    /// </summary>
    void LootBoxCollect(
        PlayerData playerData,
        IReadOnlyList<PerformancePartDescription>? partsDescs,
        bool fasttracked,
        int kivoCreditsSpent
    ) => ThrowNotImplemented();
    void VisitCustomization(PlayerData playerData, VisitCustomizationData data) => ThrowNotImplemented();
    void VisitGPLeaderboard(PlayerData playerData) => ThrowNotImplemented();
    void VisitGPMidYearRewards(PlayerData playerData) => ThrowNotImplemented();
    void VisitRnD(PlayerData playerData, VisitRnDData data) => ThrowNotImplemented();
}

public interface IKivoMissionServiceAPI : IAnalyticsServiceAPI
{
    void EndMission(PlayerData playerData, MissionEndData missionEndData) => ThrowNotImplemented();
}

public interface IKivoOnboardingServiceAPI : IAnalyticsServiceAPI
{
    void OnboardingStep(PlayerData playerData, OnboardingStepTracking step) => ThrowNotImplemented();
    void OnboardingChangeAssistsStep(PlayerData playerData, bool changeAssists) => ThrowNotImplemented();
}

/// <summary>
/// A team is identified by its name and a livery by its number, so the two events can't share a
/// payload.
/// </summary>
public interface ICustoServiceAPI : IAnalyticsServiceAPI
{
    void CarTeamChanged(PlayerData playerData, string teamName) => ThrowNotImplemented();
    void LiveryChanged(PlayerData playerData, int liveryUID) => ThrowNotImplemented();
}
