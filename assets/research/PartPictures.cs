/*
 * Draws the part and deck icons from SVG path strings and adds them to the game's content. Build
 * packs each group into its own atlas, then hands the finished sprites out by their position, so
 * the order of the lists decides which path gets which picture. Both groups go through the private
 * Draw, which separates strokes from filled areas. The public Draw puts a single part icon on any
 * canvas, for pictures made elsewhere.
 */
using SkiaSharp;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Catalogs;

/// <summary>White icons for the types of parts and decks. Screens tint them.</summary>
internal sealed class PartPictures : ContentPiece
{
    /// <summary>
    /// The deck paths serve twice: as the sprite's name in the atlas and as the path under which it
    /// is added to the bundle.
    /// </summary>
    public const string Balanced = "gui/decks/balanced";
    public const string Speed = "gui/decks/speed";
    public const string Downforce = "gui/decks/downforce";

    /// <summary>
    /// Shapes are drawn on a grid of 96 units and shown at 192 pixels, a scale of 2. The stroke
    /// width is in grid units too, so a line of 6 becomes 12 pixels wide.
    /// </summary>
    private const int Size = 192;
    private const float Units = 96f;
    private const float Line = 6f;

    /// <summary>
    /// SVG paths of the part icons, in the order of the part names in ResearchTexts. Lines are before the | character, filled shapes after it.
    /// </summary>
    private static readonly string[] _parts =
    [
        // Front wing, rear wing, diffuser, side pods.
        "M8 56 V86 M88 56 V86 M8 70 H88|M38 8 H58 L64 54 L88 60 V72 H8 V60 L32 54 Z",
        "M10 14 V82 M86 14 V82 M40 52 V84 M56 52 V84|M10 18 H86 V32 H10 Z M10 38 H86 V48 H10 Z",
        "M8 26 H88 L78 80 H18 Z M30 28 L34 78 M48 28 V78 M66 28 L62 78|",
        "M36 10 H60 L64 86 H32 Z|M28 22 C10 24 8 40 10 58 L18 82 H26 Z M68 22 C86 24 88 40 86 58 L78 82 H70 Z",
        // Suspension, monocoque, floor, steering.
        "M48 6 V18 M30 20 H66 M32 28 L64 36 L32 44 L64 52 L32 60 L64 68 M30 76 H66 M48 78 V90|",
        "M48 6 L60 34 L70 46 V76 L60 90 H36 L26 76 V46 L36 34 Z|M48 44 C58 44 60 52 60 60 C60 70 56 74 48 74 C40 74 36 70 36 60 C36 52 38 44 48 44 Z",
        "M22 10 H74 L84 64 L72 86 H24 L12 64 Z|M42 18 H54 V78 H42 Z",
        "M22 22 H74 C84 22 88 30 88 42 C88 60 84 72 74 72 H64 L58 62 H38 L32 72 H22 C12 72 8 60 8 42 C8 30 12 22 22 22 Z|M34 32 H62 V50 H34 Z",
        // Brake discs, clutch, brake calipers, brake ducts.
        "M48 8 A40 40 0 1 0 48 88 A40 40 0 1 0 48 8 M48 32 A16 16 0 1 0 48 64 A16 16 0 1 0 48 32|M48 15 A4 4 0 1 0 48 23 A4 4 0 1 0 48 15 M48 73 A4 4 0 1 0 48 81 A4 4 0 1 0 48 73 M19 44 A4 4 0 1 0 19 52 A4 4 0 1 0 19 44 M77 44 A4 4 0 1 0 77 52 A4 4 0 1 0 77 44",
        "M48 8 A40 40 0 1 0 48 88 A40 40 0 1 0 48 8 M48 40 A8 8 0 1 0 48 56 A8 8 0 1 0 48 40|M40 18 H56 V30 H40 Z M40 66 H56 V78 H40 Z M18 40 H30 V56 H18 Z M66 40 H78 V56 H66 Z",
        "M40 12 A36 36 0 1 0 40 84 M40 34 A14 14 0 1 0 40 62 A14 14 0 1 0 40 34|M54 12 C74 18 88 32 88 48 C88 64 74 78 54 84 L50 66 C62 62 68 56 68 48 C68 40 62 34 50 30 Z",
        "M8 22 H36 C64 22 78 40 78 88 M8 64 H26 C38 64 42 72 42 88|M8 36 H34 V28 L50 43 L34 58 V50 H8 Z",
        // Turbocharger, gearbox, battery, exhaust.
        "M88 14 H50 A34 34 0 1 0 82 48 M88 34 H74 M50 32 A16 16 0 1 0 66 48 M88 14 V34|M50 40 A8 8 0 1 0 50 56 A8 8 0 1 0 50 40",
        "M48 32 A16 16 0 1 0 48 64 A16 16 0 1 0 48 32 M48 20 A28 28 0 1 0 48 76 A28 28 0 1 0 48 20|M42 6 H54 V20 H42 Z M42 76 H54 V90 H42 Z M6 42 H20 V54 H6 Z M76 42 H90 V54 H76 Z M15 23 L23 15 L33 25 L25 33 Z M63 71 L71 63 L81 73 L73 81 Z M15 73 L25 63 L33 71 L23 81 Z M63 25 L73 15 L81 23 L71 33 Z",
        "M10 26 H86 V82 H10 Z M24 14 H36 V26 M60 14 H72 V26|M54 32 L32 58 H46 L42 76 L64 50 H50 Z",
        "M8 20 H28 C46 20 44 42 60 42 H78 M8 48 H78 M8 76 H28 C46 76 44 54 60 54 H78|M76 32 H90 V64 H76 Z",
    ];

