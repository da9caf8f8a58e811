namespace Zorvik.Vehicle;

/// <summary>Measures full acceleration from a standstill.</summary>
/// <param name="isSimplified">Whether to stop as soon as the time to 200 km/h is known.</param>
public sealed class TelemetryAccelerationDataExtractor(Dynamics dynamics, bool isSimplified, bool isMultiThreaded)
    : BaseDataExtractor(dynamics, isMultiThreaded)
{
    public TelemetryAccelerationData Data { get; } = new();

    /// <summary>Once the car has reached 200 km/h, the measurement ends if the car doesn't get faster for this number of seconds.</summary>
    public float MaxMeasureTimeSinceMaxVelocity { get; set; } = 20f;

    protected override TelemetryData Record => Data;

    private bool HasMeasured =>
        !Dynamics.IsMovingVerySlowly && (IsDataComplete || _velocityRecorder.GetVariation() <= MinVelocityVariationToMeasure);

    private bool IsDataComplete =>
        Data.TimeTo200Kmph >= 0f && (isSimplified || Data.ElapsedTimeSinceMaxVelocity >= MaxMeasureTimeSinceMaxVelocity);

    protected override bool TryExtractData()
    {
        if (!TryPrepareLaunch())
            return false;
        float distance = 0f;
        while (!IsOverdue && !HasMeasured)
        {
            if (!TryDrive(enginePedalPosition: 1f, brakePedalPosition: 0f))
            {
                Logger.LogWarning(nameof(TelemetryAccelerationDataExtractor), "TrySimulate failed in TelemetryAccelerationDataExtractor");
                return false;
            }
            AddSample(ref distance);
        }
        return true;
    }
}
