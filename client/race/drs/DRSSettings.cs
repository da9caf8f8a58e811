namespace Zorvik.Kivo.Race;

/// <summary>The effects of DRS on a car.</summary>
public sealed class DRSSettings : SingletonDataAsset<DRSSettings>
{
    [Authored]
    internal float _aeroDampingCoefficient = -0.2f;

    [Authored]
    internal float _aeroLoadCoefficient = -0.8f;

    [Authored]
    internal float _extraTorqueScale = 0.2f;

    [Authored]
    internal float _aiDrsCoef = 0.8f;

    // Fractions that are added to the car's own drag, downforce and torque.

    public float AeroDampingCoefficient
    {
        get => _aeroDampingCoefficient;
        set => _aeroDampingCoefficient = value;
    }

    public float AeroLoadCoefficient
    {
        get => _aeroLoadCoefficient;
        set => _aeroLoadCoefficient = value;
    }

    public float ExtraTorqueScale
    {
        get => _extraTorqueScale;
        set => _extraTorqueScale = MathF.Max(0f, value);
    }

    /// <summary>Fraction of the effect that AI cars get.</summary>
    public float AiDrsCoef
    {
        get => _aiDrsCoef;
        set => _aiDrsCoef = Maths.Clamp01(value);
    }
}
