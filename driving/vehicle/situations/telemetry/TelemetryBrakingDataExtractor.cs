namespace Zorvik.Vehicle;

/// <summary>Measures full braking until the car has almost stopped.</summary>
/// <param name="isSimplified">Whether to start at 210 km/h instead of the car's maximum speed.</param>
public sealed class TelemetryBrakingDataExtractor(Dynamics dynamics, bool isSimplified, bool isMultiThreaded)
    : BaseDataExtractor(dynamics, isMultiThreaded)
{
    private const float SimplifiedVelocityInKmph = 210f;

    /// <summary>Number of steps in which an automatic clutch closes.</summary>
    private const int ClutchSteps = 2;

    private float _approximateMaxVelocity = dynamics.MaxVelocity;

    public TelemetryBrakingData Data { get; } = new();
    public float ApproximateMaxVelocityInKmph
    {
        set => _approximateMaxVelocity = MathF.Max(0f, value) * Constants.KmphToMps;
    }

    protected override TelemetryData Record => Data;

    protected override bool TryExtractData()
    {
        if (!TryPrepareLaunch())
            return false;
        Dynamics.InitializeLongitudinalVelocity(
            ClutchSteps,
            isSimplified ? SimplifiedVelocityInKmph * Constants.KmphToMps : _approximateMaxVelocity
        );
        float distance = 0f;
        do
        {
            if (IsOverdue || !TryDrive(enginePedalPosition: 0f, brakePedalPosition: 1f))
                return false;
            AddSample(ref distance);
        } while (!Dynamics.IsMovingSlowly);
        return true;
    }
}
