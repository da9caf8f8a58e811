namespace Zorvik.Graphics;

/// <summary>How good the pictures of this machine can be.</summary>
public enum GraphicsQualityMode : byte
{
    AutomaticOrDefault = 0,
    Low = 1,
    Medium = 2,
    High = 3,
    VeryHigh = 4,

    /// <summary>The machine is too weak for the game.</summary>
    Obsolete = 5,
    Q6 = 6,
    Q10 = 10,
    Q20 = 20,
}
