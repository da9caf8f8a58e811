using Zorvik.Graphics;

/// <summary>The form of a track for some quality. Its name ends with it.</summary>
public enum TrackResolution
{
    None = 0,
    Low = 1,
    High = 2,
    Med = 3,
    Q20 = 4,
}

/// <summary>Takes the paths of track content apart.</summary>
public static class TrackHelpers
{
    public const string DirectorySeparator = "/";
    public const string HighResSuffix = "_High", LowResSuffix = "_Low", MedResSuffix = "_Med", Q20Suffix = "_Q20";

    private static readonly (TrackResolution Resolution, string Suffix)[] _suffixes =
    [
        (TrackResolution.Low, LowResSuffix), (TrackResolution.Med, MedResSuffix), (TrackResolution.High, HighResSuffix),
        (TrackResolution.Q20, Q20Suffix),
    ];

    /// <summary>By the name of the topmost object. Without an ending it is the high one.</summary>
    public static TrackResolution GetTrackResolution(Component track)
    {
        TrackResolution resolution = GetFilePathResolution(track.Transform.Root.SceneObject.Name);
        return resolution == TrackResolution.None ? TrackResolution.High : resolution;
    }

    public static TrackResolution GetFilePathResolution(string path)
    {
        string name = RemoveExtension(path);
        return Array.Find(_suffixes, entry => name.EndsWith(entry.Suffix, StringComparison.OrdinalIgnoreCase)).Resolution;
    }

    public static string GetResolutionSuffixName(TrackResolution resolution) =>
        Array.Find(_suffixes, entry => entry.Resolution == resolution).Suffix ?? "";

    public static GraphicsQualityMode GetGraphicsQualityMode(TrackResolution resolution)
    {
        switch (resolution)
        {
            case TrackResolution.None: return GraphicsQualityMode.VeryHigh;
            case TrackResolution.Low: return GraphicsQualityMode.Low;
            case TrackResolution.Med: return GraphicsQualityMode.Medium;
            case TrackResolution.High: return GraphicsQualityMode.High;
            default:
                Log.Error("Unknown resolution");
                return GraphicsQualityMode.High;
        }
    }

    /// <summary>Names that are nothing but an extension stay.</summary>
    public static string RemoveExtension(string path) => path.LastIndexOf('.') is > 0 and var dot ? path[..dot] : path;

    public static string NormalizePath(string path) => path.Replace('\\', '/');

    public static string GetPath(string path) => DecomposeFilePath(path).Directory;
    public static string GetFileName(string path) => DecomposeFilePath(path).Name;

    /// <summary>What comes behind the last separator; nothing without one.</summary>
    public static string GetPathName(string path) => Split(path) is { Directory: { } } parts ? parts.Name : "";
    public static string GetParentPath(string path) => Split(path).Directory ?? "";

    public static (string Directory, string Name, string Extension) DecomposeFilePath(string path)
    {
        (string? directory, string rest) = Split(path);
        int dot = rest.LastIndexOf('.');
        return dot < 0 ? (directory ?? "", rest, "") : (directory ?? "", rest[..dot], rest[(dot + 1)..]);
    }

    public static string ComposeFilePath(string directory, string name, string extension)
    {
        if (extension.Length > 0) name = $"{name}.{extension}";
        return directory.Length > 0 ? directory + DirectorySeparator + name : name;
    }

    public static string RemoveResolution(string name)
    {
        string suffix = GetResolutionSuffixName(Array.Find(_suffixes, entry => name.EndsWith(entry.Suffix, StringComparison.OrdinalIgnoreCase)).Resolution);
        return name[..^suffix.Length];
    }

    public static string ConvertFilePathResolution(string path, TrackResolution resolution)
    {
        (string directory, string name, string extension) = DecomposeFilePath(path);
        return ComposeFilePath(directory, RemoveResolution(name) + GetResolutionSuffixName(resolution), extension);
    }

    private static (string? Directory, string Name) Split(string path)
    {
        path = NormalizePath(path);
        int separator = path.LastIndexOf('/');
        return separator < 0 ? (null, path) : (path[..separator], path[(separator + 1)..]);
    }
}
