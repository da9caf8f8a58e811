/*
 * Draws numbered vector icons with SkiaSharp and packs them into the sprite sheet that texts use.
 * One dictionary maps each icon number to a drawing action, and all drawing goes through it: Make
 * renders the whole set, MakeLarge renders chosen numbers at a higher resolution, and DrawAt
 * paints one icon into another image. Each action works on a square of 96 units, so the caller
 * must scale the canvas before running it. The finished sheet is kept in a static field and handed
 * out through Assets together with the text styles.
 */
using SkiaSharp;

namespace Zorvik.Assets.Ui;

/// <summary>The icons that texts can contain, in one sprite sheet. <see cref="TextIcon"/> defines their indices.</summary>
internal sealed partial class TextPictures : SharedAssets
{
    /// <summary>Size of a stored icon in pixels. Icons are drawn on squares of 96 units.</summary>
    private const int Size = 80;

    /// <summary>
    /// The key is the icon's index in the finished sheet, so renumbering an entry changes what
    /// existing texts show. The order of the entries doesn't matter because Make sorts the keys. A
    /// key written twice raises no error: the later entry silently replaces the earlier one.
    /// Centred drawings use 48, 48 as their middle.
    /// </summary>
    private static readonly Dictionary<int, Action<SKCanvas>> _pictures = new()
    {
        // Terms of the game, such as currencies.
        [0] = DrawResource,
        [1] = DrawCup,
        [2] = DrawMedal,
        [3] = DrawTicket,
        [27] = canvas => Lettering.Write(canvas, "XP", 48f, 48f, 50f, Color.White),
        [50] = DrawCog,
        [29] = DrawSeasonPass,
        [26] = DrawLogo,
        [51] = DrawEsport,
        [30] = canvas => DrawElite(canvas, 1),
        [31] = canvas => DrawElite(canvas, 2),
        [32] = canvas => DrawElite(canvas, 3),
        [33] = canvas => DrawElite(canvas, 4),

        // Other icons.
        [4] = DrawDial,
        [5] = DrawPerson,
        [6] = DrawGamepad,
        [7] = canvas => Sign(canvas, "M36 26 L70 48 L36 70 Z", isFilled: true),
        [8] = DrawGear,
        [9] = DrawClock,
        [10] = DrawBubble,
        [11] = DrawLock,
        [24] = DrawPeople,
        [25] = DrawThumb,
        [28] = canvas => DrawCharacter(canvas, "i", UiStyle.Sky),
        [21] = DrawFinger,
        [22] = canvas => Sign(canvas, "M28 34 H68 M28 48 H68 M28 62 H68"),
        [23] = canvas => Sign(canvas, "M22 32 L46 48 L22 64 Z M56 32 V64 M70 32 V64"),

        // Gamepad buttons.
        [16] = canvas => Sign(canvas, "M39 32 V64 M57 32 V64"),
        [17] = canvas => Stick(canvas, "L"),
        [18] = canvas => Stick(canvas, "R"),
        [46] = canvas => Cross(canvas, default),
        [19] = canvas => Trigger(canvas, "L2"),
        [20] = canvas => Trigger(canvas, "R2"),
        [12] = canvas => Shape(canvas, "M34 34 L62 62 M62 34 L34 62", 0x8FB4F2),
        [13] = canvas => Shape(canvas, "M33 33 H63 V63 H33 Z", 0xF09BC8),
        [14] = canvas => Shape(canvas, "M48 30 A18 18 0 1 1 47.9 30 Z", 0xF4766A),
        [15] = canvas => Shape(canvas, "M48 29 L66 60 H30 Z", 0x5FD0A8),
        [47] = canvas => Sign(canvas, "M30 36 H66 M30 48 H66 M30 60 H66"),
        [48] = canvas => Sign(canvas, "M30 36 H66 M30 48 H66 M30 60 H66"),
        [49] = canvas => Sign(canvas, "M38 30 L64 48 L38 66 Z", isFilled: true),
        [34] = canvas => DrawCharacter(canvas, "X", Blue),
        [35] = canvas => DrawCharacter(canvas, "A", Green),
        [36] = canvas => DrawCharacter(canvas, "B", Red),
        [37] = canvas => DrawCharacter(canvas, "Y", Yellow),
        [38] = canvas => Shoulder(canvas, "LB"),
        [39] = canvas => Shoulder(canvas, "RB"),
        [40] = canvas => Trigger(canvas, "LT"),
        [41] = canvas => Trigger(canvas, "RT"),
        [42] = canvas => DrawCharacter(canvas, "X", Grey),
        [43] = canvas => DrawCharacter(canvas, "A", Grey),
        [44] = canvas => DrawCharacter(canvas, "B", Grey),
        [45] = canvas => DrawCharacter(canvas, "Y", Grey),
        [85] = canvas => Stick(canvas, "R"),
        [86] = canvas => Stick(canvas, "L"),
        [87] = canvas => DrawFaceButtons(canvas, 0),
        [88] = canvas => DrawFaceButtons(canvas, 2),
        [89] = canvas => DrawFaceButtons(canvas, 1),
        [90] = canvas => DrawFaceButtons(canvas, 3),
        [91] = canvas => DrawCharacter(canvas, "A", Grey),
        [92] = canvas => DrawCharacter(canvas, "B", Grey),
        [93] = canvas => DrawCharacter(canvas, "X", Grey),
        [94] = canvas => DrawCharacter(canvas, "Y", Grey),
        [95] = canvas => Sign(canvas, "M28 50 L48 30 L68 50 M35 46 V66 H61 V46"),
        [96] = canvas => Cross(canvas, new(0, -1)),
        [97] = canvas => Cross(canvas, new(0, 1)),
        [98] = canvas => Cross(canvas, new(1, 0)),
        [99] = canvas => Cross(canvas, new(-1, 0)),
        [100] = canvas => Shoulder(canvas, "L"),
        [101] = canvas => Shoulder(canvas, "R"),
        [102] = canvas => Trigger(canvas, "ZL"),
        [103] = canvas => Trigger(canvas, "ZR"),
        [104] = canvas => Sign(canvas, "M32 48 H64"),
        [105] = canvas => Sign(canvas, "M32 48 H64 M48 32 V64"),
        [106] = canvas => DrawFaceButtons(canvas, 0),
        [107] = canvas => DrawFaceButtons(canvas, 2),
        [108] = canvas => DrawFaceButtons(canvas, 1),
        [109] = canvas => DrawFaceButtons(canvas, 3),
        [110] = canvas => Shoulder(canvas, "SL"),
        [111] = canvas => Shoulder(canvas, "SR"),
        [112] = canvas => Stick(canvas, "R", isPressed: true),
        [113] = canvas => Stick(canvas, "L", isPressed: true),
        [114] = canvas => Stick(canvas, ""),
        [115] = canvas => Stick(canvas, "", isPressed: true),
        [116] = canvas => Shoulder(canvas, "L1"),
        [117] = canvas => Shoulder(canvas, "R1"),
        [118] = canvas => Sign(canvas, "M30 32 H56 V52 H30 Z M42 52 V64 H68 V44 H56"),
        [119] = canvas => Sign(canvas, "M48 62 V32 M36 42 L48 31 L60 42 M32 54 V66 H64 V54"),
    };

