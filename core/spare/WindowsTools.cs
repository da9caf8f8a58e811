namespace Zorvik.Common;

public static class WindowsTools
{
    /// <summary>Finds a program by its path or in the folders of the PATH variable.</summary>
    public static string? FindExePath(string exeName)
    {
        if (File.Exists(exeName))
            return Path.GetFullPath(exeName);
        string folders = Environment.GetEnvironmentVariable("PATH") ?? "";
        return folders.Split(Path.PathSeparator).Select(folder => Path.Combine(folder, exeName)).FirstOrDefault(File.Exists);
    }
}
