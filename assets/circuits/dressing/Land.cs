namespace Zorvik.Assets.Circuits;

/// <summary>
/// The terrain around the circuit. The road and the ground directly beside it are separate meshes. The terrain is lowered there, so that it stays
/// hidden.
/// </summary>
internal sealed class Land
{
    private const float Cell = 14f;
    private const float Margin = 420f;
    private const int ChunkCells = 16;

    private static readonly Color _snow = Color.FromHex(0xFAFCFF);

    // Length of a distant cell, measured in near cells, and number of distant cells on each side of the near grid.
    private const int Coarse = 10;
    private const int FarCells = 16;

    // Minimum height of dry land above the water, and maximum depth of the water.
    private const float Shore = 1.2f;
    private const float Depth = 12f;

    private readonly Road _road;
    private readonly Roadside _sides;
    private readonly IReadOnlyList<Site> _sites;
    private readonly Landscape _landscape;
    private readonly (Vector3 Middle, float Radius)[] _lakes;
    private readonly Vector3 _summit;
    private readonly Grid _near;
    private readonly Grid _far;

    /// <summary>A regular grid of heights. The additional ring around it is only used for the slope at the border.</summary>
    private sealed record Grid(float Left, float Near, float Cell, int Columns, int Rows)
    {
        private readonly float[,] _heights = new float[Columns + 3, Rows + 3];

        public ref float this[int x, int z] => ref _heights[x + 1, z + 1];

        public Vector3 At(int x, int z) => new(Left + x * Cell, this[x, z], Near + z * Cell);

        public Vector3 NormalAt(int x, int z) => Vector3.Cross(At(x, z + 1) - At(x, z - 1), At(x + 1, z) - At(x - 1, z)).Normalized;

        public bool Covers(float x, float z) => x >= Left && z >= Near && x <= Left + Columns * Cell && z <= Near + Rows * Cell;

        /// <summary>Returns the height of the drawn surface at this position.</summary>
        public float HeightAt(float x, float z)
        {
            float u = Maths.Clamp((x - Left) / Cell, 0f, Columns - 0.001f);
            float v = Maths.Clamp((z - Near) / Cell, 0f, Rows - 0.001f);
            int column = (int)u;
            int row = (int)v;
            u -= column;
            v -= row;
            float a = this[column, row];
            float b = this[column, row + 1];
            float c = this[column + 1, row + 1];
            float d = this[column + 1, row];
            return v > u ? a + (b - a) * v + (c - b) * u : a + (d - a) * u + (c - d) * v;
        }

        public Grid Fill(Func<float, float, float> form)
        {
            Parallel.For(-1, Columns + 2, x =>
            {
                for (int z = -1; z <= Rows + 1; z++)
                    this[x, z] = form(Left + x * Cell, Near + z * Cell);
            });
            return this;
        }
    }

    public Land(Road road, Roadside sides, IReadOnlyList<Site> sites, Landscape landscape)
    {
        _road = road;
        _sides = sides;
        _sites = sites;
        _landscape = landscape;
        _lakes = [.. landscape.Lakes.Select(lake => (lake.GetCenter(road), lake.Radius))];
        if (landscape.Summit is { } summit)
            _summit = road.At(summit.Distance).GetPlace(summit.Ahead, summit.Aside);
        Bounds around = Bounds.FromMinMax(
            road.Points.Aggregate(road[0].Position, static (low, point) => Vector3.Min(low, point.Position)),
            road.Points.Aggregate(road[0].Position, static (high, point) => Vector3.Max(high, point.Position))
        );
        const float coarse = Cell * Coarse;
        int columns = (int)((around.Size.X + 2f * Margin) / coarse) + 1;
        int rows = (int)((around.Size.Z + 2f * Margin) / coarse) + 1;
        float left = around.Min.X - Margin;
        float near = around.Min.Z - Margin;
        _near = new Grid(left, near, Cell, columns * Coarse, rows * Coarse).Fill(ComputeHeight);
        _far = new Grid(left - FarCells * coarse, near - FarCells * coarse, coarse, columns + 2 * FarCells, rows + 2 * FarCells).Fill(
            ComputeHeight
        );
        CloseSeam();
    }

    public float HeightAt(float x, float z) => (_near.Covers(x, z) ? _near : _far).HeightAt(x, z);

    /// <summary>Returns the distance to the nearest barrier. It is negative on the road's side.</summary>
    /// <param name="nearest">Index of the nearest point of the road.</param>
    /// <param name="free">1 within a <see cref="Site"/>, falling to 0 around it.</param>
    public float Outside(float x, float z, out int nearest, out float free)
    {
        nearest = _road.Nearest(x, z, out float square);
        int side = SideOf(nearest, x, z);
        float outside = MathF.Sqrt(square) - _road[nearest].HalfWidth - _sides.Barrier(nearest, side);
        free = 0f;
        foreach (Site site in _sites)
            free = MathF.Max(free, site.ShareAt(_road, nearest, side, outside));
        return outside;
    }

