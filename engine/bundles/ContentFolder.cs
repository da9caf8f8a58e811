namespace Engine;

/// <summary>What ships with the game, by kind. Names from data never lead out of it.</summary>
public static class ContentFolder
{
    public const string BundleExtension = ".bundle";
    public const string ResourcesFolder = "resources";
    public const string ScenesFolder = "scenes";

    /// <summary>The full path of a file below a folder, or null when the name leads elsewhere.</summary>
    public static string? GetPathWithin(string folder, string name)
    {
        string root = Path.GetFullPath(folder + Path.DirectorySeparatorChar);
        string full = Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        return full.StartsWith(root, StringComparison.Ordinal) && !name.Contains('\0') ? full : null;
    }

    /// <summary>The bundles of one kind, in the order of their names.</summary>
    internal static IEnumerable<string> Bundles(string kind)
    {
        string folder = Path.Combine(Device.ReadOnlyFolder, kind);
        return Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "*" + BundleExtension, SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];
    }
}
