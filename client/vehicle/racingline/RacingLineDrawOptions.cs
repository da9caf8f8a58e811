namespace Vehicle;

/// <summary>How the racing line is shown on the road. The numbers are stored.</summary>
public enum RacingLineDrawMode
{
    Colored3d = 0,
    Colored2d = 1,
    SingleColor2d = 2,
    None = 3,
    Count = 4,
}

/// <summary>How the guide along the racing line looks.</summary>
public sealed class RacingLineDrawOptions : DataAsset
{
    [Authored] internal RacingLineDrawMode _mode = RacingLineDrawMode.Colored3d;
    [Authored] internal bool _enabled = true;

    public RacingLineDrawMode Mode { get => _mode; set => _mode = value; }
    public bool Enabled { get => _enabled; set => _enabled = value; }
}
