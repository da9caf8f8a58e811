using SkiaSharp;
using Zorvik.Assets.Circuits;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Assets.Series;

/// <summary>The shape of every circuit as a white line.</summary>
internal sealed class CircuitPictures : ContentPiece
{
    private const int Size = 256;
    private const float Margin = 14f;

    public override void Build(ContentOutput content)
    {
        var shapes = new SpriteAtlas("Track shapes", 1024);
        foreach (CircuitPlan circuit in SeriesCircuits.All)
            shapes.Add(circuit.Name, Size, Size, canvas => Draw(canvas, circuit.Road));
        Sprite[] sprites = shapes.Build();
        for (int i = 0; i < sprites.Length; i++)
        {
            content.Resource(
                $"{KivoTrack.TRACKS_SHAPES_SPRITES_FOLDER}{SeriesCircuits.All[i].Name}{KivoTrack.TRACK_SHAPES_SUFFIX}",
                sprites[i]
            );
        }
    }

    private static void Draw(SKCanvas canvas, Road road)
    {
        Rect area = road.AreaAround(margin: 0f);
        SKPoint[] points = road
            .Points.Where(static (_, i) => i % 4 == 0)
            .Select(point => new SKPoint(
                Margin + (point.Position.X - area.X) / area.Width * (Size - 2f * Margin),
                Size - Margin - (point.Position.Z - area.Y) / area.Height * (Size - 2f * Margin)
            ))
            .ToArray();
        using var path = new SKPathBuilder();
        path.AddPoly(points, close: true);
        using SKPath course = path.Detach();
        using SKPaint line = Picture.Stroke(Color.White, 11f);
        using SKPaint start = Picture.Fill(Color.White);
        canvas.DrawPath(course, line);
        canvas.DrawCircle(points[0], 13f, start);
    }
}
