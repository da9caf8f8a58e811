using SkiaSharp;
using Zorvik.Driving;

namespace Zorvik.Assets.Circuits;

/// <summary>What the game has to know of the way: its middle line, the grid, and a small map.</summary>
internal sealed partial class Scenery
{
    private const int MapSize = 512;

    private void AddLine()
    {
        Rect area = MapArea();
        SceneObject grid = _root.Child("Grid");
        _root.With<CircuitLine>(line =>
        {
            (line._points, line._ups) = ([.. _road.Points.Select(static point => point.Position)], [.. _road.Points.Select(static point =>
                point.Up)]);
            (line._length, line._map, line._mapArea, line._grid) = (_road.Length, DrawMap(area), area, grid.Transform);
        });
        for (int place = 0; place < StartArea.GridPlaces; place++)
        {
            (Vector3 position, Quaternion rotation) = StartArea.GridPlace(_road, place);
            SceneObject node = grid.Child($"Place_{place}");
            node.Transform.SetPositionAndRotation(position, rotation);
        }
    }

    /// <summary>A square around the whole lap, with a little room.</summary>
    private Rect MapArea()
    {
        const float room = 60f;
        float left = _road.Points.Min(static point => point.Position.X), right = _road.Points.Max(static point => point.Position.X);
        float near = _road.Points.Min(static point => point.Position.Z), far = _road.Points.Max(static point => point.Position.Z);
        float size = MathF.Max(right - left, far - near) + 2f * room;
        return new Rect((left + right - size) * 0.5f, (near + far - size) * 0.5f, size, size);
    }

    private Texture DrawMap(Rect area)
    {
        Texture map = Picture.Draw("map", MapSize, MapSize, canvas =>
        {
            using var way = new SKPathBuilder();
            for (int i = 0; i < _road.Count; i += 3)
            {
                SKPoint at = OnMap(_road[i].Position);
                if (i == 0) way.MoveTo(at);
                else way.LineTo(at);
            }
            way.Close();
            using SKPath path = way.Detach();
            using SKPaint edge = Picture.Stroke(Palette.Night.WithAlpha(0.85f), 24f), road = Picture.Stroke(Palette.Paper, 13f), start =
                Picture.Stroke(Palette.Signal, 8f);
            canvas.DrawPath(path, edge);
            canvas.DrawPath(path, road);
            canvas.DrawLine(OnMap(_road[0].Beside(-26f)), OnMap(_road[0].Beside(26f)), start);
        });
        map.Wrap = WrapMode2D.Clamp;
        return map;

        SKPoint OnMap(Vector3 place) =>
            new((place.X - area.X) / area.Width * MapSize, (1f - (place.Z - area.Y) / area.Height) * MapSize);
    }
}
