/*
 * Reports to the mission service how a mission ended. The Send methods differ only in the event
 * type and all go through SendAnalytics, which has GenerateAnalyticsData build the record. That
 * method in turn takes the reward from TryGetRewardTypeString.
 */
using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Missions;

namespace Zorvik.Kivo.Missions;

// Analytics data about missions.
public sealed partial class KivoMissionsManager
{
    /// <summary>
    /// Expired and e-sport missions are reported after they have been replaced, the latter with
    /// their progress already cleared, so don't rely on mission.Data here. The place of a one-time
    /// mission counts from 1: index 2 is sent as 3, and -1 means no place.
    /// </summary>
    public MissionEndData GenerateAnalyticsData(IMission mission, MissionEventType eventType)
    {
        TryGetRewardTypeString(mission, out string rewardType, out int rewardAmount);
        return new MissionEndData(
            mission.UniqueID,
            mission.MissionType switch
            {
                MissionType.Predefined => "one_time",
                MissionType.Daily => "timed",
                MissionType.Permanent => "win_count",
                _ => "",
            },
            rewardType,
            mission.MissionType == MissionType.Predefined && GetOneTimeMissionIndex(mission) is >= 0 and var place ? place + 1 : -1,
            mission.MissionType == MissionType.Daily ? mission.MaxDuration : 0,
            eventType,
            rewardAmount
        );
    }

    /// <summary>Finds the first currency reward of a mission. Prefers the reward for the player's league.</summary>
    public static bool TryGetRewardTypeString(IMission mission, out string type, out int amount)
    {
        IEnumerable<Reward>? rewards = mission.GetRewards();
        // The catalog is used only if the mission itself lists no rewards. The first league id
        // that the catalog knows then decides, whichever league it belongs to.
        if (rewards?.Any() != true)
        {
            rewards = mission
                .LeagueRewardUIDs?.Values.Where(static id => id.Length > 0)
                .Select(static id => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetConsumable(id))
                .FirstOrDefault(static found => found is not null)
                ?.Rewards;
        }
        // Other reward types are passed over. If nothing is left, the result is an empty type and
        // an amount of 0, which GenerateAnalyticsData sends as they are.
        Reward? money = rewards?.FirstOrDefault(static reward => reward.Type is Consumable.ResourcePoint or Consumable.KivoTicket);
        type = money is null ? "" : $"{money.Type}";
        amount = money?.Value ?? 0;
        return money is not null;
    }

    protected override void SendMissionCompletedAnalytics(IMission mission) => SendAnalytics(mission, MissionEventType.Finished);

    protected override void SendMissionSkippedAnalytics(IMission mission) => SendAnalytics(mission, MissionEventType.Replaced);

    private void SendMissionRewardCollectedAnalytics(IMission mission) => SendAnalytics(mission, MissionEventType.Collected);

    private void SendMissionExpiredAnalytics(IMission mission) => SendAnalytics(mission, MissionEventType.Expired);

    private void SendAnalytics(IMission mission, MissionEventType eventType)
    {
        // Without a service the event is dropped, not kept for later.
        if (KivoMissionService.Get() is { } service)
            service.EndMission(IPlayerProfileGameContext.GetAnalyticsPlayerData(), GenerateAnalyticsData(mission, eventType));
    }
}
