/*
 * Answers ray and box queries on a triangle mesh through a bounding box tree whose leaves are
 * blocks of eight triangles, tested together with vector instructions. A mesh made from spans is
 * sorted in its constructor; one made by Of is sorted by a worker task, and Sorted is the gate
 * where queries wait for it. Rays go through the tree to CastBlock, which shortens the nearest
 * distance so that later blocks only count if they are as near. Box queries collect either whole
 * blocks or single triangles. Triangle numbers given out are positions in the index array divided
 * by three, not positions in the sorted order.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>Triangles sorted for fast rays and contacts. Immutable; can be created on any thread and shared by several colliders.</summary>
public sealed unsafe partial class CollisionMesh
{
    /// <summary>
    /// Must match the eight lanes of Vector256&lt;float&gt;. With fewer slots, the loads in
    /// CastBlock and GetGroupArea would run into the next axis.
    /// </summary>
    private const int BlockSize = BoxTree.Width;

    // Keeps rays that hit the seam of two triangles from passing through.
    private const float SeamTolerance = 1e-4f;
    /// <summary>
    /// Widens the tree's boxes by 1 mm per side. A triangle lying flat in an axis plane would
    /// otherwise have a box without thickness.
    /// </summary>
    private static readonly Vector3 Margin = new(1e-3f, 1e-3f, 1e-3f);

    /// <summary>Eight triangles that are tested in parallel. Each is stored as a corner and two edges.</summary>
    private struct Block
    {
        /// <summary>
        /// The arrays hold eight x, then eight y, then eight z, so that one load fetches an axis of
        /// all slots. The z of slot 3 is at 2 * 8 + 3 = 19.
        /// </summary>
        public fixed float Corner[3 * BlockSize];
        public fixed float FirstEdge[3 * BlockSize];
        public fixed float SecondEdge[3 * BlockSize];
        /// <summary>
        /// Triangle number of each slot, or -1 for filler. Used slots come first, so a reader can
        /// stop at the first -1.
        /// </summary>
        public fixed int Triangles[BlockSize];

        public void Set(int slot, int triangle, Vector3 a, Vector3 b, Vector3 c)
        {
            Triangles[slot] = triangle;
            for (int axis = 0; axis < 3; axis++)
            {
                Corner[axis * BlockSize + slot] = a[axis];
                FirstEdge[axis * BlockSize + slot] = b[axis] - a[axis];
                SecondEdge[axis * BlockSize + slot] = c[axis] - a[axis];
            }
        }
    }

    /// <summary>The parts of a mesh that take time to compute.</summary>
    private sealed record Sorting(BoxTree Tree, Block[] Blocks, byte[] SoftEdges);

    internal static readonly CollisionMesh Empty = new([], []);

    // Colliders with the same mesh share one collision mesh.
    private static readonly ConditionalWeakTable<Mesh, CollisionMesh> _cache = [];

    private readonly Vector3[] _vertices;
    private readonly int[] _indices;
    /// <summary>
    /// Null if the mesh was made from spans, because _sorting is then set by the constructor.
    /// </summary>
    private readonly Task<Sorting>? _sortTask;
    private readonly (int Vertices, int Indices) _version;
    /// <summary>
    /// Volatile, so that a thread that sees the reference also sees the finished contents. Threads
    /// racing to fill it store the same task result.
    /// </summary>
    private volatile Sorting? _sorting;

    /// <summary>Sorts the triangles, each given by three indices. Triangles without an area are left out.</summary>
    public CollisionMesh(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> triangles)
        : this(vertices.ToArray(), triangles.ToArray()) => _sorting = Sort();

    /// <summary>
    /// Keeps the arrays without copying them, so they must not change afterwards. Bounds covers
    /// indexed vertices only, including those of triangles that Sort later leaves out.
    /// </summary>
    private CollisionMesh(Vector3[] vertices, int[] triangles)
    {
        _vertices = vertices;
        _indices = triangles;
        for (int i = 0; i < triangles.Length; i++)
        {
            if (i == 0)
            {
                // Starts at the first vertex, because growing the default box would pull in the
                // origin.
                Bounds = new Bounds(vertices[triangles[0]], Vector3.Zero);
            }
            else
            {
                Bounds = Bounds.FromMinMax(
                    Vector3.Min(Bounds.Min, vertices[triangles[i]]),
                    Vector3.Max(Bounds.Max, vertices[triangles[i]])
                );
            }
        }
    }

    private CollisionMesh(Mesh mesh)
        : this(mesh.Vertices, mesh.Triangles)
    {
        _version = VersionOf(mesh);
        // Comes last, since Sort reads the fields assigned before it on another thread.
        _sortTask = Task.Run(Sort);
    }

    /// <summary>Returns the collision mesh of a mesh. A worker thread sorts the triangles, and their first use waits until this is done.</summary>
    public static CollisionMesh Of(Mesh mesh)
    {
        // A changed version means the cached triangles are outdated. A new collision mesh then
        // replaces the entry, while colliders holding the old one keep it until their mesh is set
        // again.
        if (_cache.TryGetValue(mesh, out CollisionMesh? made) && made._version == VersionOf(mesh))
            return made;
        made = new CollisionMesh(mesh);
        _cache.AddOrUpdate(mesh, made);
        return made;
    }

    /// <summary>The bounding box of the triangles.</summary>
    public Bounds Bounds { get; }

    /// <summary>
    /// Blocks until the worker is done and rethrows its failure as an AggregateException. Code
    /// called by Sort must not read this, because the task would wait for itself.
    /// </summary>
    private Sorting Sorted => _sorting ??= _sortTask!.Result;

    /// <summary>
    /// Covers only positions and indices, so a change to another channel doesn't cause a new sort.
    /// </summary>
    private static (int, int) VersionOf(Mesh mesh) => (mesh[Channel.Position].Version, mesh.IndexVersion);

    private Sorting Sort()
    {
        var boxes = new Bounds[_indices.Length / 3];
        // Maps the packed boxes back to triangle numbers. If triangle 1 of four is left out, this
        // starts with 0, 2, 3, and box 1 belongs to triangle 2.
        var numbers = new int[boxes.Length];
        int count = 0;
        for (int i = 0; i < boxes.Length; i++)
        {
            GetTriangle(i, out Vector3 a, out Vector3 b, out Vector3 c);
            // The cross product is twice the area long, so this drops areas below 5e-7. Such
            // triangles have no dependable normal, which NormalOf and the edge search need.
            if (Vector3.Cross(b - a, c - a).SquareLength < 1e-12f)
                continue;
            boxes[count] = Bounds.FromMinMax(Vector3.Min(Vector3.Min(a, b), c) - Margin, Vector3.Max(Vector3.Max(a, b), c) + Margin);
            numbers[count++] = i;
        }

        var tree = new BoxTree(boxes.AsSpan(0, count), BlockSize);
        // Block i belongs to leaf i. The visitors rely on this when they use a leaf number as an
        // index.
        var blocks = new Block[tree.Leaves.Length];
        for (int i = 0; i < blocks.Length; i++)
        {
            (int start, int size) = tree.Leaves[i];
            ref Block block = ref blocks[i];
            for (int slot = 0; slot < BlockSize; slot++)
            {
                // Slots past the end reuse the leaf's last triangle. With a size of 3, slots 3 to
                // 7 repeat the first corner of the triangle in slot 2, with edges of zero length
                // that no ray can hit.
                int triangle = numbers[tree.Order[start + Math.Min(slot, size - 1)]];
                GetTriangle(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
                if (slot < size)
                    block.Set(slot, triangle, a, b, c);
                // Fill the remaining slots with degenerate triangles within the block's box.
                else
                    block.Set(slot, -1, a, a, a);
            }
        }
        return new Sorting(tree, blocks, FindSoftEdges(numbers.AsSpan(0, count)));
    }

    /// <summary>
    /// Includes the triangles that Sort left out, so it is the upper limit of triangle numbers, not
    /// the count in the tree.
    /// </summary>
    internal int IndexedTriangles => _indices.Length / 3;

    /// <summary>
    /// Reads the unsorted arrays and so doesn't wait for the worker, which calls it too.
    /// </summary>
    internal void GetTriangle(int triangle, out Vector3 a, out Vector3 b, out Vector3 c)
    {
        a = _vertices[_indices[triangle * 3]];
        b = _vertices[_indices[triangle * 3 + 1]];
        c = _vertices[_indices[triangle * 3 + 2]];
    }

    /// <summary>
    /// The order of the corners decides the front. With a = (0,0,0), b = (0,0,1) and c = (1,0,0),
    /// the normal is (0,1,0).
    /// </summary>
    internal Vector3 NormalOf(int triangle)
    {
        GetTriangle(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
        return Vector3.Cross(b - a, c - a).Normalized;
    }

    private struct RayVisitor(Block[] blocks, in TreeRay ray) : BoxTree.IVisitor
    {
        public int Triangle = -1;

        /// <summary>
        /// A struct's methods can't use an in parameter of the primary constructor, hence the copy.
        /// </summary>
        private readonly TreeRay _ray = ray;

        public void Visit(int leaf, ref float nearest)
        {
            // Skips the bounds check, so the leaf must come from the tree that the blocks were
            // built with.
            int triangle = CastBlock(ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(blocks), leaf), in _ray, ref nearest);
            // A later hit can simply replace the earlier one, because CastBlock accepts nothing
            // beyond the current nearest.
            if (triangle >= 0)
                Triangle = triangle;
        }
    }

    /// <summary>Returns the nearest triangle that faces the ray, or -1.</summary>
    internal int Cast(in TreeRay ray, ref float nearest)
    {
        // On entry, nearest is the ray's limit. A hit lowers it to the hit's distance; a miss
        // leaves it unchanged.
        Sorting sorted = Sorted;
        var visitor = new RayVisitor(sorted.Blocks, in ray);
        sorted.Tree.Cast(in ray, ref nearest, ref visitor);
        return visitor.Triangle;
    }

    private readonly struct LeafVisitor(List<int> found) : BoxTree.IVisitor
    {
        public void Visit(int leaf, ref float nearest) => found.Add(leaf);
    }

    /// <summary>Finds the groups of triangles near a box, for callers that cast many rays there.</summary>
    internal void FindGroups(Vector3 low, Vector3 high, List<int> found)
    {
        var visitor = new LeafVisitor(found);
        Sorted.Tree.Find(low, high, ref visitor);
    }

    /// <summary>Returns the nearest triangle of a group that faces the ray, or -1.</summary>
    internal int CastGroup(int group, in TreeRay ray, ref float nearest) => CastBlock(ref Sorted.Blocks[group], in ray, ref nearest);

    /// <summary>Returns the area that a group covers, seen from above.</summary>
    internal (float LowX, float LowZ, float HighX, float HighZ) GetGroupArea(int group)
    {
        ref Block block = ref Sorted.Blocks[group];
        (float lowX, float highX) = Spread(ref block, 0);
        (float lowZ, float highZ) = Spread(ref block, 2 * BlockSize);
        return (lowX, lowZ, highX, highZ);

        // The axis is an offset into the arrays: 0 for x, 16 for z. Corners b and c are rebuilt
        // from the edges, then eight lanes are halved to four and reduced to one. Filler repeats a
        // real corner and doesn't widen the result.
        static (float Low, float High) Spread(ref Block block, nuint axis)
        {
            Vector256<float> a = Vector256.LoadUnsafe(ref block.Corner[0], axis);
            Vector256<float> b = a + Vector256.LoadUnsafe(ref block.FirstEdge[0], axis);
            Vector256<float> c = a + Vector256.LoadUnsafe(ref block.SecondEdge[0], axis);
            Vector256<float> low = Vector256.Min(a, Vector256.Min(b, c));
            Vector256<float> high = Vector256.Max(a, Vector256.Max(b, c));
            Vector128<float> low4 = Vector128.Min(low.GetLower(), low.GetUpper());
            Vector128<float> high4 = Vector128.Max(high.GetLower(), high.GetUpper());
            return (
                MathF.Min(MathF.Min(low4[0], low4[1]), MathF.Min(low4[2], low4[3])),
                MathF.Max(MathF.Max(high4[0], high4[1]), MathF.Max(high4[2], high4[3]))
            );
        }
    }

    private struct BoxVisitor(CollisionMesh mesh, Vector3 low, Vector3 high, List<int> found) : BoxTree.IVisitor
    {
        public readonly void Visit(int leaf, ref float nearest)
        {
            ref Block block = ref mesh.Sorted.Blocks[leaf];
            for (int slot = 0; slot < BlockSize && block.Triangles[slot] >= 0; slot++)
            {
                mesh.GetTriangle(block.Triangles[slot], out Vector3 a, out Vector3 b, out Vector3 c);
                Vector3 least = Vector3.Min(Vector3.Min(a, b), c);
                Vector3 most = Vector3.Max(Vector3.Max(a, b), c);
                // The tree only matched the whole leaf, so each triangle is checked again, without
                // the margin. Boxes that just touch count as intersecting.
                if (least.X > high.X || least.Y > high.Y || least.Z > high.Z || most.X < low.X || most.Y < low.Y || most.Z < low.Z)
                    continue;
                found.Add(block.Triangles[slot]);
            }
        }
    }

    /// <summary>Finds the triangles whose bounding boxes intersect a box.</summary>
    internal void Find(Vector3 low, Vector3 high, List<int> found)
    {
        var visitor = new BoxVisitor(this, low, high, found);
        Sorted.Tree.Find(low, high, ref visitor);
    }

    /// <summary>
    /// Runs the Möller–Trumbore test on eight triangles at once. Here a is the first edge, b the
    /// second, and u and v are the hit's weights along them. The distance is in lengths of the
    /// ray's direction.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static int CastBlock(ref Block block, in TreeRay ray, ref float nearest)
    {
        ref float first = ref block.FirstEdge[0];
        ref float second = ref block.SecondEdge[0];
        ref float corner = ref block.Corner[0];
        const nuint y = BlockSize;
        const nuint z = 2 * BlockSize;
        Vector256<float> ax = Vector256.LoadUnsafe(ref first);
        Vector256<float> ay = Vector256.LoadUnsafe(ref first, y);
        Vector256<float> az = Vector256.LoadUnsafe(ref first, z);
        Vector256<float> bx = Vector256.LoadUnsafe(ref second);
        Vector256<float> by = Vector256.LoadUnsafe(ref second, y);
        Vector256<float> bz = Vector256.LoadUnsafe(ref second, z);
        Vector256<float> dx = Vector256.Create(ray.Direction.X);
        Vector256<float> dy = Vector256.Create(ray.Direction.Y);
        Vector256<float> dz = Vector256.Create(ray.Direction.Z);

        Vector256<float> px = dy * bz - dz * by;
        Vector256<float> py = dz * bx - dx * bz;
        Vector256<float> pz = dx * by - dy * bx;
        // Positive if the ray runs against the triangle's normal, zero if it is parallel or the
        // slot is filler.
        Vector256<float> facing = ax * px + ay * py + az * pz;
        // May divide by zero, which yields infinity or NaN instead of an exception. The test for
        // facing > 0 drops those lanes.
        Vector256<float> inverse = Vector256<float>.One / facing;
        Vector256<float> tx = Vector256.Create(ray.Origin.X) - Vector256.LoadUnsafe(ref corner);
        Vector256<float> ty = Vector256.Create(ray.Origin.Y) - Vector256.LoadUnsafe(ref corner, y);
        Vector256<float> tz = Vector256.Create(ray.Origin.Z) - Vector256.LoadUnsafe(ref corner, z);
        Vector256<float> u = (tx * px + ty * py + tz * pz) * inverse;
        Vector256<float> qx = ty * az - tz * ay;
        Vector256<float> qy = tz * ax - tx * az;
        Vector256<float> qz = tx * ay - ty * ax;
        Vector256<float> v = (dx * qx + dy * qy + dz * qz) * inverse;
        Vector256<float> distance = (bx * qx + by * qy + bz * qz) * inverse;

        // The tolerance is a share of the edges: along an edge of 10 m, it lets hits lie 1 mm
        // outside.
        Vector256<float> low = Vector256.Create(-SeamTolerance);
        Vector256<float> high = Vector256.Create(1f + SeamTolerance);
        uint hits = (
            Vector256.GreaterThan(facing, Vector256<float>.Zero)
            & Vector256.GreaterThanOrEqual(u, low)
            & Vector256.GreaterThanOrEqual(v, low)
            & Vector256.LessThanOrEqual(u + v, high)
            & Vector256.GreaterThanOrEqual(distance, Vector256<float>.Zero)
            & Vector256.LessThanOrEqual(distance, Vector256.Create(nearest))
        ).ExtractMostSignificantBits();
        int triangle = -1;
        while (hits != 0)
        {
            int slot = BitOperations.TrailingZeroCount(hits);
            // Clears the lowest set bit. Hits of binary 10100 visit slot 2, then slot 4.
            hits &= hits - 1;
            float at = distance.GetElement(slot);
            // The mask used the limit from before the loop, so hits are compared again as nearest
            // shrinks. With hits at 3 and then 4, the second is skipped. On a tie the lower slot
            // wins, but a first hit exactly at the limit counts.
            if (at > nearest || (at == nearest && triangle >= 0))
                continue;
            nearest = at;
            triangle = block.Triangles[slot];
        }
        return triangle;
    }
}
