namespace Zorvik.Vehicle;

/// <summary>Rates one side of a vehicle by the levels that matter for it, all alike.</summary>
public class LevelingModel
{
    /// <summary>How much one level counts among others.</summary>
    public readonly struct LevelTypeRatio(DynamicSettingsLevelType dynamicSettingsLevelType, float ratio)
    {
        public readonly DynamicSettingsLevelType dynamicSettingsLevelType = dynamicSettingsLevelType;
        public readonly float ratio = ratio;
    }

    private readonly Dictionary<DynamicSettingsLevelType, int> _levelTypes = [];
    private float[] _inputs;

    public LevelingModel(DynamicSettingsLevelType[] levelTypes)
    {
        _inputs = new float[levelTypes.Length];
        for (int i = 0; i < levelTypes.Length; i++) _levelTypes[levelTypes[i]] = i;
    }

    /// <summary>How far the vehicle is tuned by this model, between 0 and 1.</summary>
    public float Level => _inputs.Length == 0 ? 0f : _inputs.Sum() / _inputs.Length;

    public void SetLevels(DynamicSettings dynamicSettings)
    {
        for (var type = DynamicSettingsLevelType.Mass; type < DynamicSettingsLevelType.Count; type++) TrySetInput(type, dynamicSettings[type]);
    }

    /// <summary>Takes over a level. False for one that doesn't matter here.</summary>
    public bool TrySetInput(DynamicSettingsLevelType levelType, float input)
    {
        if (!_levelTypes.TryGetValue(levelType, out int place)) return false;
        _inputs[place] = Maths.Clamp01(input);
        return true;
    }

    public void Destroy()
    {
        _levelTypes.Clear();
        _inputs = [];
    }
}

public sealed class LevelingAccelerationModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.Mass, DynamicSettingsLevelType.EngineRpm, DynamicSettingsLevelType.EngineLowRpmTorqueCurve,
        DynamicSettingsLevelType.EngineHighRpmTorqueCurve, DynamicSettingsLevelType.GearBoxEfficiency,
        DynamicSettingsLevelType.GearBoxShifting, DynamicSettingsLevelType.LongitudinalFriction, DynamicSettingsLevelType.AeroDamping,
        DynamicSettingsLevelType.AeroLoad,
    ];
}

public sealed class LevelingAgilityModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.Mass, DynamicSettingsLevelType.InertiaTensorSize, DynamicSettingsLevelType.LateralFriction,
        DynamicSettingsLevelType.AeroLateralDamping, DynamicSettingsLevelType.AeroLoad, DynamicSettingsLevelType.AeroGroundLoad,
    ];
}

public sealed class LevelingBrakingModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.Mass, DynamicSettingsLevelType.GearBoxEfficiency, DynamicSettingsLevelType.GearBoxShifting,
        DynamicSettingsLevelType.LongitudinalFriction, DynamicSettingsLevelType.Braking, DynamicSettingsLevelType.AeroDamping,
        DynamicSettingsLevelType.AeroLoad,
    ];
}

public sealed class LevelingMaxVelocityModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.EngineRpm, DynamicSettingsLevelType.EngineLowRpmTorqueCurve,
        DynamicSettingsLevelType.EngineHighRpmTorqueCurve, DynamicSettingsLevelType.GearBoxEfficiency, DynamicSettingsLevelType.AeroDamping,
    ];
}

public sealed class LevelingOversteeringModel() : LevelingModel(LevelTypes)
{
    public static readonly DynamicSettingsLevelType[] LevelTypes =
    [
        DynamicSettingsLevelType.Mass, DynamicSettingsLevelType.InertiaTensorSize, DynamicSettingsLevelType.LateralFriction,
        DynamicSettingsLevelType.LongitudinalFriction, DynamicSettingsLevelType.AeroLateralDamping, DynamicSettingsLevelType.AeroLoad,
        DynamicSettingsLevelType.AeroGroundLoad,
    ];
}
