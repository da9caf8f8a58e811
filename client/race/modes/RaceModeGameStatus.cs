/// <summary>What the cars on the track do: race, or show how they raced.</summary>
public enum RaceModeGameStatus
{
    Game = 0,
    Replay = 1,
    Pause = 2,
    Count = 3,
}
