/// <summary>
/// Tells race modes apart, as in RaceCondition's check of RaceType.
/// </summary>
public enum RaceModeType
{
    TimeAttack = 0,
    Checkpoint = 1,
    RaceDebug = 2,
    Radar = 3,
    Derby = 4,
    Duel = 5,
    GrandPrix = 6,
    WayDataBaking = 7,
    Single = 8,
    Sandbox = 9,
    Count = 10,
}
