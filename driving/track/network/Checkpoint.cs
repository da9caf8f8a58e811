namespace Zorvik.TrackNetwork;

/// <summary>A plane across the road that cars must cross during a race.</summary>
/// <param name="isReturnCheckpoint">Whether the route turns back here. Driving the wrong way is allowed on the block of this checkpoint.</param>
public sealed class Checkpoint(
    Vector3 position,
    Plane plane,
    bool isStartCheckpoint,
    bool isEndCheckpoint,
    bool isReturnCheckpoint,
    int blockIndex = -1
)
{
    public Vector3 Position { get; } = position;
    public Plane Plane { get; } = plane;
    public bool IsStartCheckpoint { get; } = isStartCheckpoint;
    public bool IsEndCheckpoint { get; } = isEndCheckpoint;
    public bool IsReturnCheckpoint { get; } = isReturnCheckpoint;

    /// <summary>The index of the track's block at this position; -1 until a vehicle has determined it.</summary>
    public int BlockIndex { get; set; } = blockIndex;
}
