/*
 * Fills the builders for tracks that have the older track component, which take precedence over
 * the other kind. There is no special case for roundabouts, so both builders get items, one for
 * each driving direction. Blocks are sampled at equal steps of spline time, and every spline of a
 * block becomes a path of its own.
 */
using Zorvik.OlderTrack;
using Zorvik.TrackNetwork;

/// <summary>Creates the lines of older tracks from their splines.</summary>
public sealed partial class RacingLineComponent
{
    private const int LengthChords = 20;

    private Zorvik.OlderTrack.Track? OlderTrack => GetComponent<Zorvik.OlderTrack.Track>();

    private bool TryInitializeRacingLineBuilders(Zorvik.OlderTrack.Track track)
    {
        int count = track.Blocks.Count;
        if (count is 0 or > MaxBlockCount)
            return false;
        // Only reached by tracks that pass the check, so a rejected one leaves the builders
        // untouched.
        ClearBuilders();
        RoadInfo road = RoadInfoHelper.GetRoadInfo(track.SubEnvironment);
        // Fills both builders in one loop, each in its own driving order: with three blocks, 0, 1,
        // 2 and 2, 1, 0.
        for (int i = 0; i < count; i++)
        {
            AddBlock(_racingLineBuilder, track.Blocks[i], reverse: false, road);
            AddBlock(_reversedRacingLineBuilder, track.Blocks[count - 1 - i], reverse: true, road);
        }
        _racingLineBuilder.IsClosed = _reversedRacingLineBuilder.IsClosed = track.IsLooping;
        return true;
    }

    /// <summary>Adds a block, except for its end, which is the start of the next one.</summary>
    private void AddBlock(RacingLineBuilder builder, Zorvik.OlderTrack.Block block, bool reverse, RoadInfo road)
    {
        float itemsPerMeter = block.Deformable ? _racingLineItemsPerMeter : _racingLineItemsPerMeterInIndeformableBlock;
        // If the length is 0, so is the count, and the block adds nothing.
        int count = (int)MathF.Ceiling(itemsPerMeter * BlockSplineRequest.ComputeLength(block, LengthChords));
        int ways = block.GetSplineCount();
        for (int way = 0; way < ways; way++)
        {
            for (int i = 0; i < count; i++)
            {
                // With a count of 4, the times are 0, 0.25, 0.5, 0.75 forward and 1, 0.75, 0.5,
                // 0.25 in reverse, so each direction leaves out the end it drives towards.
                float time = (reverse ? count - i : i) / (float)count;
                new BlockSplineRequest(block, time, way).GetRoadLeftRight(
                    out Vector3 left,
                    out float leftSide,
                    out Vector3 right,
                    out float rightSide,
                    minRoadSideRatio: 0f
                );
                // Keeps left on the driver's left when driving against the spline.
                if (reverse)
                {
                    (left, right) = (right, left);
                    (leftSide, rightSide) = (rightSide, leftSide);
                }
                // Any two splines count as a junction here, without a look at their ends. The
                // widths are passed without their sign.
                builder.AddItem(
                    block.Index,
                    time,
                    ways,
                    isOnRoundabout: false,
                    isInJunctionSection: ways == 2,
                    way,
                    left,
                    MathF.Abs(leftSide),
                    right,
                    MathF.Abs(rightSide),
                    reverse,
                    road.RoadSidesAsRoad,
                    road.ForbiddenRoadSides
                );
            }
        }
    }
}
