namespace Zorvik.TrackNetwork.Generator;

/// <summary>A track of any type while it is generated. A vertex has the index of the block that starts there.</summary>
public interface IGeneratedTrack
{
    int BlockCount { get; }
    bool IsClosed { get; }

    /// <summary>The unit direction at the start of the track.</summary>
    Vector3 StartDirection { get; }

    Vector3 GetVertexPosition(int index);
    CubicBezier GetCurve(int blockIndex);

    // The angle by which a block turns to the left, in degrees.

    float GetLocalCurvature(int blockIndex);
    void SetLocalCurvature(int blockIndex, float angleInDeg);

    void RemoveAllBlocks();
    void AddBlocks(int count);
    void SetStart(Vector3 position);

    /// <summary>Removes all blocks after this one.</summary>
    void RemoveBlocksBehind(int blockIndex);
    void UndoRecord(string commandName);
}
