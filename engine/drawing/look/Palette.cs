/*
 * Gives the game's code one shared set of named colours, built from hexadecimal numbers when the
 * class is initialized and read-only afterwards. A changed value reaches the code that reads these
 * fields, but not colours written out elsewhere, such as the sky shader's defaults.
 */
namespace Engine;

/// <summary>The colours of the game's world: a few strong ones, and muted ones for the rest.</summary>
public static class Palette
{
    public static readonly Color Signal = Color.FromHex(0xF2432F);
    public static readonly Color Sun = Color.FromHex(0xFFB81F);
    public static readonly Color Leaf = Color.FromHex(0x5DA84B);
    public static readonly Color Sea = Color.FromHex(0x1FA7C9);
    public static readonly Color Night = Color.FromHex(0x22304A);
    public static readonly Color Plum = Color.FromHex(0x8A4FB5);
    public static readonly Color Paper = Color.FromHex(0xF6F1E7);
    public static readonly Color Sand = Color.FromHex(0xE3CFA4);
    public static readonly Color Clay = Color.FromHex(0xC9805A);
    public static readonly Color Stone = Color.FromHex(0xA9ADB3);
    public static readonly Color Asphalt = Color.FromHex(0x55595F);
    public static readonly Color Grass = Color.FromHex(0x86B65A);
}
