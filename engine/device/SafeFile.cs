namespace Engine;

/// <summary>Replaces whole files so that a crash or a full disk leaves the old content.</summary>
public static class SafeFile
{
    public static void Write(string path, ReadOnlySpan<byte> content, bool onlyForOwner = false)
    {
        string folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        string beside = $"{path}.{Guid.NewGuid():N}.new";
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (onlyForOwner && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var stream = new FileStream(beside, options))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>Moves a file that can't be read out of the way, for someone to look at, and says so once.</summary>
    public static void SetAside(string path, string reason)
    {
        string aside = path + ".damaged";
        File.Move(path, aside, overwrite: true);
        Log.Warning($"{Path.GetFileName(path)} is damaged ({reason}); it is kept as {aside}");
    }
}
