/*
 * Paints icons of buttons, currencies and other terms from vector shapes. Draw, Disc and Box are
 * the basic steps, and most icons stack several of them, with letters from Lettering. Later shapes
 * cover earlier ones, so the order of the calls is part of each picture. Where an icon rotates the
 * canvas or opens a layer, it restores the state before it goes on. Some icons cut holes by
 * erasing what is already on the canvas, so they need a canvas with transparency.
 */
using SkiaSharp;

namespace Zorvik.Assets.Ui;

// Draws the icons on squares of 96 units. Parts that take the text's colour are white.
internal sealed partial class TextPictures
{
    private static readonly Color Green = Color.FromHex(0x3FBF5A);
    private static readonly Color Red = Color.FromHex(0xE5483C);
    private static readonly Color Blue = Color.FromHex(0x2F7DE0);
    private static readonly Color Yellow = Color.FromHex(0xF0B323);
    private static readonly Color Grey = Color.FromHex(0x55618A);
    private static readonly Color Dark = UiStyle.Ink;
    /// <summary>
    /// The same value as UiStyle.Raised, but a separate copy that doesn't follow changes there.
    /// </summary>
    private static readonly Color Cap = Color.FromHex(0x232D4D);
    private static readonly Color Edge = Color.FromHex(0xC9D2EC);

    /// <summary>
    /// Fills the path if line is 0, otherwise strokes it with that width. Disc and Box follow the
    /// same rule.
    /// </summary>
    private static void Draw(SKCanvas canvas, string path, Color color, float line = 0f)
    {
        using SKPath shape = SKPath.ParseSvgPathData(path);
        using SKPaint paint = line > 0f ? Picture.Stroke(color, line) : Picture.Fill(color);
        canvas.DrawPath(shape, paint);
    }

    private static void Disc(SKCanvas canvas, float x, float y, float radius, Color color, float line = 0f)
    {
        using SKPaint paint = line > 0f ? Picture.Stroke(color, line) : Picture.Fill(color);
        canvas.DrawCircle(x, y, radius, paint);
    }

    private static void Box(SKCanvas canvas, SKRect place, float corner, Color color, float line = 0f)
    {
        using SKPaint paint = line > 0f ? Picture.Stroke(color, line) : Picture.Fill(color);
        canvas.DrawRoundRect(place, corner, corner, paint);
    }

    /// <summary>
    /// Returns path data for a five-pointed star whose first point is at the top. The ten corners
    /// are 36 degrees apart and alternate between the full radius and 45 % of it. Star(48, 63, 21)
    /// starts with "48 42", then "53.6 55.4".
    /// </summary>
    private static string Star(float x, float y, float radius) =>
        "M"
        + string.Join(
            " L",
            Enumerable
                .Range(0, 10)
                .Select(i =>
                {
                    (float sin, float cos) = MathF.SinCos(i * MathF.PI / 5f);
                    float reach = i % 2 == 0 ? radius : radius * 0.45f;
                    return FormattableString.Invariant($"{x + sin * reach:0.#} {y - cos * reach:0.#}");
                })
        )
        + " Z";

    // Buttons.

    private static void DrawCharacter(SKCanvas canvas, string letter, Color color)
    {
        Disc(canvas, 48f, 48f, 44f, color);
        Lettering.Write(canvas, letter, 48f, 48f, 48f, Color.White);
    }

    private static void Sign(SKCanvas canvas, string path, bool isFilled = false)
    {
        Disc(canvas, 48f, 48f, 44f, Grey);
        Draw(canvas, path, Color.White, isFilled ? 0f : 8f);
    }

    private static void Shape(SKCanvas canvas, string path, uint color)
    {
        Disc(canvas, 48f, 48f, 44f, Cap);
        Draw(canvas, path, Color.FromHex(color), 8f);
    }

