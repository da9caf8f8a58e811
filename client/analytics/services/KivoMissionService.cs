/*
 * Hands the data of a mission event to the adapter added in `Initialize`, through a lambda given
 * to `Report`.
 */
using Analytics;

namespace Zorvik.Kivo.Analytics;

/// <summary>Reports the state of missions.</summary>
public sealed class KivoMissionService(AnalyticsManager analyticsManager) : IAnalyticsService<IKivoMissionServiceAPI>(analyticsManager)
{
    public const string QUEST_EVENT = "quest_event";

    /// <summary>
    /// The result is null while no analytics manager exists, so callers have to allow for that.
    /// </summary>
    public static KivoMissionService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoMissionService>();

    public override void Initialize() => AddAdapters(new KivoProductAnalyticsMissionService(AnalyticsManager));

    public void EndMission(PlayerData playerData, MissionEndData missionEndData) =>
        Report(playerData, api => api.EndMission(playerData, missionEndData));
}
