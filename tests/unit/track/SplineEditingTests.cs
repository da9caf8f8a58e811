/*
 * Checks how a spline of vertices reacts to being laid out, moved, closed, copied and smoothed.
 * Lay builds the path from lengths and angles, and the tests then edit vertices and compare
 * positions with geometry worked out by hand. Paths start at the origin along z, and a positive
 * yaw bends them left, towards negative x. TangentIn belongs to the piece that leaves a vertex and
 * points forward. TangentOut belongs to the piece that arrives and points back, so its length is
 * negative.
 */
using Zorvik.TrackCommon;

namespace Zorvik.Tests.Tracks;

public class SplineEditingTests : EngineTest
{
    /// <summary>
    /// Starts with one vertex and appends one per piece, so no pieces give a single point. Each
    /// piece is placed relative to the vertex before it, with angles given in degrees and stored in
    /// radians.
    /// </summary>
    private static Spline Lay(params (float Length, float Yaw, float Pitch)[] pieces)
    {
        Spline spline = new SceneObject("way").AddComponent<Spline>();
        spline.AddVertex();
        foreach ((float length, float yaw, float pitch) in pieces)
        {
            spline.InsertVertex(
                spline.VertexCount,
                new SplineVertex
                {
                    InitialLocalForwardPosition = length,
                    LocalYawAngle = yaw * Constants.DegToRad,
                    LocalPitchAngle = pitch * Constants.DegToRad,
                }
            );
        }
        return spline;
    }

    [Fact]
    public void SplineIsLaidOutFromLengthsAndAngles()
    {
        Spline spline = Lay((9f, 0f, 0f), (20f, 90f, 0f), (10f, 0f, 0f));
        // A 90 degree arc of 20 m has the radius 20 / (pi / 2) = 12.73, so the bend ends at
        // (-12.73, 0, 21.73). The handles of the 9 m straight are a third of its length, 3 and -3.
        float radius = 20f / (MathF.PI / 2f);
        Roads.Near(new Vector3(0f, 0f, 9f), spline.GetVertex(1).Position);
        Assert.Equal(3f, spline.FirstVertex.TangentInLength);
        Assert.Equal(-3f, spline.GetVertex(1).TangentOutLength);
        Roads.Near(new Vector3(-radius, 0f, 9f + radius), spline.GetVertex(2).Position, 1e-3f);
        Roads.Near(new Vector3(-radius - 10f, 0f, 9f + radius), spline.LastVertex.Position, 1e-3f);
        Assert.Equal(90f, spline.GetVertex(1).GetLocalCurvature(), 0.01f);
        Assert.Equal(39f, spline.ComputeLength(50), 0.05f);

        // The part after a new vertex keeps its shape.
        spline.InsertVertex(1, new SplineVertex { InitialLocalForwardPosition = 5f });
        Roads.Near(new Vector3(-radius - 10f, 0f, 14f + radius), spline.LastVertex.Position, 1e-3f);
        spline.RemoveVertexAt(1);
        Roads.Near(new Vector3(-radius - 10f, 0f, 9f + radius), spline.LastVertex.Position, 1e-3f);

        // A slope at the first vertex also lifts the rest of the path.
        spline.GetVertex(0).SetSlope(30f);
        spline.UpdateVertices(computePosition: true);
        Assert.Equal(30f, spline.GetVertex(0).GetLocalSlope(), 0.01f);
        // The 9 m straight alone would rise 9 * sin 30 = 4.5 m, so a height above 7 shows that
        // later pieces climb too.
        Assert.True(spline.LastVertex.Position.Y > 7f);
    }

    [Theory]
    [InlineData(true, 19f)]
    [InlineData(false, 21f)]
    public void MovedVertexShiftsTheNextOnesUnlessTheyAreFixed(bool isNextVertexFixed, float end)
    {
        Spline spline = Lay((9f, 0f, 0f), (10f, 0f, 0f));
        // The vertices stand at 0, 9 and 19. Moving the middle one by 2 leaves a fixed end at 19
        // and pushes a free one to 21. Restoring and then updating without positions must keep
        // that result.
        spline.GetVertex(1).SetPosition(new Vector3(0f, 0f, 11f), isNextVertexFixed);
        Assert.Equal(end, spline.LastVertex.Position.Z, 1e-3f);
        spline.RestoreVertices();
        spline.UpdateVertices(computePosition: false);
        Assert.Equal(end, spline.LastVertex.Position.Z, 1e-3f);
    }

    [Fact]
    public void ClosedSplineEndsWhereItBegins()
    {
        // Four quarter turns of 10 m make a full circle, so the path returns to its start even
        // before it is closed.
        Spline spline = Lay((10f, 90f, 0f), (10f, 90f, 0f), (10f, 90f, 0f), (10f, 90f, 0f));
        int changes = 0;
        spline.ClosedChanged = () => changes++;
        spline.IsClosed = true;
        Vector3 start = spline.FirstVertex.Position;
        spline.GetVertex(2).SetPosition(new Vector3(-20f, 0f, 20f), isNextVertexFixed: false);
        Roads.Near(start, spline.FirstVertex.Position);
        Roads.Near(start, spline.GetPosition(4f));
        spline.FirstVertex.Position = Vector3.Right;
        Roads.Near(Vector3.Right, spline.LastVertex.Position);
        Assert.Same(spline.FirstVertex, spline.GetVertex(spline.LastVertexIndex));
        spline.FirstVertex.TangentIn = Vector3.Forward * 7f;
        Assert.Equal(7f, spline.LastVertex.TangentInLength);

        while (spline.VertexCount > 3)
            spline.RemoveVertexAt(1);
        // The count restarts so that only the opening caused by the next removal is counted. Three
        // vertices can stay closed, but one removal more opens the spline.
        changes = 0;
        Assert.True(spline.IsClosed);
        spline.RemoveVertexAt(1);
        Assert.False(spline.IsClosed);
        Assert.Equal(1, changes);
    }

