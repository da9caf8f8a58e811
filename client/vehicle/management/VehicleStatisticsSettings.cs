/// <summary>Rates cars. Values such as the top speed are converted into scores, which add up to the performance index.</summary>
public sealed partial class VehicleStatisticsSettings : DataAsset
{
    [Authored]
    internal float _ipWorstMaxSpeedInKmph;

    [Authored]
    internal float _ipBestMaxSpeedInKmph = 500f;

    [Authored]
    internal float _ipWorstMaxSpeedInKmphScore;

    [Authored]
    internal float _ipBestMaxSpeedInKmphScore = 500f;

    [Authored]
    internal float _ipWorstTimeTo100Kmph = 10f;

    [Authored]
    internal float _ipBestTimeTo100Kmph;

    [Authored]
    internal float _ipWorstTimeTo100KmphScore;

    [Authored]
    internal float _ipBestTimeTo100KmphScore = 1000f;

    [Authored]
    internal float _ipWorstBrakingDistanceFrom100Kmph = 50f;

    [Authored]
    internal float _ipBestBrakingDistanceFrom100Kmph;

    [Authored]
    internal float _ipWorstBrakingDistanceFrom100KmphScore;

    [Authored]
    internal float _ipBestBrakingDistanceFrom100KmphScore = 250f;

    [Authored]
    internal float _ipWorstPartsProgression;

    [Authored]
    internal float _ipBestPartsProgression = 10f;

    [Authored]
    internal float _ipWorstPartsProgressionScore;

    [Authored]
    internal float _ipBestPartsProgressionScore = 50f;

    [Authored]
    internal float _ipFinalFactor = 1f;

    /// <summary>Returns the performance index, rounded to a whole number.</summary>
    public float ComputeOverallIP(
        float maxSpeedInKmph,
        float timeTo100Kmph,
        float brakingDistanceFrom100Kmph,
        float agility,
        float partsProgression
    )
    {
        float score =
            GetIpSpeedScore(maxSpeedInKmph)
            + GetIpAccelerationScore(timeTo100Kmph)
            + GetIpBrakingScore(brakingDistanceFrom100Kmph)
            + agility
            + GetIpPartsProgressionScore(partsProgression);
        return MathF.Round(score * _ipFinalFactor, MidpointRounding.ToEven);
    }

    public float GetIpSpeedScore(float maxSpeedInKmph) =>
        Rate(maxSpeedInKmph, _ipWorstMaxSpeedInKmph, _ipBestMaxSpeedInKmph, _ipWorstMaxSpeedInKmphScore, _ipBestMaxSpeedInKmphScore);

    public float GetIpAccelerationScore(float timeTo100Kmph) =>
        Rate(timeTo100Kmph, _ipWorstTimeTo100Kmph, _ipBestTimeTo100Kmph, _ipWorstTimeTo100KmphScore, _ipBestTimeTo100KmphScore);

    public float GetIpBrakingScore(float brakingDistanceFrom100Kmph) =>
        Rate(
            brakingDistanceFrom100Kmph,
            _ipWorstBrakingDistanceFrom100Kmph,
            _ipBestBrakingDistanceFrom100Kmph,
            _ipWorstBrakingDistanceFrom100KmphScore,
            _ipBestBrakingDistanceFrom100KmphScore
        );

    public float GetIpPartsProgressionScore(float partsProgression) =>
        Rate(
            partsProgression,
            _ipWorstPartsProgression,
            _ipBestPartsProgression,
            _ipWorstPartsProgressionScore,
            _ipBestPartsProgressionScore
        );

    private static float Rate(float value, float worst, float best, float worstScore, float bestScore) =>
        (value - worst) / (best - worst) * (bestScore - worstScore) + worstScore;
}
