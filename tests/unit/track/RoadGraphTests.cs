/*
 * Checks road graphs and the code that works on them, from widths along one arc to whole templates
 * placed in track blocks. The graphs come from the Roads helpers, so arc indices in the expected
 * values follow the order of the pairs passed there. The template tests hang a graph on a
 * RoadComponent, hand its scene object to a block's RefModel and then call Create, after which the
 * block's road arcs are part of the track's graph.
 */
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;

namespace Zorvik.Tests.Tracks;

public class RoadGraphTests : EngineTest
{
    private sealed class Agent(Vector3 position, bool isStatic) : SplineAgent
    {
        public Vector3 Position = position;
        /// <summary>
        /// Starts at -1, which no measured distance can equal, so an agent that was never updated
        /// differs from one at distance 0.
        /// </summary>
        public float Distance = -1f;

        public override bool IsStatic => isStatic;

        public override Vector3 GetPosition() => Position;

        public override float GetRadius() => 1f;

        public override void UpdateDistance(float distance) => Distance = distance;
    }

    private sealed record Pattern(float Difficulty) : IRoadPattern;

    /// <summary>
    /// Accepts each model, because the assignment both sets addModel and gives the return value
    /// true, and leaves the geometry as it is.
    /// </summary>
    private sealed class TakesAll : BlockDeformer
    {
        public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel) => addModel = true;

