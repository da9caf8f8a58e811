using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Stores the paths of two races through a network of roads, and builds the track for one of them.</summary>
public sealed class TrackRacesTest : TrackPartComponent
{
    private const float MarkRadius = 10f;

    [DtdSerializeField]
    private readonly List<Block> _path = [];

    [DtdSerializeField]
    private readonly List<Block> _path2 = [];

    [DtdSerializeField]
    private bool _secondPath;

    public bool SecondPath
    {
        get => _secondPath;
        set => _secondPath = value;
    }

    public List<Block> CurrentPath => _secondPath ? _path2 : _path;

    /// <summary>Appends a path through the blocks that are selected in the tools.</summary>
    public void CreatePathFromSelection() => TrackRaces.CompletePath(TrackTools.SelectedBlocks, CurrentPath);

    public void ApplyPath() => Track!.GetComponent<TrackRaces>()!.ApplyPath(CurrentPath);

    /// <summary>Draws a sphere on each block of the path.</summary>
    public override void OnDrawDebug()
    {
        foreach (Block block in CurrentPath)
            if (block.SceneObject is { } shown)
                Gizmos.DrawSphere(shown.Transform.Position, MarkRadius);
    }

    protected override void OnTrackPreDeform(DeformContext context)
    {
        if (TrackTools.IsPlaying)
            ApplyPath();
    }
}
