/// <summary>The cameras of a race. Settings store these values.</summary>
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
