/// <summary>Careful driving in a race, which reduces the car's wear.</summary>
[Flags]
public enum RaceModeWearModificator
{
    None = 1,
    NoCollisions = 2,
    StayedOnTrack = 4,
}
