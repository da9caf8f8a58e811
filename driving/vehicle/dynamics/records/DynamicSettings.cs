/*
 * Holds one level for each adjustable property of a vehicle, in an array indexed by
 * DynamicSettingsLevelType. The indexer and the named properties built on it limit a new level to
 * the range from 0 to 1, as does Add, while the Set methods store what they are given. The
 * remaining methods condense levels into averages, or compare two sets of settings by value.
 */
namespace Zorvik.Vehicle;

/// <summary>Adjustable properties of a vehicle.</summary>
public enum DynamicSettingsLevelType
{
    /// <summary>
    /// The numbers are positions in the level array, so they must run from 0 without gaps. Arrays
    /// passed to Set or returned by Levels use the same order.
    /// </summary>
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
    /// <summary>
    /// Gives the length of the level array, so it must stay last and one above the highest type. It
    /// isn't a valid index itself.
    /// </summary>
    Count = 18,
}

/// <summary>Levels of all settings of a vehicle, from 0 to 1.</summary>
public sealed class DynamicSettings : IEquatable<DynamicSettings>
{
    /// <summary>
    /// Not readonly, because Destroy replaces it.
    /// </summary>
    private float[] _levels = new float[(int)DynamicSettingsLevelType.Count];

    /// <summary>
    /// The level isn't limited here, because Set stores it unchanged.
    /// </summary>
    public DynamicSettings(float level) => Set(level);

    /// <summary>A copy of all levels.</summary>
    public float[] Levels => (float[])_levels.Clone();

    /// <summary>Average of all levels.</summary>
    public float Level
    {
        get
        {
            float sum = 0f;
            foreach (float level in _levels)
                sum += level;
            return sum / _levels.Length;
        }
    }

    /// <summary>
    /// Writing limits the level, so 1.3 is stored as 1. Reading returns the stored level, which may
    /// lie outside the range if it came from Set.
    /// </summary>
    public float this[DynamicSettingsLevelType type]
    {
        get => _levels[(int)type];
        set => _levels[(int)type] = Maths.Clamp01(value);
    }

    public float MassLevel
    {
        get => this[DynamicSettingsLevelType.Mass];
        set => this[DynamicSettingsLevelType.Mass] = value;
    }

    /// <summary>
    /// Has no setter. The level is changed through the indexer, Add or Set.
    /// </summary>
    public float InertiaTensorSizeLevel => this[DynamicSettingsLevelType.InertiaTensorSize];

    public float EngineRpmLevel
    {
        get => this[DynamicSettingsLevelType.EngineRpm];
        set => this[DynamicSettingsLevelType.EngineRpm] = value;
    }

    public float EngineLowRpmTorqueCurveLevel
    {
        get => this[DynamicSettingsLevelType.EngineLowRpmTorqueCurve];
        set => this[DynamicSettingsLevelType.EngineLowRpmTorqueCurve] = value;
    }

    public float EngineHighRpmTorqueCurveLevel
    {
        get => this[DynamicSettingsLevelType.EngineHighRpmTorqueCurve];
        set => this[DynamicSettingsLevelType.EngineHighRpmTorqueCurve] = value;
    }

    public float GearBoxEfficiencyLevel
    {
        get => this[DynamicSettingsLevelType.GearBoxEfficiency];
        set => this[DynamicSettingsLevelType.GearBoxEfficiency] = value;
    }

    public float GearBoxRatioLevel
    {
        get => this[DynamicSettingsLevelType.GearBoxRatio];
        set => this[DynamicSettingsLevelType.GearBoxRatio] = value;
    }

    public float GearBoxShiftingLevel
    {
        get => this[DynamicSettingsLevelType.GearBoxShifting];
        set => this[DynamicSettingsLevelType.GearBoxShifting] = value;
    }

    public float LateralFrictionLevel
    {
        get => this[DynamicSettingsLevelType.LateralFriction];
        set => this[DynamicSettingsLevelType.LateralFriction] = value;
    }

    public float LongitudinalFrictionLevel
    {
        get => this[DynamicSettingsLevelType.LongitudinalFriction];
        set => this[DynamicSettingsLevelType.LongitudinalFriction] = value;
    }

