using Zorvik.TrackCommon;

/// <summary>Logs the road information of the current track.</summary>
public sealed class RoadInfoDebugger : Component
{
    public void GetCurrentTrackRoadType() => Log.Info($"Current RoadType : {RoadInfoHelper.GetRoadType(CurrentTrack.SubEnvironment)}");

    public void GetCurrentTrackRoadInfo() => Log.Info($"Current RoadInfo : {RoadInfoHelper.GetRoadInfo(CurrentTrack.SubEnvironment).Name}");
}
