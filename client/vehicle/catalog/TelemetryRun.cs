using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>
/// Measures a car's acceleration, top speed and braking. Call Start once IsRead is true. Then call Update until it returns true, and Dispose at the
/// end.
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

    /// <summary>
    /// The settings object that the caller passed. Identifies the request to cancel, because other requests may have equal settings.
    /// </summary>
    public DynamicSettings? RequestedSettings { get; init; }
    public bool IsDisposed { get; private set; }

    /// <summary>Whether reading the cars' data has ended, successfully or not.</summary>
    public bool IsRead => _reading.IsCompleted;
    public bool IsReadable => _reading.IsCompletedSuccessfully && _reading.Result;

    public void Start(
        out TelemetryAccelerationData acceleration,
        out TelemetryMaxVelocityData maxVelocity,
        out TelemetryBrakingData braking
    )
    {
        foreach (CarDynamics car in _cars)
        {
            car.DynamicSettings = _dynamicSettings;
            // These cars are never initialised, so setting the property doesn't apply the settings.
            car.ApplyDynamicSettings(car.CurrentDynamicSettings);
        }
        var first = new TelemetryAccelerationDataExtractor(_cars[0], isSimplified: true, isMultiThreaded: true);
        var second = new TelemetryMaxVelocityDataExtractor(_cars[1], isMultiThreaded: true);
        var third = new TelemetryBrakingDataExtractor(_cars[2], isSimplified: true, isMultiThreaded: true);
        acceleration = first.Data;
        maxVelocity = second.Data;
        braking = third.Data;
        _extractors = [first, second, third];
        foreach (BaseDataExtractor extractor in _extractors)
            extractor.IsStarted = true;
    }

    /// <summary>Continues the measurement. Called once per frame. Returns true when everything is measured.</summary>
    public bool Update()
    {
        foreach (BaseDataExtractor extractor in _extractors)
            extractor.Update();
        return Array.TrueForAll(_extractors, static extractor => extractor.IsStopped);
    }

    /// <summary>Destroys the cars, after the worker threads that use them have ended.</summary>
    public void Dispose()
    {
        if (IsDisposed)
            return;
        IsDisposed = true;
        ((IAsyncResult)_reading).AsyncWaitHandle.WaitOne();
        foreach (BaseDataExtractor extractor in _extractors)
            extractor.Destroy();
        DestroyTelemetryVehicles();
    }

    private static CarDynamics[] InstantiateTelemetryVehicles() =>
        [Hide("TelemetryAccelerationVehicle"), Hide("TelemetryMaxVelocityVehicle"), Hide("TelemetryBrakingVehicle")];

    private void DestroyTelemetryVehicles()
    {
        foreach (CarDynamics car in _cars)
            if (car != null)
                EngineObject.Destroy(car.SceneObject);
    }

    /// <summary>Creates a hidden car that survives scene changes and isn't stopped by a pause.</summary>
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
