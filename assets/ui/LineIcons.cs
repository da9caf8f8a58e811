/*
 * Draws four small pictures of a road into one atlas when the class is first used, and keeps them
 * as sprites. The variants share one drawing method and differ only in the arrows' colours and in
 * how far the arrows rise.
 */
using SkiaSharp;

namespace Zorvik.Assets.Ui;

/// <summary>Icons for the styles of the racing line.</summary>
public static class LineIcons
{
    private const int Width = 192;
    private const int Height = 112;
    private const int Arrows = 4;

    public static readonly Sprite Colored3d;
    public static readonly Sprite Colored2d;
    public static readonly Sprite SingleColor2d;
    public static readonly Sprite None;

    /// <summary>
    /// There must be as many colours as Arrows, since Draw takes the number of arrows from the
    /// array but their spacing from the constant.
    /// </summary>
    private static readonly Color[] _colors = [UiStyle.Good, UiStyle.Good, UiStyle.Gold, UiStyle.Accent];

    static LineIcons()
    {
        Sprite[] made = new SpriteAtlas("LineIcons", 512)
            .Add("Colored3d", Width, Height, static canvas => Draw(canvas, _colors, rise: 8f))
            .Add("Colored2d", Width, Height, static canvas => Draw(canvas, _colors, rise: 0f))
            .Add("SingleColor2d", Width, Height, static canvas => Draw(canvas, [.. Enumerable.Repeat(UiStyle.Sky, Arrows)], rise: 0f))
            .Add("None", Width, Height, static canvas => Draw(canvas, [], rise: 0f))
            .Build();
        // The indexes follow the order of the Add calls above, so change both together.
        Colored3d = made[0];
        Colored2d = made[1];
        SingleColor2d = made[2];
        None = made[3];
    }

    /// <summary>Draws the road in perspective, with arrows that get smaller.</summary>
    private static void Draw(SKCanvas canvas, Color[] colors, float rise)
    {
        using SKPath road = SKPath.ParseSvgPathData("M18 108 L78 12 H114 L174 108 Z");
        using SKPaint ground = Picture.Fill(UiStyle.Line);
        canvas.DrawPath(road, ground);
        for (int i = 0; i < colors.Length; i++)
        {
            // Runs through 1, 0.75, 0.5 and 0.25. Squaring it for y puts flat arrows at about 92,
            // 61, 40 and 26, closer together with distance.
            float near = 1f - i / (float)Arrows;
            float size = 7f + 15f * near;
            float y = 22f + 70f * near * near - rise * i;
            using var arrow = new SKPathBuilder();
            arrow.MoveTo(96f - size, y + size * 0.5f);
            arrow.LineTo(96f, y - size * 0.25f);
            arrow.LineTo(96f + size, y + size * 0.5f);
            using SKPath path = arrow.Detach();
            using SKPaint pen = Picture.Stroke(colors[i], 3f + 6f * near);
            canvas.DrawPath(path, pen);
        }
    }
}
