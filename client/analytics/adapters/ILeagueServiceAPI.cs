/*
 * Declares the league and car dealer events for adapters, with default bodies that report the
 * event as not implemented. An adapter can therefore support some of them and omit the rest.
 */
namespace Analytics;

/// <summary>Reports events in the leagues of the world map's career.</summary>
public interface ILeagueServiceAPI : IAnalyticsServiceAPI
{
    void EndLeagueCompetition(PlayerData playerData, AnalyticsEndLeagueCompetitionParameters parameters) => ThrowNotImplemented();
    void EndLeagueSeason(PlayerData playerData, AnalyticsEndLeagueSeasonParameters parameters) => ThrowNotImplemented();
    void EnrollLeagueCompetition(PlayerData playerData, AnalyticsEnrollLeagueCompetitionParameters parameters) => ThrowNotImplemented();
}

/// <summary>
/// The dealer's name travels inside each parameter object, so an event can be understood without
/// the one before it.
/// </summary>
public interface IVehicleDealerServiceAPI : IAnalyticsServiceAPI
{
    void EnterVehicleDealer(PlayerData playerData, AnalyticsEnterVehicleDealerParameters parameters) => ThrowNotImplemented();
    void ExitVehicleDealer(PlayerData playerData, AnalyticsExitVehicleDealerParameters parameters) => ThrowNotImplemented();
    void ZoomInVehicleDealer(PlayerData playerData, AnalyticsZoomInVehicleDealerParameters parameters) => ThrowNotImplemented();
}
