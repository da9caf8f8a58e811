/*
 * Stores enabled shader keywords as numbers that the sets share through one static dictionary, and
 * raises Version on changes so that Material can tell when its cached keyword mask is outdated.
 */
using System.Collections.Concurrent;

namespace Engine;

/// <summary>A set of enabled shader keywords. It may contain names that no shader uses.</summary>
public sealed class KeywordSet
{
    private static readonly ConcurrentDictionary<string, int> _numbers = new();

    private static int _lastNumber;

    private readonly HashSet<int> _on = [];

    /// <summary>
    /// Starts at 1, so a cached version of 0 matches no set.
    /// </summary>
    internal int Version { get; private set; } = 1;

    internal static int NumberOf(string keyword) => _numbers.GetOrAdd(keyword, static _ => Interlocked.Increment(ref _lastNumber));

    public bool this[string keyword]
    {
        get => _on.Contains(NumberOf(keyword));
        set
        {
            // Add and Remove return false if nothing changed, so enabling a keyword twice raises
            // Version once.
            bool isChanged = value ? _on.Add(NumberOf(keyword)) : _on.Remove(NumberOf(keyword));
            if (isChanged)
                Version++;
        }
    }

    public void Clear()
    {
        if (_on.Count == 0)
            return;
        _on.Clear();
        Version++;
    }

    public string[] ToArray() => [.. _numbers.Where(pair => _on.Contains(pair.Value)).Select(pair => pair.Key).Order()];

    public void CopyFrom(KeywordSet other)
    {
        _on.Clear();
        _on.UnionWith(other._on);
        Version++;
    }

    internal bool Has(int number) => _on.Contains(number);
}
