namespace Zorvik.Vehicle;

/// <summary>Where a vehicle is, seen from a checkpoint.</summary>
public enum CheckpointIntersectionState
{
    /// <summary>The vehicle wasn't looked at yet.</summary>
    None = 0,

    /// <summary>Past it, with its whole length.</summary>
    Ahead = 1,

    /// <summary>The vehicle is before the checkpoint with its whole length.</summary>
    Behind = 2,
    Intersection = 3,

    /// <summary>The vehicle is far away, or isn't followed.</summary>
    Count = 4,
}
