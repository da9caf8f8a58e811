namespace Engine;

/// <summary>Replaces whole files. If the disk is full or the game crashes meanwhile, the old content remains.</summary>
public static class SafeFile
{
    private const int PauseMilliseconds = 25;
    private const int MaxPauses = 120;

    /// <summary>Error codes of Windows for a file that another process has open.</summary>
    private static readonly int[] _sharingErrors = [unchecked((int)0x80070020), unchecked((int)0x80070005)];

    private static readonly string _leftovers = $"*.{new string('?', 32)}.new";

    public static void Write(string path, ReadOnlySpan<byte> content, bool onlyForOwner = false)
    {
        string folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        string beside = $"{path}.{Guid.NewGuid():N}.new";
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (onlyForOwner && !OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var stream = new FileStream(beside, options))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            Replace(beside, path);
        }
        catch
        {
            Delete(beside);
            throw;
        }
    }

    /// <summary>Moves a new file to its final path.</summary>
    public static void Replace(string made, string path) => RunWithRetries(() => File.Move(made, path, overwrite: true));

    public static void Delete(string path) => RunWithRetries(() => File.Delete(path));

    /// <summary>Moves or deletes a file. On Windows, retries for a while if another program has the file open.</summary>
    private static void RunWithRetries(Action change)
    {
        for (int pauses = 0; ; pauses++)
        {
            try
            {
                change();
                return;
            }
            catch (Exception error) when (OperatingSystem.IsWindows() && pauses < MaxPauses && _sharingErrors.Contains(error.HResult))
            {
                Thread.Sleep(PauseMilliseconds);
            }
        }
    }

    /// <summary>Deletes temporary files below a folder that were left by processes killed while writing.</summary>
    public static void ClearLeftovers(string folder)
    {
        if (!Directory.Exists(folder))
            return;
        // A recent file may belong to a game that is still running.
        DateTime old = DateTime.UtcNow.AddHours(-1);
        foreach (string file in Directory.EnumerateFiles(folder, _leftovers, new EnumerationOptions { RecurseSubdirectories = true }))
        {
            try
            {
                if (File.GetLastWriteTimeUtc(file) < old)
                    File.Delete(file);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The file only wastes some disk space.
                Log.Warning($"{Path.GetFileName(file)} can't be deleted: {error.Message}", error);
            }
        }
    }

    /// <summary>Renames a damaged file so that it can be examined later, and logs a warning.</summary>
    public static void SetAside(string path, string reason)
    {
        string aside = path + ".damaged";
        for (int copy = 2; File.Exists(aside); copy++)
            aside = $"{path}.damaged{copy}";
        File.Move(path, aside);
        Log.Warning($"{Path.GetFileName(path)} is damaged ({reason}); it is kept as {aside}");
    }

    /// <summary>Sets a file aside. If this fails, only logs a warning.</summary>
    public static void TrySetAside(string path, string reason)
    {
        try
        {
            SetAside(path, reason);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{Path.GetFileName(path)} is damaged ({reason}) and can't be moved: {error.Message}", error);
        }
    }
}
