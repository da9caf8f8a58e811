/*
 * Builds the nodes, leaves and item order of a box tree, all from the constructor. Build starts
 * with one range of Order, splits it into up to eight parts, writes their boxes into a node, and
 * calls itself for parts that are still too large for a leaf. Split reorders a range around the
 * cheapest of a few cuts, and Measure then finds the box around each side. A part is a contiguous
 * range of Order, so a split may only move items within its own range, or finished leaves would
 * change.
 */
namespace Engine;

internal sealed unsafe partial class BoxTree
{
    private const int BinCount = 12;

    /// <summary>Builds the tree. Splits each node into up to eight parts with small bounding boxes.</summary>
    private ref struct Builder
    {
        /// <summary>
        /// A permutation of the item indices. The boxes themselves stay in place, and leaves refer
        /// to ranges of this array.
        /// </summary>
        public readonly int[] Order;
        public readonly List<Node> Nodes = [];
        public readonly List<(int Start, int Count)> Leaves = [];

        private readonly ReadOnlySpan<Bounds> _boxes;
        private readonly int _maxLeafSize;

        private struct Part
        {
            public int Start;
            public int Count;
            public Vector3 Low;
            public Vector3 High;

            /// <summary>
            /// Half the surface area, which is enough because areas are only compared with each
            /// other. A box of 1 by 2 by 3 gives 2 + 6 + 3 = 11.
            /// </summary>
            public readonly float Area
            {
                get
                {
                    Vector3 size = High - Low;
                    return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
                }
            }
        }

        /// <summary>
        /// Needs mostInLeaf to be at least 1, since a single item can't be divided further. Without
        /// boxes, Nodes stays empty, which the searches check before they read the root.
        /// </summary>
        public Builder(ReadOnlySpan<Bounds> boxes, int mostInLeaf)
        {
            _boxes = boxes;
            _maxLeafSize = mostInLeaf;
            Order = new int[boxes.Length];
            for (int i = 0; i < Order.Length; i++)
                Order[i] = i;
            if (boxes.Length > 0)
                Build(Measure(0, boxes.Length));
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
                    // Only parts too large for a leaf are candidates, and the one with the largest
                    // area is split next. If none is left, the node keeps fewer than eight
                    // children.
                    if (parts[i].Count <= _maxLeafSize || parts[i].Area <= widestArea)
                        continue;
                    widest = i;
                    widestArea = parts[i].Area;
                }
                if (widest < 0)
                    break;
                Part split = parts[widest];
                int middle = Split(split);
                parts[widest] = Measure(split.Start, middle - split.Start);
                parts[count++] = Measure(middle, split.Start + split.Count - middle);
            }

