namespace Zorvik.TrackNetwork.Generator;

/// <summary>What tools ask of a generator, whichever kind of track it lays.</summary>
public interface IRoadGenerator
{
    void CreateDefaultPatterns();
    void StartCloseTrack();
    void StopCloseTrack();
}

/// <summary>The last steps of laying a road, for tools that take one after the other.</summary>
public sealed class Advanced(IRoadGenerator generator)
{
    public void CreateDefaultPatterns() => generator.CreateDefaultPatterns();
    public void StartCloseTrack() => generator.StartCloseTrack();
    public void StopCloseTrack() => generator.StopCloseTrack();
}
