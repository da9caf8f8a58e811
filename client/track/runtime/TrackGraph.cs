using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>
/// The three graphs of a track: the road that is driven on, the curves that its blocks lie on, and which block follows which.
/// </summary>
public abstract class TrackGraph : Composite
{
    [DtdSerializeField] private readonly RoadGraph _roadGraph = new();
    [DtdSerializeField] private readonly BlockSplineGraph _blockSplineGraph = new();
    [DtdSerializeField] private readonly BlockLinkGraph _blockLinkGraph = new();
    private TrackComponent? _component;

    public RoadGraph RoadGraph => _roadGraph;
    public BlockSplineGraph BlockSplineGraph => _blockSplineGraph;
    public BlockLinkGraph BlockLinkGraph => _blockLinkGraph;

    /// <summary>What holds the track in the scene; none before it is attached.</summary>
    public TrackComponent? Component => _component;
    public SceneObject? SceneObject => _component?.SceneObject;
    public Transform? Transform => _component?.Transform;

    /// <summary>Every block has to be built again.</summary>
    public void Invalidate() => _blockSplineGraph.Invalidate();

    /// <summary>A tool is about to change the track.</summary>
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
