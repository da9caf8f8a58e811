/*
 * Reports the start and the end of races as analytics events and passes reports about players to
 * the backend. StartRace and EndRace both read an AnalyticsRaceParameters object and copy its
 * values under fixed property names into a new EventProperties, which goes to the inherited Send.
 * Values known only at the finish must be filled in before EndRace, otherwise their defaults are
 * sent, such as Complete for the finish type. ReportPlayer takes another path: it adds a request
 * to GSManager, and when there is no instance, the report is dropped without an error.
 */
using Zorvik.Network;

namespace Analytics;

public sealed class ProductAnalyticsRaceService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IRaceServiceAPI
{
    /// <summary>
    /// Being an int, it makes the division in EndRace drop the fraction of a second.
    /// </summary>
    private const int MillisecondsPerSecond = 1000;

    /// <summary>
    /// The race's name and ID, the cups difference and the track loading time are sent only with
    /// this event. The "race" event at the end repeats the car, track, segment, race type, rival,
    /// difficulty and lap count, but not these.
    /// </summary>
    public void StartRace(PlayerData playerData, AnalyticsRaceParameters parameters) =>
        Send(
            playerData,
            "missionStarted",
            new EventProperties
            {
                ["car_uid"] = parameters.VehicleUniqueID,
                ["car_used"] = parameters.VehicleName,
                ["race_name"] = parameters.RaceName,
                ["race_segment"] = parameters.RaceSegment.Value,
                ["race_type"] = parameters.RaceType.Value,
                ["race_uid"] = parameters.RaceID,
                ["rival_type"] = parameters.RivalType,
                ["cups_difference"] = parameters.CupsDifference,
                ["track_name"] = parameters.TrackName,
                ["track_uid"] = parameters.TrackID,
                ["difficulty"] = parameters.Difficulty,
                ["lap_count"] = parameters.LapCount,
                ["track_loading_time"] = parameters.TrackLoadingTime,
            }
        );

    /// <summary>
    /// The time is sent twice: race_time_ms is exact, while race_time holds whole seconds, cut off
    /// by integer division, so 83,999 ms becomes 83. The number of participants includes the
    /// player: 5 opponents give 6, and a race without opponents gives 1. RaceType, RaceSegment and
    /// FinishType are sent through their Value, while RivalType and Difficulty are passed as they
    /// are.
    /// </summary>
    public void EndRace(PlayerData playerData, AnalyticsRaceParameters parameters) =>
        Send(
            playerData,
            "race",
            new EventProperties
            {
                ["assistance_anti-skid"] = parameters.AssistanceAntiSkid,
                ["assistance_braking"] = parameters.AssistanceBraking,
                ["assistance_road"] = parameters.AssistanceRaceLine,
                ["assistance_steering"] = parameters.AssistanceSteering,
                ["camera_scheme"] = parameters.CameraSettings,
                ["car_uid"] = parameters.VehicleUniqueID,
                ["car_used"] = parameters.VehicleName,
                ["collision_count"] = parameters.CollisionCount,
                ["delta_cupspoints"] = parameters.DeltaCupsPoints,
                ["total_cups"] = parameters.TotalCups,
                ["end_condition"] = parameters.FinishType.Value,
                ["kivocredits_earned"] = parameters.KivoTicketsReward,
                ["xp_earned"] = parameters.XpReward,
                ["input_device"] = parameters.InputDevice,
                ["part_reward_rarity"] = parameters.PartRewardRarity,
                ["participants"] = parameters.OpponentCount + 1,
                ["race_leaderboard_position"] = parameters.RankingPosition,
                ["race_time_ms"] = parameters.PlayerRaceTimeInMS,
                ["race_time"] = parameters.PlayerRaceTimeInMS / MillisecondsPerSecond,
                ["race_type"] = parameters.RaceType.Value,
                ["resourcepoints_earned"] = parameters.ResourcePointsReward,
                ["rival_type"] = parameters.RivalType,
                ["pi_difference"] = parameters.PIDifference,
                ["sector1_won"] = parameters.Sector1Won,
                ["sector2_won"] = parameters.Sector2Won,
                ["sector3_won"] = parameters.Sector3Won,
                ["sectors_won"] = parameters.SectorsWon,
                ["race_safeness"] = parameters.RaceSafeness,
                ["race_segment"] = parameters.RaceSegment.Value,
                ["track_name"] = parameters.TrackName,
                ["track_uid"] = parameters.TrackID,
                ["mean_ping"] = parameters.MeanPing,
                ["min_ping"] = parameters.MinPing,
                ["max_ping"] = parameters.MaxPing,
                ["matchmaking_time"] = parameters.MatchmakingTime,
                ["switched_from_human_to_ai"] = parameters.SwitchedFromHumanToAI,
                ["difficulty"] = parameters.Difficulty,
                ["lap_count"] = parameters.LapCount,
                ["duels_won"] = parameters.TotalDuelsWon,
                ["duels_lost"] = parameters.TotalDuelsLost,
                ["duels_win_ratio"] = parameters.WinRatio,
            }
        );

    /// <summary>Sends the report to the backend instead of the analytics log, which stays on this machine.</summary>
    public void ReportPlayer(AnalyticsReportParameters parameters) =>
        GSManager.TryGetInstance?.AddRequest(new GSReportPlayerRequest(parameters));
}
