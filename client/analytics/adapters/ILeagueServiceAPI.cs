namespace Analytics;

/// <summary>Leagues and dealer of the world map's career.</summary>
public interface ILeagueServiceAPI : IAnalyticsServiceAPI
{
    void EndLeagueCompetition(PlayerData playerData, AnalyticsEndLeagueCompetitionParameters parameters) => Refuse();
    void EndLeagueSeason(PlayerData playerData, AnalyticsEndLeagueSeasonParameters parameters) => Refuse();
    void EnrollLeagueCompetition(PlayerData playerData, AnalyticsEnrollLeagueCompetitionParameters parameters) => Refuse();
}

public interface IVehicleDealerServiceAPI : IAnalyticsServiceAPI
{
    void EnterVehicleDealer(PlayerData playerData, AnalyticsEnterVehicleDealerParameters parameters) => Refuse();
    void ExitVehicleDealer(PlayerData playerData, AnalyticsExitVehicleDealerParameters parameters) => Refuse();
    void ZoomInVehicleDealer(PlayerData playerData, AnalyticsZoomInVehicleDealerParameters parameters) => Refuse();
}
