/*
 * Checks the pure geometry behind AI paths: curvature, road widths, distances along a racing line
 * and safe sideways ranges. The static helpers of RacePathfinderHelper are called directly on
 * small straights and ovals with known sizes, so the expected numbers can be worked out by hand.
 * No car or driver is involved, and the tests share no state.
 */
using Zorvik.Ai;
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using static Zorvik.Ai.RacePathfinderHelper;

namespace Zorvik.Tests.Ai;

public sealed class PathGeometryTests : EngineTest
{
    [Fact]
    public void CurvatureRadiusIsPositiveForRightTurns()
    {
        (Vector3 End, float Radius)[] ends =
        [
            (new(10f, 0f, 10f), 10f),
            (new(-10f, 0f, 10f), -10f),
            (new(20f, 0f, 0f), 10f),
            (new(0f, 0f, 30f), 10000f),
            (new(0.0005f, 0f, 0f), 10000f),
        ];
        // The radius is that of the circle which leaves the start along the forward direction and
        // passes through the end: (x² + z²) / 2x. For (10, 10) this is 200 / 20 = 10, and for (20,
        // 0) it is 400 / 40 = 10. An end straight ahead, or one less than a millimetre away, gives
        // 10000 instead of a division by nearly zero.
        foreach ((Vector3 end, float radius) in ends)
            Assert.Equal(radius, GetCurvatureRadius(Vector3.Zero, end, Vector3.Forward), 0.001f);
    }

    [Fact]
    public void RoadWidthIncludesKerbButNotRoadside()
    {
        RacingLineItem item = Lines.Straight(0f, 50f, width: 10f, roadSideWidth: 12f).Item(3);
        // Half of the 10 m road plus 1.25 m of kerb gives 6.25 m. The 12 m of roadside are not
        // counted.
        Assert.Equal(6.25f, GetTotalLeftWidth(item), 0.001f);
        Assert.Equal(12.5f, GetTotalWidth(item, 0.5f), 0.001f);
        Assert.Equal(-6.25f, GetExtremeLeftPosition(item).X, 0.001f);
        Assert.False(IsOffRoad(item, 6.2f));
        Assert.True(IsOffRoad(item, 6.3f));
        Assert.True(IsOffRoad(item, -6.3f));
        // A point exactly on the line belongs to neither side, but counts as right.
        Assert.Equal(1f, GetRoadSide(item.Position, item));
        Assert.Equal(-1f, GetRoadSide(new Vector3(-7f, 0f, 15f), item));
        // The limit follows from the 6.25 m on one side: 1 + 5.2 still fits, 1 + 5.3 does not.
        Assert.False(IsPathTooNarrow(item, 1f, 5.2f));
        Assert.True(IsPathTooNarrow(item, 1f, 5.3f));
    }

    [Fact]
    public void PathDistancesContinueAcrossStartLine()
    {
        RacingLine ring = Lines.Oval(300f, 100f);
        RacingLineItem first = ring.FirstItem!;
        RacingLineItem last = ring.LastItem!;
        float lap = ring.Length;
        // Items are about 5 m apart, so half a step after the last item and half a step before the
        // first one are the same place, 2.5 m before the end of the lap.
        Assert.Equal(lap - 2.5f, GetRacingLineDistance(last, 0.5f, lap), 0.1f);
        Assert.Equal(lap - 2.5f, GetRacingLineDistance(first, -0.5f, lap), 0.1f);
        // Differences are not reduced to half a lap: 3900 of 5000 m stays as it is, while 4500
        // becomes -500. -9500 needs two laps added to reach 500.
        foreach ((float way, float inLap) in new[] { (-4500f, 500f), (4500f, -500f), (3900f, 3900f), (-9500f, 500f) })
            Assert.Equal(inLap, GetDeltaRacingLineDistanceInLapRange(way, 5000f));

        // Negative ways lead back over the start line, and 5 m ends at the border between two
        // items. The share must stay within 0 to 1 in these cases too.
        foreach (float way in new[] { -12f, -5f, 0f, 3f, 5f, 37f })
        {
            Vector3 place = GetNextPathNode(first, 0f, 2f, way, 0f, 0f, out RacingLineItem item, out _, out float share, out _);
            Assert.Equal(way, place.Z - first.Position.Z, 0.01f);
            Assert.InRange(share, 0f, 1f);
            Assert.Equal(place, GetUnclampedPositionFromLateralDeviationDistance(item, share, 0f));
            if (way >= 0f)
                Assert.Equal(place, GetAfterPathRacingLineItemPosition(first, 0f, way));
        }
        RacingLineItem end = Lines.Straight(0f, 50f).Item(9);
        // An open line has no next item after its end, so the position stops at 50 m although 100
        // m were asked for.
        Assert.Equal(50f, GetAfterPathRacingLineItemPosition(end, 0f, 100f).Z, 0.001f);
    }

    [Fact]
    public void PathNodeIsPlacedWhereLineIsCloseToInsideOfBend()
    {
        RacingLine ring = Lines.Oval(300f, 50f, width: 6f);
        RacingLineItem start = ring.Item(40);
        GetNextPathNode(start, 0f, 2f, 30f, 3.5f, 20000f, out RacingLineItem item, out float radius, out float share, out _);
        // The node was requested 30 m ahead, but it is placed 2 m after the next item.
        Assert.Equal((start.NextItem, 50f), (item, MathF.Round(radius)));
        Assert.Equal(2f, share * item.PositionOffsetToNextItemMagnitude, 0.01f);
        Assert.Equal(start, GetPathNodeMinTotalWidths(start, 0.2f, 2f, out float narrowest, out _));
        Assert.Equal(6f, narrowest, 0.01f);
    }

    [Fact]
    public void LateralTargetStaysBetweenSurroundingCars()
    {
        (float Left, float Right, float Previous, float Target, bool IsInDanger)[] ranges =
        [
            (-5f, -4f, 0f, -4.3f, false),
            (3f, 4f, 0f, 3.3f, false),
            (-1f, 3f, 0f, 0.2f, false),
            (2f, 1f, 0f, 1.5f, true),
            (-3f, 3f, 1f, 1f, false),
            (-3f, 3f, 9f, 3f, false),
        ];
        // Left 2 and right 1 is a reversed range: no room is left, so the target is the middle,
        // 1.5, and the danger flag is set. In a range of normal order, the previous target counts:
        // 1 is kept between -3 and 3, while 9 is brought back to 3.
        foreach ((float left, float right, float previous, float target, bool isInDanger) in ranges)
        {
            Assert.Equal(target, ComputeSurroundedTargetRacingLineDistance(1f, left, right, previous, out bool isNarrow), 0.001f);
            Assert.Equal(isInDanger, isNarrow);
        }
        // This road is 3 m wide, but the car and its margins need 4 m. The car then drives in the middle.
        Assert.Equal(0.5f, GetSafeRacingLineDistancesFromWalls(1f, 2f, 7f, 1f, 1f), 0.001f);
        // On both sides 5 - 3 - 1 = 1 m remains. The left result is negative because offsets count
        // to the right.
        GetSafeLateralDistances(5f, 5f, 3f, 3f, 1f, 0.5f, out float atLeft, out float atRight);
        Assert.Equal((-1f, 1f), (atLeft, atRight));
    }
}
