using Analytics;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Analytics;

// What only this series' game tells.

public interface IKivoShopServiceAPI : IAnalyticsServiceAPI
{
    void NotEnoughCurrency(PlayerData playerData, PurchaseData purchaseData) => Refuse();
    void PurchaseIntent(PlayerData playerData, PurchaseData purchaseData) => Refuse();
    void PurchaseConfirm(PlayerData playerData, PurchaseData purchaseData) => Refuse();
    void SeasonPassDisplay(PlayerData playerData) => Refuse();
    void SeasonPassSelectItem(PlayerData playerData, SeasonPassData seasonPassData) => Refuse();
    void VIPDailyPackCollected(PlayerData playerData) => Refuse();
    void VIPDisplay(PlayerData playerData) => Refuse();
}

public interface IKivoMainMenuServiceAPI : IAnalyticsServiceAPI
{
    void AssignGoldPaint(PlayerData playerData) => Refuse();
    void ChooseCard(PlayerData playerData) => Refuse();
    void LaunchParallelResearch(PlayerData playerData) => Refuse();
    void LootBoxCollect(PlayerData playerData, IReadOnlyList<PerformancePartDescription>? partsDescs, bool fasttracked, int kivoCreditsSpent) => Refuse();
    void VisitCustomization(PlayerData playerData, VisitCustomizationData data) => Refuse();
    void VisitGPLeaderboard(PlayerData playerData) => Refuse();
    void VisitGPMidYearRewards(PlayerData playerData) => Refuse();
    void VisitRnD(PlayerData playerData, VisitRnDData data) => Refuse();
}

public interface IKivoMissionServiceAPI : IAnalyticsServiceAPI
{
    void EndMission(PlayerData playerData, MissionEndData missionEndData) => Refuse();
}

public interface IKivoOnboardingServiceAPI : IAnalyticsServiceAPI
{
    void OnboardingStep(PlayerData playerData, OnboardingStepTracking step) => Refuse();
    void OnboardingChangeAssistsStep(PlayerData playerData, bool changeAssists) => Refuse();
}

public interface ICustoServiceAPI : IAnalyticsServiceAPI
{
    void CarTeamChanged(PlayerData playerData, string teamName) => Refuse();
    void LiveryChanged(PlayerData playerData, int liveryUID) => Refuse();
}
