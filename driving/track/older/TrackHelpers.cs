using Zorvik.Graphics;

/// <summary>The quality level of a track. The track's name ends with the matching suffix, for example "_High".</summary>
public enum TrackResolution
{
    None = 0,
    Low = 1,
    High = 2,
    Med = 3,
    Q20 = 4,
}

/// <summary>Parses the paths of track content.</summary>
public static class TrackHelpers
{
    public const string DirectorySeparator = "/";
    public const string HighResSuffix = "_High";
    public const string LowResSuffix = "_Low";
    public const string MedResSuffix = "_Med";
    public const string Q20Suffix = "_Q20";

    public const TrackResolution DefaultResolution = TrackResolution.High;

    /// <summary>The suffixes of names by resolution.</summary>
    public static readonly string[] SufixNames = ["", LowResSuffix, HighResSuffix, MedResSuffix, Q20Suffix];

    /// <summary>Reads a track's resolution from the name of its root object. Without a suffix, returns the default resolution.</summary>
    public static TrackResolution GetTrackResolution(Component track)
    {
        TrackResolution resolution = GetFilePathResolution(track.Transform.Root.SceneObject.Name);
        return resolution == TrackResolution.None ? DefaultResolution : resolution;
    }

    public static TrackResolution GetFilePathResolution(string filePath) => FindResolution(RemoveExtension(filePath));

    public static string GetResolutionSuffixName(TrackResolution resolution) => SufixNames[(int)resolution];

    public static GraphicsQualityMode GetGraphicsQualityMode(TrackResolution resolution)
    {
        switch (resolution)
        {
            case TrackResolution.None:
                return GraphicsQualityMode.VeryHigh;
            case TrackResolution.Low:
                return GraphicsQualityMode.Low;
            case TrackResolution.Med:
                return GraphicsQualityMode.Medium;
            case TrackResolution.High:
                return GraphicsQualityMode.High;
            default:
                Log.Error("Unknown resolution");
                return GraphicsQualityMode.High;
        }
    }

    /// <summary>Removes the extension of a path. Names that consist only of an extension are returned unchanged.</summary>
    public static string RemoveExtension(string path) => path.LastIndexOf('.') is > 0 and var dot ? path[..dot] : path;

    public static string NormalizePath(string path) => path.Replace('\\', '/');

    public static string GetPath(string path) => DecomposeFilePath(path).Directory;

    public static string GetFileName(string path) => DecomposeFilePath(path).Name;

    /// <summary>Returns the name after the last separator of a path, or an empty string if there is no separator.</summary>
    public static string GetPathName(string path) => Split(path) is { Directory: { } } parts ? parts.Name : "";

    public static string GetParentPath(string path) => Split(path).Directory ?? "";

    public static (string Directory, string Name, string Extension) DecomposeFilePath(string path)
    {
        (string? directory, string rest) = Split(path);
        int dot = rest.LastIndexOf('.');
        return dot < 0 ? (directory ?? "", rest, "") : (directory ?? "", rest[..dot], rest[(dot + 1)..]);
    }

    public static string ComposeFilePath(string path, string fileName, string extension)
    {
        if (extension.Length > 0)
            fileName = $"{fileName}.{extension}";
        return path.Length > 0 ? path + DirectorySeparator + fileName : fileName;
    }

    public static string RemoveResolution(string name)
    {
        string suffix = GetResolutionSuffixName(FindResolution(name));
        return name[..^suffix.Length];
    }

    public static string ConvertFilePathResolution(string filePath, TrackResolution targetResolution)
    {
        (string path, string fileName, string extension) = DecomposeFilePath(filePath);
        return ComposeFilePath(path, RemoveResolution(fileName) + GetResolutionSuffixName(targetResolution), extension);
    }

    private static TrackResolution FindResolution(string name) =>
        (TrackResolution)
            Math.Max(
                0,
                Array.FindLastIndex(SufixNames, suffix => suffix.Length > 0 && name.EndsWith(suffix, StringComparison.OrdinalIgnoreCase))
            );

    private static (string? Directory, string Name) Split(string path)
    {
        path = NormalizePath(path);
        int separator = path.LastIndexOf('/');
        return separator < 0 ? (null, path) : (path[..separator], path[(separator + 1)..]);
    }
}
