using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>The settings for the older tracks of one environment.</summary>
public sealed class TrackEnvironment : TrackNetwork.TrackEnvironment
{
    [Authored(Optional = true)] internal TrackNetwork.TrackEnvironment? _trackNetworkEnvironment;

    public TrackEnvironment()
    {
        RoadSignage = new RoadSignage();
        Audio = new TrackAudio();
    }

    public TrackNetwork.TrackEnvironment? TrackNetworkEnvironment { get => _trackNetworkEnvironment; set => _trackNetworkEnvironment = value; }
}
