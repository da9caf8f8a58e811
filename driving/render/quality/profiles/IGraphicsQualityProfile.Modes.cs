namespace Zorvik.Graphics;

public partial class IGraphicsQualityProfile
{
    public enum ShaderQualityMode
    {
        Low = 0,
        Medium = 1,
        High = 2,
    }

    /// <summary>The number of samples per pixel.</summary>
    public enum AntialisingMode
    {
        Disable = 1,
        TwoSamples = 2,
        FourSamples = 4,
        EightSamples = 8,
    }

    /// <summary>The texture resolution, as the number of top mip maps that are skipped.</summary>
    public enum TextureResolution
    {
        FullResolution = 0,
        HalfResolution = 1,
        QuarterResolution = 2,
        EighthResolution = 3,
    }

    public enum VSyncMode
    {
        NoSync = 0,
        EveryVBlank = 1,
        EverySecondVBlank = 2,
    }

    public enum TargetFrameRate
    {
        /// <summary>No limit apart from the display.</summary>
        FpsDefault = 0,
        Fps60 = 1,
        Fps30 = 2,
    }

    public enum FlareFadeMode
    {
        Hard = 0,
        Smooth = 1,
    }
}
