/// <summary>A range of a car's condition, with its speed of wear and repair.</summary>
[Storable]
public sealed class WearTier
{
    // Limits of the tier. 0 is worn out.
    [Authored]
    internal int _lowerWearBound;

    [Authored]
    internal int _upperWearBound = WearHelper.MAX_WEAR;

    /// <summary>Lost points per point of damage.</summary>
    [Authored]
    internal float _wearDownRatio = 1f;

    /// <summary>Restored points per unit of repair.</summary>
    [Authored]
    internal float _wearUpRatio = 1f;

    [Authored]
    internal Color _tierColor = new(0f, 1f, 0f);

    /// <summary>Text ID for the speed of repairs.</summary>
    [Authored]
    internal string _repairSpeedLocalizationIdentifier = ""; // Stored; nothing reads it.

    public int LowerWearBound
    {
        get => _lowerWearBound;
        set => _lowerWearBound = value;
    }

    public int UpperWearBound
    {
        get => _upperWearBound;
        set => _upperWearBound = value;
    }

    public float WearDownRatio
    {
        get => _wearDownRatio;
        set => _wearDownRatio = value;
    }

    public float WearUpRatio
    {
        get => _wearUpRatio;
        set => _wearUpRatio = value;
    }

    public Color TierColor
    {
        get => _tierColor;
        set => _tierColor = value;
    }

    public string RepairSpeedLocalizationIdentifier
    {
        get => _repairSpeedLocalizationIdentifier;
        set => _repairSpeedLocalizationIdentifier = value;
    }
}

/// <summary>All tiers, from the worst to the best. Each starts at the end of the previous one.</summary>
public sealed class WearData : DataAsset
{
    [Authored]
    internal List<WearTier> _wearTiers = [];

    public List<WearTier> WearTiers => _wearTiers;
}