    /// <summary>
    /// Null until Assets is first read. Being static, it is shared by all instances, so the icons
    /// are drawn only once.
    /// </summary>
    private static SpriteSheet? _sheet;

    /// <summary>
    /// Each read builds a new list of pairs, but Make runs only while the cached sheet is null.
    /// </summary>
    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        [(SpriteSheet.ResourcePath, _sheet ??= Make()), (TextStyles.ResourcePath, LeagueEmblems.Styles)];

    /// <summary>Draws an icon centred at a point of a larger image.</summary>
    internal static void DrawAt(SKCanvas canvas, int number, float x, float y, float size)
    {
        // Undoes the translation and the scale on return, also after an exception, so the caller
        // can go on drawing in its own coordinates.
        using var restore = new SKAutoCanvasRestore(canvas);
        // Must come before the scaling, because the offset is in the caller's units. With x = 100
        // and size = 48, the origin moves to 76 and the scale is 0.5, so the icon's middle at 48
        // units lands on 76 + 24 = 100.
        canvas.Translate(x - size / 2f, y - size / 2f);
        canvas.Scale(size / 96f);
        // Throws KeyNotFoundException for a number without an entry, such as 60.
        _pictures[number](canvas);
    }

    /// <summary>Creates larger versions of some icons.</summary>
    public static Sprite[] MakeLarge(string name, params ReadOnlySpan<int> numbers)
    {
        // Twice the 96 units of the drawings, so the canvas scale is 2. The icons are drawn again
        // from their vectors instead of enlarging the stored 80-pixel sprites, which would blur
        // them.
        const int size = 192;
        var atlas = new SpriteAtlas(name, 1024);
        foreach (int number in numbers)
        {
            // The lambda captures only the loop's own copy of the number. It couldn't capture the
            // span itself, which is a ref struct.
            atlas.Add($"{name} {number}", size, size, canvas =>
            {
                canvas.Scale(size / 96f);
                _pictures[number](canvas);
            });
        }
        return atlas.Build();
    }

    private static SpriteSheet Make()
    {
        var atlas = new SpriteAtlas("Text pictures", 1024);
        // Sorted so that the last element is the highest index, which sets the length of the sheet
        // below.
        int[] numbers = [.. _pictures.Keys.Order()];
        foreach (int number in numbers)
        {
            atlas.Add($"Picture {number}", Size, Size, canvas =>
            {
                canvas.Scale(Size / 96f);
                _pictures[number](canvas);
            });
        }
        var sheet = new SpriteSheet { Name = "Text pictures" };
        // Filled with nulls up to the highest number, 119, which gives 120 slots that can be
        // assigned by index. The unused numbers 52 to 84 stay null, so code that reads the sheet
        // must expect gaps.
        sheet._sprites = [.. new Sprite?[numbers[^1] + 1]];
        // The loop below pairs sprites with numbers by position, so it relies on Build returning
        // them in the order they were added. Up to 51 both positions agree; after the gap they
        // differ, and made[52] goes to slot 85.
        Sprite[] made = atlas.Build();
        for (int i = 0; i < numbers.Length; i++)
            sheet._sprites[numbers[i]] = made[i];
        // Texts draw icons lower than digits. These offsets raise three icons to the centre of the digits.
        sheet._lifts = new float[sheet._sprites.Count];
        // Indexed by icon number, like the sprites. All other entries keep the array's default of
        // 0 and are not raised.
        sheet._lifts[0] = 0.05f;
        sheet._lifts[3] = 0.07f;
        sheet._lifts[51] = 0.07f;
        return sheet;
    }
}
