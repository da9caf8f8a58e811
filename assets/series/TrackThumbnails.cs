using Zorvik.Assets.Circuits;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Series;

/// <summary>The road of every circuit as a small file, for screens where the circuit isn't loaded.</summary>
internal sealed class TrackThumbnails : ContentPiece
{
    /// <summary>Cross-sections of the mesh for each arc of the road. Arcs longer than 64 metres get proportionally more.</summary>
    private const int Steps = 4;

    public override void Build(ContentOutput content)
    {
        foreach (CircuitPlan circuit in SeriesCircuits.All)
        {
            Track track = TrackMaking.Build(circuit.Design, circuit.Road);
            var ribbon = new TrackPreviewMeshGenerator(track, blockVisibility: 0);
            ribbon.GenerateMesh(Steps, includeRoadSide: false, fixedRoadWidth: -1f);
            content.File(
                $"{TrackPreviewMeshGenerator.TracksThumbailDirectory}/{circuit.Design.LevelName}{TrackPreviewMeshGenerator.TracksThumbailExtension}",
                ribbon.Serialize()
            );
            EngineObject.DestroyNow(track.SceneObject);
        }
    }
}
