namespace Analytics;

/// <summary>A player's report about an opponent's behaviour.</summary>
public sealed class AnalyticsReportParameters
{
    /// <summary>The opponent's ID on the server; empty for an AI opponent.</summary>
    public string reportedUserId = "";
    public RivalType rivalType = RivalType.AI;
    public bool indirectContact;
    public bool directContact;
    public bool abusiveCornerCutting;
    public bool offensiveName;
}
