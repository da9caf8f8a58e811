namespace Zorvik.TrackNetwork;

/// <summary>A network of roads with their widths.</summary>
public class RoadGraph<TNode, TArc> : SplineGraph<TNode, TArc>
    where TNode : RoadNode<TNode, TArc>, new()
    where TArc : RoadArc<TNode, TArc>;

/// <summary>The roads that cars drive on, for a whole track or for the template of one block.</summary>
public sealed class RoadGraph : RoadGraph<RoadNode, RoadArc>;

/// <summary>Stores the road graph of a block's template.</summary>
public sealed class RoadComponent : ComponentContainer<RoadGraph>;
