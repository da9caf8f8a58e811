using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>
/// Measures a car with three hidden ones at once: how it gathers speed, how fast it gets, and how it stops. Whoever polls it until it is
/// over disposes of it afterwards, or earlier.
/// </summary>
internal sealed class TelemetryRun : IDisposable
{
    private readonly CarDynamics[] _cars = InstantiateTelemetryVehicles();
    private readonly DynamicSettings _dynamicSettings;
    private readonly Task<bool> _reading;
    private BaseDataExtractor[] _extractors = [];

    public TelemetryRun(byte[] content, DynamicSettings dynamicSettings)
    {
        _dynamicSettings = dynamicSettings;
        _reading = Task.Run(() => Array.TrueForAll(_cars, car => car.TryDeserializeDescription(car.Name, content, out _)));
    }

    /// <summary>The tuning with which the first asker came. Others may want the same levels.</summary>
    public DynamicSettings? RequestedSettings { get; init; }
    public bool IsDisposed { get; private set; }

    /// <summary>The cars are ready, or can't be read.</summary>
    public bool IsRead => _reading.IsCompleted;
    public bool IsReadable => _reading.IsCompletedSuccessfully && _reading.Result;

    public void Start(out TelemetryAccelerationData acceleration, out TelemetryMaxVelocityData maxVelocity, out TelemetryBrakingData braking)
    {
        foreach (CarDynamics car in _cars)
        {
            car.DynamicSettings = _dynamicSettings;
            // They have no body, so they don't tune themselves.
            car.ApplyDynamicSettings(car.CurrentDynamicSettings);
        }
        var first = new TelemetryAccelerationDataExtractor(_cars[0], isSimplified: true, isMultiThreaded: true);
        var second = new TelemetryMaxVelocityDataExtractor(_cars[1], isMultiThreaded: true);
        var third = new TelemetryBrakingDataExtractor(_cars[2], isSimplified: true, isMultiThreaded: true);
        (acceleration, maxVelocity, braking) = (first.Data, second.Data, third.Data);
        _extractors = [first, second, third];
        foreach (BaseDataExtractor extractor in _extractors) extractor.IsStarted = true;
    }

    /// <summary>Goes on measuring, once a frame. True when all is measured.</summary>
    public bool Update()
    {
        foreach (BaseDataExtractor extractor in _extractors) extractor.Update();
        return Array.TrueForAll(_extractors, static extractor => extractor.IsStopped);
    }

    /// <summary>Waits for the workers: the cars are theirs.</summary>
    public void Dispose()
    {
        if (IsDisposed) return;
        IsDisposed = true;
        ((IAsyncResult)_reading).AsyncWaitHandle.WaitOne();
        foreach (BaseDataExtractor extractor in _extractors) extractor.Destroy();
        DestroyTelemetryVehicles();
    }

    private static CarDynamics[] InstantiateTelemetryVehicles() =>
        [Hide("TelemetryAccelerationVehicle"), Hide("TelemetryMaxVelocityVehicle"), Hide("TelemetryBrakingVehicle")];

    private void DestroyTelemetryVehicles()
    {
        foreach (CarDynamics car in _cars)
            if (car != null) EngineObject.Destroy(car.SceneObject);
    }

    /// <summary>A screen that closes doesn't take it along, and a pause doesn't stop it.</summary>
    private static CarDynamics Hide(string name)
    {
        var holder = new SceneObject(name);
        EngineObject.KeepAcrossScenes(holder);
        var car = holder.AddComponent<CarDynamics>();
        car.InstantiateComponents(isHero: false);
        car.Enabled = false;
        return car;
    }
}
