using SkiaSharp;

namespace Zorvik.Assets.Series;

/// <summary>Every helmet from the side, as cards and lists show it.</summary>
internal sealed class HelmetPictures : ContentPiece
{
    private const int Size = 200;

    private const string
        Shell = "M22 118 C18 52 62 14 112 16 C160 18 184 58 182 108 C182 132 176 150 168 168 L112 180 C84 182 70 168 58 158 L34 150 C26 142 23 132 22 118 Z",
        Visor = "M104 74 C134 66 164 72 180 86 C184 104 182 120 178 130 C150 136 122 130 106 118 C98 104 98 86 104 74 Z";

    public override void Build(ContentOutput content)
    {
        var sheet = new SpriteAtlas("Helmets", 1024);
        var names = new List<string>();
        foreach (TeamPlan team in SeriesTeams.All)
        {
            Add(team.First.ShortName, team.Main, team.Second, team.Accent);
            Add(team.SecondDriver.ShortName, team.Second, team.Main, team.Accent);
        }
        Add("PLAIN", Palette.Paper, Palette.Signal, Palette.Sun);
        Add("SUNRISE", Palette.Sun, Palette.Signal, Palette.Plum);
        Add("CHEQUERED", Palette.Paper, Palette.Night, Palette.Night);
        Add("CHAMPION", Palette.Night, Palette.Sun, Palette.Sun);
        Sprite[] sprites = sheet.Build();
        for (int i = 0; i < sprites.Length; i++) content.Resource(SeriesPictures.HelmetOf(names[i]), sprites[i]);

        void Add(string name, Color main, Color second, Color accent)
        {
            int design = names.Count % 3;
            names.Add(name);
            sheet.Add(name, Size, Size, canvas => Draw(canvas, main, second, accent, design));
        }
    }

    private static void Draw(SKCanvas canvas, Color main, Color second, Color accent, int design)
    {
        using SKPath shell = SKPath.ParseSvgPathData(Shell), visor = SKPath.ParseSvgPathData(Visor);
        using (new SKAutoCanvasRestore(canvas))
        {
            canvas.ClipPath(shell, antialias: true);
            canvas.Clear(main.ToSkia());
            Paint(design switch
            {
                0 => "M0 96 C60 70 90 40 200 30 L200 0 L0 0 Z",
                1 => "M60 0 L104 0 L70 200 L16 200 Z",
                _ => "M0 128 C60 120 100 140 200 138 L200 200 L0 200 Z",
            }, second);
            Paint(design switch
            {
                0 => "M0 108 C60 82 90 52 200 42 L200 33 C90 43 60 73 0 99 Z",
                1 => "M110 0 L120 0 L86 200 L74 200 Z",
                _ => "M0 118 C60 110 100 130 200 128 L200 121 C100 123 60 103 0 111 Z",
            }, accent);
            // Light from above, shade below.
            using SKPaint light = Picture.Fill(Color.White);
            light.Shader = SKShader.CreateLinearGradient(new SKPoint(70f, 10f), new SKPoint(110f, 190f),
                [SKColors.White.WithAlpha(70), SKColors.White.WithAlpha(0), SKColors.Black.WithAlpha(110)], [0f, 0.4f, 1f],
                    SKShaderTileMode.Clamp);
            canvas.DrawPaint(light);
        }
        using SKPaint frame = Picture.Stroke(Palette.Night, 9f), glass = Picture.Fill(Color.White);
        canvas.DrawPath(visor, frame);
        glass.Shader = SKShader.CreateLinearGradient(new SKPoint(110f, 70f), new SKPoint(160f, 135f),
            [Color.FromHex(0x7FA9D8).ToSkia(), Color.FromHex(0x1B2440).ToSkia()], SKShaderTileMode.Clamp);
        canvas.DrawPath(visor, glass);

        void Paint(string area, Color color)
        {
            using SKPath shape = SKPath.ParseSvgPathData(area);
            using SKPaint paint = Picture.Fill(color);
            canvas.DrawPath(shape, paint);
        }
    }
}
