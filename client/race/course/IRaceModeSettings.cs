/// <summary>The course of a race: its rules, and its markers once it is loaded.</summary>
public abstract class IRaceModeSettings : IGameModeSettings
{
    private int _lapCount = 1;

    public int RaceUniqueId { get; set; }
    public RouteMode Mode { get; set; }

    /// <summary>A closed track is raced from end to end.</summary>
    public bool DontLoop { get; set; }
    public bool ReverseTrack { get; set; }
    public int LapCount { get => _lapCount; set => _lapCount = value; }
}
