using Zorvik.Kivo.Circuits;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>
/// Creates the game's track for a circuit: a ring of blocks, and the road through them as curves. The road's sides reach to the barriers.
/// </summary>
internal sealed class TrackMaking(Road road, Roadside sides)
{
    // Widths in the block templates, in metres: half the road, and the ground on each side. Blocks are stretched to the circuit's widths.
    public const float TemplateHalfRoad = 6f;
    public const float TemplateSide = 8f;

    private readonly Dictionary<int, RoadNode> _roadNodes = [];

    /// <summary>Builds a circuit's track on a new object, with the same blocks as in the game but without scenery.</summary>
    public static Track Build(CircuitDesign design, Road road) =>
        new TrackMaking(road, design.BuildRoadside(road)).Build(
            new SceneObject(design.LevelName, typeof(KivoTrackComponent)),
            Scenery.TrunkPoints
        );

    /// <summary>Builds the track on an object.</summary>
    /// <param name="blockPoints">The number of road points per block.</param>
    /// <param name="pieces">The models that are bent along each block, or null if the road's meshes are created separately.</param>
    public Track Build(SceneObject holder, int blockPoints, BlockModels? pieces = null)
    {
        TrackComponent container = holder.GetOrAdd<TrackComponent>();
        container.Attach();
        Track track = container.Instance!;
        int count = (road.Count + blockPoints - 1) / blockPoints;
        BlockSplineNode[] joints = [.. Enumerable.Range(0, count).Select(i => At<BlockSplineNode, BlockSplineArc>(i * blockPoints))];
        foreach (BlockSplineNode joint in joints)
            track.BlockSplineGraph.AddNode(joint);
        for (int i = 0; i < count; i++)
        {
            var block = new Block
            {
                Track = track,
                UniqueId = track.GenerateNewUniqueId(),
                Versionned = true,
                Deformable = true,
                Connections = [joints[i], joints[(i + 1) % count]],
            };
            track.BlockLinkGraph.AddNode(block);
            int from = i * blockPoints;
            int to = Math.Min(from + blockPoints, road.Count);
            var arc = new BlockSplineArc(block.SourceNode, block.TargetNode, block);
            track.BlockSplineGraph.AddArc(arc);
            Bend(arc, RoadPiece.Fit(road, from, to));
            foreach (RoadPiece piece in RoadPiece.Cut(road, sides, from, to))
                AddRoad(track.RoadGraph, block, piece);
            block.RoadArcs.First.SourceNode.IsConnection = true;
        }
        for (int i = 0; i < count; i++)
            track.BlockLinkGraph.AddLink(track.Blocks[i], track.Blocks[(i + 1) % count]);
        foreach (Block block in track.Blocks)
        {
            if (pieces is not null)
                block.SubBlockModels.CopyFrom(pieces);
            block.UpdateSubBlocks();
            block.UpdateBounds();
            block.ComputeSmoothTangents();
        }
        return track;
    }

    private void AddRoad(RoadGraph graph, Block block, RoadPiece piece)
    {
        var arc = new RoadArc(NodeAt(graph, piece.From), NodeAt(graph, piece.To)) { ParentBlock = block };
        graph.AddArc(arc);
        block.RoadArcs.Add(arc);
        Bend(arc, piece);
    }

    private RoadNode NodeAt(RoadGraph graph, int number)
    {
        if (_roadNodes.TryGetValue(road.Wrap(number), out RoadNode? node))
            return node;
        node = At<RoadNode, RoadArc>(number);
        graph.AddNode(node);
        _roadNodes.Add(road.Wrap(number), node);
        return node;
    }

    private void Bend<TNode, TArc>(SplineArc<TNode, TArc> arc, RoadPiece piece)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        Bezier curve = piece.CurveOn(road);
        arc.SetTangentIn(curve.P2 - curve.P1, update: false);
        arc.SetTangentOut(curve.P3 - curve.P4, update: false);
    }

    /// <summary>Creates a node at a road point, with the road's cross-section there.</summary>
    private TNode At<TNode, TArc>(int number)
        where TNode : RoadNode<TNode, TArc>, new()
        where TArc : RoadArc<TNode, TArc>
    {
        RoadPoint point = road[number];
        return new TNode
        {
            Position = point.Position,
            LeftRoadWidth = TemplateHalfRoad,
            RightRoadWidth = TemplateHalfRoad,
            RoadWidthRatio = point.HalfWidth / TemplateHalfRoad,
            LeftRoadSideWidth = TemplateSide,
            RightRoadSideWidth = TemplateSide,
            LeftRoadSideWidthRatio = sides.Barrier(number, -1) / TemplateSide,
            RightRoadSideWidthRatio = sides.Barrier(number, 1) / TemplateSide,
            RollAngle = MathF.Asin(point.Right.Y),
        };
    }
}
