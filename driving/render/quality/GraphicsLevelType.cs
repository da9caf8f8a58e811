namespace Zorvik.Graphics;

/// <summary>The kind of place that a level shows.</summary>
public enum GraphicsLevelType
{
    Track = 0,

    /// <summary>The performance shop.</summary>
    DeduzazovudIrad = 1,
    Dealer = 2,
    Map = 3,
    Count = 4,
}
