using Zorvik.UI;

/// <summary>A segment of the wear bar, for ten points of the car's condition. Its colour depends on the condition of the whole car.</summary>
public sealed class WearBriquette : Gauge
{
    [Authored]
    internal Image? _fx;

    [Authored]
    internal int _lowerWearBound;

    [Authored]
    internal int _upperWearBound = WearHelper.MAX_WEAR;

    private WearTier? _currentTier;

    public int LowerWearBound => _lowerWearBound;
    public int UpperWearBound => _upperWearBound;

    public void TrySetColor(WearTier? tier)
    {
        if (tier is null || ReferenceEquals(tier, _currentTier))
            return;
        _currentTier = tier;
        if (FrontImage != null)
            FrontImage.Color = tier.TierColor;
    }

    public override void UpdateImages()
    {
        base.UpdateImages();
        if (_fx != null)
            _fx.FillAmount = Value;
    }
}
