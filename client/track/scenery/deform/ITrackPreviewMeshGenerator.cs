namespace Zorvik.TrackCommon;

/// <summary>Draws the road around a place as a flat ribbon, for maps.</summary>
public interface ITrackPreviewMeshGenerator
{
    /// <summary>How many blocks the ribbon reaches either way.</summary>
    int BlockVisibility { get; set; }

    Mesh? Mesh { get; }

    void Clear();

    /// <param name="fixedRoadWidth">In metres; 0 takes the road's own.</param>
    Mesh? GenerateMesh(int stepsByBlock, bool includeRoadSide, float fixedRoadWidth);

    /// <summary>Moves the ribbon to what lies around a position.</summary>
    void Update(Vector3 position);
}
