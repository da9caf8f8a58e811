/*
 * Adds a settable turn-around flag to the base marker, whose own setter ignores it, and places
 * return checkpoints in the middle of the track's first or last block.
 */
using Zorvik.TrackNetwork;
using OlderNearestBlock = Zorvik.OlderTrack.NearestBlock;
using OlderTrack = Zorvik.OlderTrack.Track;

/// <summary>A line across the track that ends a sector, between the start and the finish. It can also mark a U-turn of the course.</summary>
public sealed class RaceCheckpoint : IRaceMarker
{
    /// <summary>Halfway along the block.</summary>
    private const float Middle = 0.5f;

    private bool _isReturnCheckpoint;

    public override bool IsReturnCheckpoint
    {
        get => _isReturnCheckpoint;
        set => _isReturnCheckpoint = value;
    }

    /// <summary>
    /// Reversing swaps the ends: Second goes to the beginning without reverse and to the end with
    /// it, and the other turn does the opposite. None only clears the flag; the marker stays where
    /// it is.
    /// </summary>
    public void SetAsReturnCheckpoint(ReturnCheckpoint place, bool reverse)
    {
        bool isSecond = place == ReturnCheckpoint.Second;
        if (place == ReturnCheckpoint.None)
            IsReturnCheckpoint = false;
        else if (isSecond == reverse)
            PlaceTrackEndReturnCheckpoint();
        else
            PlaceTrackBeginningReturnCheckpoint();
    }

    public void PlaceTrackBeginningReturnCheckpoint() => PlaceOnBlock(isLast: false);

    public void PlaceTrackEndReturnCheckpoint() => PlaceOnBlock(isLast: true);

    /// <summary>
    /// The older track is used only if the current one is missing or has no blocks. Setting
    /// SplineTime also moves the marker.
    /// </summary>
    private void PlaceOnBlock(bool isLast)
    {
        if (Track.Current is { Blocks.IsEmpty: false } track)
            SplineTime = NearestBlock.GetNormalizedTime(track, isLast ? track.Blocks.Count - 1 : 0, Middle);
        else if (
            OlderTrack.Current is { Blocks: { Count: > 0 } blocks }
            && OlderNearestBlock.GetNormalizedTime(isLast ? blocks[^1] : blocks[0], Middle) is { } time
        )
            SplineTime = time;
        IsReturnCheckpoint = true;
    }
}
