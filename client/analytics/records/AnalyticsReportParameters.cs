namespace Analytics;

/// <summary>What one player says of another's driving.</summary>
public sealed class AnalyticsReportParameters
{
    /// <summary>Empty for a rival whom nobody plays.</summary>
    public string reportedUserId = "";
    public RivalType rivalType = RivalType.AI;
    public bool indirectContact, directContact, abusiveCornerCutting, offensiveName;
}
