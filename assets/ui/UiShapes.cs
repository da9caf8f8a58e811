using SkiaSharp;

namespace Zorvik.Assets.Ui;

/// <summary>White shapes in one texture. Each image that uses a shape gives it a colour. Only `Sample` has its own colours.</summary>
public static class UiShapes
{
    /// <summary>Screen units per pixel of a border. Corners are three times as large in the texture as on the screen.</summary>
    public const float BorderScale = 1f / 3f;

    private const float LineWidth = 14f;

    // A panel with round corners of 12 units, its outline and its shadow. Their centres stretch.
    public static readonly Sprite Round;
    public static readonly Sprite Outline;
    public static readonly Sprite Shadow;

    /// <summary>Like Round, but partly transparent.</summary>
    public static readonly Sprite Faint;

    /// <summary>The frame of the selected control. Thick enough to be noticed, even beside a red button.</summary>
    public static readonly Sprite Focus;

    /// <summary>Like Focus, but open at the upper right corner, where the gamepad's button is shown.</summary>
    public static readonly Sprite FocusAroundPadButton;

    public static readonly Sprite Disc;
    public static readonly Sprite Ring;

    /// <summary>Three quarters of a ring, for loading indicators.</summary>
    public static readonly Sprite Arc;
    public static readonly Sprite Check;
    public static readonly Sprite Next;
    public static readonly Sprite Down;
    public static readonly Sprite Cross;
    public static readonly Sprite Lock;

    /// <summary>A filled box with a check mark cut out.</summary>
    public static readonly Sprite Ticked;

    /// <summary>A gradient from transparent on the left to opaque on the right.</summary>
    public static readonly Sprite Fade;

    /// <summary>A placeholder for an image.</summary>
    public static readonly Sprite Sample;

    /// <summary>A car pedal, as seen by the driver.</summary>
    public static readonly Sprite Pedal;

    static UiShapes()
    {
        Sprite[] made = new SpriteAtlas("UiShapes", 1024)
            .Add("Round", 96, 96, canvas => canvas.DrawRoundRect(0f, 0f, 96f, 96f, 36f, 36f, Ink()), border: 36)
            .Add("Outline", 96, 96, canvas => canvas.DrawRoundRect(3f, 3f, 90f, 90f, 33f, 33f, Pen(6f)), border: 36)
            .Add("Shadow", 224, 224, DrawShadow, border: 104)
            .Add("Disc", 96, 96, canvas => canvas.DrawCircle(48f, 48f, 48f, Ink()))
            .Add("Ring", 96, 96, canvas => canvas.DrawCircle(48f, 48f, 42f, Pen(10f)))
            .Add("Check", 96, 96, canvas => Draw(canvas, "M20 50 L41 71 L78 26", Pen(LineWidth)))
            .Add("Next", 96, 96, canvas => Draw(canvas, "M36 20 L64 48 L36 76", Pen(LineWidth)))
            .Add("Down", 96, 96, canvas => Draw(canvas, "M20 36 L48 64 L76 36", Pen(LineWidth)))
            .Add("Cross", 96, 96, canvas => Draw(canvas, "M24 24 L72 72 M72 24 L24 72", Pen(LineWidth)))
            .Add("Ticked", 96, 96, DrawTicked)
            .Add("Fade", 128, 16, DrawFade)
            .Add("Arc", 96, 96, canvas => canvas.DrawArc(SKRect.Create(8f, 8f, 80f, 80f), 0f, 270f, useCenter: false, Pen(12f)))
            .Add("Sample", 96, 96, DrawSample)
            .Add("Lock", 96, 96, DrawLock)
            .Add("Pedal", 96, 136, DrawPedal)
            .Add("Focus", 96, 96, canvas => canvas.DrawRoundRect(7.5f, 7.5f, 81f, 81f, 30f, 30f, Pen(15f)), border: 36)
            .Add("Focus around pad button", 244, 210, DrawOpenFocus, borders: new Vector4(36f, 36f, 200f, 166f))
            .Add(
                "Faint",
                96,
                96,
                canvas => canvas.DrawRoundRect(0f, 0f, 96f, 96f, 36f, 36f, Picture.Fill(Color.White.WithAlpha(0.55f))),
                border: 36
            )
            .Build();
        Round = made[0];
        Outline = made[1];
        Shadow = made[2];
        Disc = made[3];
        Ring = made[4];
        Check = made[5];
        Next = made[6];
        Down = made[7];
        Cross = made[8];
        Ticked = made[9];
        Fade = made[10];
        Arc = made[11];
        Sample = made[12];
        Lock = made[13];
        Pedal = made[14];
        Focus = made[15];
        FocusAroundPadButton = made[16];
        Faint = made[17];
    }

