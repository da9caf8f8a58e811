using SkiaSharp;

namespace Zorvik.Assets.Screens;

/// <summary>White icons for the local multiplayer menu. The menu tints them.</summary>
internal static class ArcadePictures
{
    private const int Size = 160;

    public static readonly Sprite Pad;
    public static readonly Sprite Flag;
    public static readonly Sprite Cup;
    public static readonly Sprite Keyboard;

    static ArcadePictures()
    {
        Sprite[] made = new SpriteAtlas("One screen", 512)
            .Add("Pad", Size, Size, DrawPad)
            .Add("Flag", Size, Size, DrawFlag)
            .Add("Cup", Size, Size, DrawCup)
            .Add("Keyboard", Size, Size, DrawKeyboard)
            .Build();
        Pad = made[0];
        Flag = made[1];
        Cup = made[2];
        Keyboard = made[3];
    }

    private static void DrawPad(SKCanvas canvas)
    {
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.Translate(80f, 80f);
        using SKPath body = SKPath.ParseSvgPathData(
            "M-38 -34 H38 C60 -34 70 -6 74 24 C77 46 54 52 42 34 L32 18 H-32 L-42 34 C-54 52 -77 46 -74 24 C-70 -6 -60 -34 -38 -34 Z"
        );
        using SKPaint fill = Picture.Fill(Color.White);
        canvas.DrawPath(body, fill);
        using SKPaint hole = Picture.Fill(Color.White);
        hole.BlendMode = SKBlendMode.Clear;
        canvas.DrawRect(-46f, -12f, 26f, 8f, hole);
        canvas.DrawRect(-37f, -21f, 8f, 26f, hole);
        canvas.DrawCircle(26f, -8f, 6f, hole);
        canvas.DrawCircle(42f, -8f, 6f, hole);
        canvas.DrawCircle(34f, -17f, 6f, hole);
        canvas.DrawCircle(34f, 1f, 6f, hole);
    }

    private static void DrawKeyboard(SKCanvas canvas)
    {
        using SKPaint fill = Picture.Fill(Color.White);
        using SKPaint hole = Picture.Fill(Color.White);
        hole.BlendMode = SKBlendMode.Clear;
        canvas.DrawRoundRect(4f, 36f, 152f, 88f, 12f, 12f, fill);
        for (int i = 0; i < 12; i++)
            canvas.DrawRect(17f + i % 6 * 22f, 50f + i / 6 * 22f, 14f, 14f, hole);
        canvas.DrawRect(39f, 96f, 80f, 14f, hole);
    }

    private static void DrawFlag(SKCanvas canvas)
    {
        using SKPaint fill = Picture.Fill(Color.White);
        using SKPaint line = Picture.Stroke(Color.White, 9f);
        canvas.DrawLine(26f, 14f, 26f, 150f, line);
        canvas.DrawRect(26f, 18f, 116f, 84f, line);
        for (int i = 0; i < 12; i++)
            if ((i % 4 + i / 4) % 2 == 0)
                canvas.DrawRect(26f + i % 4 * 29f, 18f + i / 4 * 28f, 29f, 28f, fill);
    }

    private static void DrawCup(SKCanvas canvas)
    {
        using SKPaint fill = Picture.Fill(Color.White);
        using SKPaint line = Picture.Stroke(Color.White, 9f);
        using SKPath bowl = SKPath.ParseSvgPathData(
            "M44 14 H116 C116 66 108 92 88 98 V122 H112 V144 H48 V122 H72 V98 C52 92 44 66 44 14 Z"
        );
        using SKPath left = SKPath.ParseSvgPathData("M46 28 H18 C18 60 32 74 54 76");
        using SKPath right = SKPath.ParseSvgPathData("M114 28 H142 C142 60 128 74 106 76");
        canvas.DrawPath(bowl, fill);
        canvas.DrawPath(left, line);
        canvas.DrawPath(right, line);
    }
}
