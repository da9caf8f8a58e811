/*
 * Carries the data of league and esports events to the analytics services, which copy the fields
 * into properties of the event or the user.
 */
namespace Analytics;

// Data about the world map's leagues and about esports events.

public sealed class AnalyticsEnrollLeagueCompetitionParameters
{
    public string CompetitionName = "";
    public double Points;
    public double SkillPoints;
}

public sealed class AnalyticsEndLeagueCompetitionParameters
{
    public string CompetitionName = "";
    /// <summary>
    /// The change in points through the competition, not the total, which is in Points.
    /// </summary>
    public double DeltaPoints;
    public double Points;
    public double SkillPoints;
}

public sealed class AnalyticsEndLeagueSeasonParameters
{
    public EndLeagueResult Result = EndLeagueResult.Still;
    public string PreviousLeague = "";
    public double Points;
    public double SkillPoints;
}

public sealed class AnalyticsEsportParameters
{
    public string EsportEventId = "";
}