    private static void DrawShadow(SKCanvas canvas)
    {
        using SKPaint paint = Ink();
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 22f);
        canvas.DrawRoundRect(56f, 56f, 112f, 112f, 36f, 36f, paint);
    }

    private static void DrawOpenFocus(SKCanvas canvas)
    {
        canvas.DrawRoundRect(7.5f, 7.5f, 229f, 195f, 30f, 30f, Pen(15f));
        using SKPaint gap = Ink();
        gap.BlendMode = SKBlendMode.DstOut;
        // The frame is slanted like the selected control. This moves the gap to the right, to the icon of the gamepad button.
        canvas.DrawCircle(151f, 63f, 99f, gap);
    }

    private static void DrawTicked(SKCanvas canvas)
    {
        canvas.DrawRoundRect(0f, 0f, 96f, 96f, 22f, 22f, Ink());
        SKPaint paint = Pen(LineWidth);
        paint.BlendMode = SKBlendMode.DstOut;
        Draw(canvas, "M26 50 L42 66 L71 32", paint);
    }

    private static void DrawLock(SKCanvas canvas)
    {
        canvas.DrawRoundRect(16f, 42f, 64f, 48f, 10f, 10f, Ink());
        Draw(canvas, "M28 46 L28 32 A20 20 0 0 1 68 32 L68 46", Pen(10f));
    }

    private static void DrawFade(SKCanvas canvas)
    {
        using SKPaint paint = Ink();
        SKColor[] colors = [SKColors.White.WithAlpha(0), SKColors.White];
        paint.Shader = SKShader.CreateLinearGradient(new SKPoint(0f, 0f), new SKPoint(128f, 0f), colors, SKShaderTileMode.Clamp);
        canvas.DrawRect(0f, 0f, 128f, 16f, paint);
    }

    private static void DrawSample(SKCanvas canvas)
    {
        using SKPaint ground = Picture.Fill(UiStyle.Line);
        using SKPaint hills = Picture.Fill(UiStyle.Muted);
        canvas.DrawRoundRect(0f, 0f, 96f, 96f, 10f, 10f, ground);
        canvas.DrawCircle(68f, 30f, 10f, hills);
        Draw(canvas, "M12 76 L38 40 L54 62 L64 50 L84 76 Z", hills);
    }

    private static void DrawPedal(SKCanvas canvas)
    {
        canvas.DrawRoundRect(0f, 0f, 96f, 136f, 22f, 22f, Ink());
        using SKPaint groove = Pen(12f);
        groove.BlendMode = SKBlendMode.DstOut;
        Draw(canvas, "M24 34 L72 34 M24 68 L72 68 M24 102 L72 102", groove);
    }

    private static void Draw(SKCanvas canvas, string path, SKPaint paint)
    {
        using SKPath shape = SKPath.ParseSvgPathData(path);
        canvas.DrawPath(shape, paint);
    }

    private static SKPaint Ink() => Picture.Fill(Color.White);

    private static SKPaint Pen(float width) => Picture.Stroke(Color.White, width);
}
