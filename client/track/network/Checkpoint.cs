namespace Zorvik.TrackNetwork;

/// <summary>A plane across the road that a race counts. Made for each race, in its order.</summary>
/// <param name="isReturnCheckpoint">The way turns back here: its crossing doesn't move the distance, and the wrong way is allowed.</param>
public sealed class Checkpoint(Vector3 position, Plane plane, bool isStartCheckpoint, bool isEndCheckpoint, bool isReturnCheckpoint,
    int blockIndex = -1)
{
    public Vector3 Position { get; } = position;
    public Plane Plane { get; } = plane;
    public bool IsStartCheckpoint { get; } = isStartCheckpoint;
    public bool IsEndCheckpoint { get; } = isEndCheckpoint;
    public bool IsReturnCheckpoint { get; } = isReturnCheckpoint;

    /// <summary>The track's block that it lies on; -1 until a vehicle has found it.</summary>
    public int BlockIndex { get; set; } = blockIndex;
}
