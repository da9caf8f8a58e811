using System.Collections;

namespace Support;

/// <summary>The location of a device. Angles in degrees, lengths in metres.</summary>
/// <param name="Timestamp">Seconds since 1970.</param>
public readonly record struct LocationInfo(float Latitude, float Longitude, float Altitude, float HorizontalAccuracy, double Timestamp);

/// <summary>A device's location service.</summary>
public interface ILocationService
{
    public enum State
    {
        Stopped = 0,
        Initializing = 1,
        Running = 2,
        Failed = 3,
    }

    bool IsEnabledByUser { get; }
    State Status { get; }
    LocationInfo LastData { get; }
    void Start(float accuracy, float updateDistance);
    void Stop();
}

/// <summary>Gets the location of the player's device, if the player allows this. The game doesn't send the location anywhere.</summary>
public static class LocationManager
{
    private const int MaxFrames = 20;
    private const float Accuracy = 1000f;

    static LocationManager() => GameLoop.Ended += static () => Service = null;

    /// <summary>The device's location service; null on desktops.</summary>
    public static ILocationService? Service { get; set; }

    public static void DetermineLocation(Action<bool, LocationInfo>? callback) =>
        RoutineManager.Start(DetermineLocationOperation(callback));

    private static IEnumerator DetermineLocationOperation(Action<bool, LocationInfo>? callback)
    {
        if (Service is not { IsEnabledByUser: true } service)
        {
            Fail("Location service is not enable by user.");
            yield break;
        }
        service.Start(Accuracy, Accuracy);
        int left = MaxFrames;
        for (; service.Status == ILocationService.State.Initializing && left > 0; left--)
            yield return 1;
        if (left < 1 || service.Status == ILocationService.State.Failed)
        {
            service.Stop();
            Fail(left < 1 ? "Unable to initialize location module." : "Unable to determine device location.");
            yield break;
        }
        LocationInfo found = service.LastData;
        service.Stop();
        callback.Alive?.Invoke(true, found);

        void Fail(string reason)
        {
            Logger.Log(nameof(LocationManager), reason);
            callback.Alive?.Invoke(false, default);
        }
    }
}
