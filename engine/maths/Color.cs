/*
 * Holds colours in two forms: four floats for arithmetic and four bytes for compact storage.
 * Implicit conversions join them, so an assignment can switch form without a cast; going to bytes
 * clamps each channel and loses precision, going to floats divides by 255. The arithmetic treats
 * alpha like the other channels and does not clamp, so intermediate results may leave the range
 * from 0 to 1.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A colour with four channels from 0 to 1. Higher values are allowed.</summary>
public struct Color(float r, float g, float b, float a = 1f) : IEquatable<Color>
{
    public float R = r;
    public float G = g;
    public float B = b;
    public float A = a;

    public static Color White => new(1f, 1f, 1f);
    public static Color Black => new(0f, 0f, 0f);
    /// <summary>
    /// The default value skips the primary constructor, so alpha is 0 here and not its default
    /// argument of 1.
    /// </summary>
    public static Color Clear => default;
    public static Color Red => new(1f, 0f, 0f);
    public static Color Green => new(0f, 1f, 0f);
    public static Color Blue => new(0f, 0f, 1f);
    public static Color Yellow => new(1f, 0.92156863f, 0.015686275f);
    public static Color Cyan => new(0f, 1f, 1f);
    public static Color Magenta => new(1f, 0f, 1f);
    public static Color Grey => new(0.5f, 0.5f, 0.5f);

    /// <summary>Creates a colour from 0xRRGGBB.</summary>
    public static Color FromHex(uint rgb, float alpha = 1f) =>
        new(((rgb >> 16) & 255) / 255f, ((rgb >> 8) & 255) / 255f, (rgb & 255) / 255f, alpha);

    /// <summary>
    /// The difference may have negative channels, so the operators must not clamp. From 0.75 to
    /// 0.25 at t = 0.5 a channel gives 0.75 + (-0.5 * 0.5) = 0.5.
    /// </summary>
    public static Color Lerp(Color a, Color b, float t) => a + (b - a) * Maths.Clamp01(t);

    public readonly Color WithAlpha(float alpha) => new(R, G, B, alpha);

    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);

    public static Color operator -(Color a, Color b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Color operator *(Color a, float s) => new(a.R * s, a.G * s, a.B * s, a.A * s);

    public static bool operator ==(Color a, Color b) => (Vector4)a == (Vector4)b;

    public static bool operator !=(Color a, Color b) => !(a == b);

    /// <summary>
    /// float.Equals treats NaN as equal to NaN, so a colour with a NaN channel can still be found
    /// as a dictionary key.
    /// </summary>
    public readonly bool Equals(Color other) => R.Equals(other.R) && G.Equals(other.G) && B.Equals(other.B) && A.Equals(other.A);

    public override readonly bool Equals(object? obj) => obj is Color other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(R, G, B, A);

    public override readonly string ToString() => ((Vector4)this).ToString();
}

/// <summary>A colour with four bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Color32(byte r, byte g, byte b, byte a) : IEquatable<Color32>
{
    public byte R = r;
    public byte G = g;
    public byte B = b;
    public byte A = a;

    /// <summary>Converts to bytes. Channels are truncated, not rounded: 0.5 gives 127.</summary>
    public static implicit operator Color32(Color c) =>
        new(
            (byte)(Maths.Clamp01(c.R) * 255f),
            (byte)(Maths.Clamp01(c.G) * 255f),
            (byte)(Maths.Clamp01(c.B) * 255f),
            (byte)(Maths.Clamp01(c.A) * 255f)
        );

    public static implicit operator Color(Color32 c) => new(c.R / 255f, c.G / 255f, c.B / 255f, c.A / 255f);

    public readonly bool Equals(Color32 other) => R == other.R && G == other.G && B == other.B && A == other.A;

    public override readonly bool Equals(object? obj) => obj is Color32 other && Equals(other);

    /// <summary>
    /// Each channel has its own eight bits, so different colours never share a hash: (1, 2, 3, 0)
    /// gives 1 + 512 + 196608 = 197121.
    /// </summary>
    public override readonly int GetHashCode() => R | (G << 8) | (B << 16) | (A << 24);

    public override readonly string ToString() => $"RGBA({R}, {G}, {B}, {A})";
}
