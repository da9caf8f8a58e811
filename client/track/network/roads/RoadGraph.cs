namespace Zorvik.TrackNetwork;

/// <summary>A network of roads with their widths.</summary>
public class RoadGraph<TNode, TArc> : SplineGraph<TNode, TArc>
    where TNode : RoadNode<TNode, TArc>, new() where TArc : RoadArc<TNode, TArc>;

/// <summary>The roads that cars drive on: those of a whole track, or of one block's template.</summary>
public sealed class RoadGraph : RoadGraph<RoadNode, RoadArc>;

/// <summary>Holds the road graph of a block's template.</summary>
public sealed class RoadComponent : ComponentContainer<RoadGraph>;
