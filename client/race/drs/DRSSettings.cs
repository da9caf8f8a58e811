namespace Zorvik.Kivo.Race;

/// <summary>What lower drag does to a car.</summary>
public sealed class DRSSettings : SingletonDataAsset<DRSSettings>
{
    [Authored] internal float _aeroDampingCoefficient = -0.2f;
    [Authored] internal float _aeroLoadCoefficient = -0.8f;
    [Authored] internal float _extraTorqueScale = 0.2f;
    [Authored] internal float _aiDrsCoef = 0.8f;

    // Shares that are added to the car's own drag, downforce and torque.

    public float AeroDampingCoefficient { get => _aeroDampingCoefficient; set => _aeroDampingCoefficient = value; }
    public float AeroLoadCoefficient { get => _aeroLoadCoefficient; set => _aeroLoadCoefficient = value; }
    public float ExtraTorqueScale { get => _extraTorqueScale; set => _extraTorqueScale = MathF.Max(0f, value); }

    /// <summary>How much of the effect computer-driven cars get.</summary>
    public float AiDrsCoef { get => _aiDrsCoef; set => _aiDrsCoef = Maths.Clamp01(value); }
}
