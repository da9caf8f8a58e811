using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>A ray with its inverse direction, as used by the box tree.</summary>
internal readonly struct TreeRay
{
    // Keeps the inverse finite for rays along an axis.
    private const float SmallestPart = 1e-18f;

    public readonly Vector3 Origin;
    public readonly Vector3 Direction;
    public readonly Vector3 Inverse;

    public TreeRay(Vector3 origin, Vector3 direction)
    {
        Origin = origin;
        Direction = direction;
        Inverse = new Vector3(Invert(direction.X), Invert(direction.Y), Invert(direction.Z));
    }

    private static float Invert(float part) => 1f / (MathF.Abs(part) < SmallestPart ? MathF.CopySign(SmallestPart, part) : part);
}

/// <summary>A tree of bounding boxes for fast searches. The eight boxes of a node are tested in parallel. Any thread may search the tree.</summary>
internal sealed unsafe partial class BoxTree
{
    public const int Width = 8;

    private const int MaxPending = 256;

    /// <summary>Called for each leaf that a search finds.</summary>
    public interface IVisitor
    {
        /// <summary>Tests a leaf. A hit reduces the distance for the rest of the search.</summary>
        void Visit(int leaf, ref float nearest);
    }

    private struct Node
    {
        // Minimum x, y, z and maximum x, y, z of the eight boxes.
        public fixed float Sides[6 * Width];

        // The index of a node, or the bitwise complement of a leaf's.
        public fixed int Children[Width];
        public int Count;
    }

    private struct Pending
    {
        public float Distance;
        public int Child;
    }

    private readonly Node[] _nodes;

    /// <summary>Indices of the items, leaf by leaf.</summary>
    public readonly int[] Order;
    public readonly (int Start, int Count)[] Leaves;

    public BoxTree(ReadOnlySpan<Bounds> boxes, int mostInLeaf)
    {
        var builder = new Builder(boxes, mostInLeaf);
        Order = builder.Order;
        _nodes = [.. builder.Nodes];
        Leaves = [.. builder.Leaves];
    }

    /// <summary>Returns the item of a leaf that contains only one.</summary>
    public int ItemOf(int leaf) => Order[Leaves[leaf].Start];

