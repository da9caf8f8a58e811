namespace Zorvik.TrackNetwork.Generator;

/// <summary>The operations that tools need from a generator, for any type of track.</summary>
public interface IRoadGenerator
{
    void CreateDefaultPatterns();
    void StartCloseTrack();
    void StopCloseTrack();
}

/// <summary>The operations of a road generator that tools can run individually.</summary>
public sealed class Advanced(IRoadGenerator generator)
{
    public void CreateDefaultPatterns() => generator.CreateDefaultPatterns();

    public void StartCloseTrack() => generator.StartCloseTrack();

    public void StopCloseTrack() => generator.StopCloseTrack();
}
