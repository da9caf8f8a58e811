using SkiaSharp;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>Images of the shop's goods, such as tickets, points and boxes of parts.</summary>
internal sealed class ShopPictures : ContentPiece
{
    private const int Width = 320;
    private const int Height = 220;
    private const int Sizes = 4;
    private const int Chip = 0;

    /// <summary>How many tickets or chips each image shows, from the smallest size to the largest.</summary>
    private static readonly int[] _heaps = [2, 4, 7, 12];

    private static readonly (string Name, Action<SKCanvas> Draw)[] _boxes =
    [
        ("PARTBOX", static canvas => DrawBox(canvas, 160f, 186f, 74f, 62f, Color.FromHex(0xC79A5E))),
        ("PARTCRATE", DrawCrates),
        ("PARTTRUCK", DrawTruck),
        ("Present", static canvas => DrawPresent(canvas, Color.FromHex(0x2F8F6B), UiStyle.Accent)),
        ("VIP", DrawMedal),
        ("YearPass", DrawKey),
        ("Parcel0", static canvas => DrawPresent(canvas, Color.FromHex(0x4A86E8), UiStyle.Text)),
        ("Parcel1", static canvas => DrawPresent(canvas, UiStyle.Accent, UiStyle.Gold)),
        ("Parcel2", static canvas => DrawPresent(canvas, Color.FromHex(0x35A37A), UiStyle.Text)),
        ("LargeParcel", static canvas => DrawPresent(canvas, UiStyle.Gold, Color.FromHex(0x243055))),
    ];

    public static string PathOf(string name) => $"Sprites/UI/CashShop/{name}";

    /// <param name="size">From 0 to 3.</param>
    public static string TicketsOf(int size) => PathOf($"Tickets{size}");

    /// <inheritdoc cref="TicketsOf"/>
    public static string PointsOf(int size) => PathOf($"Points{size}");

    /// <summary>Returns the path of a wrapped gift, which doesn't show its content.</summary>
    public static string ParcelOf(int day, bool isSpecial) => PathOf(isSpecial ? "LargeParcel" : $"Parcel{day % 3}");

    public override void Build(ContentOutput content)
    {
        var sheet = new SpriteAtlas("Shop", 1024);
        List<string> paths = [];
        for (int i = 0; i < Sizes; i++)
        {
            int count = _heaps[i];
            Add(TicketsOf(i), canvas => DrawHeap(canvas, count, DrawTicket));
            Add(PointsOf(i), canvas =>
                DrawHeap(canvas, count, static (canvas, x, y, size) => TextPictures.DrawAt(canvas, Chip, x, y, size))
            );
        }
        Add(PathOf("Both"), static canvas =>
        {
            DrawHeap(canvas, 6, static (canvas, x, y, size) => TextPictures.DrawAt(canvas, Chip, x, y, size));
            DrawTicket(canvas, 92f, 150f, 130f);
            DrawTicket(canvas, 214f, 164f, 130f);
        });
        foreach ((string name, Action<SKCanvas> draw) in _boxes)
            Add(PathOf(name), draw);
        foreach (string folder in new[] { DiscountPanel.MainImageFolder, DiscountPanel.BannerFolder })
            Add(folder + "Tickets", static canvas => DrawHeap(canvas, 9, DrawTicket));
        Add(DiscountPanel.ImageFolder + Consumable.KivoTicket, static canvas => DrawHeap(canvas, 2, DrawTicket));
        Add(DiscountPanel.ImageFolder + Consumable.ResourcePoint, static canvas =>
            DrawHeap(canvas, 2, static (canvas, x, y, size) => TextPictures.DrawAt(canvas, Chip, x, y, size))
        );
        foreach ((string path, Sprite sprite) in paths.Zip(sheet.Build()))
            content.Resource(path, sprite);

        void Add(string path, Action<SKCanvas> draw)
        {
            sheet.Add(path, Width, Height, draw);
            paths.Add(path);
        }
    }

