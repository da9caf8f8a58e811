namespace Zorvik.Vehicle;

/// <summary>Where a vehicle is, seen from a checkpoint.</summary>
public enum CheckpointIntersectionState
{
    /// <summary>Not looked at yet.</summary>
    None = 0,

    /// <summary>Past it, with its whole length.</summary>
    Ahead = 1,

    /// <summary>Before it, with its whole length.</summary>
    Behind = 2,
    Intersection = 3,

    /// <summary>Far away, or not followed.</summary>
    Count = 4,
}
