namespace Zorvik;

/// <summary>Shows a file in a second place without a copy. Windows allows links to few people, so there it is one.</summary>
internal static class FileLink
{
    public static void Make(string place, string file)
    {
        if (OperatingSystem.IsWindows()) File.Copy(file, place);
        else File.CreateSymbolicLink(place, file);
    }
}
