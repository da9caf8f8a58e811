namespace Analytics;

public sealed class ProductAnalyticsGPEventDataService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IGPEventDataServiceAPI
{
    public void FinishSession(PlayerData playerData, GPEventFinishSessionParameters parameters) =>
        Send(
            playerData,
            $"GP_event_serie_{parameters.serieType}",
            Describe(
                parameters,
                ("serie_id", parameters.serieID),
                ("session_number", parameters.sessionIndex),
                ("quali_hot_lap", parameters.qualiBestTime),
                ("race_position", parameters.racePosition),
                ("race_time", parameters.raceBestTime),
                ("gp_total_point", parameters.gpTotalPoints),
                ("gp_total_previous_best_point", parameters.gpTotalPreviousBestPoints),
                ("session_point", parameters.sessionPoint),
                ("session_previous_best_point", parameters.sessionPreviousBestPoint),
                ("gp_best_reward_threshold_pass", parameters.bestRewardThresholdPass),
                ("gp_total_reward_threshold_pass", parameters.totalRewardThresholdPass),
                ("session_reward_threshold_pass", parameters.sessionRewardThresholdPass),
                ("race_end_condition", parameters.succeed)
            )
        );

    public void Join(PlayerData playerData, GPEventJoinParameters parameters) =>
        Send(
            playerData,
            "GP_event_join",
            Describe(
                parameters,
                ("retryCost", parameters.retryCost),
                ("seasonPass", parameters.seasonPass),
                ("joinType", parameters.joinType)
            )
        );

    public void Retry(PlayerData playerData, GPEventRetryParameters parameters) =>
        Send(
            playerData,
            "GP_event_retry",
            Describe(
                parameters,
                ("serie_id", parameters.serieID),
                ("serie_type", parameters.serieType),
                ("from_session_id", parameters.fromSessionID),
                ("retry_cost", parameters.retryCost)
            )
        );

    private static EventProperties Describe(IGPEventParameters grandPrix, params ReadOnlySpan<(string Name, object Value)> others)
    {
        var properties = new EventProperties
        {
            ["gpSeason_UID"] = grandPrix.SeasonUID,
            ["gp_UID"] = grandPrix.GPEventUID,
            ["gp_name"] = grandPrix.Name,
            ["leagueTier"] = grandPrix.LeagueTier,
        };
        foreach ((string name, object value) in others)
            properties[name] = value;
        return properties;
    }
}
