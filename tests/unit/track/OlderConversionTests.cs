/*
 * Lays an older road with the helpers of the base class, runs one converter or the closing routine
 * on it, and compares the outcome with the original curve. Graph tests go through Convert and
 * match nodes and arcs against blocks, while the track test steps frames until the conversion
 * routine has filled the newer track. Positions are compared at equal times on each block, so both
 * sides must keep the same block order and the same parametrisation. The older track has to stay
 * alive during these comparisons.
 */
using Zorvik.OlderTrack;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Block = Zorvik.OlderTrack.Block;
using CloseTrackGenerator = Zorvik.OlderTrack.CloseTrackGenerator;
using Track = Zorvik.OlderTrack.Track;

namespace Zorvik.Tests.Tracks;

/// <summary>Converts older roads to road graphs and to newer tracks, and closes open roads into rings.</summary>
public sealed class OlderConversionTests : OlderRoad
{
    [Fact]
    public void ConvertedRingHasAsManyNodesAsBlocks()
    {
        Lay(8, isClosed: true);
        // A vertex with no verge does not give a node with no verge: node 3 ends up with a width
        // of 4, while its neighbour keeps Verge.
        Track.Vertices[3].SideWidth = 0f;
        RoadGraph roads = Convert();
        Assert.Equal((8, 8), (roads.Nodes.Count, roads.Arcs.Count));
        // The ring is closed by leading the last arc back to the first node, not by adding a ninth
        // node at the same place.
        Assert.Same(roads.Nodes.First, roads.Arcs[7].TargetNode);
        Assert.Equal(4f, roads.Nodes[3].RightRoadSideWidth);
        Assert.Equal(Verge, roads.Nodes[2].RightRoadSideWidth);
        Assert.Equal(HalfRoad, roads.Nodes[2].LeftRoadWidth);
        for (int i = 0; i < 8; i++)
            Roads.Near(Track.GetPosition(i, 0.4f), roads.Arcs[i].GetBezier().GetPosition(0.4f));
    }

