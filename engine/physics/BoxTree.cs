using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>A ray as the box tree reads it.</summary>
internal readonly struct TreeRay
{
    // Keeps the inverse finite for rays along an axis.
    private const float SmallestPart = 1e-18f;

    public readonly Vector3 Origin, Direction, Inverse;

    public TreeRay(Vector3 origin, Vector3 direction)
    {
        Origin = origin;
        Direction = direction;
        Inverse = new Vector3(Invert(direction.X), Invert(direction.Y), Invert(direction.Z));
    }

    private static float Invert(float part) => 1f / (MathF.Abs(part) < SmallestPart ? MathF.CopySign(SmallestPart, part) : part);
}

/// <summary>Boxes in a tree of eight branches a node, tested all at once. Never changed once built, so any thread may search it.</summary>
internal sealed unsafe class BoxTree
{
    public const int Width = 8;

    private const int MostPending = 256;
    private const int BinCount = 12;

    /// <summary>A leaf's items lie one after the other in the order of the tree.</summary>
    public interface IVisitor
    {
        /// <summary>Looks at a leaf; a hit shortens the rest of the search.</summary>
        void Visit(int leaf, ref float nearest);
    }

    private struct Node
    {
        // Low x, y, z and high x, y, z of all eight boxes.
        public fixed float Sides[6 * Width];

        // A node, or the complement of a leaf.
        public fixed int Children[Width];
        public int Count;
    }

    private struct Pending
    {
        public float Distance;
        public int Child;
    }

    private readonly Node[] _nodes;

    /// <summary>The items' numbers, leaf after leaf.</summary>
    public readonly int[] Order;
    public readonly (int Start, int Count)[] Leaves;

    public BoxTree(ReadOnlySpan<Bounds> boxes, int mostInLeaf)
    {
        var builder = new Builder(boxes, mostInLeaf);
        Order = builder.Order;
        _nodes = [.. builder.Nodes];
        Leaves = [.. builder.Leaves];
    }

    /// <summary>The item of a leaf that holds only one.</summary>
    public int ItemOf(int leaf) => Order[Leaves[leaf].Start];

    /// <summary>Visits the leaves that a ray meets before the nearest hit, the closest first.</summary>
    [SkipLocalsInit]
    public void Cast<T>(in TreeRay ray, ref float nearest, ref T visitor) where T : struct, IVisitor
    {
        if (_nodes.Length == 0) return;
        Pending* pending = stackalloc Pending[MostPending];
        float* distances = stackalloc float[Width];
        int count = 0;
        var originX = Vector256.Create(ray.Origin.X);
        var originY = Vector256.Create(ray.Origin.Y);
        var originZ = Vector256.Create(ray.Origin.Z);
        var inverseX = Vector256.Create(ray.Inverse.X);
        var inverseY = Vector256.Create(ray.Inverse.Y);
        var inverseZ = Vector256.Create(ray.Inverse.Z);
        int nearX = ray.Inverse.X < 0f ? 3 * Width : 0, farX = 3 * Width - nearX;
        int nearY = ray.Inverse.Y < 0f ? 4 * Width : Width, farY = 5 * Width - nearY;
        int nearZ = ray.Inverse.Z < 0f ? 5 * Width : 2 * Width, farZ = 7 * Width - nearZ;

        ref Node nodes = ref MemoryMarshal.GetArrayDataReference(_nodes);
        int at = 0;
        while (true)
        {
            ref Node node = ref Unsafe.Add(ref nodes, at);
            ref float sides = ref node.Sides[0];
            Vector256<float> enter = Vector256.Max(
                Vector256.Max((Vector256.LoadUnsafe(ref sides, (nuint)nearX) - originX) * inverseX, (Vector256.LoadUnsafe(ref sides, (nuint)nearY) - originY) * inverseY),
                Vector256.Max((Vector256.LoadUnsafe(ref sides, (nuint)nearZ) - originZ) * inverseZ, Vector256<float>.Zero));
            Vector256<float> leave = Vector256.Min(
                Vector256.Min((Vector256.LoadUnsafe(ref sides, (nuint)farX) - originX) * inverseX, (Vector256.LoadUnsafe(ref sides, (nuint)farY) - originY) * inverseY),
                Vector256.Min((Vector256.LoadUnsafe(ref sides, (nuint)farZ) - originZ) * inverseZ, Vector256.Create(nearest)));
            uint met = Vector256.LessThanOrEqual(enter, leave).ExtractMostSignificantBits() & ((1u << node.Count) - 1);

            // Mostly a single branch is met: no need to sort or to remember it.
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
            if (met != 0) enter.Store(distances);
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
                if (count == 0) return;
                Pending next = pending[--count];
                if (next.Distance > nearest) continue;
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

    /// <summary>Visits the leaves whose boxes touch a box.</summary>
    [SkipLocalsInit]
    public void Find<T>(Vector3 low, Vector3 high, ref T visitor) where T : struct, IVisitor
    {
        if (_nodes.Length == 0) return;
        int* pending = stackalloc int[MostPending];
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
                if (child < 0) visitor.Visit(~child, ref ignored);
                else pending[count++] = child;
            }
        }
    }

