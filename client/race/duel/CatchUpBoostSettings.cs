namespace Zorvik.Kivo.Race;

/// <summary>
/// Settings of the catch-up boost in duels. Gaps are in seconds. The other values change the car's drag, downforce and torque: 0.1 adds 10 %.
/// </summary>
public sealed class CatchUpBoostSettings : SingletonDataAsset<CatchUpBoostSettings>
{
    [Authored]
    internal float _gapToEnableBoostInSeconds = 3f;

    [Authored]
    internal float _gapToDisableBoostInSeconds = 2f;

    [Authored]
    internal float _aeroDampingCoefficient;

    [Authored]
    internal float _aeroLoadCoefficient;

    [Authored]
    internal float _extraTorqueScale;

    public float GapToEnableBoostInSeconds
    {
        get => _gapToEnableBoostInSeconds;
        set => _gapToEnableBoostInSeconds = value;
    }

    public float GapToDisableBoostInSeconds
    {
        get => _gapToDisableBoostInSeconds;
        set => _gapToDisableBoostInSeconds = value;
    }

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
}