    /// <summary>
    /// Returns whether an object can stand at this position. The ground must be dry, below the snow line, not too steep, and far enough from the
    /// road.
    /// </summary>
    public bool IsFree(float x, float z, float away, out int nearest, float steepest = 0.8f)
    {
        if (Outside(x, z, out nearest, out float free) < away || free > 0.02f)
            return false;
        float height = HeightAt(x, z);
        if ((_lakes.Length > 0 && height < _landscape.WaterLevel + Shore * 0.9f) || height > _landscape.SnowLine)
            return false;
        const float step = 5f;
        return MathF.Abs(HeightAt(x + step, z) - height) + MathF.Abs(HeightAt(x, z + step) - height) < steepest * step;
    }

    /// <summary>Returns the depth of the water, or 0 on land.</summary>
    public float WaterAt(float x, float z) => _lakes.Length == 0 ? 0f : MathF.Max(0f, _landscape.WaterLevel - HeightAt(x, z));

    public IEnumerable<Mesh> Build()
    {
        for (int x = 0; x < _near.Columns; x += ChunkCells)
        {
            for (int z = 0; z < _near.Rows; z += ChunkCells)
                yield return Surface(_near, x, z, Math.Min(x + ChunkCells, _near.Columns), Math.Min(z + ChunkCells, _near.Rows));
        }
    }

    /// <summary>Builds the distant terrain, which can't be reached.</summary>
    public Mesh BuildFar()
    {
        var mesh = new MeshBuilder();
        for (int x = 0; x < _far.Columns; x++)
        {
            for (int z = 0; z < _far.Rows; z++)
            {
                if (!IsBeyond(x, z))
                    continue;
                Add((x, z), (x, z + 1), (x + 1, z + 1));
                Add((x, z), (x + 1, z + 1), (x + 1, z));
            }
        }
        return mesh.Build("Land");

        // Visible faces make rocks of the mountains.
        void Add(params ReadOnlySpan<(int X, int Z)> corners)
        {
            const float smoothness = 0.6f;
            Vector3 a = _far.At(corners[0].X, corners[0].Z);
            Vector3 b = _far.At(corners[1].X, corners[1].Z);
            Vector3 c = _far.At(corners[2].X, corners[2].Z);
            Vector3 face = Vector3.Cross(b - a, c - a).Normalized;
            int first = mesh.VertexCount;
            foreach ((int x, int z) in corners)
            {
                Vector3 at = _far.At(x, z);
                Vector3 normal = Vector3.Lerp(face, _far.NormalAt(x, z), smoothness).Normalized;
                mesh.Color = ColorAt(at, normal);
                mesh.Add(at, normal, default);
            }
            mesh.Face(first, first + 1, first + 2);
        }
    }

    public Mesh BuildWater()
    {
        var mesh = new MeshBuilder();
        if (_lakes.Length == 0)
            return mesh.Build("Water");
        AddWater(mesh, _near, static (_, _) => true);
        AddWater(mesh, _far, IsBeyond);
        return mesh.Build("Water");
    }

    private bool IsBeyond(int x, int z) => x < FarCells || z < FarCells || x >= _far.Columns - FarCells || z >= _far.Rows - FarCells;

    /// <summary>Adjusts the near cells at the border to the distant ones.</summary>
    private void CloseSeam()
    {
        for (int x = 0; x <= _near.Columns; x++)
        {
            foreach (int z in new[] { 0, _near.Rows })
            {
                _near[x, z] = Maths.Lerp(
                    _far[FarCells + x / Coarse, FarCells + z / Coarse],
                    _far[FarCells + x / Coarse + 1, FarCells + z / Coarse],
                    x % Coarse / (float)Coarse
                );
            }
        }
        for (int z = 0; z <= _near.Rows; z++)
        {
            foreach (int x in new[] { 0, _near.Columns })
            {
                _near[x, z] = Maths.Lerp(
                    _far[FarCells + x / Coarse, FarCells + z / Coarse],
                    _far[FarCells + x / Coarse, FarCells + z / Coarse + 1],
                    z % Coarse / (float)Coarse
                );
            }
        }
    }

    private Mesh Surface(Grid grid, int fromX, int fromZ, int toX, int toZ)
    {
        var mesh = new MeshBuilder();
        int width = toZ - fromZ + 1;
        for (int x = fromX; x <= toX; x++)
        {
            for (int z = fromZ; z <= toZ; z++)
            {
                Vector3 at = grid.At(x, z);
                Vector3 normal = grid.NormalAt(x, z);
                mesh.Color = ColorAt(at, normal);
                mesh.Add(at, normal, new Vector2(at.X, at.Z) / 11f);
            }
        }
        for (int x = 0; x < toX - fromX; x++)
        {
            for (int z = 0; z + 1 < width; z++)
            {
                int a = x * width + z;
                int d = a + width;
                mesh.Face(a, a + 1, d + 1).Face(a, d + 1, d);
            }
        }
        return mesh.Build("Land");
    }

