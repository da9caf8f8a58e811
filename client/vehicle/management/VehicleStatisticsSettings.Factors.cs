using Vehicle;

// Factors for the statistics that depend on a car's parts.
public sealed partial class VehicleStatisticsSettings
{
    /// <summary>Balance from -1 (only grip) to 1 (only power) above which a car loses agility.</summary>
    [Authored]
    internal float _agilityDegradationWhenOverPoweredFloorBalance = 0.25f;

    // These arrays have an element for each group of parts.
    [Authored]
    internal float[] _agilityComputingFactors = new float[Enum.GetValues<StatisticsParts>().Length];

    [Authored]
    internal float[] _partsProgressionComputingFactors = new float[Enum.GetValues<StatisticsParts>().Length];

    [Authored]
    internal float[] _overpowerThrustComputingFactors = new float[Enum.GetValues<StatisticsParts>().Length];

    [Authored]
    internal float[] _overpowerAdherenceComputingFactors = new float[Enum.GetValues<StatisticsParts>().Length];

    // These arrays have an element for each subclass, in the order of the enum.
    [Authored]
    internal float[] _partsProgressionSubClassFactors = new float[Enum.GetValues<SubClass>().Length];

    [Authored]
    internal float[] _partsProgressionSubClassOffsets = new float[Enum.GetValues<SubClass>().Length];

    public float AgilityDegradationWhenOverPoweredFloorBalance
    {
        get => _agilityDegradationWhenOverPoweredFloorBalance;
        set => _agilityDegradationWhenOverPoweredFloorBalance = Maths.Clamp(value, -1f, 1f);
    }

    public float[] AgilityComputingFactors => _agilityComputingFactors;
    public float[] PartsProgressionComputingFactors => _partsProgressionComputingFactors;

    /// <summary>How much each group of parts adds to the car's power, for the balance between power and grip.</summary>
    public float[] OverpowerThrustComputingFactors => _overpowerThrustComputingFactors;

    /// <summary>How much each group of parts adds to the car's grip, for the balance between power and grip.</summary>
    public float[] OverpowerAdherenceComputingFactors => _overpowerAdherenceComputingFactors;
    public float[] PartsProgressionSubClassFactors => _partsProgressionSubClassFactors;
    public float[] PartsProgressionSubClassOffsets => _partsProgressionSubClassOffsets;
}
