using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>The three graphs of a track: the drivable road, the curves of its blocks, and the connections between blocks.</summary>
public abstract class TrackGraph : Composite
{
    [DtdSerializeField]
    private readonly RoadGraph _roadGraph = new();

    [DtdSerializeField]
    private readonly BlockSplineGraph _blockSplineGraph = new();

    [DtdSerializeField]
    private readonly BlockLinkGraph _blockLinkGraph = new();
    private TrackComponent? _component;

    public RoadGraph RoadGraph => _roadGraph;
    public BlockSplineGraph BlockSplineGraph => _blockSplineGraph;
    public BlockLinkGraph BlockLinkGraph => _blockLinkGraph;

    /// <summary>The component that holds the track in the scene, or null before the track is attached.</summary>
    public TrackComponent? Component => _component;
    public SceneObject? SceneObject => _component?.SceneObject;
    public Transform? Transform => _component?.Transform;

    /// <summary>Marks all blocks to be built again.</summary>
    public void Invalidate() => _blockSplineGraph.Invalidate();

    /// <summary>Records the state of the track. Called by tools before they change it.</summary>
    public void UndoRecord(string commandName) => _component?.UndoRecord(commandName);

    protected override void OnAttachToContainer(ComponentContainer container)
    {
        _component = container as TrackComponent;
        _roadGraph.OnAttachToContainer(container);
        _blockSplineGraph.OnAttachToContainer(container);
    }

    protected override void OnDestroy()
    {
        _blockLinkGraph.OnDestroy();
        _roadGraph.Clear();
        _blockSplineGraph.Clear();
    }
}
