/*
 * Checks the curve mathematics under the roads: single Bezier curves, matrices and segments, then
 * graphs of nodes and arcs that are welded, bent and searched. The graph tests get their roads
 * from Roads.Line or Roads.Draw, edit or search them, and compare the result with values worked
 * out by hand. A positive curvature turns left, towards negative x. Edits through
 * SplineTransformer carry the following nodes along and leave the earlier ones in place.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class SplineTests : EngineTest
{
    /// <summary>
    /// Evenly spaced control points make distance proportional to time, z = 9t, so results can be
    /// checked by hand.
    /// </summary>
    private static readonly CubicBezier Straight = new(Vector3.Zero, new(0, 0, 3), new(0, 0, 6), new(0, 0, 9));

    /// <summary>A quarter circle of radius 10 to the left, starting along z.</summary>
    private static readonly CubicBezier Bend = new(Vector3.Zero, new(0, 0, 5.5228f), new(-4.4772f, 0, 10), new(-10, 0, 10));

    [Fact]
    public void BezierLengthAndRadiusAreApproximatedFromSamples()
    {
        Assert.Equal(9f, Straight.ComputeLength(50), 1e-4f);
        Assert.Equal(0f, Straight.ComputeLength(1));
        // The curve climbs 4 m, so its full length is 9.85. This measure ignores height and gives
        // the ground length of 9.
        Assert.Equal(9f, new CubicBezier(Vector3.Zero, Vector3.Zero, new(0, 4, 9), new(0, 4, 9)).ComputeLengthYAxis(1), 1e-4f);
        // Despite its name, this returns the length reached at a time, 0.5 * 9 = 4.5. Times above
        // 1 give the whole length.
        Assert.Equal(4.5f, Straight.ComputeTimeToLength(0.5f, 10), 1e-4f);
        Assert.Equal(0f, Straight.ComputeTimeToLength(0f, 10));
        Assert.Equal(9f, Straight.ComputeTimeToLength(1.5f, 10), 1e-4f);
        Assert.Equal(5f * MathF.PI, Bend.ComputeLength(50), 0.01f);
        Assert.Equal(10f, Bend.GetCurvatureRadiusXZ(0.5f), 0.1f);
        Roads.Near(Bend.GetPosition(0.3f), Bend.GetPointByParameter(0.3f));
        // The z of 50 out of 100 picks the time 0.5 and thus z = 4.5, while x and y stay as
        // offsets from the curve.
        Roads.Near(new Vector3(-1f, 2f, 4.5f), Straight.DeformPointZAxis(new Vector3(-1f, 2f, 50f), zLength: 100f));

        var lengths = new ArcLengths(Straight, resolution: 10);
        Assert.Equal(0.25f, lengths.GetLinearTime(2.25f), 1e-5f);
        Assert.Equal(0f, lengths.GetLinearTime(0f));
        // A length beyond the end is not limited to time 1: 9.9 / 9 = 1.1.
        Assert.Equal(1.1f, lengths.GetLinearTime(9.9f), 1e-5f);
    }

    [Theory]
    [InlineData(0f, 4.5f, 0.5f, 0f, 4.5f)]
    [InlineData(2f, 30f, 1f, 445f, 9f)]
    public void NearestTimeIsFoundOnTheCurve(float x, float z, float time, float square, float length)
    {
        // The distance comes back squared. For (2, 30) the nearest point is the end at z = 9,
        // which gives 2 * 2 + 21 * 21 = 445.
        Assert.Equal(time, Straight.ComputeNearestTime(new Vector3(x, 0f, z), out float found, out float along, 20), 1e-4f);
        Assert.Equal(square, found, 1e-3f);
        Assert.Equal(length, along, 1e-3f);
        // With a count of 1 no distance is measured and a huge value comes back: float.MaxValue
        // here, and 9999999 with time 0 for the stored curve below.
        Straight.ComputeNearestTime(Vector3.One, out found, out _, 1);
        Assert.Equal(float.MaxValue, found);

        var stored = new SerializableBezier(Vector3.Zero, new(0, 0, 3), new(0, 0, 6), new(0, 0, 9));
        Assert.Equal(time, stored.ComputeNearestTime(new Vector3(x, 0f, z), out found, 20), 1e-4f);
        Assert.Equal(square, found, 1e-3f);
        Assert.Equal((0f, 9999999f), (stored.ComputeNearestTime(Vector3.One, out found, 1), found));
    }

    [Fact]
    public void RollAndPitchCanBeRemovedFromAMatrix()
    {
        Matrix4x4 frame = Matrix4x4.Compose(Vector3.One, Quaternion.Euler(20f, 30f, 40f), Vector3.One);
        Matrix4x4 flat = frame;
        Matrix4x4 level = frame;
        MathTools.RemoveRollAngle(ref flat);
        MathTools.RemovePitchAngle(ref level);
        Assert.True(flat.GetRotation() == Quaternion.Euler(20f, 30f, 0f));
        Assert.True(level.GetRotation() == Quaternion.Euler(0f, 30f, 40f));
        Roads.Near(Vector3.One, flat.GetPosition());
        Roads.Near(Vector3.Right, MathTools.LookAt(Vector3.Up, Vector3.Zero).GetRight());
        Matrix4x4 turn = MathTools.RotateAround(Vector3.Right, Quaternion.Euler(50f, 90f, 60f), pitchLocked: true);
        // Only the yaw of 90 degrees is used. The point (0, 0, 2) lies at (-1, 0, 2) from the
        // pivot, turns to (2, 0, 1) and ends at (3, 0, 1).
        Roads.Near(new Vector3(3f, 0f, 1f), turn.MultiplyPoint3x4(Vector3.Forward * 2f));
    }

    [Fact]
    public void TangentsStayParallelWhereArcsMeet()
    {
        RoadGraph graph = Roads.Line(0f, 30f, 60f);
        RoadArc first = graph.Arcs[0];
        RoadArc second = graph.Arcs[1];
        float length = first.Length;
        // Setting a tangent also turns the neighbour's at the shared node, as the two must point
        // in opposite directions for the road to have no kink.
        first.TangentOut = new Vector3(6f, 0f, -8f);
        Assert.NotEqual(length, first.Length);
        Roads.Near(new Vector3(-6f, 0f, 8f), second.TangentIn);

        // Without the update the neighbour keeps its old direction until TryUpdateTangents turns
        // it, which leaves its length at 10. The far end has no neighbour, so the call for that
        // end returns false.
        second.SetTangentIn(Vector3.Forward * 5f, update: false);
        Assert.True(second.TryUpdateTangents(sourceNode: true));
        Roads.Near(Vector3.Zero, first.TangentOut.Normalized + second.TangentIn.Normalized);
        Assert.Equal(10f, first.TangentOut.Length, 1e-4f);
        Assert.False(second.TryUpdateTangents(sourceNode: false));

        // Both ends are the same node, so the distance is 0. The default tangent is then a third
        // of 64 m instead of zero.
        var point = new RoadArc(graph.Nodes[0], graph.Nodes[0]);
        point.SetDefaultTangents();
        Roads.Near(Vector3.Forward * (64f / 3f), point.TangentIn);
    }

    [Fact]
    public void WeldedRoadIsAlignedToTheEndOfTheOther()
    {
        RoadGraph graph = Roads.Draw([Vector3.Zero, new(0, 0, 10), new(50, 0, 50), new(60, 0, 50)], (0, 1), (2, 3));
        RoadNode end = graph.Nodes[1];
        RoadNode start = graph.Nodes[2];
        // The second road ran along x. Welding moves its start to (0, 0, 10) and turns it to
        // follow the first road. The two nodes become one, which leaves 3 of 4.
        start.EditorWeldTo(end);
        Assert.Equal(3, graph.Nodes.Count);
        Roads.Near(new Vector3(0f, 0f, 10f), start.Position);
        Roads.Near(new Vector3(0f, 0f, 20f), graph.Arcs[1].TargetNode.Position);
        Roads.Near(Vector3.Forward * (10f / 3f), graph.Arcs[1].TangentIn);

        // The turn takes (0, 0, 20) to (20, 0, 0), and the shift adds 1 to x. Tangents are
        // directions, so they are turned but not shifted.
        graph.Transform(Matrix4x4.Compose(Vector3.Right, Quaternion.AngleAxis(90f, Vector3.Up), Vector3.One));
        Roads.Near(new Vector3(21f, 0f, 0f), graph.Arcs[1].TargetNode.Position);
        Roads.Near(Vector3.Right * (10f / 3f), graph.Arcs[1].TangentIn);

        // A road that is aligned to a node without arcs runs along z.
        var place = new RoadNode { Position = Vector3.Up };
        RoadGraph piece = Roads.Draw([Vector3.Zero, new(7, 0, 0)], (0, 1));
        piece.Nodes[0].AlignTo(place);
        Roads.Near(new Vector3(0f, 1f, 7f), piece.Nodes[1].Position);
    }

    [Fact]
    public void NearestArcIsFoundWithAndWithoutAPreviousLocation()
    {
        RoadGraph graph = Roads.Draw([Vector3.Zero, new(0, 0, 10), new(0, 0, 20), new(30, 0, 0), new(30, 0, 20)], (0, 1), (1, 2), (3, 4));
        SplineLocation location = default;
        (float X, float Z, int Arc, float Length)[] cases =
        [
            (2f, 4f, 0, 4f),
            (1f, 10f, 0, 10f),
            (1f, 13f, 1, 3f),
            (28f, 7f, 2, 7f),
            (28f, -5f, 2, 0f),
        ];
        foreach ((float x, float z, int arc, float length) in cases)
        {
            // Each result is the hint for the next search. The fourth case jumps to the separate
            // road at x = 30, so the hint must not tie the search to its own road. The last
            // position lies before the start of that road and gives length 0.
            location = NearestSpline.GetNearest(graph, new Vector3(x, 0f, z), location);
            Assert.Equal(arc, location.ArcIndex);
            Assert.Equal(length, location.BezierLength, 1e-3f);
        }

        // The search skips distant arcs. It must not skip an arc that bends towards the position.
        var random = new Random(3);
        RoadGraph bends = Roads.Draw(
            [.. Enumerable.Range(0, 40).Select(_ => Anywhere(300f))],
            [.. Enumerable.Range(0, 39).Select(static i => (i, i + 1))]
        );
        foreach (RoadArc arc in bends.Arcs)
        {
            arc.SetTangentIn(Anywhere(200f), update: false);
            arc.SetTangentOut(Anywhere(200f), update: false);
        }
        for (int i = 0; i < 50; i++)
        {
            Vector3 place = Anywhere(400f);
            // Searching each arc on its own skips nothing, so the least of these distances serves
            // as the reference.
            float nearest = bends.Arcs.Min(arc => Vector3.Distance(place, NearestSpline.GetNearest(arc, place).Position));
            Assert.Equal(nearest, Vector3.Distance(place, NearestSpline.GetNearest(bends, place).Position), 1e-3f);
        }

        Vector3 Anywhere(float size) => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * size;
    }

    [Fact]
    public void SmoothPathThroughEvenStepsIsStraight()
    {
        SmoothPath.SmoothComputeControlPoints([0f, 1f, 2f, 3f], out float[] p1, out float[] p2);
        for (int i = 0; i < 3; i++)
        {
            Assert.Equal(i + 1f / 3f, p1[i], 1e-5f);
            Assert.Equal(i + 2f / 3f, p2[i], 1e-5f);
        }
        // A single step is not cut into thirds, which would be 2.67 and 4.33. The second value is
        // halfway from the first to the end, (2 + 6) / 2 = 4.
        SmoothPath.SmoothComputeControlPoints([1f, 6f], out p1, out p2);
        Assert.Equal((2f, 4f), (p1[0], p2[0]));
    }

    [Fact]
    public void CurvatureChangeMovesTheFollowingNodes()
    {
        RoadGraph graph = Roads.Line(0f, 10f, 20f, 30f);
        SplineTransformer.SetLocalCurvatureSlope(graph.Arcs[0], curvature: 90f, slope: 0f);
        // Setting the curvature also makes the arc 64 m long, though its nodes were 10 m apart, so
        // the radius is 64 / (pi / 2) = 40.74. The later arcs keep their 10 m and turn with it.
        float radius = 64f / (MathF.PI / 2f);
        Roads.Near(new Vector3(-radius, 0f, radius), graph.Nodes[1].Position, 0.01f);
        Roads.Near(new Vector3(-radius - 20f, 0f, radius), graph.Nodes[3].Position, 0.01f);
        Assert.Equal(90f, SplineTransformer.GetLocalCurvature(graph.Arcs[0]), 0.1f);
        Assert.Equal(64f, graph.Arcs[0].Length, 0.1f);

        SplineTransformer.SetLocalSlope(graph.Arcs[2], 10f);
        Assert.Equal(10f, SplineTransformer.GetLocalSlope(graph.Arcs[2]), 0.1f);
        // A 10 m arc at 10 degrees would rise only 1.7 m, so more than 5 shows that this arc was
        // lengthened too.
        Assert.True(graph.Nodes[3].Position.Y > 5f);
        Assert.Equal([170f, -170f, 180f, -180f], ((float[])[-190f, 190f, 540f, -180f]).Select(SplineTransformer.GetNormalizedAngle));
    }

    /// <summary>
    /// A shared end is a point, not an overlap, and unused coordinates are 0. In the sixth case the
    /// lines cross at (2.7, 2.7), outside both segments. The last two cases use segments of no
    /// length.
    /// </summary>
    [Theory]
    [InlineData("0 0 2 2", "0 2 2 0", "Intersection 1 1 0 0")]
    [InlineData("0 0 2 0", "1 0 3 0", "Overlap 1 0 2 0")]
    [InlineData("0 0 2 0", "2 0 3 0", "Intersection 2 0 0 0")]
    [InlineData("0 0 2 0", "3 0 4 0", "NoIntersection 0 0 0 0")]
    [InlineData("0 0 2 0", "0 1 2 1", "NoIntersection 0 0 0 0")]
    [InlineData("0 0 2 2", "3 0 4 -9", "NoIntersection 0 0 0 0")]
    [InlineData("0 1 0 1", "0 0 0 3", "Intersection 0 1 0 0")]
    [InlineData("0 1 0 1", "0 1 0 1", "Intersection 0 1 0 0")]
    public void SegmentIntersectionIsAPointOverlapOrNothing(string first, string second, string expected)
    {
        Vector2[] a = Read(first);
        Vector2[] b = Read(second);
        SegmentTool.Seg2DIntersResultStruct shared = SegmentTool.GetSegments2DIntersection(a[0], a[1], b[0], b[1]);
        Assert.Equal(expected, $"{shared.result} {shared.point.X} {shared.point.Y} {shared.point2.X} {shared.point2.Y}");

        static Vector2[] Read(string text) =>
            text.Split(' ').Select(float.Parse).ToArray() is var at ? [new Vector2(at[0], at[1]), new Vector2(at[2], at[3])] : [];
    }

    [Fact]
    public void MovedOrTurnedSplineArcMovesTheFollowingNodes()
    {
        RoadGraph graph = Roads.Line(0f, 10f, 20f, 30f, 40f);
        SplineTransformer.SetPosition(graph.Nodes[2], new Vector3(5f, 0f, 20f));
        Assert.Equal([0f, 0f, 5f, 5f, 5f], graph.Nodes.Select(static node => MathF.Round(node.Position.X, 3)));

        // The last arc turns about its start.
        graph = Roads.Line(0f, 10f, 20f, 30f, 40f);
        // The tangent has the direction (0.6, 0, 0.8), so the 10 m arc ends at (6, 0, 38).
        SplineTransformer.SetTangent(graph.Arcs[3], new Vector3(3f, 0f, 4f), tangentIn: true);
        Roads.Near(new Vector3(0f, 0f, 30f), graph.Nodes[3].Position);
        Roads.Near(new Vector3(6f, 0f, 38f), graph.Nodes[4].Position);
        Roads.Near(new Vector3(0f, 0f, 10f), graph.Nodes[1].Position);

        SplineTransformer.SetLocalCurvature(graph.Arcs[0], 30f);
        SplineTransformer.SetWorldCurvature(graph.Arcs[1], -20f);
        SplineTransformer.SetWorldSlope(graph.Arcs[1], 8f);
        // World curvature adds up along the path: 30 from the first arc and -50 here make -20.
        Assert.Equal(-50f, SplineTransformer.GetLocalCurvature(graph.Arcs[1]), 0.2f);
        Assert.Equal(-20f, MathF.Round(SplineTransformer.GetWorldCurvature(graph.Arcs[1])));
        Assert.Equal(8f, MathF.Round(SplineTransformer.GetWorldSlope(graph.Arcs[1])));
    }

    [Fact]
    public void LinearSplineConvertsDistanceToPosition()
    {
        TrackCommon.Spline spline = new SceneObject("way").AddComponent<TrackCommon.Spline>();
        // The second piece has control points at z = 9, 12, 18 and 19, so time does not grow
        // evenly with distance there and the conversion matters.
        foreach ((float z, float handle) in new[] { (0f, 3f), (9f, 3f), (19f, 1f) })
        {
            spline.Vertices.Add(
                new()
                {
                    LocalToWorld = Matrix4x4.Translate(Vector3.Forward * z),
                    TangentInLength = handle,
                    TangentOutLength = -handle,
                }
            );
        }
        TrackCommon.LinearSpline linear = spline.LinearSpline;
        Assert.Equal((2, 19f), (linear.ArcLengths.Length, MathF.Round(linear.Length, 3)));
        foreach (float distance in new[] { 0f, 4.5f, 9f, 12f, 18.9f })
            Assert.Equal(distance, spline.GetPosition(linear.GetLinearTime(distance)).Z, 0.02f);
        // Distances outside 0 to 19 give 2, the end of the path, even when they are negative.
        Assert.Equal([2f, 2f], new[] { -1f, 19.01f }.Select(linear.GetLinearTime));
        Roads.Near(Vector3.Forward, spline.GetTangent(2f));
    }
}
