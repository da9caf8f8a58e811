using Zorvik.TrackNetwork;

/// <summary>A line between start and finish: sectors end there. Where a course goes there and back, one marks the place to turn.</summary>
public sealed class RaceCheckpoint : IRaceMarker
{
    /// <summary>Halfway along the block.</summary>
    private const float Middle = 0.5f;

    private bool _isReturnCheckpoint;

    public override bool IsReturnCheckpoint { get => _isReturnCheckpoint; set => _isReturnCheckpoint = value; }

    public void SetAsReturnCheckpoint(ReturnCheckpoint place, bool reverse)
    {
        if (place == ReturnCheckpoint.None) IsReturnCheckpoint = false;
        else if (place == ReturnCheckpoint.Second == reverse) PlaceTrackEndReturnCheckpoint();
        else PlaceTrackBeginningReturnCheckpoint();
    }

    public void PlaceTrackBeginningReturnCheckpoint() => PlaceOnBlock(static _ => 0);
    public void PlaceTrackEndReturnCheckpoint() => PlaceOnBlock(static track => track.Blocks.Count - 1);

    private void PlaceOnBlock(Func<Track, int> findBlock)
    {
        if (Track.Current is { Blocks.IsEmpty: false } track) SplineTime = NearestBlock.GetNormalizedTime(track, findBlock(track), Middle);
        IsReturnCheckpoint = true;
    }
}
