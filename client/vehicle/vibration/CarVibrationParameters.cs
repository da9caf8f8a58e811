namespace Zorvik.Inputs;

/// <summary>A vibration for one situation, with a range of speeds and certain types of ground.</summary>
[Storable]
public sealed class CarVibrationParameters
{
    public enum MaterialVibration
    {
        All = 0,
        Asphalt = 1,
        Dirt = 2,
        Grass = 3,
        Sand = 4,
        Pavement = 5,
        None = 6,
    }

    [Authored(isOptional: false)]
    internal VibrationData? _vibrationData;

    /// <summary>
    /// The range of speeds in km/h, or of tyre slide in percent. Outside it, the amplitude is 0. <see cref="IsValid"/> ignores the range if one of
    /// the limits is 0.
    /// </summary>
    [Authored]
    internal float _minSpeed;

    [Authored]
    internal float _maxSpeed = 400f;

    [Authored]
    internal float _minAmplitude = 1f;

    [Authored]
    internal float _maxAmplitude = 1f;

    /// <summary>Additional factor of the amplitude, depending on the position of the speed in its range.</summary>
    [Authored]
    internal AnimationCurve _curveAmplitude = new();

    /// <summary>Playback speed at both ends of the range. `_curvePitch` is an additional factor.</summary>
    [Authored]
    internal float _minPitch = 1f;

    [Authored]
    internal float _maxPitch = 1f;

    [Authored]
    internal AnimationCurve _curvePitch = new();

    [Authored]
    internal MaterialVibration _material;

    public VibrationData? VibrationData => _vibrationData;
    public float MinSpeed => _minSpeed;
    public float MaxSpeed => _maxSpeed;
    public float MinAmplitude => _minAmplitude;
    public float MaxAmplitude => _maxAmplitude;
    public float MinPitch => _minPitch;
    public float MaxPitch => _maxPitch;
    public MaterialVibration Material => _material;

    public float ComputeAmplitude(float speedRef) => Compute(speedRef, _minAmplitude, _maxAmplitude, _curveAmplitude);

    public float ComputePitch(float speedRef) => Compute(speedRef, _minPitch, _maxPitch, _curvePitch);

    public float ComputeRatioFromSpeed(float speedRef) => LerpInterval.Lerp(speedRef, _minSpeed, _maxSpeed, 0f, 1f);

    /// <param name="material">The surface's value from `Actor.GetMaterialValue`, or 0 to ignore the surface.</param>
    public bool IsValid(float speedRef, float material)
    {
        if (material > 0f && _material != MaterialVibration.All && _material != ConvertMaterialToVibrationMaterial(material))
            return false;
        bool isAnySpeedValid = _minSpeed <= 0f || _maxSpeed <= 0f;
        return isAnySpeedValid || (speedRef >= _minSpeed && speedRef <= _maxSpeed);
    }

    public static MaterialVibration ConvertMaterialToVibrationMaterial(float material) =>
        material switch
        {
            0.5f => MaterialVibration.Asphalt,
            2.5f or 4.5f => MaterialVibration.Dirt,
            3.5f => MaterialVibration.Grass,
            6.5f or 7.5f or 8.5f => MaterialVibration.Sand,
            1.5f or 5.5f or 13.5f => MaterialVibration.Pavement,
            _ => MaterialVibration.None,
        };

    private float Compute(float speed, float least, float most, AnimationCurve curve)
    {
        if (speed < _minSpeed || speed > _maxSpeed)
            return 0f;
        float ratio = ComputeRatioFromSpeed(speed);
        return Maths.Lerp(least, most, ratio) * (curve.Length > 0 ? curve.Evaluate(ratio) : 1f);
    }
}
