namespace Zorvik.Assets.Circuits;

/// <summary>Adds paint on the ground beside the road: coloured strips behind kerbs, and names on paved run-off areas.</summary>
internal sealed partial class Scenery
{
    /// <summary>Height above the ground in metres, so that the paint doesn't flicker.</summary>
    private const float PaintHeight = 0.04f;

    private void AddPaint()
    {
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = 0; i < _road.Count; i++)
                if (HasPaintedStrip(i, side) && HasPaintedStrip(i + 1, side))
                    AddPaintedStrip(i, side);
        }
        foreach (Corner corner in _sides.Corners)
            AddPaintedName(corner);
    }

    private bool HasPaintedStrip(int number, int side) =>
        _sides.Kerb(number, side) > 0.9f && _sides.Paved(number, side) <= 0f && _sides.Barrier(number, side) > 3.5f;

    private void AddPaintedStrip(int number, int side)
    {
        const float from = Roadside.KerbWidth + 0.05f;
        const float to = Roadside.KerbWidth + 1f;
        MeshBuilder paint = ExtrasAt(number).Paint;
        paint.Color = _design.Landscape.Paint;
        paint.Quad(At(number, from), At(number + 1, from), At(number + 1, to), At(number, to), reverse: side < 0);

        Vector3 At(int i, float away) => _sides.Ground(i, side, away) + Vector3.Up * PaintHeight;
    }

    /// <summary>Writes the circuit's name on the run-off area of a corner, readable for drivers who approach it.</summary>
    private void AddPaintedName(Corner corner)
    {
        // The letters are long, because drivers see them at a flat angle.
        const float height = 3.2f;
        const float stretch = 3f;
        const float low = height * 0.5f;
        float half = _signs.LengthOf(_signs.CircuitName) * low;
        Vector3 forward = _road[corner.Start].Forward with { Y = 0f };
        for (int i = corner.Start + _sides.Steps(8f); i < corner.End + _sides.Steps(30f); i += 2)
        {
            Matrix4x4 place = Matrix4x4.Compose(
                _sides.Ground(i, -corner.Side, GetPavedWidth(i, -corner.Side) * 0.5f),
                Quaternion.LookRotation(Vector3.Down, forward),
                new Vector3(1f, stretch, 1f)
            );
            if (!IsPaved(place, -half, -low) || !IsPaved(place, -half, low) || !IsPaved(place, half, -low) || !IsPaved(place, half, low))
                continue;
            _signs.AddOnGround(ExtrasAt(i).Names, _signs.CircuitName, place, height, at => at with { Y = PavedHeightAt(at) + PaintHeight });
            return;
        }
    }

    private float GetPavedWidth(int number, int side) => _sides.Paved(number, side) * _sides.Barrier(number, side);

    private bool IsPaved(in Matrix4x4 place, float x, float y)
    {
        const float margin = 1.5f;
        Vector3 at = place.MultiplyPoint3x4(new Vector3(x, y, 0f));
        int nearest = _road.Nearest(at.X, at.Z, out float square);
        int side = Vector3.Dot(at - _road[nearest].Position, _road[nearest].Right) >= 0f ? 1 : -1;
        float away = MathF.Sqrt(square) - _road[nearest].HalfWidth;
        return away > margin && away < GetPavedWidth(nearest, side) - margin;
    }

    private float PavedHeightAt(Vector3 at)
    {
        const float paving = 0.03f;
        int nearest = _road.Nearest(at.X, at.Z, out float square);
        RoadPoint point = _road[nearest];
        Vector3 way = at - point.Position;
        int side = way.X * point.Right.X + way.Z * point.Right.Z >= 0f ? 1 : -1;
        float along = way.X * point.Forward.X + way.Z * point.Forward.Z;
        return _sides.Ground(nearest, side, MathF.Sqrt(square) - point.HalfWidth).Y + along * point.Forward.Y + paving;
    }
}
