/*
 * Paints a badge for each team in its own colours and registers it under the path from
 * SeriesPictures.LogoOf. Build passes the sheet one Draw callback per team, and Draw picks outline
 * and stripes by the team's Id, so reordering the table doesn't change a logo. Zip pairs teams and
 * sprites by position.
 */
using SkiaSharp;

namespace Zorvik.Assets.Series;

/// <summary>The logo of each team: its colours, a shape and its first letter.</summary>
internal sealed class TeamLogos : ContentPiece
{
    private const int Size = 192;

    /// <summary>
    /// Chosen by Id modulo 4: team 5 gets the circle at index 1, as do teams 1 and 9.
    /// </summary>
    private static readonly string[] _shapes =
    [
        "M96 8 L176 34 V98 C176 144 142 172 96 186 C50 172 16 144 16 98 V34 Z",
        "M96 6 A90 90 0 1 0 96 186 A90 90 0 1 0 96 6 Z",
        "M96 4 L176 50 V142 L96 188 L16 142 V50 Z",
        "M44 12 H184 L148 180 H8 Z",
    ];

    public override void Build(ContentOutput content)
    {
        var sheet = new SpriteAtlas("Team logos", 1024);
        foreach (TeamPlan team in SeriesTeams.All)
            sheet.Add(team.Name, Size, Size, canvas => Draw(canvas, team));
        foreach ((TeamPlan team, Sprite logo) in SeriesTeams.All.Zip(sheet.Build()))
            content.Resource(SeriesPictures.LogoOf(team), logo);
    }

    private static void Draw(SKCanvas canvas, TeamPlan team)
    {
        using SKPath shape = SKPath.ParseSvgPathData(_shapes[team.Id % _shapes.Length]);
        using (new SKAutoCanvasRestore(canvas))
        {
            canvas.ClipPath(shape, antialias: true);
            canvas.Clear(team.Main.ToSkia());
            using SKPath band = SKPath.ParseSvgPathData(
                team.Id % 2 == 0 ? "M0 136 L192 92 V192 H0 Z" : "M0 0 H70 L16 192 H0 Z M192 0 H150 L96 192 H192 Z"
            );
            using SKPath line = SKPath.ParseSvgPathData(team.Id % 2 == 0 ? "M0 120 L192 76 V90 L0 134 Z" : "M76 0 H86 L32 192 H22 Z");
            using SKPaint second = Picture.Fill(team.Second);
            using SKPaint accent = Picture.Fill(team.Accent);
            canvas.DrawPath(band, second);
            canvas.DrawPath(line, accent);
        }
        using SKPaint edge = Picture.Stroke(Color.White, 7f);
        // Stroked after the clip is lifted, or the outer half of the edge would be cut off.
        canvas.DrawPath(shape, edge);
        // The shadow comes first, 4 units off in both directions, so the white letter covers most
        // of it.
        Lettering.Write(canvas, team.ShortName[..1], 94f, 96f, 82f, Color.Black.WithAlpha(0.45f));
        Lettering.Write(canvas, team.ShortName[..1], 90f, 92f, 82f, Color.White);
    }
}