    /// <summary>Visits the leaves along a ray up to the nearest hit, roughly from near to far.</summary>
    [SkipLocalsInit]
    public void Cast<T>(in TreeRay ray, ref float nearest, ref T visitor)
        where T : struct, IVisitor
    {
        if (_nodes.Length == 0)
            return;
        Pending* pending = stackalloc Pending[MaxPending];
        float* distances = stackalloc float[Width];
        int count = 0;
        var originX = Vector256.Create(ray.Origin.X);
        var originY = Vector256.Create(ray.Origin.Y);
        var originZ = Vector256.Create(ray.Origin.Z);
        var inverseX = Vector256.Create(ray.Inverse.X);
        var inverseY = Vector256.Create(ray.Inverse.Y);
        var inverseZ = Vector256.Create(ray.Inverse.Z);
        int nearX = ray.Inverse.X < 0f ? 3 * Width : 0;
        int farX = 3 * Width - nearX;
        int nearY = ray.Inverse.Y < 0f ? 4 * Width : Width;
        int farY = 5 * Width - nearY;
        int nearZ = ray.Inverse.Z < 0f ? 5 * Width : 2 * Width;
        int farZ = 7 * Width - nearZ;

        ref Node nodes = ref MemoryMarshal.GetArrayDataReference(_nodes);
        int at = 0;
        while (true)
        {
            ref Node node = ref Unsafe.Add(ref nodes, at);
            ref float sides = ref node.Sides[0];
            Vector256<float> enterX = (Vector256.LoadUnsafe(ref sides, (nuint)nearX) - originX) * inverseX;
            Vector256<float> enterY = (Vector256.LoadUnsafe(ref sides, (nuint)nearY) - originY) * inverseY;
            Vector256<float> enterZ = (Vector256.LoadUnsafe(ref sides, (nuint)nearZ) - originZ) * inverseZ;
            Vector256<float> enter = Vector256.Max(Vector256.Max(enterX, enterY), Vector256.Max(enterZ, Vector256<float>.Zero));
            Vector256<float> leaveX = (Vector256.LoadUnsafe(ref sides, (nuint)farX) - originX) * inverseX;
            Vector256<float> leaveY = (Vector256.LoadUnsafe(ref sides, (nuint)farY) - originY) * inverseY;
            Vector256<float> leaveZ = (Vector256.LoadUnsafe(ref sides, (nuint)farZ) - originZ) * inverseZ;
            Vector256<float> leave = Vector256.Min(Vector256.Min(leaveX, leaveY), Vector256.Min(leaveZ, Vector256.Create(nearest)));
            uint met = Vector256.LessThanOrEqual(enter, leave).ExtractMostSignificantBits() & ((1u << node.Count) - 1);

            // Usually only one branch is hit, which needs no sorting and no stack.
            if (met != 0 && (met & (met - 1)) == 0)
            {
                int only = node.Children[BitOperations.TrailingZeroCount(met)];
                if (only >= 0)
                {
                    at = only;
                    continue;
                }
                visitor.Visit(~only, ref nearest);
                met = 0;
            }

            int first = count;
            if (met != 0)
                enter.Store(distances);
            while (met != 0)
            {
                int slot = BitOperations.TrailingZeroCount(met);
                met &= met - 1;
                float distance = distances[slot];
                int place = count++;
                while (place > first && pending[place - 1].Distance < distance)
                {
                    pending[place] = pending[place - 1];
                    place--;
                }
                pending[place] = new Pending { Distance = distance, Child = node.Children[slot] };
            }

            while (true)
            {
                if (count == 0)
                    return;
                Pending next = pending[--count];
                if (next.Distance > nearest)
                    continue;
                if (next.Child < 0)
                {
                    visitor.Visit(~next.Child, ref nearest);
                    continue;
                }
                at = next.Child;
                break;
            }
        }
    }

    /// <summary>Visits the leaves whose boxes intersect a box.</summary>
    [SkipLocalsInit]
    public void Find<T>(Vector3 low, Vector3 high, ref T visitor)
        where T : struct, IVisitor
    {
        if (_nodes.Length == 0)
            return;
        int* pending = stackalloc int[MaxPending];
        int count = 0;
        float ignored = 0f;
        pending[count++] = 0;
        while (count > 0)
        {
            ref Node node = ref _nodes[pending[--count]];
            ref float sides = ref node.Sides[0];
            Vector256<float> apart =
                Vector256.GreaterThan(Vector256.LoadUnsafe(ref sides), Vector256.Create(high.X))
                | Vector256.GreaterThan(Vector256.LoadUnsafe(ref sides, Width), Vector256.Create(high.Y))
                | Vector256.GreaterThan(Vector256.LoadUnsafe(ref sides, 2 * Width), Vector256.Create(high.Z))
                | Vector256.LessThan(Vector256.LoadUnsafe(ref sides, 3 * Width), Vector256.Create(low.X))
                | Vector256.LessThan(Vector256.LoadUnsafe(ref sides, 4 * Width), Vector256.Create(low.Y))
                | Vector256.LessThan(Vector256.LoadUnsafe(ref sides, 5 * Width), Vector256.Create(low.Z));
            uint met = ~apart.ExtractMostSignificantBits() & ((1u << node.Count) - 1);
            while (met != 0)
            {
                int slot = BitOperations.TrailingZeroCount(met);
                met &= met - 1;
                int child = node.Children[slot];
                if (child < 0)
                    visitor.Visit(~child, ref ignored);
                else
                    pending[count++] = child;
            }
        }
    }
}
