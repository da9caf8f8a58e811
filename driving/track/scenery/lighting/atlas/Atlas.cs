/*
 * Packs with a binary tree in which a leaf is free or filled, and any other node is divided into
 * two children that cover it exactly. Add sends a rectangle down from the root, takes its position
 * from the leaf it fills, and grows the bounds. Placed rectangles don't move, so the result
 * depends on the order of calls; LightmapsPacker adds wide items first and tries a larger atlas if
 * one doesn't fit.
 */
namespace Zorvik.RuntimeLightmaps;

/// <summary>Packs small rectangles into a large one without overlap.</summary>
public sealed class Atlas(int width, int height)
{
    public readonly Node root = new(new Rect(0, 0, width, height));
    private Rect _bounds;

    /// <summary>The bounds of all packed rectangles.</summary>
    public Rect Bounds => _bounds;

    /// <summary>Adds a rectangle. Returns null if it doesn't fit.</summary>
    public Node? Add(int width, int height)
    {
        if (root.Insert(width, height) is not { } node)
            return null;
        // A size of 0 means that nothing with an extent is packed yet, so the node's area replaces
        // the bounds.
        _bounds = _bounds is { width: 0, height: 0 } ? node.rect : Encapsulate(_bounds, node.rect);
        return node;
    }

    public static Rect Encapsulate(Rect rect1, Rect rect2)
    {
        var both = default(Rect);
        both.SetMinMax(
            Math.Min(rect1.xMin, rect2.xMin),
            Math.Min(rect1.yMin, rect2.yMin),
            Math.Max(rect1.xMax, rect2.xMax),
            Math.Max(rect1.yMax, rect2.yMax)
        );
        return both;
    }

    /// <summary>An area of the texture in texels.</summary>
    public struct Rect(int x, int y, int width, int height)
    {
        public int x = x;
        public int y = y;
        public int width = width;
        public int height = height;

        public readonly int xMin => x;
        public readonly int yMin => y;
        public readonly int xMax => x + width;
        public readonly int yMax => y + height;

        public void Scale(int scale)
        {
            x *= scale;
            y *= scale;
            width *= scale;
            height *= scale;
        }

        public void SetMinMax(int xMin, int yMin, int xMax, int yMax)
        {
            x = xMin;
            y = yMin;
            width = xMax - xMin;
            height = yMax - yMin;
        }
    }

    /// <summary>A free or occupied area, or one that is divided in two.</summary>
    public sealed class Node(Rect rect)
    {
        public readonly Rect rect = rect;
        /// <summary>
        /// Both are null in a leaf and both are set by a split, so IsLeaf tests only the first.
        /// </summary>
        public readonly Node?[] child = new Node?[2];
        public bool fill;

        public bool IsLeaf() => child[0] is null;

        public Node? Insert(int width, int height)
        {
            if (!IsLeaf())
                return child[0]!.Insert(width, height) ?? child[1]!.Insert(width, height);
            int right = rect.width - width;
            int above = rect.height - height;
            if (fill || right < 0 || above < 0)
                return null;
            if (right == 0 && above == 0)
            {
                fill = true;
                return this;
            }
            // Cuts where more room is left over. For 10 x 20 in a free 32 x 32 area, 22 remain to
            // the right and 12 above, so the first cut makes a 10 x 32 column and the recursive
            // call cuts that to 10 x 20.
            if (right > above)
            {
                child[0] = new Node(new Rect(rect.x, rect.y, width, rect.height));
                child[1] = new Node(new Rect(rect.x + width, rect.y, right, rect.height));
            }
            else
            {
                child[0] = new Node(new Rect(rect.x, rect.y, rect.width, height));
                child[1] = new Node(new Rect(rect.x, rect.y + height, rect.width, above));
            }
            return child[0]!.Insert(width, height);
        }
    }
}
