namespace Zorvik.Vehicle;

/// <summary>Position of a vehicle relative to a checkpoint.</summary>
public enum CheckpointIntersectionState
{
    /// <summary>Not determined yet.</summary>
    None = 0,

    /// <summary>The whole vehicle is past the checkpoint.</summary>
    Ahead = 1,

    /// <summary>The whole vehicle is before the checkpoint.</summary>
    Behind = 2,
    Intersection = 3,

    /// <summary>The checkpoint isn't checked, for example because the vehicle is far away.</summary>
    Count = 4,
}
