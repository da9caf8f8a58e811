namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>Stickers and colours for testing liveries.</summary>
public static class StickerChoices
{
    /// <summary>Names of textures. Each has a mask of the same name with a suffix.</summary>
    public static readonly IReadOnlyList<string> Resources =
    [
        "Stickers/Star",
        "Stickers/Disc",
        "Stickers/Triangle",
        "Stickers/Square",
        "Stickers/Pentagon",
        "Stickers/Hexagon",
        "Stickers/Clover",
        "Stickers/Flower",
        "Stickers/Spark",
        "Stickers/Sun",
        "Stickers/Gear",
        "Stickers/Saw",
    ];

    public static readonly IReadOnlyList<(string Name, Color Color)> Colors =
    [
        ("white", Color.White),
        ("red", Color.Red),
        ("magenta", Color.Magenta),
        ("grey", Color.Grey),
        ("green", Color.Green),
        ("cyan", Color.Cyan),
        ("blue", Color.Blue),
        ("black", Color.Black),
    ];
}
