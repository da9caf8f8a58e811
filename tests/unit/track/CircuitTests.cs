/*
 * Checks that a plan of straights and corners becomes a closed road, and that the track built from
 * that road has the same shape. CircuitLayout turns the plan into road points, TrackMaking groups
 * the points into a ring of blocks, and the test then looks up the points on the finished track.
 * Expected values are derived from the road, so they follow changes to the plan.
 */
using Zorvik.Assets;
using Zorvik.Assets.Circuits;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class CircuitTests : EngineTest
{
    /// <summary>
    /// The corners add up to 155 - 80 + 105 + 90 + 90 = 360 degrees and the climbs to 0, so the end
    /// can meet the start in direction and height.
    /// </summary>
    private static readonly Section[] _plan =
    [
        Section.Straight(500f) with
        {
            Width = 15f,
        },
        Section.Corner(25f, 155f, climb: 6f, banking: 4f),
        Section.Straight(250f, climb: 5f),
        Section.Corner(60f, -80f, climb: -2f),
        Section.Straight(120f, climb: -4f),
        Section.Corner(90f, 105f, climb: -3f, banking: 5f),
        Section.Straight(200f),
        Section.Corner(70f, 90f, climb: -2f),
        Section.Straight(200f),
        Section.Corner(50f, 90f),
    ];

    /// <summary>
    /// The free straights 0 and 4 run in opposite directions, so changing their lengths shifts the
    /// end along one line. Across that line, 200 - 170 = 30 m remain open.
    /// </summary>
    [Fact]
    public void CircuitPlanIsRefusedIfParallelStraightsCannotCloseIt() =>
        Assert.Throws<ArgumentException>(() =>
            CircuitLayout.LayOut(
                [
                    Section.Straight(300f),
                    Section.Corner(50f, 90f),
                    Section.Straight(200f),
                    Section.Corner(50f, 90f),
                    Section.Straight(260f),
                    Section.Corner(50f, 90f),
                    Section.Straight(170f),
                    Section.Corner(50f, 90f),
                ],
                startLine: 100f,
                free: (0, 4)
            )
        );

    [Fact]
    public void CircuitPlanBecomesARingOfBlocks()
    {
        // Straights 0 and 8 are at right angles (270 degrees of turning lie between them), so
        // their lengths can close a gap in both directions.
        Road road = CircuitLayout.LayOut(_plan, startLine: 100f, free: (0, 8));
        var sides = new Roadside(road, road.Length - 50f, road.Length);
        const int blockPoints = 60;
        TrackNetwork.Track track = new TrackMaking(road, sides).Build(new SceneObject("track"), blockPoints);

        Assert.True(track.IsLooping);
        // The number of blocks is rounded up: 601 points would need 11 blocks, with 59 places
        // unfilled.
        Assert.InRange(track.Blocks.Count * blockPoints - road.Count, 0, blockPoints - 1);
        Assert.InRange(track.RoadGraph.Arcs.Count, track.Blocks.Count, (int)(road.Length / 20f));
        Assert.Equal(road.Length, track.RoadGraph.Arcs.Sum(static arc => arc.Length), road.Length * 1e-3f);
        foreach (Block block in track.Blocks)
        {
            Path<RoadNode, RoadArc> way = Assert.Single(RoadGraphTools.ComputePaths(block));
            Assert.Equal(block.RoadArcs, way.Arcs);
            Assert.Same(track.Blocks[(block.Index + 1) % track.Blocks.Count], block.GetNextBlock());
        }

        SplineLocation place = default;
        for (int i = 0; i < road.Count; i++)
        {
            RoadPoint point = road[i];
            place = NearestSpline.GetNearest(track.RoadGraph, point.Position, place);
            RoadArc arc = track.RoadGraph.Arcs[place.ArcIndex];
            // One point of leeway on both sides, because neighbouring blocks meet at a point:
            // block 1 accepts points 59 to 120.
            Assert.InRange(i, arc.ParentBlock!.Index * blockPoints - 1, (arc.ParentBlock.Index + 1) * blockPoints);
            Roads.Near(point.Position, place.Position, 0.1f);
            Roads.Near(point.Beside(point.HalfWidth), arc.GetRightPosition(place.BezierTime), 0.4f);
            Roads.Near(point.Beside(-point.HalfWidth), arc.GetLeftPosition(place.BezierTime), 0.4f);
            Assert.Equal(sides.Barrier(i, 1), arc.GetRightRoadSideAbsoluteWidth(place.BezierTime), 4f);
        }
    }
}