    [Fact]
    public void BlockWithTwoSplinesBecomesAFork()
    {
        Lay(2);
        // The second block has two splines that begin at the same point.
        foreach (float side in new[] { -5f, 5f })
        {
            // Splines placed on the block's own data are the ones counted for it, which is why the
            // count below is 2.
            Spline way = Track.Blocks[1].GetBlockData().AddComponent<Spline>();
            way.AddVertex();
            way.AddVertex();
            way.Vertices[0].SetPosition(new Vector3(0f, 0f, Length), isNextVertexFixed: true);
            way.Vertices[1].SetPosition(new Vector3(side, 0f, 2f * Length), isNextVertexFixed: true);
        }
        Assert.Equal(2, Track.Blocks[1].GetSplineCount());
        RoadGraph roads = Convert();
        // The nodes are the start of the road, the shared fork and two ends. The arcs are the
        // first block and the two ways, and all three meet at node 1.
        Assert.Equal((4, 3), (roads.Nodes.Count, roads.Arcs.Count));
        Assert.Equal(3, roads.Nodes[1].Arcs.Count);

        // Each spline has its own ribbon on the map.
        var ribbon = new PreviewRibbon(steps: 10);
        var preview = new BlockPreviewMesh();
        preview.Generate(Track.Blocks[1], 10, includeRoadSide: false, ribbon);
        // The 10 steps are divided between the two splines: 5 rows of 2 vertices each make 10
        // vertices per spline and 20 in all.
        Assert.Equal(20, ribbon.VertexOffset);
        // Five rows enclose 4 quads of 6 indices, so two splines need 48. Vertex 0 occurs twice in
        // the first quad and is missed by the filter, hence the 2 added back.
        Assert.Equal(48, ribbon.Indices.Count(static index => index > 0) + 2);
        // The second ribbon starts after the 24 indices of the first, and its vertex numbers are
        // shifted by 10.
        Assert.Equal([10, 12, 13, 13, 11, 10], ribbon.Indices[24..30]);
        Assert.StartsWith("[0, 2, 3, ", preview.ToString());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ConvertedTrackHasTheShapeAndClimateOfTheOlderOne(bool isClosed)
    {
        Lay(8, isClosed);
        Track.Blocks[2].LandMarks.Add(new Zorvik.OlderTrack.BlockLandmark { Model = Thing("Tower"), Position = Vector3.Right * 20f });
        Track.Environment!.TrackNetworkEnvironment = DataAsset.Create<TrackNetwork.TrackEnvironment>();
        ClimateFilter filter = Track.SceneObject.AddComponent<ClimateFilter>();
        filter.Night = false;
        filter.ExcludeClimates = ["Rain"];
        TrackNetwork.Track made = new SceneObject("newer").AddComponent<TrackComponent>().Instance!;
        made.Profile.HaveShadowProbes = false;
        // With this off, the deformation asserted below has to come from the conversion itself.
        made.Deformer.DeformOnPlay = false;
        TrackToTrackNetwork.ConvertClimateFilter(Track, made, deleteOldClimate: true);
        // The older track is kept because its positions and meshes are compared with the new ones
        // below.
        RoutineManager.Start(TrackToTrackNetwork.ConvertBlockSplineGraph(Track, made, deleteOldTrack: false));
        StepFrames(5);
        Assert.True(made.Deformer.Deformed && made.IsClosed == isClosed);
        Assert.Same(Track.Environment.TrackNetworkEnvironment, made.Environment);
        ClimateFilter taken = made.SceneObject!.GetComponent<ClimateFilter>()!;
        Assert.False(taken.Night);
        Assert.True(taken.Midday);
        Assert.Equal("Rain", taken.ExcludeClimates[0]);
        foreach (Block old in Track.Blocks)
        {
            foreach (float time in new[] { 0f, 0.3f, 0.9f })
                Roads.Near(Track.GetPosition(old.Index, time), made.Blocks[old.Index].GetBezier().GetPosition(time), 0.01f);
        }
        Build();
        // Each side may be merged into a different number of meshes, so only the box around them
        // all is compared.
        Bounds older = Around(Seen(Track.RootBlockMeshes, "asphalt"));
        Bounds newer = Around(Seen(made.BlocksMerger.RootBlockMeshes, "asphalt"));
        Roads.Near(older.Min, newer.Min, 0.05f);
        Roads.Near(older.Max, newer.Max, 0.05f);
    }

    [Theory]
    [InlineData(0), InlineData(40)]
    public void CloseTrackBringsTheEndsOfTheRoadTogether(int steps)
    {
        Lay(16);
        for (int i = 0; i < 16; i++)
            Track.Vertices[i].SetLocalCurvature(21f);
        float gap = Gap();
        Assert.InRange(gap, 10f, 60f);
        RoutineManager.Start(CloseTrackGenerator.CloseTrackRoutine(Track, steps, displayProgression: false));
        // Even without refinement steps the routine has to bring the gap down to 10; with 40 steps
        // it must reach 4. The first vertex stays at the origin meanwhile.
        Assert.InRange(Gap(), 0f, steps == 0 ? 10f : 4f);
        Assert.Equal(Vector3.Zero, Track.Vertices[0].Position);
        Assert.All(Track.Vertices, static vertex => Assert.True(float.IsFinite(vertex.Position.X)));

        float Gap() => Vector3.Distance(Track.FirstVertex.Position, Track.LastVertex.Position);
    }

    /// <summary>
    /// The converter is given only the graph to fill and finds the laid road by itself, so the road
    /// must be in the scene before this call.
    /// </summary>
    private RoadGraph Convert()
    {
        var roads = new RoadGraph();
        new SplineToGraphConverter().ConvertRoadGraph(roads);
        return roads;
    }

    /// <summary>
    /// Starts from the first box, so that the origin is not drawn into the result. The list must
    /// not be empty, or the index throws.
    /// </summary>
    private static Bounds Around(List<Bounds> boxes)
    {
        Bounds all = boxes[0];
        foreach (Bounds box in boxes)
            all.Encapsulate(box);
        return all;
    }
}
