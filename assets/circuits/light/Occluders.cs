/*
 * Answers whether a ray meets a triangle within a given distance. The constructors collect
 * triangles in one array, and Divide reorders it in place while it builds a binary tree in the
 * list of boxes, with the root at index 0. IsFree walks that tree and leaves the exact test to
 * Hits. Nothing changes after construction, so several threads can cast rays at the same time.
 */
using Fast = System.Numerics.Vector3;

namespace Zorvik.Assets.Circuits;

/// <summary>The triangles of a scene or mesh that block light, stored in a tree of boxes so that a ray can be checked quickly.</summary>
internal sealed class Occluders
{
    private const int LeafSize = 4;

    /// <summary>
    /// Stored as a corner and two edges, the form Hits calculates with. Middle is the average of
    /// the corners and only serves to sort triangles in Divide.
    /// </summary>
    private readonly record struct Triangle(Fast Corner, Fast Side, Fast OtherSide, Fast Middle);

    /// <param name="First">The first triangle of a leaf, or the first of two consecutive child boxes.</param>
    /// <param name="Count">0 for boxes with child boxes.</param>
    private readonly record struct Box(Fast Min, Fast Max, int First, int Count);

    private readonly Triangle[] _triangles;
    private readonly List<Box> _boxes = [];

    /// <summary>Uses the renderers below an object, except transparent ones and others that cast no shadows.</summary>
    public Occluders(SceneObject root)
        : this(
            root.GetComponentsInChildren<MeshRenderer>(includeInactive: true)
                .Where(static renderer =>
                    renderer.Enabled
                    && renderer.SharedMaterial?.Shader is { Queue: < RenderQueue.Transparent } shader
                    && shader.FindPass("Depth") >= 0
                )
                .Select(static renderer => (renderer.GetComponent<MeshFilter>()?.SharedMesh, renderer.Transform.LocalToWorld))
        ) { }

    /// <summary>
    /// The identity matrix keeps the mesh's own coordinates, so rays must be given in these too.
    /// </summary>
    public Occluders(Mesh mesh)
        : this([(mesh, Matrix4x4.Identity)]) { }

    private Occluders(IEnumerable<(Mesh? Mesh, Matrix4x4 Place)> shapes)
    {
        var triangles = new List<Triangle>();
        foreach ((Mesh? mesh, Matrix4x4 place) in shapes)
        {
            if (mesh is null)
                continue;
            // Vertices are moved to world space once here, so rays need no conversion for each
            // object.
            Fast[] corners = [.. mesh.Vertices.Select(vertex => ToFast(place.MultiplyPoint3x4(vertex)))];
            int[] indices = mesh.Triangles;
            for (int i = 0; i + 2 < indices.Length; i += 3)
            {
                Fast a = corners[indices[i]];
                Fast b = corners[indices[i + 1]];
                Fast c = corners[indices[i + 2]];
                triangles.Add(new Triangle(a, b - a, c - a, (a + b + c) / 3f));
            }
        }
        _triangles = [.. triangles];
        // The root needs its place in the list first, because Divide assigns boxes by index.
        _boxes.Add(default);
        Divide(0, 0, _triangles.Length);
    }

    /// <param name="direction">Of length 1.</param>
    /// <param name="reach">In metres.</param>
    public bool IsFree(Vector3 from, Vector3 direction, float reach)
    {
        Fast origin = ToFast(from);
        Fast way = ToFast(direction);
        // A direction component of 0 gives infinity. An origin between the box's two planes on
        // that axis then sets no limit, and one outside them rules the box out.
        Fast inverse = Fast.One / way;
        // Holds boxes still to be visited. An inner box removes one entry and adds two, so the
        // stack grows by at most one per level of the tree.
        Span<int> open = stackalloc int[64];
        int count = 1;
        open[0] = 0;
        while (count > 0)
        {
            Box box = _boxes[open[--count]];
            Fast near = (box.Min - origin) * inverse;
            Fast far = (box.Max - origin) * inverse;
            Fast first = Fast.Min(near, far);
            Fast last = Fast.Max(near, far);
            // The ray is inside the box from the last plane it enters to the first it leaves.
            // Entering at 2, 5 and 1 and leaving at 9, 7 and 8 gives 5 to 7, so the box is visited
            // unless reach is below 5. The 0 excludes boxes behind the origin.
            float enter = MathF.Max(MathF.Max(first.X, first.Y), MathF.Max(first.Z, 0f));
            if (!(enter <= MathF.Min(MathF.Min(last.X, last.Y), MathF.Min(last.Z, reach))))
                continue;
            if (box.Count == 0)
            {
                open[count++] = box.First;
                open[count++] = box.First + 1;
                continue;
            }
            // Any hit settles the answer, so the nearest one is not searched for.
            for (int i = box.First; i < box.First + box.Count; i++)
                if (Hits(_triangles[i], origin, way, reach))
                    return false;
        }
        return true;
    }

