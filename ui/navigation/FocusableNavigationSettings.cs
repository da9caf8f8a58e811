/// <summary>Determines which object is next in a direction, by weighted scores for angle and distance.</summary>
public sealed class FocusableNavigationSettings : DataAsset
{
    public const string NavigationSettingsUIFilename = "NavigationSettingsUI";
    public const string NavigationSettingsWorldFilename = "NavigationSettingsWorld";

    // Cosines of the angle between the movement and the direction to the object. The first cosine gives a score of 0, the second a score of 1.
    [Authored]
    internal float _dotProductForWorstAngleScore = 0.1f;

    [Authored]
    internal float _dotProductForBestAngleScore = 0.9f;

    [Authored]
    internal float _distanceScoreBaseUnit = 1f;

    [Authored]
    internal float _distanceScorePowFactor = 0.1f;

    [Authored]
    internal float _angleScoreWeight = 10f;

    [Authored]
    internal float _distanceScoreWeight = 5f;

    private static FocusableNavigationSettings? _navigationSettingsUI;
    private static FocusableNavigationSettings? _navigationSettingsWorld;

    static FocusableNavigationSettings() =>
        GameLoop.Ended += static () =>
        {
            _navigationSettingsUI = null;
            _navigationSettingsWorld = null;
        };

    /// <summary>The settings for menus. Nothing reads them.</summary>
    public static FocusableNavigationSettings? NavigationSettingsUI => Load(ref _navigationSettingsUI, NavigationSettingsUIFilename);

    /// <summary>The settings for objects in the world.</summary>
    public static FocusableNavigationSettings? NavigationSettingsWorld =>
        Load(ref _navigationSettingsWorld, NavigationSettingsWorldFilename);

    public float DotProductForWorstAngleScore => _dotProductForWorstAngleScore;
    public float DotProductForBestAngleScore => _dotProductForBestAngleScore;
    public float DistanceScoreBaseUnit
    {
        get => _distanceScoreBaseUnit;
        set => _distanceScoreBaseUnit = value;
    }

    public float DistanceScorePowFactor
    {
        get => _distanceScorePowFactor;
        set => _distanceScorePowFactor = value;
    }

    public float AngleScoreWeight
    {
        get => _angleScoreWeight;
        set => _angleScoreWeight = value;
    }

    public float DistanceScoreWeight
    {
        get => _distanceScoreWeight;
        set => _distanceScoreWeight = value;
    }

    // In degrees, from 0 to 90.

    public float NavigationAngleForWorstScore
    {
        get => AngleOf(_dotProductForWorstAngleScore);
        set => _dotProductForWorstAngleScore = CosineOf(value);
    }

    public float NavigationAngleForBestScore
    {
        get => AngleOf(_dotProductForBestAngleScore);
        set => _dotProductForBestAngleScore = CosineOf(value);
    }

    /// <summary>Returns the score of an object. The object with the highest score is selected. A score of 0 excludes an object.</summary>
    /// <param name="direction">Direction of the movement, of length 1.</param>
    /// <param name="way">Offset from the current position to the object.</param>
    public float ComputeScore(Vector3 direction, Vector3 way)
    {
        if (way.SquareLength == 0f)
            return 0f;
        float cosine = Vector3.Dot(direction, way.Normalized);
        float angle = Maths.InverseLerp(_dotProductForWorstAngleScore, _dotProductForBestAngleScore, cosine);
        float distance = MathF.Pow(_distanceScoreBaseUnit / way.SquareLength, _distanceScorePowFactor);
        return angle == 0f || distance == 0f ? 0f : angle * _angleScoreWeight + distance * _distanceScoreWeight;
    }

    private static FocusableNavigationSettings? Load(ref FocusableNavigationSettings? cached, string name)
    {
        if (cached == null)
            cached = Resources.Load<FocusableNavigationSettings>(name);
        return cached;
    }

    private static float AngleOf(float cosine) => MathF.Acos(cosine) * Maths.ToDegrees;

    private static float CosineOf(float angle) => MathF.Cos(Maths.Clamp(angle, 0f, 90f) / Maths.ToDegrees);
}