    /// <summary>Draws a heap whose rows get shorter towards the top. The upper rows are behind the lower ones.</summary>
    private static void DrawHeap(SKCanvas canvas, int count, Action<SKCanvas, float, float, float> drawOne)
    {
        int lowest = 1;
        while (lowest * (lowest + 1) / 2 < count)
            lowest++;
        float size = MathF.Min(118f, 250f / (0.5f + 0.62f * lowest));
        float step = size * 0.62f;
        float rise = size * 0.5f;
        List<(float X, float Y)> places = [];
        for (int row = 0; places.Count < count; row++)
        {
            int inRow = Math.Min(lowest - row, count - places.Count);
            for (int i = 0; i < inRow; i++)
                places.Add((Width * 0.5f + (i - (inRow - 1) * 0.5f) * step, Height - size * 0.55f - row * rise));
        }
        using SKPaint shade = Picture.Fill(Color.Black.WithAlpha(0.35f));
        shade.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9f);
        canvas.DrawOval(Width * 0.5f, Height - 14f, lowest * step * 0.62f, 12f, shade);
        places.Reverse();
        foreach ((float x, float y) in places)
            drawOne(canvas, x, y, size);
    }

    private static void DrawTicket(SKCanvas canvas, float x, float y, float size)
    {
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.Translate(x, y);
        canvas.RotateDegrees(-14f + x * 7f % 20f);
        using SKPath shape = SKPath.ParseSvgPathData("M-40 -26 H40 V-10 A10 10 0 0 0 40 10 V26 H-40 V10 A10 10 0 0 0 -40 -10 Z");
        canvas.Scale(size / 88f);
        using SKPaint face = Picture.Fill(Color.White);
        using SKPaint edge = Picture.Stroke(Color.FromHex(0x9A6512), 3.5f);
        using SKPaint cut = Picture.Stroke(Color.FromHex(0x9A6512), 3f);
        face.Shader = SKShader.CreateLinearGradient(
            new SKPoint(-30f, -26f),
            new SKPoint(24f, 30f),
            [Color.FromHex(0xFFE08A).ToSkia(), UiStyle.Gold.ToSkia(), Color.FromHex(0xE89A1C).ToSkia()],
            SKShaderTileMode.Clamp
        );
        cut.PathEffect = SKPathEffect.CreateDash([2f, 7f], 0f);
        canvas.DrawPath(shape, face);
        canvas.DrawPath(shape, edge);
        canvas.DrawLine(16f, -19f, 16f, 20f, cut);
        using SKPath star = SKPath.ParseSvgPathData("M-12 -15 L-7.5 -5 L3 -4 L-5 3 L-2.5 14 L-12 8 L-21.5 14 L-19 3 L-27 -4 L-16.5 -5 Z");
        using SKPaint light = Picture.Fill(Color.White.WithAlpha(0.9f));
        canvas.DrawPath(star, light);
    }

    /// <summary>Draws a box seen from one of its edges.</summary>
    /// <param name="x">Position of the front edge at the ground.</param>
    private static void DrawBox(SKCanvas canvas, float x, float y, float width, float height, Color color, Color? ribbon = null)
    {
        float lean = width * 0.5f;
        Color band = ribbon ?? UiStyle.Accent;
        Face($"M{x} {y} L{x - width} {y - lean} V{y - lean - height} L{x} {y - height} Z", color * new Color(0.78f, 0.78f, 0.82f));
        Face($"M{x} {y} L{x + width} {y - lean} V{y - lean - height} L{x} {y - height} Z", color * new Color(0.6f, 0.6f, 0.66f));
        Face($"M{x} {y - height} L{x - width} {y - lean - height} L{x} {y - 2f * lean - height} L{x + width} {y - lean - height} Z", color);
        // The ribbon, on the left side and the top.
        Face(
            $"M{x - 0.36f * width} {y - 0.36f * lean} L{x - 0.6f * width} {y - 0.6f * lean} V{y - 0.6f * lean - height} L{x - 0.36f * width} {y - 0.36f * lean - height} Z",
            band
        );
        Face(
            $"M{x - 0.36f * width} {y - 0.36f * lean - height} L{x - 0.6f * width} {y - 0.6f * lean - height} L{x + 0.4f * width} {y - 1.6f * lean - height} L{x + 0.64f * width} {y - 1.36f * lean - height} Z",
            Color.Lerp(band, Color.White, 0.2f)
        );

        void Face(FormattableString path, Color paint)
        {
            using SKPath shape = SKPath.ParseSvgPathData(FormattableString.Invariant(path));
            using SKPaint fill = Picture.Fill(paint with { A = 1f });
            canvas.DrawPath(shape, fill);
        }
    }

    private static void DrawCrates(SKCanvas canvas)
    {
        Color wood = Color.FromHex(0x7F93C2);
        DrawBox(canvas, 92f, 168f, 60f, 52f, wood);
        DrawBox(canvas, 226f, 168f, 60f, 52f, wood);
        DrawBox(canvas, 159f, 206f, 66f, 58f, wood);
        DrawBox(canvas, 159f, 120f, 50f, 42f, Color.FromHex(0xC79A5E));
    }

    private static void DrawTruck(SKCanvas canvas)
    {
        using SKPaint trailer = Picture.Fill(UiStyle.Text);
        using SKPaint cab = Picture.Fill(UiStyle.Accent);
        using SKPaint glass = Picture.Fill(Color.FromHex(0x243055));
        using SKPaint tyre = Picture.Fill(Color.FromHex(0x11151F));
        using SKPaint rim = Picture.Fill(UiStyle.Muted);
        using SKPaint stripe = Picture.Fill(UiStyle.Gold);
        using SKPaint floor = Picture.Fill(UiStyle.Line);
        trailer.Shader = SKShader.CreateLinearGradient(
            new SKPoint(0f, 50f),
            new SKPoint(0f, 170f),
            [SKColors.White, Color.FromHex(0xB4BEDB).ToSkia()],
            SKShaderTileMode.Clamp
        );
        canvas.DrawRoundRect(14f, 46f, 206f, 118f, 8f, 8f, trailer);
        canvas.DrawRect(14f, 164f, 284f, 10f, floor);
        using SKPath sweep = SKPath.ParseSvgPathData("M64 46 H96 L66 164 H34 Z");
        using SKPath narrow = SKPath.ParseSvgPathData("M106 46 H116 L86 164 H76 Z");
        using SKPath front = SKPath.ParseSvgPathData("M228 74 H270 C280 74 284 80 288 92 L300 122 V166 H228 Z");
        using SKPath window = SKPath.ParseSvgPathData("M248 86 H268 C274 86 276 90 279 98 L286 118 H248 Z");
        canvas.DrawPath(sweep, cab);
        canvas.DrawPath(narrow, stripe);
        canvas.DrawPath(front, cab);
        canvas.DrawPath(window, glass);
        foreach (float x in new[] { 54f, 102f, 180f, 262f })
        {
            canvas.DrawCircle(x, 176f, 21f, tyre);
            canvas.DrawCircle(x, 176f, 9f, rim);
        }
        TextPictures.DrawAt(canvas, 4, 164f, 104f, 70f);
    }

    private static void DrawPresent(SKCanvas canvas, Color paper, Color ribbon)
    {
        DrawBox(canvas, 160f, 204f, 92f, 76f, paper, ribbon);
        using SKPaint bow = Picture.Fill(ribbon);
        using SKPaint knot = Picture.Fill(Color.Lerp(ribbon, Color.White, 0.2f));
        using SKPath left = SKPath.ParseSvgPathData("M160 62 C120 8 74 14 84 46 C90 66 130 70 160 62 Z");
        using SKPath right = SKPath.ParseSvgPathData("M160 62 C200 8 246 14 236 46 C230 66 190 70 160 62 Z");
        canvas.DrawPath(left, bow);
        canvas.DrawPath(right, bow);
        canvas.DrawCircle(160f, 60f, 15f, knot);
    }

    /// <summary>Draws a car key, on a ring with a tag.</summary>
    private static void DrawKey(SKCanvas canvas)
    {
        using SKPaint ring = Picture.Stroke(UiStyle.Muted, 7f);
        using SKPaint blade = Picture.Fill(UiStyle.Text);
        using SKPaint head = Picture.Fill(Color.FromHex(0x243055));
        using SKPaint tag = Picture.Fill(UiStyle.Accent);
        canvas.DrawCircle(126f, 66f, 34f, ring);
        using var restore = new SKAutoCanvasRestore(canvas);
        using (new SKAutoCanvasRestore(canvas))
        {
            canvas.Translate(112f, 92f);
            canvas.RotateDegrees(24f);
            canvas.DrawRoundRect(-34f, 0f, 68f, 96f, 12f, 12f, tag);
            TextPictures.DrawAt(canvas, 26, 0f, 48f, 52f);
        }
        canvas.Translate(148f, 84f);
        canvas.RotateDegrees(-42f);
        using SKPath teeth = SKPath.ParseSvgPathData("M-9 52 H9 V142 L0 152 L-9 142 V132 L-18 126 L-9 118 V108 L-16 102 L-9 94 Z");
        canvas.DrawPath(teeth, blade);
        canvas.DrawRoundRect(-27f, -6f, 54f, 66f, 16f, 16f, head);
        TextPictures.DrawAt(canvas, 4, 0f, 26f, 34f);
    }

    /// <summary>Draws a medal with its ribbons.</summary>
    private static void DrawMedal(SKCanvas canvas)
    {
        using SKPaint ribbon = Picture.Fill(UiStyle.Accent);
        using SKPaint edge = Picture.Fill(Color.FromHex(0x9A6512));
        using SKPaint face = Picture.Fill(Color.White);
        using SKPaint star = Picture.Fill(Color.White.WithAlpha(0.92f));
        face.Shader = SKShader.CreateLinearGradient(
            new SKPoint(100f, 40f),
            new SKPoint(220f, 170f),
            [Color.FromHex(0xFFE08A).ToSkia(), UiStyle.Gold.ToSkia(), Color.FromHex(0xE89A1C).ToSkia()],
            SKShaderTileMode.Clamp
        );
        using SKPath tails = SKPath.ParseSvgPathData("M118 120 L92 214 L124 196 L146 218 L160 150 L174 218 L196 196 L228 214 L202 120 Z");
        using SKPath five = SKPath.ParseSvgPathData(
            "M160 48 L174 78 L207 82 L183 105 L189 138 L160 122 L131 138 L137 105 L113 82 L146 78 Z"
        );
        canvas.DrawPath(tails, ribbon);
        canvas.DrawCircle(160f, 96f, 80f, edge);
        canvas.DrawCircle(160f, 96f, 72f, face);
        canvas.DrawPath(five, star);
    }
}
