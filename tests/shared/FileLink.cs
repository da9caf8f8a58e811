namespace Zorvik;

/// <summary>Makes a file available under a second path. On Windows this is a copy, because most users may not create links there.</summary>
internal static class FileLink
{
    public static void Make(string place, string file)
    {
        if (OperatingSystem.IsWindows())
            File.Copy(file, place);
        else
            File.CreateSymbolicLink(place, file);
    }
}
