using SkiaSharp;

namespace Zorvik.Assets.Series;

/// <summary>The design of a helmet: two colours with a fine line between them.</summary>
/// <param name="Design">Any number from 0: the designs take turns.</param>
internal sealed record HelmetPlan(string Name, Color Main, Color Second, Color Accent, int Design)
{
    /// <summary>The helmet's side is drawn on a square of this size, with the face to the right.</summary>
    public const float Size = 200f;

    private static readonly (string Second, string Accent)[] _designs =
    [
        ("M0 96 C60 70 90 40 200 30 L200 0 L0 0 Z", "M0 108 C60 82 90 52 200 42 L200 33 C90 43 60 73 0 99 Z"),
        ("M60 0 L104 0 L70 200 L16 200 Z", "M110 0 L120 0 L86 200 L74 200 Z"),
        ("M0 128 C60 120 100 140 200 138 L200 200 L0 200 Z", "M0 118 C60 110 100 130 200 128 L200 121 C100 123 60 103 0 111 Z"),
    ];

    /// <summary>The drivers' own helmets, then those that don't belong to a driver.</summary>
    public static HelmetPlan[] All { get; } =
    [
        .. SeriesTeams.All.SelectMany(static team =>
            new HelmetPlan[]
            {
                new(team.First.ShortName, team.Main, team.Second, team.Accent, team.First.Id),
                new(team.SecondDriver.ShortName, team.Second, team.Main, team.Accent, team.SecondDriver.Id),
            }
        ),
        new("PLAIN", Palette.Paper, Palette.Signal, Palette.Sun, 2),
        new("SUNRISE", Palette.Sun, Palette.Signal, Palette.Plum, 0),
        new("CHEQUERED", Palette.Paper, Palette.Night, Palette.Night, 1),
        new("CHAMPION", Palette.Night, Palette.Sun, Palette.Sun, 2),
    ];

    /// <summary>The default helmet.</summary>
    public static HelmetPlan Plain => Array.Find(All, static helmet => helmet.Name == "PLAIN")!;

    public void Paint(SKCanvas canvas)
    {
        canvas.Clear(Main.ToSkia());
        (string second, string accent) = _designs[Design % _designs.Length];
        Fill(canvas, second, Second);
        Fill(canvas, accent, Accent);
    }

    private static void Fill(SKCanvas canvas, string area, Color color)
    {
        using SKPath shape = SKPath.ParseSvgPathData(area);
        using SKPaint paint = Picture.Fill(color);
        canvas.DrawPath(shape, paint);
    }
}
