/// <summary>What a race goes through. Also the place of a sequence in the race mode's table.</summary>
public enum RaceModeSequence
{
    CinematicIntro = 0,
    Intro = 1,
    InitRacers = 2,
    Run = 3,
    Outro = 4,
    Reset = 5,
    Replay = 6,
    Finish = 7,
    FirstTime = 8,
    _Count = 9,
}
