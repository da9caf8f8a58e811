/*
 * Defines the paints by ID and turns them into the game's colour descriptions. The table _all is
 * the source for everything else: Ids lists its keys, Of looks up one colour, and Build creates a
 * description for each row, with surface values chosen by its Finish. The order of the rows
 * decides the order in lists, independently of the IDs.
 */
using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Assets.Cars.Paint;

/// <summary>The paints of liveries and stickers. Their IDs are stored with players' cars, so they must never change.</summary>
internal static class LiveryColors
{
    /// <summary>
    /// Gloss paints use 1 to 15, matte ones 20 to 24 and metallic ones 30 to 35, but the finish
    /// comes from the row in the table and not from the number. A new constant also needs a row in
    /// _all, or else Ids, Of and Build won't know it.
    /// </summary>
    public const int Signal = 1;
    public const int Paper = 2;
    public const int Night = 3;
    public const int Sun = 4;
    public const int Sea = 5;
    public const int Plum = 6;
    public const int Leaf = 7;
    public const int Orange = 8;
    public const int Sky = 9;
    public const int Rose = 10;
    public const int Stone = 11;
    public const int Pine = 12;
    public const int Wine = 13;
    public const int Mint = 14;
    public const int Sand = 15;
    public const int MatteBlack = 20;
    public const int MatteWhite = 21;
    public const int MatteOlive = 22;
    public const int MatteBlue = 23;
    public const int MatteRed = 24;
    public const int Gold = 30;
    public const int Silver = 31;
    public const int Copper = 32;
    public const int Emerald = 33;
    public const int Violet = 34;
    public const int Ice = 35;

    private enum Finish
    {
        /// <summary>
        /// Has no branch in Build, so these paints keep the surface values with which a description
        /// starts.
        /// </summary>
        Gloss,
        Matte,

        /// <summary>Shows a second colour in lists, like a metallic reflection.</summary>
        Metal,
    }

    /// <summary>
    /// Rows can be moved to change the lists without affecting stored IDs. Second is only read for
    /// Metal and is 0 elsewhere.
    /// </summary>
    private static readonly (int Id, string Name, Color Color, Finish Finish, uint Second)[] _all =
    [
        (Paper, "Paper", Palette.Paper, Finish.Gloss, 0),
        (Night, "Night", Palette.Night, Finish.Gloss, 0),
        (Signal, "Signal", Color.FromHex(0xE02A1A), Finish.Gloss, 0),
        (Orange, "Orange", Color.FromHex(0xFF7A1A), Finish.Gloss, 0),
        (Sun, "Sun", Palette.Sun, Finish.Gloss, 0),
        (Leaf, "Leaf", Palette.Leaf, Finish.Gloss, 0),
        (Pine, "Pine", Color.FromHex(0x14573F), Finish.Gloss, 0),
        (Mint, "Mint", Color.FromHex(0x7FE0C0), Finish.Gloss, 0),
        (Sea, "Sea", Palette.Sea, Finish.Gloss, 0),
        (Sky, "Sky", Color.FromHex(0x2A62E8), Finish.Gloss, 0),
        (Plum, "Plum", Palette.Plum, Finish.Gloss, 0),
        (Rose, "Rose", Color.FromHex(0xFF6FA3), Finish.Gloss, 0),
        (Wine, "Wine", Color.FromHex(0x7A1530), Finish.Gloss, 0),
        (Sand, "Sand", Palette.Sand, Finish.Gloss, 0),
        (Stone, "Stone", Palette.Stone, Finish.Gloss, 0),
        (MatteBlack, "Matte black", Color.FromHex(0x1A1C20), Finish.Matte, 0),
        (MatteWhite, "Matte white", Color.FromHex(0xE6E4DE), Finish.Matte, 0),
        (MatteOlive, "Matte olive", Color.FromHex(0x5B6139), Finish.Matte, 0),
        (MatteBlue, "Matte blue", Color.FromHex(0x2B4A6F), Finish.Matte, 0),
        (MatteRed, "Matte red", Color.FromHex(0x9E2B25), Finish.Matte, 0),
        (Gold, "Gold", Color.FromHex(0xC88A12), Finish.Metal, 0xFFF0B0),
        (Silver, "Silver", Color.FromHex(0x9BA2AD), Finish.Metal, 0xFFFFFF),
        (Copper, "Copper", Color.FromHex(0xA85428), Finish.Metal, 0xFFC59E),
        (Emerald, "Emerald", Color.FromHex(0x0B7A5A), Finish.Metal, 0x9CFFDD),
        (Violet, "Violet", Color.FromHex(0x4B22AE), Finish.Metal, 0xE0A8FF),
        (Ice, "Ice", Color.FromHex(0x4F9CCB), Finish.Metal, 0xF0FBFF),
    ];

    /// <summary>
    /// Follows the table and not the numbers, so it starts with 2, 3, 1. The query runs again on
    /// each enumeration.
    /// </summary>
    public static IEnumerable<int> Ids => _all.Select(static paint => paint.Id);

    /// <summary>
    /// An ID without a row doesn't throw here: Find then returns an empty tuple, and the result is
    /// the default value of Color.
    /// </summary>
    public static Color Of(int id) => Array.Find(_all, paint => paint.Id == id).Color;

    /// <summary>Returns the paints in the order in which lists show them.</summary>
    public static List<KivoCustomizationColorDescription> Build() =>
        [
            .. _all.Select(static paint =>
            {
                var color = new KivoCustomizationColorDescription(paint.Id) { _workName = paint.Name, _color = paint.Color };
                color._isShiny = paint.Finish == Finish.Metal;
                // Gold, for example, gets 0xFFF0B0 as its reflection. Other finishes get white, as
                // their Second is only a filler.
                color._shinyColor = paint.Finish == Finish.Metal ? Color.FromHex(paint.Second) : Color.White;
                if (paint.Finish == Finish.Matte)
                {
                    color._roughness = 0.7f;
                    color._specularCoefficient = 0.45f;
                    color._reflectionBoost = 0.15f;
                }
                // Metal goes the opposite way to Matte: less roughness with stronger highlights
                // and reflections. A further finish would look like Gloss until it gets a branch
                // of its own.
                if (paint.Finish == Finish.Metal)
                {
                    color._roughness = 0.1f;
                    color._specularCoefficient = 2.4f;
                    color._reflectionBoost = 4.5f;
                }
                // The two neutral colours stay visible while the list scrolls, because they match everything.
                color._alwaysOnTopList = paint.Id is Paper or Night;
                return color;
            }),
        ];
}
