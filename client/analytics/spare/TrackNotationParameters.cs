namespace Analytics;

/// <summary>A player's rating of a track.</summary>
public sealed class TrackNotationParameters
{
    public string LevelName = "";
    public string TrackName = "";
    public int TrackId;
    public int RaceId;
    public string EventName = "";
    public int EventId;
    public int Notation;
}
