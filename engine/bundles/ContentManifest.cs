namespace Engine;

/// <summary>Lists bundles with their hashes and dependencies. The manifest itself is also stored in a bundle.</summary>
public sealed class ContentManifest : DataAsset
{
    [Storable]
    internal sealed class Entry
    {
        [Authored]
        internal string Name = "";

        [Authored]
        internal string Hash = "";

        [Authored]
        internal uint CheckSum;

        [Authored]
        internal List<string> Dependencies = [];
    }

    [Authored]
    private readonly List<Entry> _bundles = [];

    private Dictionary<string, Entry>? _byName;

    public IReadOnlyList<string> BundleNames => [.. _bundles.Select(static entry => entry.Name)];

    /// <summary>Returns the hash of a bundle; default if it isn't listed.</summary>
    public ContentHash GetHash(string bundle) => ContentHash.Parse(Find(bundle)?.Hash);

    public uint GetCheckSum(string bundle) => Find(bundle)?.CheckSum ?? 0;

    /// <summary>Returns the bundles that must be opened before this bundle, in this order.</summary>
    public IReadOnlyList<string> GetAllDependencies(string bundle) => Find(bundle)?.Dependencies ?? [];

    /// <summary>Adds a bundle with its direct dependencies.</summary>
    public void Add(string name, ContentHash hash, uint checkSum, IEnumerable<string> directDependencies)
    {
        _bundles.Add(
            new Entry
            {
                Name = name,
                Hash = hash.ToString(),
                CheckSum = checkSum,
                Dependencies = [.. directDependencies],
            }
        );
        _byName = null;
    }

    /// <summary>Adds the indirect dependencies, once all bundles are listed.</summary>
    public void Complete()
    {
        foreach (Entry entry in _bundles)
        {
            var all = new List<string>();
            Collect(entry, all);
            all.Remove(entry.Name);
            entry.Dependencies = all;
        }

        void Collect(Entry entry, List<string> all)
        {
            foreach (string name in entry.Dependencies)
            {
                if (all.Contains(name) || Find(name) is not { } needed)
                    continue;
                all.Add(name);
                Collect(needed, all);
                // Move the bundle behind its own dependencies, which must be opened first.
                all.Remove(name);
                all.Add(name);
            }
        }
    }

    private Entry? Find(string bundle)
    {
        _byName ??= _bundles.ToDictionary(static entry => entry.Name);
        return _byName.GetValueOrDefault(bundle);
    }
}