    /// <summary>
    /// Written like the part icons: the | must be there even when a shape has only lines or only
    /// areas. Speed starts with it because it has no lines, and Balanced ends with it because it
    /// has no areas.
    /// </summary>
    private static readonly (string Path, string Shape)[] _decks =
    [
        (Balanced, "M48 14 V82 M28 84 H68 M14 30 H82 M14 30 L4 56 H24 Z M82 30 L72 56 H92 Z|"),
        (Speed, "|M10 18 L40 48 L10 78 H32 L62 48 L32 18 Z M44 18 L74 48 L44 78 H62 L92 48 L62 18 Z"),
        (Downforce, "M10 84 H86|M38 8 H58 V44 H76 L48 74 L20 44 H38 Z"),
    ];

    /// <summary>Returns the path of a part's icon.</summary>
    /// <param name="place">The part's index among the parts of its category and rarity.</param>
    public static string PathOf(int category, int place) => $"Kivo/Sprites/Parts/{category}{place}";

    public override void Build(ContentOutput content)
    {
        // There are four places per category, so the index in the list splits into both numbers.
        // Index 6 gives category 6 / 4 = 1 and place 6 % 4 = 2, and the path ends in "12". An icon
        // inserted in the middle would shift all that follow to other parts.
        const int places = 4;
        var sheet = new SpriteAtlas("Parts", 1024);
        // The number in the name comes from a search by value, so two equal strings in the list
        // would get the same name. The loop variable is new in each round, so each drawing
        // function keeps its own shape even if it runs later.
        foreach (string part in _parts)
            sheet.Add($"Part {Array.IndexOf(_parts, part)}", Size, Size, canvas => Draw(canvas, part, Size, Color.White));
        // The loop below relies on the sprites coming back in the order in which they were added.
        Sprite[] parts = sheet.Build();
        for (int i = 0; i < parts.Length; i++)
            content.Resource(PathOf(i / places, i % places), parts[i]);

        // Decks have an atlas of their own and go into the bundle under full paths, while the
        // parts are added as resources.
        var decks = new SpriteAtlas("Decks", 1024);
        foreach ((string path, string shape) in _decks)
            decks.Add(path, Size, Size, canvas => Draw(canvas, shape, Size, Color.White));
        // Pairs paths and sprites by position. Zip stops at the end of the shorter list without an
        // error, so a missing sprite would leave a deck without a picture and give no warning.
        foreach ((string path, Sprite picture) in _decks.Select(static deck => deck.Path).Zip(decks.Build()))
            content.Bundle(path, picture);
    }

    /// <param name="part">The index in the list of icons.</param>
    public static void Draw(SKCanvas canvas, int part, float size, Color color) => Draw(canvas, _parts[part], size, color);

    /// <summary>
    /// Draws one shape in one colour at the given size. The text must contain a |, or reading the
    /// second half fails with an index error.
    /// </summary>
    private static void Draw(SKCanvas canvas, string shape, float size, Color color)
    {
        canvas.Scale(size / Units);
        string[] parts = shape.Split('|');
        using SKPath lines = SKPath.ParseSvgPathData(parts[0]);
        using SKPath areas = SKPath.ParseSvgPathData(parts[1]);
        using SKPaint pen = Picture.Stroke(color, Line);
        using SKPaint brush = Picture.Fill(color);
        // Lines and areas are drawn separately, so with a translucent colour the places where they
        // overlap come out denser.
        canvas.DrawPath(lines, pen);
        canvas.DrawPath(areas, brush);
    }
}
