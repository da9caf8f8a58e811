/*
 * Turns league, esports and car dealer actions into analytics events, with one service class for
 * each area. The three league methods go through a private Send overload with five arguments,
 * which stores the two point totals as properties of the user and then hands the event to the
 * inherited Send with three arguments. The totals are therefore not among the event properties
 * built here. The esports and dealer classes use the inherited methods directly.
 */
namespace Analytics;

/// <summary>Sends events of the world map's leagues. Sets the player's points before each event.</summary>
public sealed class ProductAnalyticsLeagueService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        ILeagueServiceAPI
{
    /// <summary>
    /// RESULT_POINTS is the difference from DeltaPoints, while the total in Points goes to the
    /// user's properties.
    /// </summary>
    public void EndLeagueCompetition(PlayerData playerData, AnalyticsEndLeagueCompetitionParameters parameters) =>
        Send(
            playerData,
            LeagueService.END_LEAGUE_COMPETITION,
            parameters.SkillPoints,
            parameters.Points,
            new EventProperties
            {
                [LeagueService.COMPETITION_NAME] = parameters.CompetitionName,
                [LeagueService.RESULT_POINTS] = parameters.DeltaPoints,
            }
        );

    /// <summary>
    /// Names the league the player was in before and sends the outcome as Result.Value, which is
    /// that of Still when the caller sets no result.
    /// </summary>
    public void EndLeagueSeason(PlayerData playerData, AnalyticsEndLeagueSeasonParameters parameters) =>
        Send(
            playerData,
            LeagueService.END_LEAGUE_SEASON,
            parameters.SkillPoints,
            parameters.Points,
            new EventProperties
            {
                [LeagueService.RESULT_SEASON] = parameters.Result.Value,
                [LeagueService.OLD_LEAGUE] = parameters.PreviousLeague,
            }
        );

    public void EnrollLeagueCompetition(PlayerData playerData, AnalyticsEnrollLeagueCompetitionParameters parameters) =>
        Send(
            playerData,
            LeagueService.ENROLL_LEAGUE_COMPETITION,
            parameters.SkillPoints,
            parameters.Points,
            new EventProperties { [LeagueService.COMPETITION_NAME] = parameters.CompetitionName }
        );

    private void Send(PlayerData playerData, string name, double skillPoints, double points, EventProperties properties)
    {
        // Without an initialized plugin the method stops here, so neither the points nor the event
        // are sent. The check has to come first because the next step uses Service directly.
        if (!CheckPluginInitialized())
            return;
        Service.SetUserProperties(
            new EventProperties { [LeagueService.SKILL_POINTS] = skillPoints, [LeagueService.LEAGUE_POINTS] = points }
        );
        Send(playerData, name, properties);
    }
}

public sealed class ProductAnalyticsEsportService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IEsportServiceAPI
{
    public void RegisterEsportEvent(PlayerData playerData, AnalyticsEsportParameters parameters) =>
        Send(playerData, "esportsRegistrationEvent", new EventProperties { ["esportEventId"] = parameters.EsportEventId });
}

public sealed class ProductAnalyticsVehicleDealerService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IVehicleDealerServiceAPI
{
    // These events have no name of their own. They only update the player's properties.
    public void EnterVehicleDealer(PlayerData playerData, AnalyticsEnterVehicleDealerParameters parameters) => Refresh(playerData);

    public void ZoomInVehicleDealer(PlayerData playerData, AnalyticsZoomInVehicleDealerParameters parameters) => Refresh(playerData);

    /// <summary>
    /// Only leaving the dealer sends a named event, so the whole visit is summed up here: its
    /// length in seconds and whether the player bought something.
    /// </summary>
    public void ExitVehicleDealer(PlayerData playerData, AnalyticsExitVehicleDealerParameters parameters) =>
        Send(
            playerData,
            "exitVehicleDealer",
            new EventProperties
            {
                ["vehicleDealerName"] = parameters.VehicleDealerName,
                ["timeInVehicleDealer"] = parameters.TimeInVehicleDealerInSeconds,
                ["transactionCompleted"] = parameters.HasMadePurchase,
            }
        );
}
