using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Settings shared by the tracks of one environment, for the older type of track.</summary>
public sealed class TrackEnvironment : TrackNetwork.TrackEnvironment
{
    [Authored]
    internal TrackNetwork.TrackEnvironment? _trackNetworkEnvironment;

    public TrackEnvironment()
    {
        RoadSignage = new RoadSignage();
        Audio = new TrackAudio();
    }

    public TrackNetwork.TrackEnvironment? TrackNetworkEnvironment
    {
        get => _trackNetworkEnvironment;
        set => _trackNetworkEnvironment = value;
    }
}
