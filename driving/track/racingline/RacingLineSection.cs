/*
 * Collects the items of parallel paths in one list per path, created up front for a fixed path
 * count, and enumerates them path by path.
 */
using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>A section of the road with a constant number of parallel paths. The first path is the main one.</summary>
public sealed class RacingLineSection : IEnumerable<RacingLineItem[]>
{
    /// <summary>
    /// The lists can differ in length, since items are added to each path separately.
    /// </summary>
    private readonly List<RacingLineItem>[] _ways;

    public RacingLineSection(int wayCount, bool isOnRoundabout)
    {
        _ways = new List<RacingLineItem>[wayCount];
        for (int i = 0; i < wayCount; i++)
            _ways[i] = [];
        IsOnRoundabout = isOnRoundabout;
    }

    public int WayCount => _ways.Length;
    public bool IsOnRoundabout { get; }

    /// <summary>
    /// Returns a copy, so items added later don't appear in it.
    /// </summary>
    public RacingLineItem[] Item(int wayIndex) => [.. _ways[wayIndex]];

    public void AddItem(int wayIndex, RacingLineItem item) => _ways[wayIndex].Add(item);

    public int GetItemCount(int wayIndex) => _ways[wayIndex].Count;

    public IEnumerator<RacingLineItem[]> GetEnumerator()
    {
        // Each array is copied only when the enumeration reaches its path.
        for (int i = 0; i < _ways.Length; i++)
            yield return Item(i);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
