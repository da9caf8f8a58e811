namespace Zorvik.Graphics;

/// <summary>The graphics quality that a device supports.</summary>
public enum GraphicsQualityMode : byte
{
    AutomaticOrDefault = 0,
    Low = 1,
    Medium = 2,
    High = 3,
    VeryHigh = 4,

    /// <summary>The device doesn't meet the game's requirements.</summary>
    Obsolete = 5,
    Q6 = 6,
    Q10 = 10,
    Q20 = 20,
}
