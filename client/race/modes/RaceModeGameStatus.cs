/// <summary>What the cars on the track are doing.</summary>
public enum RaceModeGameStatus
{
    Game = 0,
    Replay = 1,
    Pause = 2,
    Count = 3,
}
