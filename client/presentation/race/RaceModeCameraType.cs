/// <summary>From where one sees a race. Settings keep these numbers.</summary>
public enum RaceModeCameraType
{
    Bumper = 0,
    Hood = 1,
    Internal = 2,
    Cockpit = 3,
    Follow = 4,
    FollowFar = 5,
    Rear = 6,
    Replay = 7,
    Count = 8,
}
