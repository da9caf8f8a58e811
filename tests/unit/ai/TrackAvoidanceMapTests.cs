using Zorvik.Ai;
using Zorvik.Tests.Tracks;

namespace Zorvik.Tests.Ai;

/// <summary>
/// Maps of a road 10 m wide, plus 2 m on both sides, in cells of half a metre. Other cars repel weakly at + and strongly at #, and L is a car
/// alongside. Measured distances may be one cell shorter than in the drawing.
/// </summary>
public sealed class TrackAvoidanceMapTests : EngineTest
{
    private const float Little = 5f;
    private const float Much = 10f;
    private const string Free = "............................";

    private static TrackAvoidanceMap Draw(string cells)
    {
        var map = new TrackAvoidanceMap(cells.Length, maxSpeed: 100f);
        map.ComputeBounds(Lines.Straight(0f, 100f).Item(5), 0f, Vector3.Zero, additionalBorderWidth: 2f);
        for (int i = 0; i < cells.Length; i++)
            if (cells[i] != '.')
                map.ProjectRepulsion(i, i + 1, cells[i] == '+' ? Little : Much, cells[i] == 'L');
        return map;
    }

    // A car that slides across an edge of the road also occupies the outermost cells.
    [Fact]
    public void DistancesOutsideMapUseOutermostCells()
    {
        TrackAvoidanceMap map = Draw(Free);
        Assert.Equal(0, map.GetIndexFromDistanceToLeft(-1f));
        Assert.Equal(27, map.GetIndexFromDistanceToLeft(20f));
        Assert.Equal(27, map.GetIndexFromDistanceToRight(-1f));
        Assert.Equal(0, map.GetIndexFromDistanceToRight(20f));
    }

    [Theory]
    [InlineData("........####................", "........####................")]
    [InlineData("........##....##............", "........########............")]
    [InlineData("........##.....##...........", "........##.....##...........")]
    [InlineData("....##......................", "######......................")]
    [InlineData(".....##.....................", ".....##.....................")]
    [InlineData("........LL..++..............", "........LLLLLL..............")]
    public void GapsNarrowerThanCarAreTreatedAsObstacles(string before, string after)
    {
        TrackAvoidanceMap map = Draw(before);
        TrackAvoidanceMap expected = Draw(after);
        map.FillGaps(vehicleWidth: 2f);
        Assert.Equal(expected.RepulsionMap.Select(static cell => cell > 0f), map.RepulsionMap.Select(static cell => cell > 0f));
    }

    // How far cars reach into the road from the left and from the right, in metres. If cars are alongside, only they count.
    [Theory]
    [InlineData(Free, 0f, 0f, false)]
    [InlineData("........++++................", 0f, 0f, false)]
    [InlineData("........####................", 3.5f, 0f, false)]
    [InlineData("....##..####......##........", 3.5f, 3f, false)]
    [InlineData("........####.....LLLL.......", 0f, 3.5f, true)]
    [InlineData("..........LLLL..............", 5f, 0f, true)]
    public void PathCorridorEndsAtNearestCars(string cells, float left, float right, bool isLateral)
    {
        bool isFound = Draw(cells)
            .FindPathCorridor(Vector3.Zero, halfVehicleWidth: 1f, Little, out float foundLeft, out float foundRight, out bool foundLateral);
        Assert.Equal(left != 0f || right != 0f, isFound);
        Assert.Equal(left, foundLeft);
        Assert.Equal(right, foundRight);
        Assert.Equal(isLateral, foundLateral);
    }