            // Reserves the slot before the recursion adds child nodes, so the root gets index 0,
            // where searches start. The finished node is a local copy and has to be stored back at
            // the end.
            int index = Nodes.Count;
            Nodes.Add(default);
            var node = new Node { Count = count };
            for (int i = 0; i < count; i++)
            {
                for (int axis = 0; axis < 3; axis++)
                {
                    node.Sides[axis * Width + i] = parts[i].Low[axis];
                    node.Sides[(axis + 3) * Width + i] = parts[i].High[axis];
                }
                if (parts[i].Count > _maxLeafSize)
                {
                    node.Children[i] = Build(parts[i]);
                    continue;
                }
                // The complement makes leaf indices negative, so leaf 0 becomes -1 and can't be
                // confused with node 0.
                node.Children[i] = ~Leaves.Count;
                Leaves.Add((parts[i].Start, parts[i].Count));
            }
            Nodes[index] = node;
            return index;
        }

        private readonly Part Measure(int start, int count)
        {
            Vector3 low = _boxes[Order[start]].Min;
            Vector3 high = _boxes[Order[start]].Max;
            for (int i = start + 1; i < start + count; i++)
            {
                ref readonly Bounds box = ref _boxes[Order[i]];
                low = Vector3.Min(low, box.Min);
                high = Vector3.Max(high, box.Max);
            }
            return new Part
            {
                Start = start,
                Count = count,
                Low = low,
                High = high,
            };
        }

        /// <summary>Reorders a part's items into two groups with small bounding boxes, and returns the start of the second group.</summary>
        private readonly int Split(in Part part)
        {
            Vector3 low = _boxes[Order[part.Start]].Center;
            Vector3 high = low;
            for (int i = part.Start + 1; i < part.Start + part.Count; i++)
            {
                Vector3 center = _boxes[Order[i]].Center;
                low = Vector3.Min(low, center);
                high = Vector3.Max(high, center);
            }
            // Cuts across the axis along which the centres, not the boxes, are spread furthest, as
            // items are assigned to a side by their centres.
            Vector3 size = high - low;
            int axis;
            if (size.X > size.Y)
                axis = size.X > size.Z ? 0 : 2;
            else
                axis = size.Y > size.Z ? 1 : 2;
            int half = part.Start + part.Count / 2;
            // The centres nearly coincide, so no cut could separate them and the scale below would
            // divide by almost zero. Halving by count still makes progress.
            if (size[axis] <= 1e-6f)
                return half;

            float from = low[axis];
            // The factor just below 1 keeps the highest centre inside the last bin. With a spread
            // of 2 the scale is 5.9994, so that centre maps to 11.9988 and thus bin 11, not 12.
            float scale = BinCount * 0.9999f / size[axis];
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

            // The cost of each cut: area times number of items, on both sides.
            Span<float> costs = stackalloc float[BinCount];
            costs.Clear();
            // The two sweeps add up in the same array, so a cut's cost is complete only after
            // both. Cut 0 is never considered, because nothing lies before it.
            Sweep(bins, costs, 0, 1);
            Sweep(bins, costs, BinCount - 1, -1);
            int cut = -1;
            float best = float.PositiveInfinity;
            for (int i = 1; i < BinCount; i++)
            {
                if (costs[i] >= best)
                    continue;
                best = costs[i];
                cut = i;
            }
            if (cut < 0)
                return half;

            int left = part.Start;
            int right = part.Start + part.Count - 1;
            while (left <= right)
            {
                // Uses the same formula as the binning above, so items land on the side for which
                // the cost was computed. After a swap, left stays put because the item that
                // arrived there is still untested.
                if ((int)((_boxes[Order[left]].Center[axis] - from) * scale) < cut)
                    left++;
                else
                {
                    (Order[left], Order[right]) = (Order[right], Order[left]);
                    right--;
                }
            }
            // If one side ended up empty, returns the middle instead, since Measure reads the
            // first item of a range and Build needs both parts to be smaller.
            return left == part.Start || left == part.Start + part.Count ? half : left;
        }

        /// <summary>Adds the costs of the items on one side of each cut. Cut n lies before bin n.</summary>
        private static void Sweep(Span<Part> bins, Span<float> costs, int from, int way)
        {
            Part sum = default;
            for (int i = from; i >= 0 && i < BinCount; i += way)
            {
                // The sum doesn't contain bin i yet. Going up, it covers the bins before i, which
                // is the near side of cut i; going down, it covers those after i, the far side of
                // cut i + 1.
                int cut = way > 0 ? i : i + 1;
                // An empty side costs infinity, so such a cut can't win.
                if (cut > 0 && cut < BinCount)
                    costs[cut] += sum.Count == 0 ? float.PositiveInfinity : sum.Area * sum.Count;
                if (bins[i].Count == 0)
                    continue;
                sum.Low = sum.Count == 0 ? bins[i].Low : Vector3.Min(sum.Low, bins[i].Low);
                sum.High = sum.Count == 0 ? bins[i].High : Vector3.Max(sum.High, bins[i].High);
                sum.Count += bins[i].Count;
            }
        }
    }
}
