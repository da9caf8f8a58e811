/*
 * Draws loudspeaker and music icons once and keeps them as shared sprites. The static constructor,
 * which runs before the first access to a field, adds the drawings to one atlas, builds it and
 * assigns the sprites by position. Draw turns a volume from 0 to 1 into the brightness of the
 * waves, while DrawNote only distinguishes on and off.
 */
using SkiaSharp;

namespace Zorvik.Assets.Ui;

/// <summary>Loudspeaker icons whose waves show the volume in percent, and a note for music.</summary>
public static class VolumeIcons
{
    private const int Size = 96;
    private const int Waves = 3;
    /// <summary>
    /// Opacity of a wave that the volume doesn't reach, so the full scale stays visible.
    /// </summary>
    private const float Unlit = 0.22f;

    public static readonly Sprite Off;
    public static readonly Sprite On20;
    public static readonly Sprite On40;
    public static readonly Sprite On60;
    public static readonly Sprite On80;
    public static readonly Sprite On100;
    public static readonly Sprite MusicOff;
    public static readonly Sprite MusicOn;

    static VolumeIcons()
    {
        var atlas = new SpriteAtlas("VolumeIcons", 512);
        for (int percent = 0; percent <= 100; percent += 20)
        {
            // Declared inside the loop, so each drawing captures its own volume, even if it is
            // called later.
            float volume = percent / 100f;
            atlas.Add($"Volume{percent}", Size, Size, canvas => Draw(canvas, volume));
        }
        atlas.Add("MusicOff", Size, Size, static canvas => DrawNote(canvas, isOn: false));
        atlas.Add("MusicOn", Size, Size, static canvas => DrawNote(canvas, isOn: true));
        // The indices follow the order of the Add calls: 0 to 5 are the volumes, 6 and 7 the music
        // icons. Another step in the loop would shift the music icons.
        Sprite[] made = atlas.Build();
        Off = made[0];
        On20 = made[1];
        On40 = made[2];
        On60 = made[3];
        On80 = made[4];
        On100 = made[5];
        MusicOff = made[6];
        MusicOn = made[7];
    }

    private static void DrawNote(SKCanvas canvas, bool isOn)
    {
        using SKPath stems = SKPath.ParseSvgPathData("M34 68 V24 L74 16 V60");
        using SKPath beam = SKPath.ParseSvgPathData("M34 36 L74 28");
        using SKPath stroke = SKPath.ParseSvgPathData("M14 16 L82 84");
        using SKPaint ink = Picture.Fill(Color.White.WithAlpha(isOn ? 1f : 0.45f));
        using SKPaint pen = Picture.Stroke(Color.White.WithAlpha(isOn ? 1f : 0.45f), 7f);
        canvas.DrawOval(24f, 70f, 13f, 10f, ink);
        canvas.DrawOval(64f, 62f, 13f, 10f, ink);
        canvas.DrawPath(stems, pen);
        canvas.DrawPath(beam, pen);
        if (isOn)
            return;
        using SKPaint line = Picture.Stroke(Color.White, 9f);
        canvas.DrawPath(stroke, line);
    }

    private static void Draw(SKCanvas canvas, float volume)
    {
        using SKPath speaker = SKPath.ParseSvgPathData("M8 36 h14 l20 -17 v58 l-20 -17 h-14 z");
        using SKPaint ink = Picture.Fill(Color.White);
        using SKPaint edge = Picture.Stroke(Color.White, 6f);
        canvas.DrawPath(speaker, ink);
        canvas.DrawPath(speaker, edge);
        if (volume == 0f)
        {
            using SKPath cross = SKPath.ParseSvgPathData("M58 36 L82 60 M82 36 L58 60");
            using SKPaint pen = Picture.Stroke(Color.White, 9f);
            canvas.DrawPath(cross, pen);
            return;
        }
        for (int wave = 0; wave < Waves; wave++)
        {
            // Each wave covers a third of the volume. At 40 %, volume * Waves is 1.2, so lit is 1,
            // 0.2 and 0, and the opacities are 1, 0.376 and 0.22.
            float lit = Math.Clamp(volume * Waves - wave, 0f, 1f);
            float radius = 14f + wave * 14f;
            using SKPaint pen = Picture.Stroke(Color.White.WithAlpha(Unlit + lit * (1f - Unlit)), 8f);
            canvas.DrawArc(SKRect.Create(46f - radius, 48f - radius, radius * 2f, radius * 2f), -45f, 90f, useCenter: false, pen);
        }
    }
}
