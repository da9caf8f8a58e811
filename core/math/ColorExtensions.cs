using Zorvik.Serialization;

namespace Zorvik.Common;

public static class ColorExtensions
{
    /// <summary>The minimum luminance of text. Darker text is unreadable on the dark background of screens.</summary>
    private const float MinTextLuminance = 0.45f;

    public static Color SetAlpha(this Color color, float alpha) => color.WithAlpha(alpha);

    /// <summary>Returns the perceived brightness. White gives 0.998.</summary>
    public static float GetLuminance(this Color color) => 0.22f * color.R + 0.707f * color.G + 0.071f * color.B;

    /// <summary>Returns a colour for text on a dark background, lightened only as far as needed.</summary>
    public static Color ForText(this Color color)
    {
        float luminance = color.GetLuminance();
        return luminance >= MinTextLuminance
            ? color
            : Color.Lerp(color, Color.White.WithAlpha(color.A), (MinTextLuminance - luminance) / (1f - luminance));
    }

    /// <summary>Adds opaque black. Alpha grows by 1 and isn't clamped.</summary>
    public static Color ToPlainRGB(this Color color) => color + Color.Black;

    /// <summary>Writes a colour, alpha first and red last.</summary>
    public static void Serialize(this Color32 color, SerializationWriter writer)
    {
        writer.Write(color.A);
        writer.Write(color.B);
        writer.Write(color.G);
        writer.Write(color.R);
    }

    public static void Deserialize(this ref Color32 color, SerializationReader reader)
    {
        color.A = reader.ReadByte();
        color.B = reader.ReadByte();
        color.G = reader.ReadByte();
        color.R = reader.ReadByte();
    }
}
