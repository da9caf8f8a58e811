namespace Zorvik.Assets.Circuits;

/// <summary>
/// The country around the circuit: level with the road nearby, hills further off. Under the road's own ground it ducks away.
/// </summary>
internal sealed class Land
{
    private const float Cell = 14f, Margin = 420f;
    private const int ChunkCells = 16;

    private readonly Road _road;
    private readonly Roadside _sides;
    private readonly IReadOnlyList<Site> _sites;
    private readonly float _left, _near;
    private readonly int _columns, _rows;
    private readonly float[,] _heights;

    public Land(Road road, Roadside sides, IReadOnlyList<Site> sites)
    {
        (_road, _sides, _sites) = (road, sides, sites);
        Bounds around = Bounds.FromMinMax(road.Points.Aggregate(road[0].Position, static (low, point) => Vector3.Min(low, point.Position)),
            road.Points.Aggregate(road[0].Position, static (high, point) => Vector3.Max(high, point.Position)));
        (_left, _near) = (around.Min.X - Margin, around.Min.Z - Margin);
        _columns = (int)((around.Size.X + 2f * Margin) / Cell) + 1;
        _rows = (int)((around.Size.Z + 2f * Margin) / Cell) + 1;
        _heights = new float[_columns + 1, _rows + 1];
        Parallel.For(0, _columns + 1, x =>
        {
            for (int z = 0; z <= _rows; z++) _heights[x, z] = Form(_left + x * Cell, _near + z * Cell);
        });
    }

    /// <summary>The height of the triangle there.</summary>
    public float HeightAt(float x, float z)
    {
        float u = Maths.Clamp((x - _left) / Cell, 0f, _columns - 0.001f), v = Maths.Clamp((z - _near) / Cell, 0f, _rows - 0.001f);
        int column = (int)u, row = (int)v;
        (u, v) = (u - column, v - row);
        float a = _heights[column, row], b = _heights[column, row + 1], c = _heights[column + 1, row + 1], d = _heights[column + 1, row];
        return v > u ? a + (b - a) * v + (c - b) * u : a + (d - a) * u + (c - d) * v;
    }

    /// <summary>
    /// How far a place is from the ground that belongs to the road, less than 0 on it, and how much it is kept free, up to 1.
    /// </summary>
    public float Outside(float x, float z, out int nearest, out float free)
    {
        nearest = _road.Nearest(x, z, out float square);
        RoadPoint point = _road[nearest];
        int side = (x - point.Position.X) * point.Right.X + (z - point.Position.Z) * point.Right.Z >= 0f ? 1 : -1;
        float outside = MathF.Sqrt(square) - point.HalfWidth - _sides.Barrier(nearest, side);
        free = 0f;
        foreach (Site site in _sites) free = MathF.Max(free, site.ShareAt(_road, nearest, side, outside));
        return outside;
    }

    public IEnumerable<Mesh> Build()
    {
        for (int x = 0; x < _columns; x += ChunkCells)
            for (int z = 0; z < _rows; z += ChunkCells)
                yield return Chunk(x, z);
    }

    private Mesh Chunk(int fromX, int fromZ)
    {
        var mesh = new MeshBuilder();
        int toX = Math.Min(fromX + ChunkCells, _columns), toZ = Math.Min(fromZ + ChunkCells, _rows), width = toZ - fromZ + 1;
        for (int x = fromX; x <= toX; x++)
            for (int z = fromZ; z <= toZ; z++)
            {
                Vector3 at = PointAt(x, z), normal = Vector3.Cross(PointAt(x, z + 1) - PointAt(x, z - 1),
                    PointAt(x + 1, z) - PointAt(x - 1, z)).Normalized;
                float patch = Noise.Cloudy(at.X / 90f + 50f, at.Z / 90f + 50f, 3, seed: 4);
                Color color = Color.Lerp(Palette.Grass, Palette.Leaf, Maths.SmoothStep(0f, 1f, patch * 2.4f - 0.7f) * 0.75f);
                mesh.Color = Color.Lerp(color, Palette.Sand, Maths.Clamp01((0.86f - normal.Y) * 5f));
                mesh.Add(at, normal, new Vector2(at.X, at.Z) / 11f);
            }
        for (int x = 0; x < toX - fromX; x++)
            for (int z = 0; z + 1 < width; z++)
            {
                int a = x * width + z, d = a + width;
                mesh.Face(a, a + 1, d + 1).Face(a, d + 1, d);
            }
        return mesh.Build("Land");
    }

    private Vector3 PointAt(int x, int z) =>
        new(_left + x * Cell, _heights[Math.Clamp(x, 0, _columns), Math.Clamp(z, 0, _rows)], _near + z * Cell);

    private float Form(float x, float z)
    {
        // The road's height, that of near parts counting most.
        float sum = 0f, weights = 0f;
        for (int i = 0; i < _road.Count; i += 6)
        {
            Vector3 at = _road[i].Position;
            float square = (at.X - x) * (at.X - x) + (at.Z - z) * (at.Z - z) + 40f, weight = 1f / (square * square);
            sum += at.Y * weight;
            weights += weight;
        }
        float height = sum / weights, outside = Outside(x, z, out int nearest, out float free);
        float hills = Noise.Cloudy(x / 210f + 30f, z / 210f + 30f, 4, seed: 2), far = Maths.SmoothStep(0f, 1f, (outside - 14f) / 330f);
        height += (hills * 118f - 26f) * far + (hills - 0.5f) * 10f * Maths.SmoothStep(0f, 1f, (outside - 8f) / 50f);
        height = Maths.Lerp(height, _road[nearest].Position.Y - 0.1f, free);
        return height - 5f * Maths.SmoothStep(0f, 1f, (5f - outside) / 7f);
    }
}
