using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Zorvik.Vehicle;

namespace Vehicle;

// Performance of the car with certain settings. Measured on request and cached.
public sealed partial class PhysicsDescription
{
    private readonly Dictionary<DynamicSettings, TelemetryAccelerationData> _telemetryAccelerationData = [];
    private readonly Dictionary<DynamicSettings, TelemetryMaxVelocityData> _telemetryMaxVelocityData = [];
    private readonly Dictionary<DynamicSettings, TelemetryBrakingData> _telemetryBrakingData = [];
    private TelemetryRun? _telemetryRun;

    /// <summary>Measures the car with these settings, unless the result is known already. Waits for a running measurement first.</summary>
    /// <param name="isWanted">Called before the measurement starts. Returning false cancels it.</param>
    public IEnumerator CreateTelemetryDataRoutine(DynamicSettings dynamicSettings, Func<bool>? isWanted = null)
    {
        while (_telemetryRun is not null)
            yield return null;
        if (isWanted?.Invoke() == false || TryGetTelemetryData(dynamicSettings, out _, out _, out _))
            yield break;
        var key = new DynamicSettings(0f);
        key.Set(dynamicSettings);
        var run = new TelemetryRun(Content, key) { RequestedSettings = dynamicSettings };
        _telemetryRun = run;
        try
        {
            while (!run.IsRead && !run.IsDisposed)
                yield return null;
            if (run.IsDisposed)
                yield break;
            if (!run.IsReadable)
            {
                Logger.LogWarning(
                    nameof(PhysicsDescription),
                    $"The deserialization of the telemetry routine failed for the description {_uniqueID}"
                );
                yield break;
            }
            run.Start(
                out TelemetryAccelerationData acceleration,
                out TelemetryMaxVelocityData maxVelocity,
                out TelemetryBrakingData braking
            );
            while (!run.IsDisposed && !run.Update())
                yield return null;
            if (run.IsDisposed)
                yield break;
            TryRemoveTelemetryData(key);
            _telemetryAccelerationData[key] = acceleration;
            _telemetryMaxVelocityData[key] = maxVelocity;
            _telemetryBrakingData[key] = braking;
        }
        finally
        {
            run.Dispose();
            if (ReferenceEquals(_telemetryRun, run))
                _telemetryRun = null;
        }
    }

    /// <summary>Cancels a measurement. Returns false if there is none.</summary>
    /// <param name="requestedSettings">The settings object of the request to cancel. Null cancels any measurement.</param>
    public bool TryStopTelemetryDataExtractors(DynamicSettings? requestedSettings = null)
    {
        if (_telemetryRun is not { } run || (requestedSettings is not null && !ReferenceEquals(requestedSettings, run.RequestedSettings)))
            return false;
        run.Dispose();
        _telemetryRun = null;
        return true;
    }

    // These methods return false if nothing was measured, or if the measurement had no result, for example because the car didn't reach 100 km/h.

    public bool TryGetTelemetryAccelerationData(DynamicSettings dynamicSettings, [NotNullWhen(true)] out TelemetryAccelerationData? data) =>
        TryGet(_telemetryAccelerationData, dynamicSettings, static data => data.TimeTo100Kmph, out data);

    public bool TryGetTelemetryMaxVelocityData(DynamicSettings dynamicSettings, [NotNullWhen(true)] out TelemetryMaxVelocityData? data) =>
        TryGet(_telemetryMaxVelocityData, dynamicSettings, static data => data.MaxVelocityInKmph, out data);

    public bool TryGetTelemetryBrakingData(DynamicSettings dynamicSettings, [NotNullWhen(true)] out TelemetryBrakingData? data) =>
        TryGet(_telemetryBrakingData, dynamicSettings, static data => data.DistanceFrom100Kmph, out data);

    public bool TryGetTelemetryData(
        DynamicSettings dynamicSettings,
        [NotNullWhen(true)] out TelemetryAccelerationData? accelerationData,
        [NotNullWhen(true)] out TelemetryMaxVelocityData? maxVelocityData,
        [NotNullWhen(true)] out TelemetryBrakingData? brakingData
    ) =>
        TryGetTelemetryAccelerationData(dynamicSettings, out accelerationData)
        & TryGetTelemetryMaxVelocityData(dynamicSettings, out maxVelocityData)
        & TryGetTelemetryBrakingData(dynamicSettings, out brakingData);

    public bool TryRemoveTelemetryAccelerationData(DynamicSettings dynamicSettings) =>
        TryGetTelemetryAccelerationData(dynamicSettings, out TelemetryAccelerationData? data)
        && TryRemove(_telemetryAccelerationData, dynamicSettings, data);

    public bool TryRemoveTelemetryMaxVelocityData(DynamicSettings dynamicSettings) =>
        TryGetTelemetryMaxVelocityData(dynamicSettings, out TelemetryMaxVelocityData? data)
        && TryRemove(_telemetryMaxVelocityData, dynamicSettings, data);

    public bool TryRemoveTelemetryBrakingData(DynamicSettings dynamicSettings) =>
        TryGetTelemetryBrakingData(dynamicSettings, out TelemetryBrakingData? data)
        && TryRemove(_telemetryBrakingData, dynamicSettings, data);

    public bool TryRemoveTelemetryData(DynamicSettings dynamicSettings) =>
        TryRemoveTelemetryAccelerationData(dynamicSettings)
        & TryRemoveTelemetryMaxVelocityData(dynamicSettings)
        & TryRemoveTelemetryBrakingData(dynamicSettings);

    private static bool TryGet<T>(
        Dictionary<DynamicSettings, T> records,
        DynamicSettings dynamicSettings,
        Func<T, float> getFigure,
        [NotNullWhen(true)] out T? data
    )
        where T : TelemetryData
    {
        if (!records.TryGetValue(dynamicSettings, out data))
            return false;
        if (getFigure(data) != Milestone.NotPassed)
            return true;
        TryRemove(records, dynamicSettings, data);
        data = null;
        return false;
    }

    private static bool TryRemove<T>(Dictionary<DynamicSettings, T> records, DynamicSettings dynamicSettings, T data)
        where T : TelemetryData
    {
        data.Destroy();
        return records.Remove(dynamicSettings);
    }
}
