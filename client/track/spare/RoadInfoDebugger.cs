using Zorvik.TrackCommon;

/// <summary>Writes down what is known of the road while a track is there.</summary>
public sealed class RoadInfoDebugger : Component
{
    public void GetCurrentTrackRoadType() => Log.Info($"Current RoadType : {RoadInfoHelper.GetRoadType(CurrentTrack.SubEnvironment)}");
    public void GetCurrentTrackRoadInfo() => Log.Info($"Current RoadInfo : {RoadInfoHelper.GetRoadInfo(CurrentTrack.SubEnvironment).Name}");
}