    /// <summary>
    /// An empty letter leaves the cap blank. The ring's inner edge is at 36.5 and the cap ends at
    /// 29, so a gap separates them.
    /// </summary>
    private static void Stick(SKCanvas canvas, string letter, bool isPressed = false)
    {
        Disc(canvas, 48f, 48f, 40f, Edge, 7f);
        Disc(canvas, 48f, 48f, 29f, isPressed ? UiStyle.Accent : Grey);
        if (letter.Length > 0)
            Lettering.Write(canvas, letter, 48f, 48f, 34f, Color.White);
    }

    private static void Shoulder(SKCanvas canvas, string letters)
    {
        Box(canvas, SKRect.Create(3f, 22f, 90f, 52f), 20f, Grey);
        Lettering.Write(canvas, letters, 48f, 48f, 32f, Color.White);
    }

    private static void Trigger(SKCanvas canvas, string letters)
    {
        Draw(canvas, "M14 88 V46 Q14 8 48 8 Q82 8 82 46 V88 Q82 92 78 92 H18 Q14 92 14 88 Z", Grey);
        Lettering.Write(canvas, letters, 48f, 54f, 32f, Color.White);
    }

    /// <summary>Draws the directional pad, with one arm highlighted, or none for the default value.</summary>
    private static void Cross(SKCanvas canvas, SKPointI lit)
    {
        Draw(canvas, "M34 6 H62 V34 H90 V62 H62 V90 H34 V62 H6 V34 H34 Z", Grey);
        // Each part of lit is -1, 0 or 1, with Y pointing down. For (0, -1) the square covers x 38
        // to 58 and y 10 to 30, inside the upper arm.
        if (lit != default)
            Box(canvas, SKRect.Create(38f + lit.X * 28f, 38f + lit.Y * 28f, 20f, 20f), 3f, Color.White);
    }

    /// <summary>Draws four buttons and highlights one. The numbers run clockwise from 0 at the top.</summary>
    private static void DrawFaceButtons(SKCanvas canvas, int lit)
    {
        // Top, right, bottom, left. A number outside 0 to 3 highlights none.
        SKPoint[] places = [new(48f, 20f), new(76f, 48f), new(48f, 76f), new(20f, 48f)];
        for (int i = 0; i < 4; i++)
            Disc(canvas, places[i].X, places[i].Y, 17f, i == lit ? Color.White : Grey);
    }

    // Terms of the game, such as currencies.

    /// <summary>Draws a hexagonal chip with a bolt of energy.</summary>
    private static void DrawResource(SKCanvas canvas)
    {
        Draw(canvas, "M48 3 L87 25 V71 L48 93 L9 71 V25 Z", Color.FromHex(0x1F9BCB));
        Draw(canvas, "M48 13 L78 30 V66 L48 83 L18 66 V30 Z", UiStyle.Sky);
        Draw(canvas, "M54 20 L30 53 H45 L41 77 L66 43 H51 Z", Color.White);
    }

    private static void DrawCup(SKCanvas canvas)
    {
        // The handles come first, so that the bowl covers their ends.
        Draw(canvas, "M24 18 H8 Q8 46 30 48 M72 18 H88 Q88 46 66 48", Color.FromHex(0xD9981F), 8f);
        Draw(canvas, "M22 6 H74 V34 Q74 60 48 62 Q22 60 22 34 Z", UiStyle.Gold);
        Draw(canvas, "M43 58 H53 V76 H43 Z M28 76 H68 V91 H28 Z", Color.FromHex(0xD9981F));
        Draw(canvas, "M33 14 V36", Color.White.WithAlpha(0.7f), 6f);
    }

    private static void DrawMedal(SKCanvas canvas)
    {
        // The ribbons run down to y = 40, and the disc, whose top is at y = 31, hides their lower
        // ends.
        Draw(canvas, "M24 3 H44 L54 40 H40 Z M72 3 H52 L42 40 H56 Z", UiStyle.Accent);
        Disc(canvas, 48f, 62f, 31f, UiStyle.Gold);
        Draw(canvas, Star(48f, 63f, 21f), Color.White);
    }

