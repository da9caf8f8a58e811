using System.Numerics;
using System.Runtime.Intrinsics;

namespace Engine;

public static partial class Physics
{
    /// <summary>
    /// Casts rays straight down around a moving object, for example from a car's wheels. Faster than other rays, because the triangles nearby are
    /// cached. Not thread-safe.
    /// </summary>
    public sealed class GroundProbe
    {
        // The smallest cached area around the position, in metres: to each side, up and down.
        private const float Reach = 2.5f;
        private const float ReachUp = 4f;
        private const float ReachDown = 8f;

        // The cached area is larger by this many metres on every side, and by this many seconds of movement ahead.
        private const float Margin = 0.8f;
        private const float SecondsAhead = 0.25f;

        private const int Width = BoxTree.Width;

        // Groups of triangles, and the areas that they cover from above.
        private readonly List<(PlacedCollider Mesh, int Group)> _groups = [];
        private float[] _lowX = [];
        private float[] _lowZ = [];
        private float[] _highX = [];
        private float[] _highZ = [];

        private readonly List<int> _meshGroups = [];
        private StaticScene? _scannedScene;
        private Vector3 _low;
        private Vector3 _high;

        /// <summary>Updates the cached area around a position. Must be called before the rays of a step.</summary>
        public void UpdateArea(Vector3 place, Vector3 velocity)
        {
            if (_isSceneStale && MainThread.IsCurrent)
                Sync();
            Vector3 low = place - new Vector3(Reach, ReachDown, Reach);
            Vector3 high = place + new Vector3(Reach, ReachUp, Reach);
            if (ReferenceEquals(_scannedScene, _scene) && Contains(low, high))
                return;
            Vector3 ahead = velocity * SecondsAhead;
            Vector3 margin = Vector3.One * Margin;
            _low = Vector3.Min(low, low + ahead) - margin;
            _high = Vector3.Max(high, high + ahead) + margin;
            _groups.Clear();
            StaticScene scene = _scene;
            var finder = new Finder(scene, this);
            scene.Tree.Find(_low, _high, ref finder);
            for (int i = _groups.Count; i % Width != 0; i++)
                SetArea(i, (1f, 1f, -1f, -1f));
            // Only meshes are cached. If the area contains a static box, sphere or capsule, use ordinary rays.
            _scannedScene = finder.IsSolid ? null : scene;
        }

        /// <summary>Finds the nearest collider below, on the default layers of rays.</summary>
        public bool Cast(Vector3 origin, float length, out RayHit hit)
        {
            if (_isSceneStale || !ReferenceEquals(_scannedScene, _scene) || !Contains(origin - new Vector3(0f, length, 0f), origin))
                return RayCast(origin, Vector3.Down, length, out hit);
            var ray = new TreeRay(origin, Vector3.Down);
            var search = new Search(_scannedScene, in ray, DefaultRayLayers);
            PlacedCollider? mesh = null;
            int triangle = -1;
            Vector256<float> x = Vector256.Create(origin.X);
            Vector256<float> z = Vector256.Create(origin.Z);
            for (int first = 0; first < _groups.Count; first += Width)
            {
                uint above = (
                    Vector256.GreaterThanOrEqual(x, Vector256.LoadUnsafe(ref _lowX[first]))
                    & Vector256.LessThanOrEqual(x, Vector256.LoadUnsafe(ref _highX[first]))
                    & Vector256.GreaterThanOrEqual(z, Vector256.LoadUnsafe(ref _lowZ[first]))
                    & Vector256.LessThanOrEqual(z, Vector256.LoadUnsafe(ref _highZ[first]))
                ).ExtractMostSignificantBits();
                for (; above != 0; above &= above - 1)
                {
                    (PlacedCollider item, int group) = _groups[first + BitOperations.TrailingZeroCount(above)];
                    int met = item.Mesh!.CastGroup(group, item.IsInWorldSpace ? ray : item.ToMesh(in ray), ref length);
                    if (met >= 0)
                    {
                        mesh = item;
                        triangle = met;
                    }
                }
            }
            if (mesh is not null)
                search.SetHit(mesh, triangle);
            search.TestBodies(ref length);
            return search.TryGetHit(length, out hit);
        }

        private bool Contains(Vector3 low, Vector3 high) =>
            low.X >= _low.X && low.Y >= _low.Y && low.Z >= _low.Z && high.X <= _high.X && high.Y <= _high.Y && high.Z <= _high.Z;

        private void Add(PlacedCollider mesh)
        {
            Vector3 low = _low;
            Vector3 high = _high;
            if (!mesh.IsInWorldSpace)
            {
                Bounds local = Bounds.FromMinMax(low, high).Transformed(mesh.ToLocal);
                low = local.Min;
                high = local.Max;
            }
            _meshGroups.Clear();
            mesh.Mesh!.FindGroups(low, high, _meshGroups);
            foreach (int group in _meshGroups)
            {
                SetArea(_groups.Count, mesh.IsInWorldSpace ? mesh.Mesh.GetGroupArea(group) : (_low.X, _low.Z, _high.X, _high.Z));
                _groups.Add((mesh, group));
            }
        }

        private void SetArea(int place, (float LowX, float LowZ, float HighX, float HighZ) area)
        {
            // Enlarge the area slightly, because a ray may hit exactly on a seam.
            const float seam = 0.001f;
            if (place >= _lowX.Length)
            {
                int length = Math.Max(8 * Width, _lowX.Length * 2);
                Array.Resize(ref _lowX, length);
                Array.Resize(ref _lowZ, length);
                Array.Resize(ref _highX, length);
                Array.Resize(ref _highZ, length);
            }
            _lowX[place] = area.LowX - seam;
            _lowZ[place] = area.LowZ - seam;
            _highX[place] = area.HighX + seam;
            _highZ[place] = area.HighZ + seam;
        }

        private struct Finder(StaticScene scene, GroundProbe probe) : BoxTree.IVisitor
        {
            public bool IsSolid;

            public void Visit(int leaf, ref float nearest)
            {
                PlacedCollider item = scene.Items[scene.Tree.ItemOf(leaf)];
                if ((DefaultRayLayers & (1 << item.Collider.SceneObject.Layer)) == 0)
                    return;
                if (item.Mesh is null)
                    IsSolid = true;
                else
                    probe.Add(item);
            }
        }
    }
}
