namespace Zorvik.TrackCommon;

/// <summary>Creates a flat ribbon of the road around a position, for maps.</summary>
public interface ITrackPreviewMeshGenerator
{
    /// <summary>The number of blocks (sections of the track) that are shown in each direction from the position.</summary>
    int BlockVisibility { get; set; }

    Mesh? Mesh { get; }

    void Clear();

    /// <param name="fixedRoadWidth">In metres; 0 uses the road's own width.</param>
    Mesh? GenerateMesh(int stepsByBlock, bool includeRoadSide, float fixedRoadWidth);

    /// <summary>Updates the ribbon for a position.</summary>
    void Update(Vector3 position);
}
