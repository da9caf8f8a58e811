namespace SeasonalContent;

/// <summary>A contest that is open for a time only.</summary>
public class ESportsEventDescription;
