/*
 * Checks that IndexSort spreads items over buckets and links each bucket's items as a two-way
 * list, with safe sorting and without it. Chain walks such a list from its head and checks the
 * backward links while it yields the names that the test compares.
 */
using Zorvik.TrackCommon;

namespace Zorvik.Tests.Tracks;

public class IndexSortTests
{
    /// <summary>
    /// With two buckets, 3, 1 and 2 get index 0, while 11b, 12 and 11 get index 1. The safe order
    /// rises by distance and puts the later 11 before the equal 11b. The other order is the input
    /// reversed.
    /// </summary>
    [Theory]
    [InlineData(true, "1 2 3 | 11 11b 12")]
    [InlineData(false, "2 1 3 | 11 12 11b")]
    public void IndexSortLinksTheItemsOfEachBucket(bool safe, string expected)
    {
        var sorter = new IndexSort<Tree>();
        Tree[] trees = [new(3), new(1), new(11, "b"), new(2), new(12), new(11)];
        // Fills the first two buckets and makes the array four long. The next sort must drop these
        // items but keep the length.
        sorter.Sort([new Tree(15), new Tree(1)], 4, safe);
        sorter.Sort(trees, 2, safe);
        Assert.Equal(4, sorter.HashMap.Length);
        Assert.All(sorter.HashMap[2..], Assert.Null);
        Assert.Equal(expected, string.Join(" | ", sorter.HashMap[..2].Select(static head => string.Join(' ', Chain(head!)))));
        sorter.Sort([], 1, safe);
        Assert.NotNull(sorter.HashMap[0]);
    }

    private static IEnumerable<string> Chain(Tree head)
    {
        Assert.Null(head.GetPrevious());
        for (IIndexSortable? tree = head; tree is not null; tree = tree.GetNext())
        {
            if (tree.GetNext() is { } next)
                Assert.Same(tree, next.GetPrevious());
            yield return tree.ToString()!;
        }
    }

    private sealed class Tree(float distance, string mark = "") : IIndexSortable
    {
        private IIndexSortable? _previous;
        private IIndexSortable? _next;

        public void SetPrevious(IIndexSortable? previous) => _previous = previous;

        public IIndexSortable? GetPrevious() => _previous;

        public void SetNext(IIndexSortable? next) => _next = next;

        public IIndexSortable? GetNext() => _next;

        public int CompareTo(IIndexSortable other) => distance.CompareTo(other.GetValue());

        public int GetIndex(float dimension) => Math.Min((int)dimension - 1, (int)(distance / 10f));

        public float GetValue() => distance;

        public void DebugLog(float dimension) { }

        public override string ToString() => $"{distance}{mark}";
    }
}