    private static bool Hits(in Triangle triangle, Fast origin, Fast way, float reach)
    {
        Fast across = Fast.Cross(way, triangle.OtherSide);
        // Close to 0 when the ray runs parallel to the triangle, where the divisions below would
        // be useless. Both signs are accepted, so triangles block light from either side.
        float volume = Fast.Dot(triangle.Side, across);
        if (MathF.Abs(volume) < 1e-9f)
            return false;
        Fast toOrigin = origin - triangle.Corner;
        float u = Fast.Dot(toOrigin, across) / volume;
        if (u is < 0f or > 1f)
            return false;
        Fast other = Fast.Cross(toOrigin, triangle.Side);
        // u and v are the shares of the two edges at the point of intersection. Shares of 0.3 and
        // 0.6 lie inside the triangle, 0.5 and 0.6 beyond its third edge.
        float v = Fast.Dot(way, other) / volume;
        if (v < 0f || u + v > 1f)
            return false;
        float away = Fast.Dot(triangle.OtherSide, other) / volume;
        // The distance is in metres only if the direction has length 1. The lower limit stops a
        // surface from blocking rays that start on it.
        return away > 1e-3f && away < reach;
    }

    /// <summary>Splits the triangles of a box into two child boxes, along the axis on which the triangles are spread furthest.</summary>
    private void Divide(int number, int from, int to)
    {
        Fast min = new(float.MaxValue);
        Fast max = new(float.MinValue);
        // min and max enclose whole triangles and become the box, while low and high enclose only
        // their middles and decide the split.
        Fast low = min;
        Fast high = max;
        for (int i = from; i < to; i++)
        {
            ref Triangle triangle = ref _triangles[i];
            Fast b = triangle.Corner + triangle.Side;
            Fast c = triangle.Corner + triangle.OtherSide;
            min = Fast.Min(min, Fast.Min(triangle.Corner, Fast.Min(b, c)));
            max = Fast.Max(max, Fast.Max(triangle.Corner, Fast.Max(b, c)));
            low = Fast.Min(low, triangle.Middle);
            high = Fast.Max(high, triangle.Middle);
        }
        if (to - from <= LeafSize)
        {
            _boxes[number] = new Box(min, max, from, to - from);
            return;
        }
        Fast size = high - low;
        int axis =
            size.X >= size.Y && size.X >= size.Z ? 0
            : size.Y >= size.Z ? 1
            : 2;
        float middle = (low[axis] + high[axis]) * 0.5f;
        // Triangles whose middle is below the centre are swapped to the front, so that from up to
        // split belongs to the first child and the rest to the second.
        int split = from;
        for (int i = from; i < to; i++)
        {
            if (_triangles[i].Middle[axis] >= middle)
                continue;
            (_triangles[i], _triangles[split]) = (_triangles[split], _triangles[i]);
            split++;
        }
        // If all middles coincide, none is below the centre and one side stays empty. Halving by
        // number keeps both children filled, so the recursion ends.
        if (split == from || split == to)
            split = (from + to) / 2;
        int first = _boxes.Count;
        _boxes[number] = new Box(min, max, first, 0);
        // Both children are reserved before the recursion appends more boxes, because IsFree finds
        // the second one at First + 1.
        _boxes.AddRange([default, default]);
        Divide(first, from, split);
        Divide(first + 1, split, to);
    }

    private static Fast ToFast(Vector3 vector) => new(vector.X, vector.Y, vector.Z);
}
