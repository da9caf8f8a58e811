using Vehicle;

// How much each group of parts counts.
public sealed partial class VehicleStatisticsSettings
{
    /// <summary>The balance from which on too much power spoils a car's agility.</summary>
    [Authored] internal float _agilityDegradationWhenOverPoweredFloorBalance = 0.25f;

    // These lists have an entry for each group of parts.
    [Authored] internal float[] _agilityComputingFactors = new float[Enum.GetValues<StatisticsParts>().Length];
    [Authored] internal float[] _partsProgressionComputingFactors = new float[Enum.GetValues<StatisticsParts>().Length];
    [Authored] internal float[] _overpowerThrustComputingFactors = new float[Enum.GetValues<StatisticsParts>().Length];
    [Authored] internal float[] _overpowerAdherenceComputingFactors = new float[Enum.GetValues<StatisticsParts>().Length];

    // These lists have an entry for each sub-class, in their order.
    [Authored] internal float[] _partsProgressionSubClassFactors = new float[Enum.GetValues<SubClass>().Length];
    [Authored] internal float[] _partsProgressionSubClassOffsets = new float[Enum.GetValues<SubClass>().Length];

    public float AgilityDegradationWhenOverPoweredFloorBalance
    {
        get => _agilityDegradationWhenOverPoweredFloorBalance;
        set => _agilityDegradationWhenOverPoweredFloorBalance = Maths.Clamp(value, -1f, 1f);
    }

    public float[] AgilityComputingFactors => _agilityComputingFactors;
    public float[] PartsProgressionComputingFactors => _partsProgressionComputingFactors;

    /// <summary>How much each group of parts pushes a car.</summary>
    public float[] OverpowerThrustComputingFactors => _overpowerThrustComputingFactors;

    /// <summary>How much each group of parts holds a car on the road.</summary>
    public float[] OverpowerAdherenceComputingFactors => _overpowerAdherenceComputingFactors;
    public float[] PartsProgressionSubClassFactors => _partsProgressionSubClassFactors;
    public float[] PartsProgressionSubClassOffsets => _partsProgressionSubClassOffsets;
}
