/*
 * Samples a track's blocks into the cross-sections from which the builders compute their lines.
 * After checking the track and emptying both builders, it walks the blocks in driving order, as
 * the builders require. A track with no roundabout at either end fills one builder per direction;
 * otherwise the forward builder gets the whole trip and the reversed one stays empty. Ordinary
 * blocks and roundabouts are sampled by separate methods, but both hand their items over through
 * the static AddItem, which puts left and right in the driver's terms.
 */
using Zorvik.TrackNetwork;

/// <summary>Adds items to the builders along the track's blocks.</summary>
public sealed partial class RacingLineComponent
{
    /// <summary>The track on the same scene object, otherwise the current one.</summary>
    private Track? Track => GetComponent<TrackComponent>()?.Instance ?? Track.Current;

    /// <summary>
    /// Prepares a builder for each direction. If the track starts or ends with a roundabout, the forward line contains both directions.
    /// </summary>
    public bool TryInitializeRacingLineBuilders()
    {
        if (OlderTrack is { } older)
            return TryInitializeRacingLineBuilders(older);
        if (Track is not { } track || track.Blocks.Count is 0 or > MaxBlockCount)
            return false;
        // Comes after the checks, so a rejected track leaves the builders' items and any running
        // task as they were.
        ClearBuilders();

        RoadInfo road = RoadInfoHelper.GetRoadInfo(track.SubEnvironment);
        int last = track.Blocks.Count - 1;
        bool startsRound = track.Blocks.First.IsRoundAbout;
        bool endsRound = track.Blocks.Last.IsRoundAbout;
        // The ordinary road runs from first to end, both inclusive. With four blocks and a
        // roundabout at each end, these are 1 and 2.
        int first = startsRound ? 1 : 0;
        int end = endsRound ? last - 1 : last;
        // The way back comes first, so that the line turns in the middle: with four blocks it runs
        // 3, 2, 1, around 0, then 1, 2, 3.
        if (startsRound && !endsRound)
        {
            AddBlocks(_racingLineBuilder, end, first, reverse: true);
            AddRoundabout(0, reverse: true);
        }
        AddBlocks(_racingLineBuilder, first, end, reverse: false);
        // With four blocks the line runs 0, 1, 2, around 3, then 2, 1, 0. If block 0 is a
        // roundabout too, it runs 1, 2, around 3, 2, 1, around 0.
        if (endsRound)
        {
            AddRoundabout(last, reverse: false);
            AddBlocks(_racingLineBuilder, end, first, reverse: true);
            if (startsRound)
                AddRoundabout(0, reverse: true);
        }
        // Nothing turns the line around here, so the opposite direction needs a line of its own.
        if (!startsRound && !endsRound)
        {
            AddBlocks(_reversedRacingLineBuilder, last, 0, reverse: true);
            _reversedRacingLineBuilder.IsClosed = track.IsLooping;
        }
        _racingLineBuilder.IsClosed = track.IsLooping;
        return true;

        void AddBlocks(RacingLineBuilder builder, int from, int to, bool reverse)
        {
            // Both ends count: going back from 3 to 1 gives 3 blocks. If no road lies between two
            // roundabouts, from is past to, the count is 0 or less and nothing is added.
            int count = 1 + (reverse ? from - to : to - from);
            for (int i = 0; i < count; i++)
            {
                int index = reverse ? from - i : from + i;
                AddBlockToRacingLineBuilder(builder, track.Blocks[index], index, reverse, road.RoadSidesAsRoad, road.ForbiddenRoadSides);
            }
        }

        void AddRoundabout(int index, bool reverse) =>
            AddRoundaboutBlockToRacingLineBuilder(track.Blocks[index], index, reverse, road.RoadSidesAsRoad, road.ForbiddenRoadSides);
    }

    private void ClearBuilders()
    {
        foreach (RacingLineBuilder builder in new[] { _racingLineBuilder, _reversedRacingLineBuilder })
        {
            // The task must stop first, because a builder must not be cleared while its task is
            // running.
            builder.TryStopTask();
            builder.Clear();
            // Clear keeps this flag, and the reversed builder doesn't get a new value on tracks
            // with a roundabout at an end.
            builder.IsClosed = false;
        }
    }