    /// <summary>
    /// Has no getter. The level is read through the indexer or one of the averages.
    /// </summary>
    public float DriftToLongitudinalBoostLevel
    {
        set => this[DynamicSettingsLevelType.DriftToLongitudinalBoost] = value;
    }

    public float BrakingLevel
    {
        get => this[DynamicSettingsLevelType.Braking];
        set => this[DynamicSettingsLevelType.Braking] = value;
    }

    public float KersLevel
    {
        set => this[DynamicSettingsLevelType.Kers] = value;
    }

    public float AeroDampingLevel
    {
        get => this[DynamicSettingsLevelType.AeroDamping];
        set => this[DynamicSettingsLevelType.AeroDamping] = value;
    }

    public float AeroLateralDampingLevel
    {
        get => this[DynamicSettingsLevelType.AeroLateralDamping];
        set => this[DynamicSettingsLevelType.AeroLateralDamping] = value;
    }

    public float AeroLoadLevel
    {
        get => this[DynamicSettingsLevelType.AeroLoad];
        set => this[DynamicSettingsLevelType.AeroLoad] = value;
    }

    public float AeroGroundLoadLevel => this[DynamicSettingsLevelType.AeroGroundLoad];
    public float WearLevel
    {
        set => this[DynamicSettingsLevelType.Wear] = value;
    }

    // `Set` accepts any level. Levels below 0 or above 1 are only limited when they are applied.

    public void Set(float level) => Array.Fill(_levels, level);

    /// <summary>
    /// A shorter array changes only the first levels and keeps the rest. A longer one throws an
    /// exception.
    /// </summary>
    public void Set(float[] levels) => levels.CopyTo(_levels, 0);

    public void Set(DynamicSettings dynamicSettings) => dynamicSettings._levels.CopyTo(_levels, 0);

    /// <summary>
    /// The sum is limited, not the added amount. After Set(1.5f), Add(-0.2f) gives 1, because 1.3
    /// is above the range.
    /// </summary>
    public void Add(float level)
    {
        for (int i = 0; i < _levels.Length; i++)
            _levels[i] = Maths.Clamp01(_levels[i] + level);
    }

    /// <summary>Returns the average of some levels, or 0 without any.</summary>
    public float GetLevel(DynamicSettingsLevelType[] levelTypes)
    {
        float sum = 0f;
        // A type that is listed twice counts twice.
        foreach (DynamicSettingsLevelType type in levelTypes)
            sum += this[type];
        return levelTypes.Length == 0 ? 0f : sum / levelTypes.Length;
    }

    /// <summary>Returns the weighted average of some levels, or 0 if the weights add up to 0.</summary>
    public float GetLevelWithLevelTypeRatio(LevelingModel.LevelTypeRatio[] levelTypesRatio)
    {
        float sum = 0f;
        float weight = 0f;
        foreach (LevelingModel.LevelTypeRatio type in levelTypesRatio)
        {
            sum += this[type.dynamicSettingsLevelType] * type.ratio;
            weight += type.ratio;
        }
        // A negative total weight gives 0 as well. Levels of 0.5 and 1 with ratios 3 and 1 give
        // (1.5 + 1) / 4 = 0.625.
        return weight > 0f ? sum / weight : 0f;
    }

    /// <summary>
    /// Compares the levels without any tolerance, so even a tiny rounding difference makes two
    /// settings unequal.
    /// </summary>
    public bool Equals(DynamicSettings? other) => other is not null && _levels.AsSpan().SequenceEqual(other._levels);

    public override bool Equals(object? obj) => Equals(obj as DynamicSettings);

    public override int GetHashCode()
    {
        int hash = (int)(Level * 100f);
        // The factor i + 1 makes the position count, so that the same levels in another order
        // usually give another hash. The hash follows the current levels, so an object used as a
        // key of a dictionary must not be changed.
        for (int i = 0; i < _levels.Length; i++)
            hash += BitConverter.SingleToInt32Bits(_levels[i]) * (i + 1);
        return hash;
    }

    /// <summary>
    /// Leaves an empty array, so reading or writing a level by its type throws an exception
    /// afterwards.
    /// </summary>
    public void Destroy() => _levels = [];
}
