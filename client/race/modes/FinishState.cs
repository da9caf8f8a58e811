/// <summary>How a race ended for the player.</summary>
public enum FinishState
{
    RaceComplete = 0,
    Timeout = 1,
    PlayerGaveUp = 2,
    CarBroken = 3,
    Drop = 4,
    RageQuit = 5,
}
