/*
 * Checks whole racing lines: storing, copying and restoring them, finding the nearest road,
 * searching for turns and braking points, and merging two lines into one with branches. A copied
 * line holds only stored items at first and needs Initialize before its items are linked and can
 * be searched. Several tests change stored indices or radii on purpose and then check what the
 * line makes of them.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public sealed class RacingLineTests : EngineTest
{
    [Fact]
    public void RacingLineIsRestoredFromItsStoredItems()
    {
        RacingLine line = Lines.Oval(300f, 100f);
        Assert.True(line.IsClosed && line.IsInitialized && line.CanBeClosed());
        float distance = 0f;
        foreach (RacingLineItem item in line.Items)
        {
            // The distance adds up the gaps between the items from 0 at the first one, and the
            // comparison is exact.
            if (item.Index > 0)
                distance += item.PositionOffsetFromPreviousItemMagnitude;
            Assert.Equal((distance, item.ArcIndex), (item.Distance, item.BlockIndex));
        }

        var copy = new RacingLine(line);
        Assert.True(new RacingLine(copy).Equals(copy) && !copy.IsInitialized && copy.HasSerializedItems);
        // Until Initialize has run, a search has to fail cleanly with an empty result, even though
        // stored items exist.
        Assert.False(copy.TryGetInitialNearestData(default, false, out RacingLinePosition place));
        Assert.Null(place.NearestItem);
        copy.Initialize(isClosed: true);
        Assert.Equal(line.ItemCount, copy.ItemCount);
        // The first line is destroyed to show that the copy doesn't depend on its items.
        line.Destroy();
        Assert.True(copy.IsClosed && line.FirstItem is null);

        // Unlike the copy constructor, Clone gives a line that is ready for use, with its own
        // items and its own closed ring.
        RacingLine clone = copy.Clone();
        Assert.True(clone is { IsClosed: true, IsInitialized: true } && clone.FirstItem != copy.FirstItem);
        Assert.Same(clone.LastItem, clone.FirstItem!.PreviousItem);

        // Items after a missing index are left out, and two items don't form a ring.
        clone.Item(2).InitializeSerializedData(900, false);
        clone.Initialize(isClosed: true);
        Assert.Equal(2, clone.ItemCount);
        Assert.False(clone.IsClosed);
        Assert.False(clone.CanBeClosed());
    }

    [Fact]
    public void ClosedLineHasTheRightCurvatureAtItsStart()
    {
        const float radius = 60f;
        const int count = 75;
        var circle = new Vector3[count];
        for (int i = 0; i < count; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / count);
            // The last point lies one step before the first, so the ring has no doubled point. The
            // items are about 2π * 60 / 75 ≈ 5 m apart.
            circle[i] = new Vector3(radius * sin, 0f, radius * cos);
        }
        RacingLine line = Lines.Along(circle, isClosed: true);
        // Items 0 and 74 matter most here, because their radius needs neighbours from across the
        // seam.
        Assert.All(line.Items, static item => Assert.Equal(radius, item.CurvatureRadius, 1f));
    }

    [Fact]
    public void NearestDataPrefersTheRoadInDrivingDirection()
    {
        // Two roads side by side, 20 m apart, in opposite directions.
        RacingLine line = Lines.Oval(300f, 10f);
        var query = new RacingLineQuery(new Vector3(3f, 0f, 52f), Vector3.Forward, RejectReversedItem: true, false, WidthLimit: true, true);
        Assert.True(line.TryGetInitialNearestData(in query, isOnWrongWay: false, out RacingLinePosition place));
        Assert.Equal(52f, MathF.Round(place.NearestPosition.Z, 2));
        // The road is 10 m wide and the point lies 3 m right of its middle: (3 + 5) / 10 = 0.8.
        Assert.Equal(0.8f, MathF.Round(place.LateralCoefficient, 3));
        // Without isOnWrongWay, a car that drives the wrong way is placed on the other road.
        query = query with { Direction = Vector3.Back };
        // The search reports failure, because the point isn't within the width of the other road,
        // but still fills in the nearest place there.
        Assert.False(line.TryGetInitialNearestData(in query, false, out place));
        Assert.InRange(place.NearestPosition.X, 15f, 21f);
        Assert.True(line.TryGetInitialNearestData(in query, isOnWrongWay: true, out place));
        Assert.Equal(0f, place.NearestPosition.X, 0.01f);
        Assert.True(line.TryFindItem(new Vector3(20f, 0f, 52f), out RacingLineItem? item) && item.Forward.Z < -0.9f);
    }

    [Fact]
    public void TurnsAreRunsOfItemsThatBendTheSameWay()
    {
        RacingLine line = Lines.Straight(0f, 600f);
        // Every item first gets a radius far above the limit of 150 m, so only the runs set below
        // can count as turns.
        SetRadii(100000f, 0, 120);
        SetRadii(100f, 10, 30);
        SetRadii(60f, 50, 52);
        SetRadii(-80f, 52, 60);
        // Moves item 15 furthest to the right, which makes it the apex of the right turn. Moving
        // an item affects the radii around it, so the run is set again afterwards.
        line.Item(15).Coefficient = 0.55f;
        SetRadii(100f, 10, 30);
        List<RacingLineTurn>? turns = null;
        List<RacingLineItem>? items = null;
        // Items 50 and 51 bend more tightly than 150 m, but their 10 m are below the minimum of 11
        // m, so they form no turn.
        Assert.True(line.TryGetTurns(11f, 5f, 150f, ref turns, ref items));
        Assert.Equal(
            [(10, 30, 50f, 100f, 57f), (52, 60, 0f, 40f, -29f)],
            turns!.Select(turn =>
                (
                    turn.FirstItem!.Index,
                    turn.LastItem!.Index,
                    MathF.Round(turn.Distance),
                    MathF.Round(turn.Length),
                    MathF.Round(turn.AngleInDeg)
                )
            )
        );
        Assert.Same(line.Item(15), turns![0].ApexItem);
        Assert.Equal(20, turns[0].CentralItem!.Index);
        Assert.Equal(100f, MathF.Round(turns[0].CurvatureRadius));
        Assert.True(turns[0].IsValid);
        Assert.False(line.Item(70).TryGetNextTurn(5f, 5f, 150f, out RacingLineTurn none, []) || none.IsValid);

        line.Item(30).IsBrakingPoint = true;
        // The limit applies to the item before the braking point. From item 27, item 29 is 10 m
        // away, so item 30 is still found at 15 m. From item 26, item 29 is already 15 m away.
        Assert.True(line.TryGetNextBrakingPointItemFrom(line.Item(27), out _, out float distance, maxDistance: 10f));
        Assert.Equal(15f, distance);
        Assert.False(line.TryGetNextBrakingPointItemFrom(line.Item(26), out _, out _, maxDistance: 10f));
        // The search includes its starting item, so a limit of 0 is enough.
        Assert.True(line.TryGetPreviousBrakingPointItemFrom(line.Item(30), out _, out distance, 0f) && distance == 0f);

        void SetRadii(float radius, int from, int to)
        {
            for (int i = from; i < to; i++)
                line.Item(i).CurvatureRadius = radius;
        }
    }

    // The searches never reach their end item, because it isn't on the line. They must still stop after one lap.
    [Fact]
    public void SearchesOnAClosedLineEndAfterOneLap()
    {
        RacingLine line = Lines.Oval(300f, 100f);
        RacingLineItem start = line.Item(5);
        RacingLineItem elsewhere = new();
        var turns = new List<RacingLineTurn>();
        Assert.True(start.TryGetTurns(elsewhere, 5f, 5f, 150f, turns, [], float.MaxValue));
        Assert.Equal(2, turns.Count);
        // No bend of the oval is tighter than 20 m, so this search has to give up after the lap.
        Assert.False(start.TryGetNextTurn(elsewhere, 5f, 5f, 20f, out _, [], out _));
        Assert.False(start.TryGetNextBrakingPointItem(elsewhere, out _, out float ahead, float.MaxValue));
        Assert.False(start.TryGetPreviousBrakingPointItem(elsewhere, out _, out float behind, float.MaxValue));
        // A lap is 2 * 300 + 2π * 100 ≈ 1228 m, so the range proves that the search covered one
        // lap and no more.
        Assert.InRange(ahead, 1200f, 1230f);
        Assert.InRange(behind, 1200f, 1230f);
    }

    [Fact]
    public void MergedLineKeepsBothBranchesAroundAnIsland()
    {
        // Between 50 and 100 m, the second path runs up to 10 m beside the first.
        RacingLine first = Lines.Straight(0f, 150f);
        Vector3[] round = [.. first.Items.Select(static item => item.Position + Vector3.Right * GetOffset(item.Position.Z))];
        // Items are joined if they are at most 0.1 m apart and point in nearly the same direction.
        // At 50 m both paths still touch, but the second already turns away by 3.1 m over the next
        // 5 m. Its dot product is about 0.85, below 0.9, so item 10 has two ways already, whereas
        // item 20 is joined again.
        RacingLine merged = first.MergeWith(Lines.Along(round, isClosed: false), maxDistanceOffset: 0.1f, minForwardDotProduct: 0.9f);
        Assert.Equal(31, merged.ItemCount);
        Assert.Equal(
            [10, 11, 12, 13, 14, 15, 16, 17, 18, 19],
            merged.Items.Index().Where(static each => each.Item.IsMultiWayItem).Select(static each => each.Index)
        );
        for (int i = 0; i < 31; i++)
            merged.Item(i).InitializeSerializedData(i, isJunctionItem: i is > 9 and < 20);
        merged.Initialize(isClosed: false);

        // Both paths begin at the last item before they separate, and end at the first item after they meet again.
        var middle = (RacingLineItemCollection)merged.Item(15);
        RacingLineItem island = middle.CoItems[0];
        Assert.Equal(15, middle.Index);
        // Items of a branch have no index on the line. They are found through the collection at
        // that place and their number in it.
        Assert.Equal(-1, island.Index);
        Assert.Equal(0, island.CoItemIndex);
        Assert.Same(merged.Item(16).GetItem(0), island.NextItem);
        Assert.Same(merged.Item(20), merged.Item(19).GetItem(0).NextItem);
        Assert.Same(merged.Item(9), merged.Item(10).GetItem(0).PreviousItem);
        Assert.Equal(island.ArcIndex, island.BlockIndex);

        // A car on the second path also has a position on the main one.
        var at = new RacingLinePosition
        {
            NearestItem = merged.Item(9),
            NearestPosition = new Vector3(0f, 0f, 45f),
            MainItemNearestPosition = new Vector3(0f, 0f, 45f),
        };
        // The point lies beside the outermost part of the branch, which is at x = 10 and z = 75.
        // StayOnItemSeries is off, so the search may change from the main path to the branch.
        var query = new RacingLineQuery(new Vector3(10.2f, 0f, 76f), Vector3.Forward, false, StayOnItemSeries: false, true, false);
        Assert.True(
            at.NearestItem.TryGetNearestPosition(
                in query,
                true,
                false,
                500f,
                in at,
                out RacingLinePosition place,
                out _,
                out float main,
                out _
            )
        );
        Assert.Same(island, place.NearestItem);
        // Measured along the main path, 76 - 45 = 31 m. The detour over the branch is longer and
        // must not distort this value.
        Assert.Equal(31f, MathF.Round(main, 1));
        Assert.Equal(0f, MathF.Round(place.MainItemNearestPosition.X, 2));
        // Returns the item of the branch itself and not the collection that holds it.
        Assert.True(merged.TryFindRealItem(query.Point, out RacingLineItem? real) && real == island);

        RacingLine clone = merged.Clone();
        // Branch items have to be cloned as well and linked to each other within the clone, or the
        // clone would lead back into the merged line.
        Assert.NotSame(island, clone.Item(15).GetItem(0));
        Assert.Same(clone.Item(16).GetItem(0), clone.Item(15).GetItem(0).NextItem);

        static float GetOffset(float z) => z is > 50f and < 100f ? 10f * MathF.Sin((z - 50f) / 50f * MathF.PI) : 0f;
    }
}
