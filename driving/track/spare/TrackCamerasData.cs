using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>The height of the objects beside each block, so that cameras can stay above them.</summary>
public sealed class TrackCamerasData : Engine.Component
{
    private const float MaxWidth = 20f;
    private const int Samples = 20;

    /// <summary>For each block, the height on the left (x) and on the right (y).</summary>
    [Authored]
    internal Vector2[] _roadSideHeights = [];

    [Authored]
    internal bool _showGizmos;

    public bool ShowGizmos
    {
        get => _showGizmos;
        set => _showGizmos = value;
    }

    /// <summary>Measures the heights. Called by tools, which store them with the track.</summary>
    public void Create(Track track) =>
        _roadSideHeights = [.. track.Blocks.Select(static block => new BlockRoadSideHeight(block).Compute(1, MaxWidth)[0])];

    /// <summary>Returns the height of the objects beside a block, or <see cref="float.MinValue"/> if there are none.</summary>
    public float GetRoadSideHeight(int blockIndex, bool left) => left ? _roadSideHeights[blockIndex].X : _roadSideHeights[blockIndex].Y;

    /// <summary>Measures the heights beside one block. Distances from the road are measured horizontally.</summary>
    public sealed class BlockRoadSideHeight(Block block)
    {
        /// <summary>
        /// Objects with this text in the name of their shader are ignored. They turn to the camera, so their edges have no fixed position.
        /// </summary>
        public const string IgnoreShader = "billboard";

        private readonly CubicBezier _bezier = block.GetBezier();
        private BlockSplineRequest _request = new(block, 0f, 0);

        /// <param name="count">The number of sections of the block, each with its own heights.</param>
        /// <param name="maxWidth">The maximum distance between the outer edge of the verge and a measured object, in metres.</param>
        public Vector2[] Compute(int count, float maxWidth)
        {
            var heights = new Vector2[count];
            Array.Fill(heights, new Vector2(float.MinValue, float.MinValue));
            foreach (MeshFilter filter in block.GetComponentsInChildren<MeshFilter>(includeInactive: true))
            {
                if (filter.SharedMesh is not { } mesh || filter.GetComponent<MeshRenderer>()?.SharedMaterial is not { } material)
                    continue;
                if (material.Shader.Name.Contains(IgnoreShader, StringComparison.OrdinalIgnoreCase))
                    continue;
                Matrix4x4 place = filter.Transform.LocalToWorld;
                foreach (Vector3 vertex in mesh.Vertices)
                    Add(place.MultiplyPoint3x4(vertex), heights, maxWidth);
            }
            return heights;
        }

        private void Add(Vector3 vertex, Vector2[] heights, float maxWidth)
        {
            Vector3 ground = vertex with { Y = 0f };
            if (!Contains(ground))
                return;
            float time = ComputeNearestTime(ground, Samples, out float distance);
            Vector3 road = _bezier.GetPosition(time) with { Y = 0f };
            bool isLeft = Vector3.Dot(Vector3.Cross(Vector3.Up, _bezier.GetTangent(time)), ground - road) < 0f;
            _request.Setup(time, 0);
            _request.GetRoadSideLeftRight(out _, out _, out Vector3 left, out Vector3 right);
            float edge = Vector3.Distance(road, (isLeft ? left : right) with { Y = 0f });
            if (distance < edge || distance - edge > maxWidth)
                return;
            ref Vector2 height = ref heights[Math.Clamp((int)(heights.Length * time), 0, heights.Length - 1)];
            if (isLeft)
                height.X = MathF.Max(height.X, vertex.Y);
            else
                height.Y = MathF.Max(height.Y, vertex.Y);
        }

        /// <summary>Returns whether a position lies between the lines across the road at both ends.</summary>
        private bool Contains(Vector3 ground) =>
            Vector3.Dot(ground - block.VertexIn.Position with { Y = 0f }, Flatten(block.VertexIn.Forward)) >= 0f
            && Vector3.Dot(ground - block.VertexOut.Position with { Y = 0f }, Flatten(block.VertexOut.Forward)) <= 0f;

        private static Vector3 Flatten(Vector3 direction) => direction with { Y = 0f };

        private float ComputeNearestTime(Vector3 ground, int samples, out float distance)
        {
            float nearest = 0f;
            float least = float.PositiveInfinity;
            Vector3 from = Flatten(_bezier.GetPosition(0f));
            for (int i = 1; i < samples; i++)
            {
                Vector3 to = Flatten(_bezier.GetPosition(i / (samples - 1f)));
                Vector3 way = to - from;
                float share = way.SquareLength > 0f ? Maths.Clamp01(Vector3.Dot(ground - from, way) / way.SquareLength) : 0f;
                float square = (ground - from - way * share).SquareLength;
                if (square < least)
                {
                    nearest = (i - 1 + share) / (samples - 1f);
                    least = square;
                }
                from = to;
            }
            distance = MathF.Sqrt(least);
            return nearest;
        }
    }
}
