using Zorvik.DownloadableData;
using Zorvik.Network;

namespace Zorvik;

/// <summary>Provides the downloadable circuits for scenes and tests.</summary>
internal static class Downloaded
{
    private static string Cache => Path.Combine(Device.PersistentFolder, "bundles");

    /// <summary>
    /// Adds all downloadable circuits to the cache, as if the player had downloaded them. Call this after the start of the game and before the first
    /// download.
    /// </summary>
    public static void CacheAll()
    {
        foreach ((string file, ContentHash hash) in Find())
        {
            string place = Path.Combine(Cache, Path.GetFileName(file), hash.ToString());
            Directory.CreateDirectory(Path.GetDirectoryName(place)!);
            if (!File.Exists(place))
                FileLink.Make(place, Path.GetFullPath(file));
        }
    }

    public static void ClearCache()
    {
        foreach (string folder in new[] { Cache, Path.Combine(Device.PersistentFolder, "DownloadableData") })
            if (Directory.Exists(folder))
                Directory.Delete(folder, recursive: true);
    }

    /// <summary>Opens the bundles directly, for scenes that are loaded without the rest of the game.</summary>
    public static void Open()
    {
        foreach ((string file, _) in Find())
            ContentBundle.Open(file);
    }

    private static IEnumerable<(string File, ContentHash Hash)> Find()
    {
        string folder = Path.Combine(Device.ReadOnlyFolder, DownloadFolder.Name);
        if (!Directory.Exists(folder))
            yield break;
        foreach (string manifest in Directory.EnumerateFiles(folder, "*.manifest", SearchOption.AllDirectories))
            yield return (manifest[..^".manifest".Length], DownloadableDataRequest.GetHash(File.ReadAllText(manifest)));
    }
}
