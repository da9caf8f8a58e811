namespace Engine;

/// <summary>The colours of the game's world: a few strong ones, and muted ones for the rest.</summary>
public static class Palette
{
    public static readonly Color
        Signal = Color.FromHex(0xF2432F), Sun = Color.FromHex(0xFFB81F), Leaf = Color.FromHex(0x5DA84B), Sea = Color.FromHex(0x1FA7C9),
        Night = Color.FromHex(0x22304A), Plum = Color.FromHex(0x8A4FB5),
        Paper = Color.FromHex(0xF6F1E7), Sand = Color.FromHex(0xE3CFA4), Clay = Color.FromHex(0xC9805A), Stone = Color.FromHex(0xA9ADB3),
        Asphalt = Color.FromHex(0x55595F), Grass = Color.FromHex(0x86B65A);
}
