using Zorvik.TrackCommon;
using Zorvik.Vehicle;

namespace Zorvik.OlderTrack;

/// <summary>Logs in each frame how far this object and the player's car are along the racing line.</summary>
public sealed class TrackAnimationTriggerDebug : Component
{
    private RacingLineAnalyzer? _racingLineAnalyzer;
    private RacingLineAnalyzer? _carRacingLineAnalyzer;

    protected override void OnFrame()
    {
        if (Track.Current is not { } track || TrackPlugin.Proxy.MainVehicle is not { } car)
            return;
        if (track.FindDistance(ref _carRacingLineAnalyzer, car.Transform) is { } carDistance)
            Log.Info($"vehicleDistance {carDistance}");
        if (track.FindDistance(ref _racingLineAnalyzer, Transform) is { } distance)
            Log.Info($"triggerDistance {distance}");
    }
}
