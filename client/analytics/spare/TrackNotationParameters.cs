namespace Analytics;

/// <summary>A player's rating of a track.</summary>
public sealed class TrackNotationParameters
{
    public string LevelName = "", TrackName = "";
    public int TrackId, RaceId;
    public string EventName = "";
    public int EventId, Notation;
}