    private static void DrawTicket(SKCanvas canvas)
    {
        // The two arcs bend inwards and leave a round notch of radius 10 in each short side.
        Draw(canvas, "M8 22 H88 V38 A10 10 0 0 0 88 58 V74 H8 V58 A10 10 0 0 0 8 38 Z", Color.White);
        using SKPaint cut = Picture.Stroke(Color.White, 5f);
        // DstOut erases what is below by the alpha of the paint; its colour has no effect. The
        // loop cuts four short dashes at y = 30, 42, 54 and 66 as a perforation.
        cut.BlendMode = SKBlendMode.DstOut;
        for (int y = 30; y <= 66; y += 12)
            canvas.DrawLine(62f, y, 62f, y + 2f, cut);
    }

    private static void DrawCog(SKCanvas canvas) => Wheel(canvas, UiStyle.Muted, Color.FromHex(0xE9EDF8));

    /// <summary>
    /// White, so that it can take the text's colour. The clear hub is skipped and the middle stays
    /// open.
    /// </summary>
    private static void DrawGear(SKCanvas canvas) => Wheel(canvas, Color.White, Color.Clear);

    private static void Wheel(SKCanvas canvas, Color color, Color hub)
    {
        using SKPaint tooth = Picture.Fill(color);
        for (int i = 0; i < 8; i++)
        {
            // Undoes the rotation after each tooth. Otherwise the angles, which are counted from
            // the upright position, would add up.
            using var restore = new SKAutoCanvasRestore(canvas);
            canvas.RotateDegrees(i * 45f, 48f, 48f);
            canvas.DrawRoundRect(39f, 4f, 18f, 24f, 4f, 4f, tooth);
        }
        // The ring covers radii 15 to 33 and overlaps the teeth, which start at 20. A hub of
        // radius 9 leaves a gap inside it.
        Disc(canvas, 48f, 48f, 24f, color, 18f);
        if (hub.A > 0f)
            Disc(canvas, 48f, 48f, 9f, hub);
    }

    private static void DrawSeasonPass(SKCanvas canvas)
    {
        // Must also be visible on red buttons.
        Box(canvas, SKRect.Create(14f, 4f, 68f, 88f), 12f, UiStyle.Gold);
        // Each side is 6 units further in than the card, which leaves a golden rim.
        Box(canvas, SKRect.Create(20f, 10f, 56f, 76f), 7f, UiStyle.Accent);
        Box(canvas, SKRect.Create(36f, 15f, 24f, 8f), 4f, Dark);
        Draw(canvas, Star(48f, 55f, 23f), UiStyle.Gold);
    }

    private static void DrawElite(SKCanvas canvas, int tier)
    {
        // The icon can take the colour of the text. The number is cut out, so that it stays visible in any colour.
        Draw(canvas, "M10 8 H86 V52 Q86 80 48 94 Q10 80 10 52 Z", Color.White);
        using var hole = new SKPaint { BlendMode = SKBlendMode.DstOut };
        // Lettering takes only a colour, not a blend mode. The number is therefore drawn normally
        // into a layer, and Restore applies the layer with DstOut, which removes the number's
        // shape from the shield.
        canvas.SaveLayer(hole);
        Lettering.Write(canvas, $"{tier}", 48f, 48f, 54f, Color.White);
        canvas.Restore();
    }

    /// <summary>Draws the slanted bar and the K of the game's name.</summary>
    private static void DrawLogo(SKCanvas canvas)
    {
        // The bar shifts by 18 units over a height of 84, about 12 degrees, which matches
        // UiStyle.Slant.
        Draw(canvas, "M22 6 H36 L18 90 H4 Z", Color.White);
        Lettering.Write(canvas, "K", 62f, 48f, 62f, Color.White);
    }

    private static void DrawEsport(SKCanvas canvas)
    {
        Box(canvas, SKRect.Create(3f, 14f, 90f, 68f), 14f, Dark);
        // Half of the line lies outside the box, so the edge reaches from 0.5 to 95.5 and just
        // fits the square.
        Box(canvas, SKRect.Create(3f, 14f, 90f, 68f), 14f, UiStyle.Gold, 5f);
        Lettering.Write(canvas, "MR", 48f, 48f, 36f, UiStyle.Gold);
    }

    // Other icons.

