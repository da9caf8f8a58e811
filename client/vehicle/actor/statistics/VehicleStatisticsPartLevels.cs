/*
 * Condenses the many levels in a car's dynamic settings into one level per group of parts, and
 * derives weighted scores from them. ComputeLevels must run first, because the score methods read
 * the dictionary it fills. The weights come from arrays in VehicleStatisticsSettings, which are
 * indexed by the numbers of StatisticsParts.
 */
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>Groups of parts for the statistics.</summary>
public enum StatisticsParts
{
    /// <summary>
    /// These numbers are positions in the arrays of factors, so renumbering a group would give it
    /// another group's weight.
    /// </summary>
    Engine = 0,
    Tires = 1,
    Gearbox = 2,
    Brakes = 3,
    Aero = 4,
    Weight = 5,
}

/// <summary>Rates a car by the upgrade levels of its groups of parts.</summary>
public sealed class VehicleStatisticsPartLevels
{
    /// <summary>
    /// Decides which levels count towards each group. A group missing here gets no level and drops
    /// out of the scores.
    /// </summary>
    private static readonly (StatisticsParts Group, DynamicSettingsLevelType[] Levels)[] _groups =
    [
        (
            StatisticsParts.Engine,
            [
                DynamicSettingsLevelType.EngineHighRpmTorqueCurve,
                DynamicSettingsLevelType.EngineLowRpmTorqueCurve,
                DynamicSettingsLevelType.EngineRpm,
            ]
        ),
        (StatisticsParts.Tires, [DynamicSettingsLevelType.LongitudinalFriction, DynamicSettingsLevelType.LateralFriction]),
        (StatisticsParts.Gearbox, [DynamicSettingsLevelType.GearBoxEfficiency, DynamicSettingsLevelType.GearBoxShifting]),
        (StatisticsParts.Brakes, [DynamicSettingsLevelType.Braking]),
        (StatisticsParts.Aero, [DynamicSettingsLevelType.AeroLoad, DynamicSettingsLevelType.AeroDamping]),
        (StatisticsParts.Weight, [DynamicSettingsLevelType.Mass]),
    ];

    /// <summary>
    /// A sub-class's position here selects its offset and factor in the settings. Enum.GetValues
    /// sorts by value, so a new value in the middle shifts the later positions.
    /// </summary>
    private readonly SubClass[] _vehicleSubClasses = Enum.GetValues<SubClass>();
    private readonly Dictionary<StatisticsParts, float> _statisticsPartsLevels = [];

    /// <summary>
    /// Writes the same groups on each call, so a repeated call replaces all earlier levels.
    /// </summary>
    public void ComputeLevels(DynamicSettings dynamicSettings)
    {
        foreach ((StatisticsParts group, DynamicSettingsLevelType[] levels) in _groups)
            _statisticsPartsLevels[group] = dynamicSettings.GetLevel(levels);
    }

    /// <summary>Returns the balance from -1 (only grip) to 1 (only power).</summary>
    public float ComputeOverPowerBalance(VehicleStatisticsSettings settings) =>
        Maths.Clamp(
            ComputePartLevelsScore(settings.OverpowerThrustComputingFactors, isWeightedMean: true)
                - ComputePartLevelsScore(settings.OverpowerAdherenceComputingFactors, isWeightedMean: true),
            -1f,
            1f
        );

    public float ComputeAgilityLevel(VehicleStatisticsSettings settings) =>
        ComputePartLevelsScore(settings.AgilityComputingFactors, isWeightedMean: true);

    /// <summary>
    /// A score of 10 with an offset of 100 and a factor of 2 gives 120. A value that the enum
    /// doesn't define gets the plain score.
    /// </summary>
    public float ComputePartsProgression(SubClass subClass, VehicleStatisticsSettings settings)
    {
        float score = ComputePartLevelsScore(settings.PartsProgressionComputingFactors, isWeightedMean: false);
        int place = Array.IndexOf(_vehicleSubClasses, subClass);
        return place < 0
            ? score
            : settings.PartsProgressionSubClassOffsets[place] + score * settings.PartsProgressionSubClassFactors[place];
    }

    /// <summary>
    /// Levels of 0.5 and 1 with factors of 1 and 3 give a sum of 3.5, or a weighted mean of 3.5 / 4
    /// = 0.875.
    /// </summary>
    private float ComputePartLevelsScore(float[] factors, bool isWeightedMean)
    {
        float sum = 0f;
        float total = 0f;
        for (int i = 0; i < factors.Length; i++)
        {
            // A skipped group adds nothing to the total either, so it doesn't pull the mean down.
            if (factors[i] == 0f || !_statisticsPartsLevels.TryGetValue((StatisticsParts)i, out float level))
                continue;
            sum += level * factors[i];
            total += factors[i];
        }
        if (!isWeightedMean)
            return sum;
        // Without any counted factor, the result is 0 instead of a division by zero.
        return total > 0f ? sum / total : 0f;
    }
}
