/// <summary>The sequences of a race. The race mode uses the values as array indices.</summary>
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
