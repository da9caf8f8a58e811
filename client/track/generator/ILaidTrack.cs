namespace Zorvik.TrackNetwork.Generator;

/// <summary>A track of either kind while a generator lays it. A vertex has the number of the block that begins there.</summary>
public interface ILaidTrack
{
    int BlockCount { get; }
    bool IsClosed { get; }

    /// <summary>The direction in which the track begins, of length one.</summary>
    Vector3 StartDirection { get; }

    Vector3 GetVertexPosition(int index);
    CubicBezier GetCurve(int blockIndex);

    // How far a block turns, in degrees.

    float GetLocalCurvature(int blockIndex);
    void SetLocalCurvature(int blockIndex, float angleInDeg);

    void RemoveAllBlocks();
    void AddBlocks(int count);
    void SetStart(Vector3 position);

    /// <summary>The road ends with this one.</summary>
    void RemoveBlocksBehind(int blockIndex);
    void UndoRecord(string commandName);
}
