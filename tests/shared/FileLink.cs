namespace Zorvik;

/// <summary>Makes a file available under a second path: as a link, or as a copy on Windows, where most users may not create links.</summary>
internal static class FileLink
{
    public static void Make(string place, string file)
    {
        if (OperatingSystem.IsWindows()) File.Copy(file, place);
        else File.CreateSymbolicLink(place, file);
    }
}