    /// <summary>Returns the land's colour, for objects that should blend into it.</summary>
    public Color ColorAt(float x, float z)
    {
        const float step = 6f;
        float rightwards = HeightAt(x + step, z) - HeightAt(x - step, z);
        float onwards = HeightAt(x, z + step) - HeightAt(x, z - step);
        return ColorAt(new Vector3(x, HeightAt(x, z), z), new Vector3(-rightwards, 2f * step, -onwards).Normalized);
    }

    private Color ColorAt(Vector3 at, Vector3 normal)
    {
        float patch = Noise.Cloudy(at.X / 90f + 50f, at.Z / 90f + 50f, 3, seed: 4);
        Color color = Color.Lerp(_landscape.Grass, _landscape.Leaf, Maths.SmoothStep(0f, 1f, patch * 2.4f - 0.7f) * 0.75f);
        // Shade under the woods.
        color = Color.Lerp(color, _landscape.Leaf * new Color(0.62f, 0.66f, 0.6f), _landscape.WoodAt(at.X, at.Z) * 0.6f);
        // Rock consists of lighter and darker layers.
        float layer = Noise.Cloudy((at.X + at.Z) / 160f + 50f, at.Y / 17f + 50f, 2, seed: 6);
        Color rock = Color.Lerp(
            _landscape.Rock * new Color(0.66f, 0.7f, 0.78f),
            Color.Lerp(_landscape.Rock, Color.White, 0.14f),
            Maths.SmoothStep(0f, 1f, layer * 2.4f - 0.7f)
        );
        color = Color.Lerp(color, rock, Maths.Clamp01((0.86f - normal.Y) * 5f));
        if (_lakes.Length > 0)
            color = Color.Lerp(_landscape.Beach, color, Maths.Clamp01((at.Y - _landscape.WaterLevel - Shore) * 0.7f));
        // The haze would make a high mountain as pale as its snow.
        color = Color.Lerp(
            color,
            _landscape.Rock * new Color(0.62f, 0.58f, 0.66f),
            Maths.Clamp01((SummitAt(at.X, at.Z) - 60f) / 160f) * 0.85f
        );
        float snow = Maths.Clamp01((at.Y + patch * 60f - 30f - _landscape.SnowLine) / 25f) * Maths.Clamp01((normal.Y - 0.5f) * 4f);
        return Color.Lerp(color, _snow, snow);
    }

    /// <summary>Adds the surface of the water. It is flat, but its normals imitate small waves, so that it glitters.</summary>
    private void AddWater(MeshBuilder mesh, Grid grid, Func<int, int, bool> isShown)
    {
        for (int x = 0; x < grid.Columns; x++)
        {
            for (int z = 0; z < grid.Rows; z++)
            {
                if (!isShown(x, z))
                    continue;
                Vector3 a = grid.At(x, z);
                Vector3 b = grid.At(x, z + 1);
                Vector3 c = grid.At(x + 1, z + 1);
                Vector3 d = grid.At(x + 1, z);
                if (MathF.Min(MathF.Min(a.Y, b.Y), MathF.Min(c.Y, d.Y)) >= _landscape.WaterLevel)
                    continue;
                int first = Spot(a);
                Spot(b);
                Spot(c);
                Spot(d);
                mesh.Face(first, first + 1, first + 2).Face(first, first + 2, first + 3);
            }
        }

        int Spot(Vector3 ground)
        {
            float deep = Maths.Clamp01((_landscape.WaterLevel - ground.Y) / (Depth * 0.8f));
            float swell = Noise.Cloudy(ground.X / 60f + 90f, ground.Z / 60f + 90f, 2, seed: 17) - 0.5f;
            mesh.Color = Color.Lerp(Color.Lerp(_landscape.Shallows, _landscape.Depths, MathF.Sqrt(deep)), Palette.Paper, swell * 0.12f);
            float lean = Noise.Cloudy(ground.X / 23f + 90f, ground.Z / 23f + 90f, 1, seed: 18) - 0.5f;
            return mesh.Add(ground with { Y = _landscape.WaterLevel }, new Vector3(lean * 0.12f, 1f, swell * 0.12f).Normalized, default);
        }
    }

