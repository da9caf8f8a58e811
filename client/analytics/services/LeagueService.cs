/*
 * Passes league and esports events to product analytics. Both services work alike: Initialize adds
 * one adapter, and an event method gives Report the player and a lambda that calls the adapter
 * method of the same name with unchanged arguments. Initialize must come first, because an event
 * needs an adapter to receive it.
 */
namespace Analytics;

/// <summary>Reports events of the world map's leagues. The game doesn't register this service, so nothing is reported.</summary>
public sealed class LeagueService(AnalyticsManager analyticsManager) : IAnalyticsService<ILeagueServiceAPI>(analyticsManager)
{
    // Events and their properties.
    public const string ENROLL_LEAGUE_COMPETITION = "enrollLeagueCompetition";
    public const string END_LEAGUE_COMPETITION = "endLeagueCompetition";
    public const string END_LEAGUE_SEASON = "endLeagueSeason";

    /// <summary>
    /// The three names above match the event methods below. From here on the constants name
    /// properties.
    /// </summary>
    public const string COMPETITION_NAME = "competitionName";
    public const string SKILL_POINTS = "skillPoints";
    public const string LEAGUE_POINTS = "leaguePoints";
    public const string RESULT_POINTS = "resultPoints";
    public const string RESULT_SEASON = "resultSeason";
    public const string OLD_LEAGUE = "oldLeague";

    public override void Initialize() => AddAdapters(new ProductAnalyticsLeagueService(AnalyticsManager));

    public void EnrollLeagueCompetition(PlayerData playerData, AnalyticsEnrollLeagueCompetitionParameters parameters) =>
        Report(playerData, api => api.EnrollLeagueCompetition(playerData, parameters));

    public void EndLeagueCompetition(PlayerData playerData, AnalyticsEndLeagueCompetitionParameters parameters) =>
        Report(playerData, api => api.EndLeagueCompetition(playerData, parameters));

    /// <summary>
    /// A season has a parameter type of its own, so its data can change without touching
    /// EndLeagueCompetition.
    /// </summary>
    public void EndLeagueSeason(PlayerData playerData, AnalyticsEndLeagueSeasonParameters parameters) =>
        Report(playerData, api => api.EndLeagueSeason(playerData, parameters));
}

/// <summary>Reports esports events. The game doesn't register this service, so nothing is reported.</summary>
public sealed class EsportService(AnalyticsManager analyticsManager) : IAnalyticsService<IEsportServiceAPI>(analyticsManager)
{
    /// <summary>
    /// Esports events have their own interface, so this adapter is separate from the league one
    /// above.
    /// </summary>
    public override void Initialize() => AddAdapters(new ProductAnalyticsEsportService(AnalyticsManager));

    public void RegisterEsportEvent(PlayerData playerData, AnalyticsEsportParameters parameters) =>
        Report(playerData, api => api.RegisterEsportEvent(playerData, parameters));
}
