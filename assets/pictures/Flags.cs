using SkiaSharp;

namespace Zorvik.Assets;

/// <summary>Flags of countries, simplified so that they can be recognised at the height of a line of text.</summary>
internal static partial class Flags
{
    public const int Width = 96;
    public const int Height = 64;

    private const float MiddleX = Width / 2f;
    private const float MiddleY = Height / 2f;

    // Colours as RRGGBB.
    private const int White = 0xFFFFFF;
    private const int Black = 0x15161A;
    private const int Red = 0xD52B1E;
    private const int Blue = 0x0B3FA0;
    private const int Navy = 0x012169;
    private const int Green = 0x00843D;
    private const int Yellow = 0xFFD000;

    private static readonly Dictionary<string, Action<SKCanvas>> _flags = new()
    {
        ["AR"] = flag =>
        {
            DrawRows(flag, 0x74ACDF, White, 0x74ACDF);
            DrawDisc(flag, MiddleX, MiddleY, 8f, 0xF6B40E);
        },
        ["AU"] = flag =>
        {
            Fill(flag, Navy);
            UnionInCorner(flag);
            DrawStars(flag, White, (24f, 49f, 7f), (72f, 12f, 4f), (72f, 52f, 4f), (62f, 30f, 4f), (82f, 26f, 4f));
        },
        ["BE"] = static flag => DrawColumns(flag, Black, 0xFDDA24, 0xEF3340),
        ["BR"] = flag =>
        {
            Fill(flag, 0x009739);
            DrawShape(flag, 0xFEDD00, (MiddleX, 6f), (88f, MiddleY), (MiddleX, 58f), (8f, MiddleY));
            DrawDisc(flag, MiddleX, MiddleY, 14f, Navy);
        },
        ["CA"] = flag =>
        {
            Fill(flag, White);
            DrawBox(flag, Red, 0f, 0f, 24f, Height);
            DrawBox(flag, Red, 72f, 0f, 24f, Height);
            DrawShape(
                flag,
                Red,
                (48f, 10f),
                (53f, 20f),
                (58f, 17f),
                (56f, 28f),
                (64f, 24f),
                (62f, 32f),
                (66f, 34f),
                (54f, 44f),
                (49.5f, 43f),
                (49.5f, 54f),
                (46.5f, 54f),
                (46.5f, 43f),
                (42f, 44f),
                (30f, 34f),
                (34f, 32f),
                (32f, 24f),
                (40f, 28f),
                (38f, 17f),
                (43f, 20f)
            );
        },
        ["CL"] = flag =>
        {
            DrawRows(flag, White, Red);
            DrawBox(flag, 0x0039A6, 0f, 0f, MiddleY, MiddleY);
            DrawStars(flag, White, (16f, 16f, 9f));
        },
        ["CN"] = flag =>
        {
            Fill(flag, 0xEE1C25);
            DrawStars(flag, 0xFFFF00, (18f, 18f, 11f), (36f, 7f, 4f), (43f, 14f, 4f), (43f, 24f, 4f), (36f, 31f, 4f));
        },
        ["DE"] = static flag => DrawRows(flag, Black, 0xDD0000, 0xFFCE00),
        ["DK"] = static flag => DrawCross(flag, 0xC8102E, White),
        ["ES"] = flag =>
        {
            DrawRows(flag, 0xAA151B, 0xF1BF00, 0xF1BF00, 0xAA151B);
            DrawBox(flag, 0xAA151B, 24f, 25f, 10f, 14f);
        },
        ["FI"] = static flag => DrawCross(flag, White, 0x003580),
        ["FR"] = static flag => DrawColumns(flag, 0x0055A4, White, 0xEF4135),
        ["GB"] = static flag => DrawUnion(flag),
        ["GR"] = flag =>
        {
            DrawRows(flag, 0x0D5EAF, White, 0x0D5EAF, White, 0x0D5EAF, White, 0x0D5EAF, White, 0x0D5EAF);
            DrawBox(flag, 0x0D5EAF, 0f, 0f, 36f, 35.5f);
            DrawBox(flag, White, 14.5f, 0f, 7f, 35.5f);
            DrawBox(flag, White, 0f, 14.2f, 36f, 7f);
        },
        ["IE"] = static flag => DrawColumns(flag, 0x169B62, White, 0xFF883E),
        ["IL"] = flag =>
        {
            Fill(flag, White);
            DrawBox(flag, 0x0038B8, 0f, 6f, Width, 9f);
            DrawBox(flag, 0x0038B8, 0f, 49f, Width, 9f);
            DrawRing(flag, 0x0038B8, 2.2f, (48f, 20f), (58.4f, 38f), (37.6f, 38f));
            DrawRing(flag, 0x0038B8, 2.2f, (48f, 44f), (58.4f, 26f), (37.6f, 26f));
        },
        ["IN"] = flag =>
        {
            DrawRows(flag, 0xFF9933, White, 0x138808);
            using SKPaint pen = Picture.Stroke(ToColor(0x000080), 2f);
            flag.DrawCircle(MiddleX, MiddleY, 8f, pen);
            for (int i = 0; i < 6; i++)
            {
                (float y, float x) = MathF.SinCos(i * MathF.PI / 6f);
                flag.DrawLine(MiddleX - x * 8f, MiddleY - y * 8f, MiddleX + x * 8f, MiddleY + y * 8f, pen);
            }
        },
        ["IS"] = static flag => DrawCross(flag, 0x02529C, White, 0xDC1E35),
        ["IT"] = static flag => DrawColumns(flag, 0x009246, White, 0xCE2B37),
        ["JP"] = flag =>
        {
            Fill(flag, White);
            DrawDisc(flag, MiddleX, MiddleY, 19f, 0xBC002D);
        },
        ["KE"] = flag =>
        {
            DrawRows(flag, Black, 0xBB0000, 0x006600);
            DrawBox(flag, White, 0f, 19f, Width, 4f);
            DrawBox(flag, White, 0f, 41f, Width, 4f);
            using SKPaint shield = Picture.Fill(ToColor(0xBB0000));
            flag.DrawOval(MiddleX, MiddleY, 8f, 18f, shield);
            DrawBox(flag, White, 46.5f, 20f, 3f, 24f);
        },
        ["KR"] = flag =>
        {
            Fill(flag, White);
            DrawDisc(flag, MiddleX, MiddleY, 16f, 0x0047A0);
            using SKPaint half = Picture.Fill(ToColor(0xCD2E3A));
            flag.DrawArc(SKRect.Create(32f, 16f, 32f, 32f), 210f, 180f, true, half);
            foreach ((float x, float y) in new[] { (16f, 14f), (80f, 14f), (16f, 50f), (80f, 50f) })
            {
                for (int i = -1; i <= 1; i++)
                    DrawBox(flag, Black, x - 7f, y + i * 5f - 1.5f, 14f, 3f);
            }
        },
        ["MX"] = flag =>
        {
            DrawColumns(flag, 0x006847, White, 0xCE1126);
            DrawDisc(flag, MiddleX, MiddleY, 8f, 0x8C6239);
        },
        ["NG"] = static flag => DrawColumns(flag, 0x008751, White, 0x008751),
        ["NL"] = static flag => DrawRows(flag, 0xAE1C28, White, 0x21468B),
        ["NO"] = static flag => DrawCross(flag, 0xBA0C2F, White, 0x00205B),
        ["NZ"] = flag =>
        {
            Fill(flag, Navy);
            UnionInCorner(flag);
            DrawStars(flag, 0xC8102E, (72f, 14f, 5f), (72f, 50f, 5f), (61f, 30f, 5f), (83f, 27f, 5f));
        },
        ["PL"] = static flag => DrawRows(flag, White, 0xDC143C),
        ["PT"] = flag =>
        {
            Fill(flag, 0xFF0000);
            DrawBox(flag, 0x006600, 0f, 0f, 38f, Height);
            DrawDisc(flag, 38f, MiddleY, 13f, Yellow);
            DrawBox(flag, 0xFF0000, 32f, 25f, 12f, 14f);
            DrawBox(flag, White, 35f, 28f, 6f, 8f);
        },
        ["RO"] = static flag => DrawColumns(flag, 0x002B7F, 0xFCD116, 0xCE1126),
        ["SE"] = static flag => DrawCross(flag, 0x006AA7, 0xFECC00),
        ["TR"] = flag =>
        {
            Fill(flag, 0xE30A17);
            DrawDisc(flag, 36f, MiddleY, 16f, White);
            DrawDisc(flag, 40f, MiddleY, 13f, 0xE30A17);
            DrawStars(flag, White, (57f, MiddleY, 7f));
        },
        ["US"] = flag =>
        {
            DrawRows(flag, 0xB22234, White, 0xB22234, White, 0xB22234, White, 0xB22234, White, 0xB22234, White, 0xB22234, White, 0xB22234);
            DrawBox(flag, 0x3C3B6E, 0f, 0f, 40f, 34.4f);
            for (int i = 0; i < 12; i++)
                DrawStars(flag, White, (6f + i % 4 * 9.4f, 6f + i / 4 * 11f, 3.2f));
        },
        ["ZA"] = flag =>
        {
            DrawRows(flag, 0xDE3831, 0x002395);
            DrawShape(flag, White, (0f, 0f), (12f, 0f), (50f, 22f), (Width, 22f), (Width, 42f), (50f, 42f), (12f, Height), (0f, Height));
            DrawShape(flag, 0x007A4D, (0f, 0f), (4f, 0f), (46f, 26f), (Width, 26f), (Width, 38f), (46f, 38f), (4f, Height), (0f, Height));
            DrawShape(flag, 0xFFB612, (0f, 10f), (32f, MiddleY), (0f, 54f));
            DrawShape(flag, Black, (0f, 16f), (23f, MiddleY), (0f, 48f));
        },
    };

    public static Action<SKCanvas> Of(string country) => _flags[country];

    /// <summary>Draws the flag of players without a country.</summary>
    public static void Plain(SKCanvas flag)
    {
        Fill(flag, 0x7C8796);
        DrawDisc(flag, MiddleX, MiddleY, 18f, White);
        DrawDisc(flag, MiddleX, MiddleY, 12f, 0x7C8796);
    }
}
