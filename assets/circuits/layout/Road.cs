namespace Zorvik.Assets.Circuits;

/// <summary>The centre line of a circuit's closed road, as points at equal distances.</summary>
internal sealed class Road(IReadOnlyList<RoadPoint> points, float length)
{
    public IReadOnlyList<RoadPoint> Points => points;
    public int Count => points.Count;
    public float Length => length;
    public float Step => length / points.Count;

    /// <summary>Points by number, which wraps around the lap in both directions.</summary>
    public RoadPoint this[int number] => points[Wrap(number)];

    public RoadPoint At(float distance) => this[IndexAt(distance)];

    public int IndexAt(float distance) => Wrap((int)MathF.Round(distance / Step));

    public int Wrap(int number) => (number % Count + Count) % Count;

    /// <summary>Returns the number of steps between two points, the shorter way around.</summary>
    public int StepsBetween(int a, int b) => Math.Min(Wrap(a - b), Wrap(b - a));

    /// <summary>Returns a square around the whole lap, seen from above.</summary>
    public Rect AreaAround(float margin)
    {
        float left = points.Min(static point => point.Position.X);
        float right = points.Max(static point => point.Position.X);
        float near = points.Min(static point => point.Position.Z);
        float far = points.Max(static point => point.Position.Z);
        float size = MathF.Max(right - left, far - near) + 2f * margin;
        return new Rect((left + right - size) * 0.5f, (near + far - size) * 0.5f, size, size);
    }

    /// <summary>Returns the number of the nearest point of the road, as seen from above.</summary>
    public int Nearest(float x, float z, out float squareDistance)
    {
        int nearest = 0;
        squareDistance = float.MaxValue;
        for (int i = 0; i < points.Count; i++)
        {
            float toX = points[i].Position.X - x;
            float toZ = points[i].Position.Z - z;
            float square = toX * toX + toZ * toZ;
            if (square >= squareDistance)
                continue;
            squareDistance = square;
            nearest = i;
        }
        return nearest;
    }
}
