namespace Zorvik.Common;

public static partial class ColorExtensions
{
    /// <summary>Letters that are darker can't be read on the dark ground of screens.</summary>
    private const float MinTextLuminance = 0.45f;

    public static Color SetAlpha(this Color color, float alpha) => color.WithAlpha(alpha);

    /// <summary>How bright the eye sees a colour. White gives 0.998.</summary>
    public static float GetLuminance(this Color color) => 0.22f * color.R + 0.707f * color.G + 0.071f * color.B;

    /// <summary>The colour for letters on a dark ground: as it is, or just bright enough.</summary>
    public static Color ForText(this Color color)
    {
        float luminance = color.GetLuminance();
        return luminance >= MinTextLuminance
            ? color
            : Color.Lerp(color, Color.White.WithAlpha(color.A), (MinTextLuminance - luminance) / (1f - luminance));
    }

    /// <summary>The colour on top of opaque black: alpha grows by 1 and isn't held back.</summary>
    public static Color ToPlainRGB(this Color color) => color + Color.Black;
}
