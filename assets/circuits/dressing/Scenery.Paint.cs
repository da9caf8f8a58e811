namespace Zorvik.Assets.Circuits;

/// <summary>Adds paint on the ground beside the road: coloured strips behind kerbs, and names on paved run-off areas.</summary>
internal sealed partial class Scenery
{
    /// <summary>Height above the ground in metres, so that the paint doesn't flicker.</summary>
    private const float PaintHeight = 0.04f;

    private void AddPaint()
    {
        for (int side = -1; side <= 1; side += 2)
            for (int i = 0; i < _road.Count; i++)
                if (HasPaintedStrip(i, side) && HasPaintedStrip(i + 1, side)) AddPaintedStrip(i, side);
        foreach (Corner corner in _sides.Corners) AddPaintedName(corner);
    }

    private bool HasPaintedStrip(int number, int side) =>
        _sides.Kerb(number, side) > 0.9f && _sides.Paved(number, side) <= 0f && _sides.Barrier(number, side) > 3.5f;

    private void AddPaintedStrip(int number, int side)
    {
        const float from = Roadside.KerbWidth + 0.05f, to = Roadside.KerbWidth + 1f;
        MeshBuilder paint = ExtrasAt(number).Paint;
        paint.Color = _design.Landscape.Paint;
        paint.Quad(At(number, from), At(number + 1, from), At(number + 1, to), At(number, to), reverse: side < 0);

        Vector3 At(int i, float away) => _sides.Ground(i, side, away) + Vector3.Up * PaintHeight;
    }

    /// <summary>Writes the circuit's name on the run-off area of a corner, readable for drivers who approach it.</summary>
    private void AddPaintedName(Corner corner)
    {
        const float height = 4.2f, margin = 2f;
        int number = corner.Start + _sides.Steps(16f), side = -corner.Side;
        float room = _sides.Barrier(number, side), length = _signs.LengthOf(_signs.CircuitName) * height;
        if (_sides.Paved(number, side) < 0.99f || room < height + 2f * margin) return;
        Vector3 forward = _road[corner.Start].Forward with { Y = 0f }, middle = _sides.Ground(number, side, room * 0.5f);
        Matrix4x4 place = Matrix4x4.Compose(middle, Quaternion.LookRotation(Vector3.Down, forward), Vector3.One);
        foreach (Vector3 end in (ReadOnlySpan<Vector3>)[new(length * 0.5f, 0f, 0f), new(-length * 0.5f, 0f, 0f)])
        {
            Vector3 at = place.MultiplyPoint3x4(end);
            float outside = _land.Outside(at.X, at.Z, out int nearest, out _);
            if (outside > -margin || outside < margin - _sides.Barrier(nearest, side) || _sides.Paved(nearest, side) < 0.99f) return;
        }
        _signs.AddOnGround(ExtrasAt(number).Names, _signs.CircuitName, place, height, at => at with { Y = PavedHeightAt(at) + PaintHeight });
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
