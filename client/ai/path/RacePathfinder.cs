namespace Zorvik.Ai;

/// <summary>Keeps a path ahead of a car.</summary>
public sealed partial class RacePathfinder
{
    /// <summary>Why a new path is needed.</summary>
    public enum PathInvalidityType
    {
        None = 0,
        EndReached = 1,
        Start = 2,
        Teleportation = 3,
    }
}
