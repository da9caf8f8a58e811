/*
 * Holds a fixed catalogue of car stickers and copies an entry into the game's sticker description.
 * Text stickers in All come from the Text helper and have no shapes, while image stickers carry
 * path outlines, either typed in or computed by Checks, Snowflake and Laurel when the class is
 * initialised. Snowflake and Laurel place their parts by angle around the image's centre and leave
 * the geometry to Bar and Leaf. Write refers to textures and icons only by path and doesn't pass
 * on the outlines in Shapes.
 */
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.Customization;
using static Zorvik.Assets.Cars.Paint.LiveryColors;

namespace Zorvik.Assets.Cars.Paint;

/// <summary>A sticker for the academy's car: an image in up to three colours, or the driver's name or number.</summary>
/// <param name="Id">
/// Index in <see cref="All"/>. The resulting <see cref="UniqueID"/> is stored with players' cars, so new stickers must be added at the end.
/// </param>
/// <param name="Colors">The default colours, one for each part of the image.</param>
/// <param name="Shapes">Outlines with the number of their part. The image is 100 units high, and 100 or 200 units wide.</param>
internal sealed record CarSticker(
    int Id,
    string Name,
    Unlock Unlock,
    int[] Colors,
    (int Part, string Outline)[] Shapes,
    bool IsWide = false,
    StickerType Type = StickerType.Default,
    StickerFont Font = StickerFont.Default
)
{
    public const string Folder = "vehicles/stickers";

    /// <summary>
    /// An almost complete circle around (50, 50). The arc ends at 49.9 rather than 50, because an
    /// arc whose end equals its start draws nothing. The smaller discs in All use the same trick.
    /// </summary>
    private const string Disc = "M50 4 A46 46 0 1 1 49.9 4 Z";
    private const string Star = "M50 10 L61 37 L90 39 L68 58 L75 87 L50 71 L25 87 L32 58 L10 39 L39 37 Z";

    /// <summary>Every new car has the first sticker.</summary>
    public static readonly CarSticker[] All =
    [
        Text(0, "Number", Unlock.Free, Night, StickerType.Number, StickerFont.Default),
        Text(1, "Number_Round", Unlock.Free, Paper, StickerType.Number, StickerFont.Oval),
        Text(2, "Number_Classic", Unlock.In(7), Paper, StickerType.Number, StickerFont.OldSchoolKivo),
        Text(3, "Name", Unlock.Free, Night, StickerType.ShortName, StickerFont.Default),
        Text(4, "Name_Round", Unlock.Free, Paper, StickerType.ShortName, StickerFont.Oval),
        Text(5, "Name_Classic", Unlock.In(7), Paper, StickerType.ShortName, StickerFont.OldSchoolKivo),
        new(6, "Star", Unlock.Free, [Sun], [(0, Star)]),
        new(
            7,
            "Bolt",
            Unlock.Free,
            [Sun, Night],
            [(1, "M62 2 L16 58 L44 58 L34 98 L86 38 L56 38 Z"), (0, "M56 14 L27 53 L52 53 L44 81 L74 43 L48 43 Z")]
        ),
        new(
            8,
            "Target",
            Unlock.Free,
            [Signal, Paper],
            [(0, Disc), (1, "M50 20 A30 30 0 1 1 49.9 20 Z"), (0, "M50 35 A15 15 0 1 1 49.9 35 Z")]
        ),
        new(9, "Heart", Unlock.Free, [Rose], [(0, "M50 90 C10 60 4 40 8 26 C14 8 40 8 50 28 C60 8 86 8 92 26 C96 40 90 60 50 90 Z")]),
        new(10, "Plate", Unlock.Free, [Paper, Night], [(1, Disc), (0, "M50 11 A39 39 0 1 1 49.9 11 Z")]),
        new(
            11,
            "Stripes",
            Unlock.Free,
            [Signal, Paper],
            [(0, "M30 10 L70 10 L40 90 L0 90 Z"), (1, "M82 10 L106 10 L76 90 L52 90 Z"), (0, "M118 10 L130 10 L100 90 L88 90 Z")],
            IsWide: true
        ),
        new(12, "Arrow", Unlock.Free, [Orange], [(0, "M10 36 L120 36 L108 8 L190 50 L108 92 L120 64 L10 64 L30 50 Z")], IsWide: true),
        new(13, "Flag", Unlock.In(8), [Paper, Night], [(0, "M10 10 L190 10 L190 90 L10 90 Z"), (1, Checks())], IsWide: true),
        new(
            14,
            "Wings",
            Unlock.In(7),
            [Silver, Signal],
            [
                (0, "M84 62 C56 62 24 52 6 20 C34 34 62 34 88 36 Z M116 62 C144 62 176 52 194 20 C166 34 138 34 112 36 Z"),
                (1, "M100 22 A28 28 0 1 1 99.9 22 Z"),
            ],
            IsWide: true
        ),
        new(
            15,
            "Crown",
            Unlock.In(5),
            [Gold, Signal],
            [
                (0, "M12 84 L6 28 L32 50 L50 14 L68 50 L94 28 L88 84 Z"),
                (1, "M50 58 L58 68 L50 78 L42 68 Z M25 62 L31 69 L25 76 L19 69 Z M75 62 L81 69 L75 76 L69 69 Z"),
            ]
        ),
        new(
            16,
            "Flame",
            Unlock.For(2),
            [Signal, Sun],
            [
                (
                    0,
                    "M50 4 C58 26 88 40 84 66 C82 86 68 96 50 96 C32 96 16 86 16 64 C16 50 26 44 30 30 C38 38 40 46 42 50 C50 38 52 22 50 4 Z"
                ),
                (
                    1,
                    "M52 48 C58 60 70 64 68 76 C66 88 58 92 50 92 C40 92 32 86 33 74 C34 66 40 66 42 58 C46 62 47 66 48 68 C52 62 53 56 52 48 Z"
                ),
            ]
        ),
        new(
            17,
            "Cat",
            Unlock.For(3),
            [Night, Mint],
            [
                (0, "M14 8 L38 26 C46 24 54 24 62 26 L86 8 L88 56 C86 78 70 92 50 92 C30 92 14 78 12 56 Z"),
                (1, "M26 50 C32 42 42 44 44 54 C38 60 30 58 26 50 Z M74 50 C68 42 58 44 56 54 C62 60 70 58 74 50 Z M45 70 L55 70 L50 76 Z"),
            ]
        ),
        new(
            18,
            "Shield",
            Unlock.ForPoints(200),
            [Sky, Paper, Signal],
            [
                (1, "M50 2 L92 14 L90 54 C86 78 68 92 50 98 C32 92 14 78 10 54 L8 14 Z"),
                (0, "M50 11 L50 89 C34 83 21 72 18 52 L16 20 Z"),
                (2, "M50 11 L84 20 L82 52 C79 72 66 83 50 89 Z"),
            ]
        ),
        new(
            19,
            "Comet",
            Unlock.For(4, 8),
            [Sun, Orange],
            [(1, "M152 24 L8 40 L120 48 L28 66 L130 66 L70 86 L160 78 Z"), (0, "M158 18 A32 32 0 1 1 157.9 18 Z")],
            IsWide: true
        ),
        new(
            20,
            "Splat",
            Unlock.ForPoints(300, 7),
            [Mint],
            [
                (
                    0,
                    "M48 14 C58 2 66 14 62 26 C78 12 92 22 80 36 C98 36 98 54 80 54 C94 66 84 82 68 72 C70 92 54 98 48 78 C38 94 20 88 30 70 C12 76 2 60 20 52 C4 42 14 26 30 34 C24 16 40 8 48 14 Z"
                ),
            ]
        ),
        new(
            21,
            "Trophy",
            Unlock.Reward,
            [Gold, Paper],
            [
                (
                    0,
                    "M26 8 L74 8 L74 18 L92 18 C92 44 82 52 70 54 C66 62 60 66 56 68 L56 80 L70 84 L70 94 L30 94 L30 84 L44 80 L44 68 C40 66 34 62 30 54 C18 52 8 44 8 18 L26 18 Z"
                ),
                (1, "M50 20 L54 30 L65 31 L57 38 L59 49 L50 43 L41 49 L43 38 L35 31 L46 30 Z"),
            ]
        ),
        new(22, "Laurel", Unlock.Reward, [Gold], [(0, Laurel())]),
        new(23, "Snowflake", Unlock.Reward, [Paper], [(0, Snowflake())]),
    ];

    /// <summary>
    /// A base shared by all stickers plus the index, so Star has the base plus 6. Changing the base
    /// would shift the stored ID of every sticker at once.
    /// </summary>
    public int UniqueID => SeriesIds.CarStickers + Id;
    /// <summary>
    /// Number_Round becomes STICKER_NUMBER_ROUND. Invariant casing keeps the key independent of the
    /// system language; Turkish rules, for example, would turn the i of Stripes into a dotted
    /// capital.
    /// </summary>
    public string TextId => $"STICKER_{Name.ToUpperInvariant()}";
    public string AssetName => Name.ToLowerInvariant();
    /// <summary>
    /// Already ends with the asset name, unlike Folder, which all textures share. Write still
    /// passes the asset name as a second value next to it.
    /// </summary>
    public string IconPath => $"vehicles/stickericons/{AssetName}";
    /// <summary>
    /// Number and ShortName stickers count as text; only the Default type has an image of its own.
    /// </summary>
    public bool IsText => Type != StickerType.Default;

    /// <summary>
    /// Fills the description passed in and returns that same object. Its array of default colours
    /// must already exist and have room for all of Colors, which is up to three entries in All.
    /// Entries beyond that keep their earlier values.
    /// </summary>
    public KivoStickerDescription Write(KivoStickerDescription sticker)
    {
        sticker._workName = Name;
        sticker._localizedName = new(TextId);
        sticker._isRectangular = IsWide;
        sticker._stickerType = Type;
        sticker._stickerFont = Font;
        for (int i = 0; i < Colors.Length; i++)
            sticker._defaultColorsIds[i] = Colors[i];
        // Text stickers have no image, so their texture path is left as it was. The icon below is
        // set for both kinds.
        if (!IsText)
            sticker._texturePath = new(Folder, AssetName);
        sticker._iconPath = new(IconPath, AssetName);
        Unlock.Write(sticker);
        return sticker;
    }

    /// <summary>
    /// Text stickers have exactly one colour, no shapes and the wide format. IsWide may be named
    /// before unnamed arguments only because it stands at its own position in the constructor;
    /// moving it would not compile.
    /// </summary>
    private static CarSticker Text(int id, string name, Unlock unlock, int color, StickerType type, StickerFont font) =>
        new(id, name, unlock, [color], [], IsWide: true, type, font);

    /// <summary>
    /// Returns the dark squares of a chequered flag: 9 by 4 cells of 20 units, starting at (10,
    /// 10), fill the flag's base from 10 to 190 and 10 to 90 exactly. Cells with an even sum of
    /// column and row are drawn, 18 of 36; column 1, row 1 gives "M30 30 h20 v20 h-20 Z".
    /// </summary>
    private static string Checks() =>
        string.Join(
            ' ',
            from column in Enumerable.Range(0, 9)
            from row in Enumerable.Range(0, 4)
            where (column + row) % 2 == 0
            select $"M{10 + column * 20} {10 + row * 20} h20 v20 h-20 Z"
        );

    /// <summary>Returns the outline of six arms with two pairs of branches each.</summary>
    private static string Snowflake() =>
        string.Join(
            ' ',
            from arm in Enumerable.Range(0, 6)
            from bar in ((float From, float Along, float Turn)[])
                [(0f, 46f, 0f), (18f, 16f, 1f), (18f, 16f, -1f), (31f, 12f, 1f), (31f, 12f, -1f)]
            select Bar(arm * MathF.PI / 3f, bar.From, bar.Along, bar.Turn)
        );

    /// <summary>
    /// Returns a bar as a closed outline of four corners. Angles are in radians, clockwise from the
    /// top. The bar starts at the distance from on the arm and runs in the arm's direction plus
    /// turn. With arm 0, from 0, length 46 and turn 0, the corners are (53, 50), (53, 4), (47, 4)
    /// and (47, 50).
    /// </summary>
    private static string Bar(float arm, float from, float length, float turn)
    {
        // Half the thickness, as the bar extends to both sides of its middle line; bars are 6
        // units thick.
        const float half = 3f;
        float x = 50f + from * MathF.Sin(arm);
        float y = 50f - from * MathF.Cos(arm);
        // A vector of length 1 along the bar. The cosine is negated because y grows downwards in
        // the image.
        float alongX = MathF.Sin(arm + turn);
        float alongY = -MathF.Cos(arm + turn);
        // The same vector after a quarter turn, scaled to half the thickness: the step from the
        // middle line to an edge.
        float overX = -alongY * half;
        float overY = alongX * half;
        // Needs a decimal point in every system language. With a decimal comma, one coordinate
        // would read as two numbers.
        return FormattableString.Invariant(
            $"M{x + overX} {y + overY} L{x + overX + alongX * length} {y + overY + alongY * length} L{x - overX + alongX * length} {y - overY + alongY * length} L{x - overX} {y - overY} Z"
        );
    }

    /// <summary>Returns the outline of leaves around a circle that is open at the top.</summary>
    private static string Laurel() =>
        string.Join(
            ' ',
            from side in (int[])[-1, 1]
            from leaf in Enumerable.Range(0, 6)
            let angle = side * (2.9f - leaf * 0.42f)
            select Leaf(angle, side)
        );

    /// <summary>
    /// Returns a leaf centred 36 units from the middle, made of two curves between its tips. The
    /// angle is in radians from the top. Laurel passes 2.9 down to 0.8 for each side, from near the
    /// bottom upwards, which leaves the gap at the top.
    /// </summary>
    private static string Leaf(float angle, int side)
    {
        float x = 50f + 36f * MathF.Sin(angle);
        float y = 50f - 36f * MathF.Cos(angle);
        // Without this half radian, the leaf would lie along the circle. It makes the upper tip
        // lean inwards.
        float turn = angle - side * 0.5f;
        // Side is -1 on the left and 1 on the right. Together with the angle's sign, it flips x
        // and keeps y, so that the two halves mirror each other. The tips are 13 units from the
        // leaf's centre.
        float alongX = -side * 13f * MathF.Cos(turn);
        float alongY = -side * 13f * MathF.Sin(turn);
        // Control points at right angles to the leaf. The curves reach only half as far, so a leaf
        // is 26 units long and about 6 wide.
        float overX = -alongY * 0.45f;
        float overY = alongX * 0.45f;
        return FormattableString.Invariant(
            $"M{x - alongX} {y - alongY} Q{x + overX} {y + overY} {x + alongX} {y + alongY} Q{x - overX} {y - overY} {x - alongX} {y - alongY} Z"
        );
    }
}