        public override void Deform() { }
    }

    [Fact]
    public void RoadWidthAndRollAreInterpolatedAlongTheArc()
    {
        RoadGraph graph = Roads.Line(0f, 10f);
        RoadNode start = graph.Nodes[0];
        RoadNode end = graph.Nodes[1];
        RoadArc arc = graph.Arcs[0];
        // An absolute width set on one side rescales the whole node: 7.5 m over a base of 5 m
        // gives the ratio 1.5, so the right side grows too. Halfway along, the left edge is at (5
        // + 7.5) / 2 = 6.25 m.
        end.LeftRoadAbsoluteWidth = 7.5f;
        Assert.Equal((1.5f, 7.5f), (end.RoadWidthRatio, end.RightRoadAbsoluteWidth));
        end.RightRoadSideAbsoluteWidth = 2f;
        Roads.Near(new Vector3(-6.25f, 0f, 5f), arc.GetLeftPosition(0.5f));
        Roads.Near(new Vector3(9.25f, 0f, 5f), arc.GetRoadSideRightPosition(0.5f));

        end.RollAngle = 0.2f;
        Assert.Equal([0f, 0.1f, 0.2f], ((float[])[-1f, 0.5f, 2f]).Select(arc.GetRollAngle));
        Roads.Near(new Vector3(7.5f * MathF.Cos(0.2f), 7.5f * MathF.Sin(0.2f), 10f), arc.GetRightPosition(1f));
        // Unequal sides tell the middle of the road from the spline. With 5 m on the left and 3 m
        // on the right, x = 0.5 must map to 3 m; a matrix centred on the spline with the full 8 m
        // width would give 4 m.
        start.RightRoadWidth = 3f;
        Matrix4x4 across = arc.GetTransformRoadCenter(0f);
        Roads.Near(arc.GetRightPosition(0f), across.MultiplyPoint3x4(Vector3.Right * 0.5f));
        Roads.Near(arc.GetRightPosition(1f), arc.GetTransformRoadCenter(1f).MultiplyPoint3x4(Vector3.Right * 0.5f));

        // The reversed road has the same edges, with left and right exchanged.
        Vector3 right = arc.GetRightPosition(0.75f);
        Vector3 left = arc.GetRoadSideLeftPosition(0.75f);
        BlockGraphUpdater.ReverseGraph(graph);
        Roads.Near(right, arc.GetLeftPosition(0.25f));
        Roads.Near(left, arc.GetRoadSideRightPosition(0.25f));
    }

    [Fact]
    public void RoadSectionsEndAtJunctions()
    {
        // The road forks into two paths, which meet again. One road leads back to the start.
        Vector3[] places = [Vector3.Zero, new(0, 0, 10), new(-5, 0, 20), new(5, 0, 20), new(0, 0, 30)];
        RoadGraph graph = Roads.Draw(places, (0, 1), (1, 2), (2, 4), (1, 3), (3, 4), (4, 0));
        graph.Nodes[1].LeftRoadWidth = 9f;
        Assert.True(RoadGraphTools.TryComputeSections(graph, 0, out List<RoadGraphSection<RoadNode, RoadArc>> sections));
        Assert.Equal(
            ["0", "1 2 | 3 4", "5"],
            sections.Select(static section => string.Join(" | ", section.Paths.Select(static path => string.Join(' ', path.Indices()))))
        );
        Assert.False(RoadGraphTools.TryComputeSections(new RoadGraph(), 0, out _));

        // Arc 0 is travelled from node 1 back to node 0, so the section starts at z = 10. Left and
        // right follow the direction of travel, which puts the 9 m side on the right.
        var back = new RoadGraphSection<RoadNode, RoadArc>([Roads.Path(graph, (0, true))], linearPathResolution: 10);
        back.GetWidthData(0, 0f, out Vector3 position, out Vector3 left, out _, out Vector3 right, out _);
        Roads.Near(new Vector3(0f, 0f, 10f), position);
        Roads.Near(new Vector3(5f, 0f, 10f), left);
        Roads.Near(new Vector3(-9f, 0f, 10f), right);

        // Path time gives each arc an equal share whatever its length: 0.6 of four arcs is 2.4,
        // hence time 0.4 on the third. The arc number is a position in the path, not a graph
        // index, and time 1 stays on the last arc.
        Path<RoadNode, RoadArc> path = Roads.Path(graph, (0, false), (1, false), (2, false), (5, false));
        Assert.Equal(0.4f, RoadGraphSection<RoadNode, RoadArc>.GetArcTime(path, 0.6f, out int arc), 1e-5f);
        Assert.Equal(2, arc);
        Assert.Equal(1f, RoadGraphSection<RoadNode, RoadArc>.GetArcTime(path, 1f, out arc));
        Assert.Equal(3, arc);
    }

    /// <summary>
    /// A waysOut of 0 selects the ring. Each group in ways lists the block's arc indices along one
    /// path. The ring has a single open end, so its path enters by arc 0, goes round by 1, 3 and 2,
    /// and leaves by arc 0 again.
    /// </summary>
    [Theory]
    [InlineData("INDEFORMABLE_FORK", 2, "0 1 | 0 2")]
    [InlineData("INDEFORMABLE_Roundabout", 0, "0 1 3 2 0")]
    public void RigidTemplateReplacesTheRoadsOfItsBlock(string name, int waysOut, string ways)
    {
        TrackNetwork.Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        track.Deformer.BlockDeformers.Create(track, DeformContext.Default);
        track.Deformer.BlockDeformers.Add<TakesAll>();
        track.BlockFactory.AddBlock(2);
        Block before = track.Blocks[0];
        Block block = track.Blocks[1];

        // A road that forks, or a road to a ring.
        bool isRing = waysOut == 0;
        Vector3[] places = [Vector3.Zero, new(0, 0, 20), new(-20, 0, 40), new(20, 0, 40), new(0, 0, 60)];
        RoadGraph roads = isRing
            ? Roads.Draw(places[..4], (0, 1), (1, 2), (1, 3), (2, 3))
            : Roads.Draw(places[..4], (0, 1), (1, 2), (1, 3));
        // Nodes with one arc are the open ends of the template: nodes 0, 2 and 3 of the fork, but
        // just node 0 of the ring.
        foreach (RoadNode node in roads.Nodes)
            node.IsConnection = node.Arcs.Count == 1;
        roads.Nodes[0].LeftRoadWidth = 8f;
        var template = new SceneObject(name);
        template.AddComponent<RoadComponent>().DtdInstance!.Instance = roads;
        block.RefModel.Versionning(template);
        block.Create(editor: true);

        Assert.Equal((false, isRing), (block.Deformable, block.IsRoundAbout));
        Assert.Equal(roads.Arcs.Count, block.RoadArcs.Count);
        Assert.Equal(1 + roads.Arcs.Count, track.RoadGraph.Arcs.Count);
        Assert.Same(before.RoadArcs.First.TargetNode, block.RoadArcs.First.SourceNode);
        Assert.Same(before, block.GetPreviousBlock());
        Roads.Near(new Vector3(0f, 0f, 84f), block.RoadArcs.First.TargetNode.Position);
        if (!isRing)
            Assert.Equal((1 + waysOut, 8f), (block.Connections.Count, block.SourceNode.LeftRoadWidth));

        Assert.Equal(
            ways,
            string.Join(
                " | ",
                RoadGraphTools.ComputePaths(block).Select(path => string.Join(' ', path.Arcs.Select(arc => block.RoadArcs.IndexOf(arc))))
            )
        );
    }

    [Fact]
    public void RigidRoadAlignsWithTheRigidRoadBeforeIt()
    {
        TrackNetwork.Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        track.Deformer.BlockDeformers.Create(track, DeformContext.Default);
        track.Deformer.BlockDeformers.Add<TakesAll>();
        track.BlockFactory.AddBlock(4);
        // The later block is made rigid first, so creating block 1 has to carry the finished block
        // 2 along. The bend starts at z = 64 and ends at (40, 0, 104); the 30 m straight then runs
        // along x to 70.
        MakeRigid(track.Blocks[2], Vector3.Forward * 30f);
        MakeRigid(track.Blocks[1], Vector3.Right * 40f);

        // The road bends to the right, then runs straight on.
        BlockSplineNode joint = track.Blocks[1].TargetNode;
        Assert.Same(joint, track.Blocks[2].SourceNode);
        Roads.Near(new Vector3(40f, 0f, 104f), joint.Position);
        Roads.Near(new Vector3(70f, 0f, 104f), track.Blocks[2].TargetNode.Position);
        Roads.Near(new Vector3(70f, 0f, 104f), track.Blocks[2].RoadArcs.First.TargetNode.Position);
        Assert.Same(track.Blocks[2].TargetNode, track.Blocks[3].SourceNode);

        // Gives a block a rigid model with a straight road or a bend.
        static void MakeRigid(Block block, Vector3 onwards)
        {
            bool isBend = onwards.Z == 0f;
            Vector3 end = isBend ? new Vector3(onwards.X, 0f, 40f) : onwards;
            RoadGraph roads = Roads.Draw([Vector3.Zero, end], (0, 1));
            foreach (RoadNode node in roads.Nodes)
                node.IsConnection = true;
            roads.Arcs[0].SetTangentIn(Vector3.Forward * 10f, update: false);
            roads.Arcs[0].SetTangentOut(onwards.Normalized * -10f, update: false);
            var template = new SceneObject("INDEFORMABLE");
            template.AddComponent<RoadComponent>().DtdInstance!.Instance = roads;
            block.RefModel.Versionning(template);
            block.Create(editor: true);
        }
    }

    [Fact]
    public void StraightTemplateIsBentAlongItsBlock()
    {
        TrackNetwork.Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        Block block = track.BlockFactory.AddBlock(1)!;
        RoadGraph roads = Roads.Line(0f, 50f, 100f);
        roads.Nodes[0].IsConnection = true;
        roads.Nodes[2].IsConnection = true;
        var template = new SceneObject("ROAD");
        template.AddComponent<RoadComponent>().DtdInstance!.Instance = roads;
        block.RefModel.Versionning(template);
        // Shapes the block as a left quarter turn with a radius of 40 m. Handles of 22 m are close
        // to the 0.552 × radius with which a cubic Bezier follows a quarter circle.
        block.TargetNode.SetPosition(new Vector3(-40f, 0f, 40f), update: false);
        block.SplineArc.SetTangentIn(Vector3.Forward * 22f, update: false);
        block.SplineArc.SetTangentOut(Vector3.Right * 22f, update: false);
        block.Create(editor: true);
        BlockGraphUpdater.UpdateArcTransform(block.SplineArc);

        Assert.Equal(2, block.RoadArcs.Count);
        for (int i = 0; i <= 8; i++)
        {
            float time = i / 8f;
            RoadArc arc = block.RoadArcs[time < 0.5f ? 0 : 1];
            // Each road arc covers half of the block: block time 3/8 is time 3/4 on arc 0, and 5/8
            // is time 1/4 on arc 1. The tolerance allows for two curves following one.
            Roads.Near(block.GetBezier().GetPosition(time), arc.GetBezier().GetPosition(time < 0.5f ? time * 2f : time * 2f - 1f), 0.5f);
        }
    }

    /// <summary>
    /// Results list the neighbour index for each source, or -1. With sources 0 and 1 and neighbours
    /// 2 and 3, both sources are nearest to the neighbour at 2, and the closer source 1 wins it.
    /// Find leaves source 0 without a partner, while FindExclusive gives it the one at 3. In a tie
    /// the lower index wins.
    /// </summary>
    [Theory]
    [InlineData("0 9", "1", "0 -1", "0 -1")]
    [InlineData("0 10", "5", "0 -1", "0 -1")]
    [InlineData("0 4", "3 5 -1", "2 0", "2 0")]
    [InlineData("0 1", "2 3", "-1 0", "1 0")]
    [InlineData("0", "", "-1", "-1")]
    public void PointsArePairedWithTheirNearestNeighbours(string sources, string neighbours, string owned, string exclusive)
    {
        Assert.Equal(owned, string.Join(' ', NearestNeighbours.Find(Points(sources), Points(neighbours))));
        Assert.Equal(exclusive, string.Join(' ', NearestNeighbours.FindExclusive(Points(sources), Points(neighbours))));

        static List<Vector3> Points(string at) =>
            [.. at.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static x => Vector3.Right * float.Parse(x))];
    }

    [Fact]
    public void SplineAgentsKnowTheirRoadDistanceToThePlayer()
    {
        // The road turns round and runs back 10 m beside itself.
        Vector3[] places = [Vector3.Zero, new(0, 0, 100), new(10, 0, 100), new(10, 0, 0), new(10, 0, -400)];
        RoadGraph graph = Roads.Draw(places, (0, 1), (1, 2), (2, 3), (3, 4));
        var manager = new SplineAgentManager<RoadNode, RoadArc>(graph) { MaxDistance = 300f };
        Agent across = new(new Vector3(10f, 0f, 80f), isStatic: true);
        Agent moving = new(new Vector3(0f, 0f, 10f), isStatic: false);
        Agent far = new(new Vector3(10f, 0f, -300f), isStatic: true);
        Agent gone = new(Vector3.Zero, isStatic: true);
        foreach (Agent agent in new[] { across, moving, far, gone })
            manager.AddAgent(agent);
        manager.RemoveAgent(gone);
        manager.MainAgentPosition = new Vector3(0f, 0f, 80f);
        manager.Update();
        // Near the player the straight distance outweighs the road distance. This agent is 10 m
        // away directly but 20 + 10 + 20 = 50 m by road, which gives 10 + 40 × (10/64)², about
        // 10.98.
        Assert.Equal(10f + 40f * (10f / 64f) * (10f / 64f), across.Distance, 0.01f);
        Assert.Equal(70f, moving.Distance, 0.01f);
        Assert.Equal(-1f, gone.Distance);

        across.Position = Vector3.Zero;
        foreach (Vector3 place in new Vector3[] { new(5f, 0f, 100f), new(10f, 0f, 10f) })
        {
            moving.Position = place;
            manager.Update();
        }
        Assert.Equal(120f, moving.Distance, 0.01f);
        // Arc 2 runs back along x = 10. It holds the moving agent, which came round by arc 1, and
        // the static one, whose move to the origin has no effect on its place.
        Assert.Equal(2, manager.GetAgents(2).Count);

        Assert.Equal(
            0,
            Allocations.Of(() =>
            {
                for (int i = 0; i < 10; i++)
                    manager.Update();
            })
        );
    }

    [Fact]
    public void CheckpointMarkerReachesFromEdgeToEdgeOfTheRoad()
    {
        Vector3[] edges = [.. Enumerable.Range(0, 4).SelectMany(static i => (Vector3[])[new(-5, 0, i * 10), new(5, 0, i * 10)])];
        var marker = new Marker();
        foreach (bool isReversed in new[] { false, true })
        {
            marker.Setup(0.5f, sizeInMeters: 4f, Marker.MarkerState.CheckPoint);
            marker.TryIntegrateMarker(edges, [0f, 0.4f, 0.8f, 1f], isReversed);
            Assert.True(marker.IsFound);
            // Time 0.5 lies between 0.4 and 0.8, where 10 m take 0.4, hence 0.04 per metre. The
            // marker is centred at z = 12.5 and reaches from 10.5 to 14.5. Reversal exchanges
            // these ends but keeps left and right.
            Assert.Equal(0.04f, marker.MetersToTime, 1e-5f);
            Roads.Near(new Vector3(-5f, 0f, isReversed ? 14.5f : 10.5f), marker.LeftPositionA);
            Roads.Near(new Vector3(5f, 0f, isReversed ? 10.5f : 14.5f), marker.RightPositionB);
        }
        marker.Setup(1.5f, 4f, Marker.MarkerState.End);
        marker.TryIntegrateMarker(edges, [0f, 0.4f, 0.8f, 1f], reverse: false);
        Assert.False(marker.IsFound);
    }

    /// <summary>
    /// A higher difficulty narrows the gap without turning it round: the hardest pattern rises from
    /// 1 to 2.5 while the easiest stays at 4.
    /// </summary>
    [Theory]
    [InlineData(0f, 4f, 3f, 1f)]
    [InlineData(2f, 4f, 3.5f, 2.5f)]
    public void HardPatternsAreChosenMoreOftenAtHighDifficulty(float difficulty, params float[] weights)
    {
        List<Pattern> patterns = [new(1f), new(2f), new(4f)];
        var chooser = new PatternsDifficulty<Pattern>(patterns, difficulty);
        Assert.Equal(weights, patterns.Select(chooser.GetDifficultyWeight));
        var counts = new int[3];
        for (int i = 0; i < 3000; i++)
            counts[chooser.RandomizePattern()]++;
        // Over 3000 draws a share has a standard deviation below 0.01, so chance alone will hardly
        // ever exceed the tolerance of 0.05.
        for (int i = 0; i < 3; i++)
            Assert.Equal(weights[i] / weights.Sum(), counts[i] / 3000f, 0.05f);
    }
}
