namespace Engine;

/// <summary>Stores downloaded bundles on this machine. The cache can hold several versions of a bundle.</summary>
public static class BundleCache
{
    private const string FolderName = "bundles";

    private static Dictionary<string, HashSet<ContentHash>>? _versions;

    static BundleCache() => GameLoop.Ended += static () => _versions = null;

    private static Dictionary<string, HashSet<ContentHash>> Versions => _versions ??= ReadFolder();

    public static string NameOf(string address)
    {
        int query = address.IndexOf('?');
        if (query >= 0)
            address = address[..query];
        return address[(address.LastIndexOf('/') + 1)..];
    }

    public static bool Has(string address, ContentHash version) =>
        Versions.TryGetValue(NameOf(address), out HashSet<ContentHash>? versions) && versions.Contains(version);

    /// <summary>Downloads a bundle into the cache unless that version is already there.</summary>
    /// <param name="checkSum">If not 0, the file must have this check sum.</param>
    /// <param name="isContentHash">Whether the version is the hash of the content, which is then verified.</param>
    public static BundleDownload Download(string address, ContentHash version, uint checkSum = 0, bool isContentHash = false) =>
        new(address, version, checkSum, isContentHash);

    public static void Clear(string address, ContentHash version)
    {
        if (!Has(address, version))
            return;
        Versions[NameOf(address)].Remove(version);
        try
        {
            File.Delete(FileOf(address, version)!);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"BundleCache: {NameOf(address)} can't be deleted: {error.Message}", error);
        }
    }

    /// <summary>Deletes all versions of a bundle except one.</summary>
    public static void ClearOthers(string address, ContentHash currentVersion)
    {
        if (!Versions.TryGetValue(NameOf(address), out HashSet<ContentHash>? versions))
            return;
        foreach (ContentHash version in versions.ToArray())
            if (version != currentVersion)
                Clear(address, version);
    }

    /// <summary>Returns the path of a version in the cache, or null if the address contains no valid file name.</summary>
    internal static string? FileOf(string address, ContentHash version)
    {
        string name = NameOf(address);
        return name.Length == 0 || name is "." or ".."
            ? null
            : ContentFolder.GetPathWithin(Path.Combine(Device.PersistentFolder, FolderName), $"{name}/{version}");
    }

    internal static void AddVersion(string address, ContentHash version)
    {
        if (!Versions.TryGetValue(NameOf(address), out HashSet<ContentHash>? versions))
            Versions[NameOf(address)] = versions = [];
        versions.Add(version);
    }

    private static Dictionary<string, HashSet<ContentHash>> ReadFolder()
    {
        var folder = new DirectoryInfo(Path.Combine(Device.PersistentFolder, FolderName));
        if (!folder.Exists)
            return [];
        return folder
            .GetDirectories()
            .ToDictionary(
                static bundle => bundle.Name,
                static bundle =>
                    bundle
                        .GetFiles()
                        .Select(static file => ContentHash.Parse(file.Name))
                        .Where(static version => !version.IsNone)
                        .ToHashSet()
            );
    }
}
