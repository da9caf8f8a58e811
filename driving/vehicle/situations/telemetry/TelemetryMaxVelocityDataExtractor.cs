namespace Zorvik.Vehicle;

/// <summary>Measures the maximum speed of a car. Starts at about half of that speed.</summary>
public sealed class TelemetryMaxVelocityDataExtractor(Dynamics dynamics, bool isMultiThreaded)
    : BaseDataExtractor(dynamics, isMultiThreaded)
{
    /// <summary>Number of steps in which an automatic clutch closes.</summary>
    private const int ClutchSteps = 2;

    private float _approximateMaxVelocity = dynamics.MaxVelocity;

    public TelemetryMaxVelocityData Data { get; } = new();
    public float ApproximateMaxVelocityInKmph
    {
        set => _approximateMaxVelocity = MathF.Max(0f, value) * Constants.KmphToMps;
    }

    /// <summary>Time without a new maximum speed after which the measurement ends, in seconds.</summary>
    public float MaxMeasureTimeSinceMaxVelocity { get; set; } = 20f;

    protected override TelemetryData Record => Data;

    protected override bool TryExtractData()
    {
        if (!TryPrepareLaunch())
            return false;
        Dynamics.InitializeLongitudinalVelocity(ClutchSteps, _approximateMaxVelocity / 2f);
        float distance = 0f;
        while (
            !IsOverdue
            && _velocityRecorder.GetVariation() > MinVelocityVariationToMeasure
            && Data.ElapsedTimeSinceMaxVelocity < MaxMeasureTimeSinceMaxVelocity
        )
        {
            if (!TryDrive(enginePedalPosition: 1f, brakePedalPosition: 0f))
                return false;
            AddSample(ref distance);
        }
        return true;
    }
}
