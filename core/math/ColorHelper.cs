namespace Zorvik.Common;

public static class ColorHelper
{
    /// <summary>Returns six upper-case digits, RRGGBB.</summary>
    public static string ColorToHexCode(Color color)
    {
        Color32 bytes = color;
        return $"{bytes.R:X2}{bytes.G:X2}{bytes.B:X2}";
    }

    /// <summary>Converts a colour to linear values. Approximates gamma by a square.</summary>
    public static Color GammaToLinear(Color gammaColor) =>
        new(gammaColor.R.Square(), gammaColor.G.Square(), gammaColor.B.Square(), gammaColor.A);

    public static Color LinearToGamma(Color linearColor) =>
        new(MathF.Pow(linearColor.R, 0.5f), MathF.Pow(linearColor.G, 0.5f), MathF.Pow(linearColor.B, 0.5f), linearColor.A);
}