    /// <summary>Splits the items where boxes of both halves stay smallest, eight parts a node.</summary>
    private ref struct Builder
    {
        public readonly int[] Order;
        public readonly List<Node> Nodes = [];
        public readonly List<(int Start, int Count)> Leaves = [];

        private readonly ReadOnlySpan<Bounds> _boxes;
        private readonly int _mostInLeaf;

        private struct Part
        {
            public int Start, Count;
            public Vector3 Low, High;

            public readonly float Area
            {
                get
                {
                    Vector3 size = High - Low;
                    return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
                }
            }
        }

        public Builder(ReadOnlySpan<Bounds> boxes, int mostInLeaf)
        {
            _boxes = boxes;
            _mostInLeaf = mostInLeaf;
            Order = new int[boxes.Length];
            for (int i = 0; i < Order.Length; i++) Order[i] = i;
            if (boxes.Length > 0) Build(Measure(0, boxes.Length));
        }

        private int Build(Part whole)
        {
            Span<Part> parts = stackalloc Part[Width];
            parts[0] = whole;
            int count = 1;
            while (count < Width)
            {
                int widest = -1;
                float widestArea = -1f;
                for (int i = 0; i < count; i++)
                {
                    if (parts[i].Count <= _mostInLeaf || parts[i].Area <= widestArea) continue;
                    widest = i;
                    widestArea = parts[i].Area;
                }
                if (widest < 0) break;
                Part split = parts[widest];
                int middle = Split(split);
                parts[widest] = Measure(split.Start, middle - split.Start);
                parts[count++] = Measure(middle, split.Start + split.Count - middle);
            }

            int index = Nodes.Count;
            Nodes.Add(default);
            var node = new Node { Count = count };
            for (int i = 0; i < count; i++)
            {
                (node.Sides[i], node.Sides[Width + i], node.Sides[2 * Width + i]) = (parts[i].Low.X, parts[i].Low.Y, parts[i].Low.Z);
                (node.Sides[3 * Width + i], node.Sides[4 * Width + i], node.Sides[5 * Width + i]) = (parts[i].High.X, parts[i].High.Y, parts[i].High.Z);
                if (parts[i].Count > _mostInLeaf)
                {
                    node.Children[i] = Build(parts[i]);
                    continue;
                }
                node.Children[i] = ~Leaves.Count;
                Leaves.Add((parts[i].Start, parts[i].Count));
            }
            Nodes[index] = node;
            return index;
        }

        private readonly Part Measure(int start, int count)
        {
            Vector3 low = _boxes[Order[start]].Min, high = _boxes[Order[start]].Max;
            for (int i = start + 1; i < start + count; i++)
            {
                ref readonly Bounds box = ref _boxes[Order[i]];
                low = Vector3.Min(low, box.Min);
                high = Vector3.Max(high, box.Max);
            }
            return new Part { Start = start, Count = count, Low = low, High = high };
        }

        /// <summary>Reorders a part and answers where its second half begins.</summary>
        private readonly int Split(in Part part)
        {
            Vector3 low = _boxes[Order[part.Start]].Center, high = low;
            for (int i = part.Start + 1; i < part.Start + part.Count; i++)
            {
                Vector3 center = _boxes[Order[i]].Center;
                low = Vector3.Min(low, center);
                high = Vector3.Max(high, center);
            }
            Vector3 size = high - low;
            int axis = size.X > size.Y ? size.X > size.Z ? 0 : 2 : size.Y > size.Z ? 1 : 2;
            int half = part.Start + part.Count / 2;
            if (size[axis] <= 1e-6f) return half;

            float from = low[axis], scale = BinCount * 0.9999f / size[axis];
            Span<Part> bins = stackalloc Part[BinCount];
            bins.Clear();
            for (int i = part.Start; i < part.Start + part.Count; i++)
            {
                ref readonly Bounds box = ref _boxes[Order[i]];
                ref Part bin = ref bins[(int)((box.Center[axis] - from) * scale)];
                bin.Low = bin.Count == 0 ? box.Min : Vector3.Min(bin.Low, box.Min);
                bin.High = bin.Count == 0 ? box.Max : Vector3.Max(bin.High, box.Max);
                bin.Count++;
            }

            // What each cut costs: area times items on both sides.
            Span<float> costs = stackalloc float[BinCount];
            costs.Clear();
            Sweep(bins, costs, 0, 1);
            Sweep(bins, costs, BinCount - 1, -1);
            int cut = -1;
            float best = float.PositiveInfinity;
            for (int i = 1; i < BinCount; i++)
            {
                if (costs[i] >= best) continue;
                best = costs[i];
                cut = i;
            }
            if (cut < 0) return half;

            int left = part.Start, right = part.Start + part.Count - 1;
            while (left <= right)
            {
                if ((int)((_boxes[Order[left]].Center[axis] - from) * scale) < cut) left++;
                else
                {
                    (Order[left], Order[right]) = (Order[right], Order[left]);
                    right--;
                }
            }
            return left == part.Start || left == part.Start + part.Count ? half : left;
        }

        /// <summary>Adds the cost of one side to every cut; a cut lies before the bin of its number.</summary>
        private static void Sweep(Span<Part> bins, Span<float> costs, int from, int way)
        {
            Part sum = default;
            for (int i = from; i >= 0 && i < BinCount; i += way)
            {
                int cut = way > 0 ? i : i + 1;
                if (cut > 0 && cut < BinCount) costs[cut] += sum.Count == 0 ? float.PositiveInfinity : sum.Area * sum.Count;
                if (bins[i].Count == 0) continue;
                sum.Low = sum.Count == 0 ? bins[i].Low : Vector3.Min(sum.Low, bins[i].Low);
                sum.High = sum.Count == 0 ? bins[i].High : Vector3.Max(sum.High, bins[i].High);
                sum.Count += bins[i].Count;
            }
        }
    }
}
