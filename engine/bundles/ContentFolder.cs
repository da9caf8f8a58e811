namespace Engine;

/// <summary>Finds the bundles that ship with the game. Also protects against file names that lead out of a folder.</summary>
public static class ContentFolder
{
    public const string BundleExtension = ".bundle";
    public const string ResourcesFolder = "resources";
    public const string ScenesFolder = "scenes";

    /// <summary>Returns the full path of a file below a folder, or null if the name leads out of the folder.</summary>
    public static string? GetPathWithin(string folder, string name)
    {
        string root = Path.GetFullPath(folder + Path.DirectorySeparatorChar);
        string full = Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        return full.StartsWith(root, StringComparison.Ordinal) && !name.Contains('\0') ? full : null;
    }

    /// <summary>Returns the sorted paths of all bundles in <see cref="ResourcesFolder"/> or <see cref="ScenesFolder"/>.</summary>
    internal static IEnumerable<string> Bundles(string kind)
    {
        string folder = Path.Combine(Device.ReadOnlyFolder, kind);
        return Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "*" + BundleExtension, SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            : [];
    }
}
