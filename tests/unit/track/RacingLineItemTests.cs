/*
 * Checks the geometry of single racing line items: how far a vehicle may move sideways, which
 * radii an item derives from its neighbours, and how positions and coefficients convert into each
 * other. Further tests follow the links between items, to move along the line by a length, to look
 * ahead for braking points and bends, and to find the point nearest to a vehicle. Across makes a
 * single 10 m wide item, while whole lines come from Lines. An item knows its direction only once
 * it has a neighbour, so tests that need a direction bind items first.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public sealed class RacingLineItemTests : EngineTest
{
    /// <summary>
    /// Stands for "no value" or "no limit": passed as an argument it leaves a parameter out, and as
    /// a result it means that nothing was found.
    /// </summary>
    private const float Any = float.MaxValue;

    private static RacingLineItem Across(
        float z,
        float leftRoadSide = 0f,
        float rightRoadSide = 0f,
        bool asRoad = false,
        bool forbidden = false
    ) => new(3, 0f, false, new Vector3(-5f, 0f, z), leftRoadSide, new Vector3(5f, 0f, z), rightRoadSide, false, asRoad, forbidden);

    // Half a vehicle's width is 1 m, and the distance to walls is 0.5 m.
    [Theory]
    [InlineData(0f, false, false, -3.5f)]
    [InlineData(3f, false, false, -6f)]
    [InlineData(1.2f, false, false, -4.7f)]
    [InlineData(3f, true, false, -6.5f)]
    [InlineData(0.2f, false, true, -3.7f)]
    [InlineData(3f, false, true, -4f)]
    public void RoadSidesLimitTheLateralPosition(float roadSide, bool asRoad, bool forbidden, float leftmost)
    {
        // The left side is passed as a negative number here and as a positive one in other tests.
        // Both widen the road to the left.
        RacingLineItem item = Across(0f, leftRoadSide: -roadSide, roadSide, asRoad, forbidden);
        item.SetVehicleHalfWidth(1f);
        item.SetWallOffset(0.5f);
        Assert.Equal(leftmost, item.EffectiveLeftPosition.X);
        Assert.Equal(-leftmost, item.EffectiveRightPosition.X);
        Assert.Equal(-5f - roadSide, item.ExtremeLeftPosition.X, 1e-5f);
        // A coefficient below the range ends at the left limit instead of leaving the road.
        item.Coefficient = -1f;
        Assert.Equal(leftmost, item.Position.X, 1e-5f);
        item.LockCoefficient(0.25f);
        // The lock makes the setter do nothing, without an error. ForceCoefficient gets past the
        // lock, still cuts 1.3 down to 1, and leaves the item locked.
        item.Coefficient = 1f;
        Assert.Equal(0.25f, item.Coefficient);
        item.ForceCoefficient(1.3f);
        Assert.Equal(1f, item.Coefficient);
        Assert.True(item.IsCoefficientLocked);
        Assert.Equal(-leftmost, item.Position.X);
    }

    [Fact]
    public void SwappedRoadEdgesAreCorrectedWithTheirSides()
    {
        var item = new RacingLineItem(0, 0f, false, new Vector3(5f, 0f, 0f), 4f, new Vector3(-5f, 0f, 0f), 1f, false, false, false)
        {
            Coefficient = 0.2f,
        };
        Vector3 position = item.Position;
        // The edges were given the wrong way round, with the left one at x = 5. This only shows
        // once the next item sets the driving direction, so binding it triggers the swap.
        item.NextItem = Across(5f);
        Roads.Near(position, item.Position);
        Roads.Near(Vector3.Right, item.Right);
        // The coefficient counts from the left edge, so it has to become 1 - 0.2 = 0.8 for the
        // position to stay where it was. The road sides change places together with their edges.
        Assert.Equal(0.8f, item.Coefficient);
        Assert.Equal(1f, item.LeftRoadSideWidth);
        Assert.Equal(4f, item.RightRoadSideWidth);
        Assert.Equal(-6f, item.ExtremeLeftPosition.X);
        Assert.Equal(9f, item.ExtremeRightPosition.X);
    }

    [Fact]
    public void CurvatureAndSlopeRadiusMatchTheCircle()
    {
        // A right turn, a left turn and a hill, each with a radius of 100 m.
        RacingLineItem level = Lines.Oval(300f, 100f).Items[60];
        // Right turns have a positive radius and left turns a negative one. The tolerance allows
        // for the line being made of straight pieces.
        Assert.InRange(level.CurvatureRadius, 97f, 103f);
        RacingLineItem reversed = Lines.Oval(300f, 100f, isReversed: true).Items[60];
        Assert.InRange(reversed.CurvatureRadius, -103f, -97f);

        RacingLine hill = Lines.Along(
            [.. Enumerable.Range(0, 20).Select(i => 100f * new Vector3(0f, MathF.Cos(i * 0.05f), MathF.Sin(i * 0.05f)))],
            isClosed: false
        );
        RacingLineItem crest = hill.Item(10);
        crest.UpdatePosition();
        Assert.InRange(crest.SlopeRadius, -101f, -99f);
        // A line that doesn't bend sideways gets the largest radius. Its sign has no meaning, so
        // only the size is compared.
        Assert.Equal(RacingLineItem.MaxCurvatureRadius, MathF.Abs(crest.CurvatureRadius));
        // A right angle between the two offsets counts as radius 0, and two equal directions as
        // the largest radius.
        Assert.Equal(0f, RacingLineItem.GetCurvatureRadius(Vector3.Forward * 5f, Vector3.Up, Vector3.Right));
        Assert.Equal(RacingLineItem.MaxCurvatureRadius, RacingLineItem.GetCurvatureRadius(Vector3.Forward, Vector3.Up, Vector3.Forward));

        RacingLineItem last = hill.LastItem!;
        RacingLineItem first = hill.FirstItem!;
        first.UpdatePosition();
        last.UpdatePosition();
        // The ends of an open line lack a neighbour, so no radius can be worked out and the
        // extreme values stay. The last item has no direction either, because there is no next
        // item.
        Assert.Equal(Any, first.CurvatureRadius);
        Assert.Equal(float.MinValue, first.SlopeRadius);
        Assert.Equal(Any, last.CurvatureRadius);
        Assert.Equal(Vector3.Zero, last.Forward);
    }

    [Fact]
    public void LateralCoefficientsConvertToPositionsAndBack()
    {
        RacingLineItem item = Across(0f, 1f, 1f);
        RacingLineItem next = Across(5f);
        RacingLine.BindItems(item, next);
        item.SetVehicleHalfWidth(1f);
        item.Coefficient = 0.25f;
        // The coefficient spans the road with its sides, from -6 to 6. The point at -8 lies 2 m
        // outside, which gives -2 / 12, while 9 would give 15 / 12 and is cut to 1.
        Assert.Equal(-2f / 12f, item.GetLateralCoefficient(new Vector3(-8f, 0f, 0f)));
        Assert.Equal(1f, item.GetLateralCoefficient(new Vector3(9f, 0f, 0f)));
        // The deviation is measured from the line and not from the road edge: 0 on the line, -1 at
        // the left limit or beyond, and 1 at the right limit. The width has the sign of the side.
        Assert.Equal(-1f, item.GetLateralDeviationCoefficient(new Vector3(-9f, 0f, 0f), out float width));
        Assert.Equal(-item.EffectiveLeftWidth, width);
        Assert.Equal(
            0.5f,
            item.GetLateralDeviationCoefficient(item.Position + Vector3.Right * item.EffectiveRightWidth / 2f, out _),
            1e-5f
        );

        // The first argument places the point across the road and wins if both are given. The
        // second one counts from the line and is used if the first is left out. An invalid first
        // argument logs an error and falls back to the second.
        Roads.Near(item.Position, item.GetPosition(Any, Any));
        Roads.Near(Vector3.Zero, item.GetPosition(0.5f, 0.3f));
        Roads.Near(item.EffectiveRightPosition, item.GetPosition(Any, 1f));
        Roads.Near(item.Position, item.GetPosition(float.NaN, 0f));
        ExpectError("lateralCoefficient is invalid");

        // Negative values lead towards the previous item: 5 - 0.25 * 5 = 3.75. Going forwards, 1.5
        // stops at the next item.
        Roads.Near(new Vector3(-5f, 0f, 3.75f), next.GetLeftPosition(-0.25f));
        Roads.Near(next.LeftPosition, next.GetLeftPosition(-1.5f));
        Roads.Near(next.LeftPosition, item.GetLeftPosition(1.5f));
        Assert.Equal(1f, item.GetUp(0.5f, useSlerp: true).Length, 1e-5f);

        var between = new RacingLineItem();
        between.Lerp(item, next, 0.5f);
        Roads.Near((item.Position + next.Position) / 2f, between.Position);
    }

    // The line has an item every 5 m, up to 200 m. The walk starts at 100 m, or at 102.5 m if start is 0.5.
    [Theory]
    [InlineData(12f, 0f, 110f, 0.4f, 112f)]
    [InlineData(-7f, 0f, 95f, -0.4f, 93f)]
    [InlineData(0f, 0f, 100f, 0f, 100f)]
    [InlineData(2.5f, 0.5f, 100f, 1f, 105f)]
    [InlineData(-1.25f, 0.5f, 100f, 0.25f, 101.25f)]
    [InlineData(500f, 0f, 200f, 0f, 200f)]
    [InlineData(float.NaN, 0f, 100f, 0f, 100f)]
    public void GetPositionMovesAlongTheLineByTheGivenLength(float length, float start, float item, float lerp, float end)
    {
        RacingLineItem? at = Lines.Straight(0f, 200f).Item(20);
        RacingLineItem? braking = null;
        // The item and the fraction are passed by reference and overwritten, so the caller can go
        // on from there with the next call.
        Vector3 position = at.GetPosition(new Vector3(0f, 0f, 100f + start * 5f), length, Any, 0f, ref at, ref start, ref braking);
        Assert.Equal(item, at!.Position.Z);
        Assert.Equal(lerp, MathF.Round(start, 4));
        Assert.Equal(end, MathF.Round(position.Z, 3));
    }

    [Fact]
    public void WalkAlongTheLineReportsBrakingPointsAndRadii()
    {
        RacingLine line = Lines.Oval(300f, 100f);
        RacingLineItem start = line.FirstItem!;
        RacingLineItem braking = line.Item(25);
        RacingLineItem other = line.Item(30);
        braking.IsBrakingPoint = true;
        other.IsBrakingPoint = true;
        start.GetPosition(250f, Any, 0f, out RacingLineWalk walk);
        // Both marked items lie within the 250 m, and the nearer one has to be reported.
        Assert.Same(braking, walk.NextBrakingPointItem);
        Assert.InRange(walk.MinSignedCurvatureRadius, 97f, 103f);
        Assert.InRange(walk.MinSignedCurvatureRadiusDistance, 150f, 250f);
        // The oval is level, so no crest is found and the initial value stays.
        Assert.Equal(float.MinValue, walk.MaxNegativeSlopeRadius);

        // 5000 m is several laps, but the walk ends at the last item.
        start.GetPosition(5000f, Any, 0f, out walk);
        Assert.Same(line.LastItem, walk.Item);

        // The walk stops at the first item with a radius of at most 150 m, shortly after the bend starts. Without such an item, the walk stops after
        // a lap.
        walk = RacingLineWalk.From(start, 0f);
        start.GetPositionRec(start.Position, 9000f, 150f, -1f, Any, 0f, ref walk, itemLimit: null);
        Assert.InRange(walk.MinSignedCurvatureRadiusDistance, 180f, 200f);
        walk = RacingLineWalk.From(start, 0f);
        start.GetPositionRec(start.Position, 9000f, 5f, -1f, Any, 0f, ref walk, itemLimit: null);
        Assert.Equal(start, walk.Item);
        // Nothing was found, so the distances still hold the values that From gave them.
        Assert.Equal(float.MinValue, walk.MinSignedCurvatureRadiusDistance);
        Assert.Equal(Any, walk.MaxNegativeSlopeRadiusDistance);

        // This walk isn't limited to a lap, but to a number of steps.
        walk = RacingLineWalk.From(start, 0f);
        start.GetPositionRec(start.Position, 9000f, Any, 0f, ref walk, itemLimit: null);
        ExpectError("\"GetPositionRec()\" was called with too much recursion");
    }

    [Theory]
    [InlineData(0f, 5f, true, 0f)]
    [InlineData(0f, 10f, false, 1f)]
    [InlineData(0f, 4.9f, false, 0f)]
    [InlineData(5.9f, 7f, true, 0.4f)]
    [InlineData(6.1f, 7f, false, 0.4f)]
    [InlineData(-6.1f, 7f, false, 0.4f)]
    public void ItemContainsPointsUpToTheNextItemAndRoadLimits(float x, float z, bool isContained, float lerp)
    {
        RacingLineItem item = Lines.Straight(0f, 50f, roadSideWidth: 1f).Item(1);
        var query = new RacingLineQuery(new Vector3(x, 0f, z), Vector3.Zero, false, false, WidthLimit: true, true);
        Assert.Equal(isContained, item.Contains(in query, out RacingLinePosition place));
        Assert.Equal(lerp, MathF.Round(place.NearestPositionLerpCoefficient, 3));
        // Without the width limit, points up to 50 m beside the line are found.
        query = query with { WidthLimit = false, Point = new Vector3(x * 8f, 0f, z) };
        Assert.Equal(z is >= 5f and < 10f, item.Contains(in query, out _));
        Assert.False(item.Contains(query with { Direction = Vector3.Back, RejectReversedItem = true }, out place));
        Assert.Equal(Any, place.Distance);
    }

    [Fact]
    public void NearestPositionSearchDetectsTheWrongWay()
    {
        RacingLine line = Lines.Straight(0f, 500f);
        var at = new RacingLinePosition
        {
            NearestItem = line.Item(10),
            NearestPosition = new Vector3(0f, 0f, 52f),
            MainItemNearestPosition = new Vector3(0f, 0f, 52f),
        };
        bool isOnWrongWay = false;
        (float To, float Looks, bool IsWrong)[] ways =
        [
            (140f, 1f, false),
            (120f, 1f, false),
            (100f, -1f, true),
            (90f, 1f, true),
            (95f, -1f, true),
            (96f, 1f, false),
        ];
        foreach ((float to, float looks, bool isWrong) in ways)
        {
            var query = new RacingLineQuery(new Vector3(1f, 0f, to), new Vector3(0f, 0f, looks), false, false, true, false);
            bool isForward = to > at.NearestPosition.Z;
            float from = at.NearestPosition.Z;
            // With a reach of 0.5 m a distant point must not be found. Moves of up to 5 m are
            // exempt, because they end on the same item or the one beside it. The results are
            // dropped, so this call doesn't change the state for the next one.
            Assert.False(
                at.NearestItem!.TryGetNearestPosition(in query, isForward, isOnWrongWay, 0.5f, in at, out _, out bool same, out _, out _)
                    && MathF.Abs(to - from) > 5f
            );
            Assert.True(
                at.NearestItem.TryGetNearestPosition(
                    in query,
                    isForward,
                    isOnWrongWay,
                    200f,
                    in at,
                    out RacingLinePosition place,
                    out isOnWrongWay,
                    out float main,
                    out float own
                )
            );
            // Distances are signed and negative when moving backwards. On a line without branches,
            // the distance along the main path and along the item's own path are the same.
            Assert.Equal(to - from, MathF.Round(main, 3));
            Assert.Equal(to - from, MathF.Round(own, 3));
            Assert.Equal(isWrong, isOnWrongWay);
            Assert.Equal(to, MathF.Round(place.NearestPosition.Z, 3));
            at = place;
        }
    }
}
