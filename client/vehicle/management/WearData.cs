/// <summary>How cars in one state wear out, and what it takes to mend them.</summary>
[Storable]
public sealed class WearTier
{
    // The ends of the state, from worn out, 0, to new.
    [Authored] internal int _lowerWearBound;
    [Authored] internal int _upperWearBound = WearHelper.MAX_WEAR;

    /// <summary>Points lost for each point of damage.</summary>
    [Authored] internal float _wearDownRatio = 1f;

    /// <summary>Points regained for each unit of repair.</summary>
    [Authored] internal float _wearUpRatio = 1f;
    [Authored] internal Color _tierColor = new(0f, 1f, 0f);

    /// <summary>Names how fast such a car is mended.</summary>
    [Authored(Optional = true)] internal string _repairSpeedLocalizationIdentifier = "";

    public int LowerWearBound { get => _lowerWearBound; set => _lowerWearBound = value; }
    public int UpperWearBound { get => _upperWearBound; set => _upperWearBound = value; }
    public float WearDownRatio { get => _wearDownRatio; set => _wearDownRatio = value; }
    public float WearUpRatio { get => _wearUpRatio; set => _wearUpRatio = value; }
    public Color TierColor { get => _tierColor; set => _tierColor = value; }
    public string RepairSpeedLocalizationIdentifier { get => _repairSpeedLocalizationIdentifier; set => _repairSpeedLocalizationIdentifier = value; }
}

/// <summary>All states of cars, from the worst on. Each begins where the one before ends.</summary>
public sealed class WearData : DataAsset
{
    [Authored] internal List<WearTier> _wearTiers = [];

    public List<WearTier> WearTiers => _wearTiers;
}