    private float ComputeHeight(float x, float z)
    {
        // The road's height, weighted towards its nearest parts.
        float sum = 0f;
        float weights = 0f;
        for (int i = 0; i < _road.Count; i += 6)
        {
            Vector3 at = _road[i].Position;
            float square = (at.X - x) * (at.X - x) + (at.Z - z) * (at.Z - z) + 40f;
            float weight = 1f / (square * square);
            sum += at.Y * weight;
            weights += weight;
        }
        float height = sum / weights;
        float outside = Outside(x, z, out int nearest, out float free);
        float hills = Noise.Cloudy(x / 210f + 30f, z / 210f + 30f, 4, seed: 2);
        float far = Maths.SmoothStep(0f, 1f, (outside - 14f) / 330f);
        height += _landscape.Hills * (hills - 0.22f) * far + (hills - 0.5f) * 10f * Maths.SmoothStep(0f, 1f, (outside - 8f) / 50f);
        float shore = ShoreAt(x, z);
        // No mountains in the water.
        if (_landscape.Mountains > 0f)
            height += MountainAt(x, z) * Maths.SmoothStep(0f, 1f, (outside - 220f) / 700f) * Maths.SmoothStep(0f, 1f, shore / 450f);
        height += SummitAt(x, z);
        if (_lakes.Length > 0)
        {
            // The land slopes gently down to the water.
            float dry = _landscape.WaterLevel + Shore;
            float near = 1f - Maths.SmoothStep(0f, 1f, shore / 170f);
            height = MathF.Max(dry, Maths.Lerp(height, dry, near * Maths.SmoothStep(0f, 1f, (outside - 9f) / 70f)));
        }
        height = MathF.Min(height, HighestBeside(nearest, x, z, outside));
        height = Maths.Lerp(height, _road[nearest].Position.Y - 0.1f, free);
        height = Maths.Lerp(
            height,
            _landscape.WaterLevel - Depth,
            Maths.SmoothStep(0f, 1f, -shore / 45f) * Maths.SmoothStep(0f, 1f, (outside - 5f) / 9f)
        );
        return height - 5f * Maths.SmoothStep(0f, 1f, (5f - outside) / 7f);
    }

    /// <summary>
    /// Returns the maximum height of the land at this position. Without this limit, the slope between two parts of the road could cover the lower
    /// part.
    /// </summary>
    private float HighestBeside(int nearest, float x, float z, float outside)
    {
        const float level = 6f;
        const float steepness = 0.6f;
        int side = SideOf(nearest, x, z);
        return _sides.Ground(nearest, side, _sides.Barrier(nearest, side)).Y + 0.5f + MathF.Max(0f, outside - level) * steepness;
    }

    private int SideOf(int nearest, float x, float z)
    {
        RoadPoint point = _road[nearest];
        return (x - point.Position.X) * point.Right.X + (z - point.Position.Z) * point.Right.Z >= 0f ? 1 : -1;
    }

    /// <summary>Returns the height of the mountains. They have sharp ridges with valleys between them, or flat tops with steep sides.</summary>
    private float MountainAt(float x, float z)
    {
        float ridge = 1f - MathF.Abs(Noise.Cloudy(x / 620f + 70f, z / 620f + 70f, 4, seed: 31) * 2f - 1f) * 2f;
        if (_landscape.HasTables)
            return _landscape.Mountains * Maths.SmoothStep(0f, 1f, (ridge - 0.25f) * 5f);
        return _landscape.Mountains * (0.35f + 0.65f * Maths.Clamp01(ridge));
    }

    private float SummitAt(float x, float z)
    {
        if (_landscape.Summit is not { } summit)
            return 0f;
        float away = MathF.Sqrt((x - _summit.X) * (x - _summit.X) + (z - _summit.Z) * (z - _summit.Z)) / summit.Radius;
        if (away >= 1f)
            return 0f;
        float ridges = (Noise.Cloudy(x / 330f + 40f, z / 330f + 40f, 4, seed: 37) - 0.5f) * away;
        // The top is a wide dome, and the slopes get gentler towards the foot.
        return summit.Height
            * Maths.Clamp01(MathF.Pow(1f - away, 1.7f) * 1.35f * (1f + ridges * 0.9f))
            * (1f - 0.12f * Maths.SmoothStep(0.16f, 0f, away));
    }

    /// <summary>Returns the distance to the water, which is negative in it.</summary>
    private float ShoreAt(float x, float z)
    {
        float nearest = float.MaxValue;
        float bays = Noise.Cloudy(x / 230f + 60f, z / 230f + 60f, 4, seed: 23) - 0.5f;
        foreach ((Vector3 middle, float radius) in _lakes)
        {
            float away = MathF.Sqrt((x - middle.X) * (x - middle.X) + (z - middle.Z) * (z - middle.Z)) - radius;
            nearest = MathF.Min(nearest, away + bays * MathF.Min(radius, 130f));
        }
        return nearest;
    }
}
