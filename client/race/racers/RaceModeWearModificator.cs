/// <summary>How carefully a race was driven: the car wears less.</summary>
[Flags]
public enum RaceModeWearModificator
{
    None = 1,
    NoCollisions = 2,
    StayedOnTrack = 4,
}
