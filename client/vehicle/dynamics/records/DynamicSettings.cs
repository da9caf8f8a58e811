namespace Zorvik.Vehicle;

/// <summary>What of a vehicle can be tuned.</summary>
public enum DynamicSettingsLevelType
{
    Mass = 0,
    InertiaTensorSize = 1,
    EngineRpm = 2,
    EngineLowRpmTorqueCurve = 3,
    EngineHighRpmTorqueCurve = 4,
    GearBoxEfficiency = 5,
    GearBoxRatio = 6,
    GearBoxShifting = 7,
    LateralFriction = 8,
    LongitudinalFriction = 9,
    DriftToLongitudinalBoost = 10,
    Braking = 11,
    Kers = 12,
    AeroDamping = 13,
    AeroLateralDamping = 14,
    AeroLoad = 15,
    AeroGroundLoad = 16,
    Wear = 17,
    Count = 18,
}

/// <summary>One tuning level between 0 and 1 for everything that can be tuned.</summary>
public sealed class DynamicSettings
{
    private float[] _levels = new float[(int)DynamicSettingsLevelType.Count];

    public DynamicSettings(float level) => Set(level);

    /// <summary>A copy.</summary>
    public float[] Levels => (float[])_levels.Clone();

    public float this[DynamicSettingsLevelType type]
    {
        get => _levels[(int)type];
        set => _levels[(int)type] = Maths.Clamp01(value);
    }

    public void Set(float level) => Array.Fill(_levels, level);
    public void Set(DynamicSettings dynamicSettings) => dynamicSettings._levels.CopyTo(_levels, 0);
    public void Destroy() => _levels = [];
}
