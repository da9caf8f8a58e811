namespace Zorvik.TrackNetwork.Generator;

/// <summary>The last steps of laying a road, for tools that take one after the other.</summary>
public sealed class Advanced(TrackGenerator generator)
{
    public void CreateDefaultPatterns() => generator.CreateDefaultPatterns();

    /// <summary>Makes a ring of the road that lies there, unless one is being laid.</summary>
    public void StartCloseTrack()
    {
        if (Track.Current is null || generator.IsRunning || generator.CloseTrackGenerator.IsClosing) return;
        if (generator.FindTrack() is not { IsClosed: false } track) return;
        generator.CloseTrackGenerator.StartCloseTrack(track, generator.CloseIterationCount, generator.DisplayProgression);
    }

    public void StopCloseTrack()
    {
        if (Track.Current is not null && generator.CloseTrackGenerator.IsClosing) generator.CloseTrackGenerator.StopCloseTrack();
    }
}
