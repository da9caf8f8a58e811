using SkiaSharp;
using Zorvik.Driving;
using Zorvik.Race;

namespace Zorvik.Assets.Circuits;

/// <summary>What races have to know of the way: the grid, the lines that count, and a small map.</summary>
internal sealed partial class Scenery
{
    private const int MapSize = 512;

    /// <summary>In metres.</summary>
    private const float MapMargin = 60f;

    /// <summary>In metres: as far apart as checkpoints are at most, so that nobody gains by leaving the road between two.</summary>
    private const float CheckpointSpacing = 500f;

    private void AddCourse()
    {
        Rect area = _road.AreaAround(MapMargin);
        SceneObject grid = _root.Child("Grid"), checkpoints = _root.Child("Checkpoints");
        _root.With<Course>(course =>
        {
            (course._map, course._mapArea, course._grid, course._checkpoints) = (DrawMap(area), area, grid.Transform, checkpoints.Transform);
            (course._verge, course._gravel) = (_design.Landscape.Verge, _design.Landscape.Gravel);
        });
        int count = (int)MathF.Ceiling(_road.Length / CheckpointSpacing);
        for (int i = 0; i < count; i++)
        {
            RoadPoint point = _road.At(i * _road.Length / count);
            SceneObject line = checkpoints.Child($"Checkpoint_{i}");
            line.Transform.SetPositionAndRotation(point.Position, Quaternion.LookRotation(point.Forward, point.Up));
        }
        for (int place = 0; place < StartArea.GridPlaces; place++)
        {
            (Vector3 position, Quaternion rotation) = StartArea.GridPlace(_road, place);
            SceneObject node = grid.Child($"Place_{place}");
            node.Transform.SetPositionAndRotation(position, rotation);
        }
        AddCornerCuts();
        _root.With<StartingLocationsComponent>(places =>
            places._startTransforms = [.. Enumerable.Range(0, StartArea.GridPlaces).Select(grid.Transform.GetChild)]);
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
