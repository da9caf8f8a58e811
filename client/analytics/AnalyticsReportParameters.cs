using Analytics;

/// <summary>What one player says of another's driving.</summary>
public sealed class AnalyticsReportParameters
{
    /// <summary>Empty for a rival whom nobody plays.</summary>
    public string ReportedUserId { get; set; } = "";
    public RivalType RivalType { get; set; } = RivalType.AI;
    public bool IndirectContact { get; set; }
    public bool DirectContact { get; set; }
    public bool AbusiveCornerCutting { get; set; }
    public bool OffensiveName { get; set; }
}