    private static void DrawDial(SKCanvas canvas)
    {
        using SKPaint arc = Picture.Stroke(Color.White, 10f);
        using SKPaint hot = Picture.Stroke(UiStyle.Accent, 10f);
        // Angles run clockwise from the right. The white arc goes from 160 to 310 degrees and the
        // red one from 325 to 380, which is 20, so both ends are level and a gap of 15 degrees
        // separates the colours.
        canvas.DrawArc(SKRect.Create(10f, 16f, 76f, 76f), 160f, 150f, useCenter: false, arc);
        canvas.DrawArc(SKRect.Create(10f, 16f, 76f, 76f), 325f, 55f, useCenter: false, hot);
        Draw(canvas, "M48 56 L66 32", Color.White, 9f);
        Disc(canvas, 48f, 56f, 9f, Color.White);
    }

    private static void DrawClock(SKCanvas canvas)
    {
        Disc(canvas, 48f, 52f, 36f, Color.White, 9f);
        Draw(canvas, "M48 32 V53 L61 60 M40 5 H56", Color.White, 9f);
    }

    private static void DrawLock(SKCanvas canvas)
    {
        Draw(canvas, "M29 46 V30 Q29 10 48 10 Q67 10 67 30 V46", Edge, 10f);
        // Drawn after the shackle, whose ends at y = 46 disappear behind the body's upper edge at
        // 42.
        Box(canvas, SKRect.Create(14f, 42f, 68f, 50f), 10f, UiStyle.Gold);
        Draw(canvas, "M48 60 V73", Dark, 10f);
    }

    private static void DrawPerson(SKCanvas canvas) => Person(canvas, 48f, Blue);

    private static void DrawPeople(SKCanvas canvas)
    {
        // The grey person comes first, so that the red one stands in front where they overlap.
        Person(canvas, 64f, Grey);
        Person(canvas, 36f, Red);
    }

    private static void Person(SKCanvas canvas, float x, Color color)
    {
        Disc(canvas, x, 28f, 19f, color);
        using SKPaint body = Picture.Fill(color);
        // The body reaches down to y = 113, beyond the square of 96, so only its rounded shoulders
        // and straight sides are in the icon.
        canvas.DrawRoundRect(x - 30f, 53f, 60f, 60f, 28f, 28f, body);
    }

    private static void DrawGamepad(SKCanvas canvas)
    {
        Draw(canvas, "M26 26 H70 Q84 26 90 58 Q94 78 80 78 Q72 78 66 64 H30 Q24 78 16 78 Q2 78 6 58 Q12 26 26 26 Z", Edge);
        Draw(canvas, "M24 46 H40 M32 38 V54", Dark, 6f);
        Disc(canvas, 62f, 50f, 5f, Dark);
        Disc(canvas, 72f, 41f, 5f, Dark);
    }

    private static void DrawBubble(SKCanvas canvas)
    {
        // The tail is part of the outline: the lower edge turns off at x = 46, runs to the tip at
        // (24, 91) and returns straight up.
        Draw(canvas, "M14 12 H82 Q92 12 92 22 V62 Q92 72 82 72 H46 L24 91 V72 H14 Q4 72 4 62 V22 Q4 12 14 12 Z", UiStyle.Sky);
        for (int i = 0; i < 3; i++)
            Disc(canvas, 28f + i * 20f, 42f, 6f, Color.White);
    }

    private static void DrawThumb(SKCanvas canvas) =>
        Draw(canvas, "M6 42 H24 V88 H6 Z M30 44 L46 8 Q60 8 58 24 L55 38 H82 Q92 38 90 49 L83 80 Q81 88 72 88 H30 Z", Blue);

    private static void DrawFinger(SKCanvas canvas)
    {
        // The ring is centred on the fingertip and drawn first, so the finger covers its lower
        // part.
        Disc(canvas, 42f, 28f, 23f, UiStyle.Sky, 6f);
        Draw(canvas, "M35 28 Q35 20 42 20 Q49 20 49 28 V50 L74 56 Q82 58 80 67 L74 92 H42 L20 66 Q18 58 27 59 L35 64 Z", Color.White);
    }
}
