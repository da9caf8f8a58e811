/*
 * Condenses the many levels of a vehicle into ratings such as acceleration or agility. Each
 * derived model supplies a fixed list of level types, and the base class gives each type a place
 * in an array of inputs. SetLevels copies the matching levels from a DynamicSettings object, and
 * Level averages them with equal weight. The inputs are a snapshot, so SetLevels must be called
 * again after the settings change.
 */
namespace Zorvik.Vehicle;

/// <summary>Rates one aspect of a vehicle, for example its braking, by the average of the levels that affect it.</summary>
public class LevelingModel
{
    /// <summary>The weight of a level in <see cref="DynamicSettings.GetLevelWithLevelTypeRatio"/>. The models themselves don't use weights.</summary>
    public readonly struct LevelTypeRatio(DynamicSettingsLevelType dynamicSettingsLevelType, float ratio)
    {
        public readonly DynamicSettingsLevelType dynamicSettingsLevelType = dynamicSettingsLevelType;
        public readonly float ratio = ratio;
    }

    /// <summary>
    /// Maps a level type to its place in _inputs.
    /// </summary>
    private readonly Dictionary<DynamicSettingsLevelType, int> _levelTypes = [];
    /// <summary>
    /// One input per list entry, 0 until it is set. Entries that were never set still count in the
    /// average: inputs of 1, 0.5, 0.5, 0.5 and 0 give 2.5 / 5 = 0.5.
    /// </summary>
    private float[] _inputs;

    /// <summary>
    /// Each type should be listed once. For a type listed twice, the later place wins and the
    /// earlier one stays 0, so a level of 1 would give an average of only 0.5.
    /// </summary>
    public LevelingModel(DynamicSettingsLevelType[] levelTypes)
    {
        _inputs = new float[levelTypes.Length];
        for (int i = 0; i < levelTypes.Length; i++)
            _levelTypes[levelTypes[i]] = i;
    }

    /// <summary>Average of the model's levels, from 0 to 1.</summary>
    public float Level => _inputs.Length == 0 ? 0f : _inputs.Sum() / _inputs.Length;

    public void SetLevels(DynamicSettings dynamicSettings)
    {
        // Offers the levels from Mass up to Count and ignores the result, because types outside
        // this model are simply skipped. A type with a value below Mass would never be passed on.
        for (var type = DynamicSettingsLevelType.Mass; type < DynamicSettingsLevelType.Count; type++)
            TrySetInput(type, dynamicSettings[type]);
    }

    /// <summary>Sets a level. Returns false if it doesn't belong to this model.</summary>
    public bool TrySetInput(DynamicSettingsLevelType levelType, float input)
    {
        if (!_levelTypes.TryGetValue(levelType, out int place))
            return false;
        // A level raised above 1 by an addition counts as 1, which keeps the average between 0 and
        // 1.
        _inputs[place] = Maths.Clamp01(input);
        return true;
    }

    /// <summary>
    /// Both collections are emptied together, since a remaining type would point outside the empty
    /// array. Afterwards, Level is 0 and inputs are rejected.
    /// </summary>
    public void Destroy()
    {
        _levelTypes.Clear();
        _inputs = [];
    }
}

/// <summary>
/// Nine levels count equally, so raising one of them from 0 to 1 adds about 0.11 to the rating.
/// </summary>
public sealed class LevelingAccelerationModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.Mass,
        DynamicSettingsLevelType.EngineRpm,
        DynamicSettingsLevelType.EngineLowRpmTorqueCurve,
        DynamicSettingsLevelType.EngineHighRpmTorqueCurve,
        DynamicSettingsLevelType.GearBoxEfficiency,
        DynamicSettingsLevelType.GearBoxShifting,
        DynamicSettingsLevelType.LongitudinalFriction,
        DynamicSettingsLevelType.AeroDamping,
        DynamicSettingsLevelType.AeroLoad,
    ];
}

public sealed class LevelingAgilityModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.Mass,
        DynamicSettingsLevelType.InertiaTensorSize,
        DynamicSettingsLevelType.LateralFriction,
        DynamicSettingsLevelType.AeroLateralDamping,
        DynamicSettingsLevelType.AeroLoad,
        DynamicSettingsLevelType.AeroGroundLoad,
    ];
}

/// <summary>
/// Uses the acceleration list with Braking in place of the three engine levels.
/// </summary>
public sealed class LevelingBrakingModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.Mass,
        DynamicSettingsLevelType.GearBoxEfficiency,
        DynamicSettingsLevelType.GearBoxShifting,
        DynamicSettingsLevelType.LongitudinalFriction,
        DynamicSettingsLevelType.Braking,
        DynamicSettingsLevelType.AeroDamping,
        DynamicSettingsLevelType.AeroLoad,
    ];
}

/// <summary>
/// Mass isn't included, so changing its level leaves this rating unchanged. Each of the five levels
/// contributes a fifth.
/// </summary>
public sealed class LevelingMaxVelocityModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.EngineRpm,
        DynamicSettingsLevelType.EngineLowRpmTorqueCurve,
        DynamicSettingsLevelType.EngineHighRpmTorqueCurve,
        DynamicSettingsLevelType.GearBoxEfficiency,
        DynamicSettingsLevelType.AeroDamping,
    ];
}

/// <summary>
/// The agility list plus LongitudinalFriction, so the two ratings differ only through that level
/// and the larger divisor, 7 instead of 6.
/// </summary>
public sealed class LevelingOversteeringModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.Mass,
        DynamicSettingsLevelType.InertiaTensorSize,
        DynamicSettingsLevelType.LateralFriction,
        DynamicSettingsLevelType.LongitudinalFriction,
        DynamicSettingsLevelType.AeroLateralDamping,
        DynamicSettingsLevelType.AeroLoad,
        DynamicSettingsLevelType.AeroGroundLoad,
    ];
}