    /// <summary>Adds items along every path through a block. The block's end gets no item, because the next block starts there.</summary>
    public void AddBlockToRacingLineBuilder(
        RacingLineBuilder racingLineBuilder,
        Block block,
        int blockIndex,
        bool reverse,
        bool roadSidesAsRoad,
        bool forbiddenRoadSides
    )
    {
        var ways = new RoadGraphTools(block);
        if (ways.PathCount == 0)
            return;
        float itemsPerMeter = block.Deformable ? _racingLineItemsPerMeter : _racingLineItemsPerMeterInIndeformableBlock;
        // Rounding up keeps the spacing within 1 / itemsPerMeter: 32 m at 0.2 items per metre
        // gives 6.4, so 7 items. Path 0 sets the count for every path, so items with the same i
        // lie at the same time on parallel paths.
        int count = (int)MathF.Ceiling(itemsPerMeter * ways.GetLinearPath(0).Length);
        // Two paths form a junction only if they fork from one node or meet in one; separate
        // parallel paths don't.
        bool isInJunctionSection =
            ways.PathCount == 2
            && (ways.GetPath(0).StartNode == ways.GetPath(1).StartNode || ways.GetPath(0).EndNode == ways.GetPath(1).EndNode);
        for (int way = 0; way < ways.PathCount; way++)
        {
            for (int i = 0; i < count; i++)
            {
                // With a count of 4, the times are 0, 0.25, 0.5, 0.75, or the same backwards in
                // reverse. Time 1 is left out both ways, so neighbouring blocks don't both add an
                // item at their border.
                AddItem(
                    racingLineBuilder,
                    ways,
                    way,
                    (reverse ? count - 1 - i : i) / (float)count,
                    blockIndex,
                    ways.PathCount,
                    isOnRoundabout: false,
                    isInJunctionSection,
                    way,
                    swapsSides: reverse,
                    isReversed: reverse,
                    roadSidesAsRoad,
                    forbiddenRoadSides
                );
            }
        }
    }

    /// <summary>Adds the loop of a roundabout to the forward line, once for each direction in which cars can drive around it.</summary>
    public void AddRoundaboutBlockToRacingLineBuilder(
        Block block,
        int blockIndex,
        bool reverse,
        bool roadSidesAsRoad,
        bool forbiddenRoadSides
    )
    {
        var ways = new RoadGraphTools(block);
        if (ways.PathCount == 0)
            return;
        int count = (int)MathF.Ceiling(_racingLineItemsPerMeterInRoundabout * ways.GetLinearPath(0).Length);
        // Without this, the loop below would still run once for a forward roundabout and divide
        // zero by zero.
        if (count == 0)
            return;
        // At the start of the track, the road already has items where it meets the roundabout.
        int from = reverse ? 1 : 0;
        // With a count of 4, a roundabout at the end of the track gets the times 0 to 1, because
        // the road's items stop short of it. One at the start gets only 0.25 to 0.75.
        int to = reverse ? count - 1 : count;
        for (int way = 0; way < 2; way++)
        {
            bool isSecondWay = way == 1;
            // Both ways use path 0, in opposite directions. Going forward, the second way runs
            // back; in reverse, the first one does.
            bool runsBack = isSecondWay != reverse;
            for (int i = from; i <= to; i++)
            {
                AddItem(
                    _racingLineBuilder,
                    ways,
                    0,
                    (runsBack ? count - i : i) / (float)count,
                    blockIndex,
                    wayCount: 2,
                    isOnRoundabout: true,
                    isInJunctionSection: false,
                    way,
                    swapsSides: runsBack,
                    isReversed: reverse,
                    roadSidesAsRoad,
                    forbiddenRoadSides
                );
            }
        }
    }

    private static void AddItem(
        RacingLineBuilder builder,
        RoadGraphTools ways,
        int path,
        float time,
        int blockIndex,
        int wayCount,
        bool isOnRoundabout,
        bool isInJunctionSection,
        int way,
        bool swapsSides,
        bool isReversed,
        bool roadSidesAsRoad,
        bool forbiddenRoadSides
    )
    {
        ways.GetWidthData(path, time, out Vector3 left, out float leftSide, out Vector3 right, out float rightSide);
        // The sides are given for travel along the path, so against it they change places, each
        // with its own width. On a roundabout this can differ from isReversed, which is the same
        // for both ways.
        if (swapsSides)
        {
            (left, right) = (right, left);
            (leftSide, rightSide) = (rightSide, leftSide);
        }
        builder.AddItem(
            blockIndex,
            time,
            wayCount,
            isOnRoundabout,
            isInJunctionSection,
            way,
            left,
            leftSide,
            right,
            rightSide,
            isReversed,
            roadSidesAsRoad,
            forbiddenRoadSides
        );
    }
}
