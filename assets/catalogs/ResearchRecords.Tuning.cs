using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Catalogs;

// The effect of stats on a car.
internal static partial class ResearchRecords
{
    /// <summary>Points with which a stat has its maximum effect.</summary>
    private const float MaxPoints = 300f;

    /// <summary>The tuning level of a car without research.</summary>
    public const float BaseLevel = BasePoints / MaxPoints;

    private static readonly Dictionary<RnDPerformanceStat, List<DynamicSettingsLevelType>> _bindings = new()
    {
        [RnDPerformanceStat.Power] =
        [
            DynamicSettingsLevelType.EngineHighRpmTorqueCurve,
            DynamicSettingsLevelType.EngineLowRpmTorqueCurve,
            DynamicSettingsLevelType.EngineRpm,
            DynamicSettingsLevelType.GearBoxRatio,
            DynamicSettingsLevelType.GearBoxEfficiency,
            DynamicSettingsLevelType.Kers,
        ],
        [RnDPerformanceStat.Aero] =
        [
            DynamicSettingsLevelType.AeroLoad,
            DynamicSettingsLevelType.AeroGroundLoad,
            DynamicSettingsLevelType.AeroDamping,
            DynamicSettingsLevelType.AeroLateralDamping,
        ],
        [RnDPerformanceStat.Lightweight] = [DynamicSettingsLevelType.Mass, DynamicSettingsLevelType.InertiaTensorSize],
        [RnDPerformanceStat.Brakes] =
        [
            DynamicSettingsLevelType.Braking,
            DynamicSettingsLevelType.LongitudinalFriction,
            DynamicSettingsLevelType.Wear,
        ],
        [RnDPerformanceStat.Handling] = [DynamicSettingsLevelType.LateralFriction, DynamicSettingsLevelType.DriftToLongitudinalBoost],
        [RnDPerformanceStat.Starter] = [DynamicSettingsLevelType.GearBoxShifting, DynamicSettingsLevelType.LongitudinalFriction],
    };
}