    [Fact]
    public void TangentsOfAVertexStayOnOneLine()
    {
        Spline spline = Lay((10f, 0f, 0f), (10f, 0f, 0f));
        SplineVertex middle = spline.GetVertex(1);
        middle.SetTangentIn(new Vector3(4f, 0f, 0f), isNextVertexFixed: true);
        Roads.Near(Vector3.Right, middle.Forward);
        Assert.True(middle.TangentOut.X < 0f);
        // A zero tangent has no direction, so the vertex keeps the one it had.
        middle.SetTangentIn(Vector3.Zero, isNextVertexFixed: true);
        Roads.Near(Vector3.Right, middle.Forward);
        Assert.Equal(0f, middle.TangentInLength);
        // Lengths of the wrong sign become 0: TangentInLength does not go below it, and
        // TangentOutLength does not go above it.
        middle.TangentInLength = -2f;
        middle.TangentOutLength = 2f;
        Assert.Equal((0f, 0f), (middle.TangentInLength, middle.TangentOutLength));
    }

    [Fact]
    public void SplineWithOneVertexIsAPoint()
    {
        Spline spline = Lay();
        spline.FirstVertex.Position = Vector3.One;
        Roads.Near(Vector3.One, spline.GetPosition(3f));
        Roads.Near(Vector3.Forward, spline.GetTangent(0f));
        Assert.Empty(spline.GetTurns(100f, 10));
        spline.SmoothSlope();
        Roads.Near(Vector3.One, spline.FirstVertex.Position);
    }

    [Fact]
    public void CopiedSplineSplitsAnOldTotalWidthIntoBothSides()
    {
        Spline spline = Lay((10f, 0f, 0f));
        Spline copy = new SceneObject("copy").AddComponent<Spline>();
        // The first vertex has only a total width, which becomes 4 on each side. The last has a
        // side width of its own, so its left side stays 0.
        spline.FirstVertex.Width = 8f;
        spline.LastVertex.RightWidth = 5f;
        spline.CopyTo(copy);
        Assert.Equal((4f, 4f), (copy.FirstVertex.LeftWidth, copy.FirstVertex.RightWidth));
        Assert.Equal((0f, 5f), (copy.LastVertex.LeftWidth, copy.LastVertex.RightWidth));
        copy.SetValid();
        Assert.True(copy.FirstVertex.IsValid);
        copy.FirstVertex.WidthRatio = 2f;
        Assert.True(copy.FirstVertex.IsInvalid);
        Assert.Equal(8f, copy.FirstVertex.LeftAbsoluteWidth);
    }

    [Fact]
    public void OppositeBendsAreSeparateTurns()
    {
        Spline spline = Lay((50f, 0f, 0f), (30f, 90f, 0f), (30f, -60f, 0f), (50f, 0f, 0f));
        // The bends have radii of 19.1 and 28.6 m, below the limit of 60, and the straights count
        // as no turn. The change of direction at vertex 2 separates the two bends.
        List<SplineTurn> turns = spline.GetTurns(maxCurvatureRadius: 60f, iterationCount: 40);
        Assert.Equal(2, turns.Count);
        Assert.Equal(90f, MathF.Round(turns[0].AverageAngle / 5f) * 5f);
        Assert.Equal(-60f, MathF.Round(turns[1].AverageAngle / 5f) * 5f);
        Assert.Equal((1, 2), (turns[0].FirstIndex, turns[1].FirstIndex));
        float radius = 30f / (MathF.PI / 2f);
        // The expected point is the centre of the first bend, which starts at (0, 0, 50) and
        // curves left.
        Roads.Near(new Vector3(-radius, 0f, 50f), turns[0].v2[20], 0.5f);
    }

    [Fact]
    public void SmoothSlopeRoundsHeightChanges()
    {
        Spline spline = Lay((10f, 0f, 0f), (10f, 0f, 0f), (10f, 0f, 0f));
        spline.GetVertex(1).Position += Vector3.Up * 2f;
        spline.GetVertex(2).Position += Vector3.Up * 2f;
        spline.SmoothSlope();
        // The heights are 0, 2, 2 and 0, so the path climbs through vertex 1 and falls equally
        // through vertex 2. Between them it therefore bulges above 2.
        Assert.True(spline.GetVertex(1).Forward.Y > 0.05f);
        Assert.Equal(-spline.GetVertex(1).Forward.Y, spline.GetVertex(2).Forward.Y, 0.01f);
        Assert.True(spline.GetPosition(1.5f).Y > 2f);
    }
}
