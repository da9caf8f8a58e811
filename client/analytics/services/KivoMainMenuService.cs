using Analytics;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Analytics;

/// <summary>Reports what players do in the main menu.</summary>
public sealed class KivoMainMenuService(AnalyticsManager analyticsManager) : IAnalyticsService<IKivoMainMenuServiceAPI>(analyticsManager)
{
    public const string VISIT_RND = "visit_r&d";
    public const string BLUEPRINT_RESEARCH = "blueprint_collect";
    public const string VISIT_CUSTO = "visit_custo";
    public const string GP_OPEN_LEADERBOARD = "gp_display_leaderboard";
    public const string GP_OPEN_MID_YEAR_REWARDS = "gp_open_mid_year_rewards";
    public const string CHOOSE_CARD = "choose_card";
    public const string LAUNCH_PARALLEL_RESEARCH = "launch_parallel_research";
    public const string ASSIGN_GOLD_PAINT = "assign_gold_paint";

    public static KivoMainMenuService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoMainMenuService>();

    public override void Initialize() => AddAdapters(new KivoProductAnalyticsMainMenuService(AnalyticsManager));

    /// <summary>Called when the player leaves the research page after visiting the inventory.</summary>
    public void VisitRnD(PlayerData playerData, VisitRnDData data) => Report(playerData, api => api.VisitRnD(playerData, data));

    /// <summary>Called when a blueprint was opened.</summary>
    /// <param name="kivoCreditsSpent">Tickets spent to skip the waiting time.</param>
    public void LootBoxCollect(
        PlayerData playerData,
        IReadOnlyList<PerformancePartDescription>? partsDescs,
        bool fasttracked,
        int kivoCreditsSpent
    ) => Report(playerData, api => api.LootBoxCollect(playerData, partsDescs, fasttracked, kivoCreditsSpent));

    /// <summary>Called when the player leaves the garage after opening the page for the car's livery or for a sticker.</summary>
    public void VisitCustomization(PlayerData playerData, VisitCustomizationData data) =>
        Report(playerData, api => api.VisitCustomization(playerData, data));

    public void VisitGPLeaderboard(PlayerData playerData) => Report(playerData, api => api.VisitGPLeaderboard(playerData));

    public void VisitMidYearReward(PlayerData playerData) => Report(playerData, api => api.VisitGPMidYearRewards(playerData));

    public void ChooseCard(PlayerData playerData) => Report(playerData, api => api.ChooseCard(playerData));

    /// <summary>Called when a second blueprint is researched at the same time.</summary>
    public void LaunchParallelResearch(PlayerData playerData) => Report(playerData, api => api.LaunchParallelResearch(playerData));

    public void AssignGoldPaint(PlayerData playerData) => Report(playerData, api => api.AssignGoldPaint(playerData));
}
