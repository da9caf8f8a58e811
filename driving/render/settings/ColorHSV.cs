/*
 * Converts colours to hue, saturation and value and back, so that one of them, such as the
 * brightness, can be changed alone. The constructor clamps its input, while the fields can be set
 * freely and are wrapped or clamped only in `ToColor`.
 */
namespace Zorvik.Rendering;

/// <summary>A colour by hue, saturation and value.</summary>
public struct ColorHSV
{
    private const float Grey = 0.001f;

    /// <summary>The hue as a fraction of a full turn. Red is 0, green 1/3 and blue 2/3.</summary>
    public float h;
    public float s;
    public float v;
    public float a;

    public ColorHSV(Color color)
    {
        float r = Maths.Clamp01(color.R);
        float g = Maths.Clamp01(color.G);
        float b = Maths.Clamp01(color.B);
        float max = MathF.Max(r, MathF.Max(g, b));
        float d = max - MathF.Min(r, MathF.Min(g, b));
        // Nearly equal channels have no usable hue, and dividing by their difference would be
        // unstable or fail at zero.
        if (MathF.Abs(d) < Grey)
            h = 0f;
        else if (r >= g && r >= b)
            h = (g - b) / d % 6f / 6f;
        else if (g >= b)
            h = ((b - r) / d + 2f) / 6f;
        else
            h = ((r - g) / d + 4f) / 6f;
        s = max > 0f ? d / max : 0f;
        v = max;
        a = Maths.Clamp01(color.A);
    }

    /// <summary>
    /// Ranges from -60 to 300 after the constructor: (1, 0, 0.5) has a hue of -0.5 / 6, so -30
    /// degrees.
    /// </summary>
    public readonly float HueAngle => h * 360f;

    public readonly Color ToColor()
    {
        float hue = h % 1f;
        float value = Maths.Clamp01(v);
        float alpha = Maths.Clamp01(a);
        // The remainder keeps the sign, so -1/12 becomes 11/12 here and lands in the last sector,
        // which returns (1, 0, 0.5).
        if (hue < 0f)
            hue += 1f;
        float k = hue * 6f;
        float c = value * Maths.Clamp01(s);
        float x = c * (1f - MathF.Abs(k % 2f - 1f));
        float m = value - c;
        (float r, float g, float b) = (int)k switch
        {
            0 => (c, x, 0f),
            1 => (x, c, 0f),
            2 => (0f, c, x),
            3 => (0f, x, c),
            4 => (x, 0f, c),
            _ => (c, 0f, x),
        };
        return new Color(r + m, g + m, b + m, alpha);
    }
}