    // Side on which to pass, -1 for left. Then in metres: safety margin, offset to aim for, free width. The last two are 0 without enough room.
    [Theory]
    [InlineData("...........#######..........", -1f, 0.5f, -3f, 3f)]
    [InlineData("...........#######..........", 1f, 0.5f, 3f, 2.5f)]
    [InlineData("...........#######..........", 1f, 1f, 0f, 0f)]
    [InlineData("....##########..............", -1f, 0.5f, 0f, 0f)]
    [InlineData("....++++++++++..............", -1f, 0.5f, -2f, 4f)]
    public void OvertakingPositionIsBesideCarAhead(string cells, float side, float caution, float aim, float width)
    {
        bool isFound = Draw(cells)
            .GetOvertakingPosition(
                Vector3.Zero,
                side,
                vehicleWidth: 2f,
                caution,
                Vector3.Zero,
                maxClearPathRepulsion: Little + 1f,
                out Vector3 position,
                out float foundWidth,
                out float fromOppositeBorder
            );
        Assert.Equal(width != 0f, isFound);
        Assert.Equal(aim, position.X);
        Assert.Equal(width, foundWidth);
        Assert.True(fromOppositeBorder + width <= 10f);
    }

    [Fact]
    public void ClearPathForOvertakingIsMeasuredOnBothSides()
    {
        Draw("...........#######..........")
            .FindClearPathForOvertaking(
                2f,
                Vector3.Zero,
                Little,
                out float left,
                out float leftOffset,
                out float right,
                out float rightOffset
            );
        Assert.Equal(3f, left);
        Assert.Equal(6.5f, leftOffset);
        Assert.Equal(2.5f, right);
        Assert.Equal(7f, rightOffset);
        Assert.True(
            Draw("....############............").FindClearPathForOvertaking(2f, Vector3.Zero, Little, out left, out _, out right, out _)
        );
        Assert.Equal((0f, 3.5f), (left, right));
    }

    // Free width on the left and on the right, in metres. 0 if no car is alongside, -1 if the car alongside is squeezed against the wall.
    [Theory]
    [InlineData("............................", false, 0f, 0f)]
    [InlineData("........LLLL................", true, 3.5f, 7.5f)]
    [InlineData("LLLLLLLLLLLL................", true, -1f, 7.5f)]
    public void ClearPathIsNegativeForCarSqueezedAgainstWall(string cells, bool isFound, float left, float right)
    {
        Assert.Equal(
            isFound,
            Draw(cells)
                .FindClearPathNoOvertaking(
                    vehicleWidth: 2f,
                    lateralDangerDistance: 1f,
                    wallsSafetyDistance: 3f,
                    Vector3.Zero,
                    out float foundLeft,
                    out float foundRight
                )
        );
        Assert.Equal((left, right), (foundLeft, foundRight));
    }

    // The driver blocks the following car by moving in front of it, unless a third car is alongside. Offsets are in metres to the right.
    [Theory]
    [InlineData(Free, -3f, true, -3f)]
    [InlineData(Free, 3f, true, 3f)]
    [InlineData("..........LL................", -3f, false, 0f)]
    [InlineData("................LL..........", 3f, false, 0f)]
    public void DriverBlocksFollowerUnlessAnotherCarIsAlongside(string cells, float other, bool isFound, float aim)
    {
        Assert.Equal(
            isFound,
            Draw(cells)
                .GetBlockingPosition(
                    Vector3.Zero,
                    new Vector3(other, 0f, -8f),
                    vehicleWidth: 2f,
                    lateralCautionDistance: 0.5f,
                    wallsSafetyDistance: 0.1f,
                    Vector3.Zero,
                    out Vector3 position
                )
        );
        Assert.Equal(aim, position.X);
    }

    [Fact]
    public void NearestLateralOpponentIsFoundOnEachSide()
    {
        TrackAvoidanceMap map = Draw(Free);
        map.InitOpponents(4);
        map.UpdateVehicleBounds(new Vector3(-1f, 0f, 0f), projectedWidth: 2f, cautionDistance: 0f);
        map.SetRepulsion(4, 8, Much, isLateralObstacle: true, 0);
        map.SetRepulsion(18, 21, Much, isLateralObstacle: true, 1);
        map.SetRepulsion(5, 9, Much, isLateralObstacle: true, 2);
        map.SetRepulsion(12, 10, Much, isLateralObstacle: false, 3);
        map.GetLateralOpponents(out int left, out int right);
        Assert.Equal((2, 1), (left, right));
        map.ComputeRepulsionMap();
        Assert.Equal(10, map.RepulsionMap.Count(static cell => cell == Much));
    }
}
