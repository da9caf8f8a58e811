namespace Engine;

/// <summary>Replaces whole files so that a crash or a full disk leaves the old content.</summary>
public static class SafeFile
{
    private static readonly string _leftovers = $"*.{new string('?', 32)}.new";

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

    /// <summary>Deletes what programs that were killed while they wrote have left below a folder.</summary>
    public static void ClearLeftovers(string folder)
    {
        if (!Directory.Exists(folder)) return;
        // A young one may belong to a game that runs at this moment.
        DateTime old = DateTime.UtcNow.AddHours(-1);
        foreach (string file in Directory.EnumerateFiles(folder, _leftovers, new EnumerationOptions { RecurseSubdirectories = true }))
        {
            try
            {
                if (File.GetLastWriteTimeUtc(file) < old) File.Delete(file);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // It only takes room.
                Log.Warning($"{Path.GetFileName(file)} can't be deleted: {error.Message}");
            }
        }
    }

    /// <summary>Moves a file that can't be read out of the way, for someone to look at, and says so once.</summary>
    public static void SetAside(string path, string reason)
    {
        string aside = path + ".damaged";
        for (int copy = 2; File.Exists(aside); copy++) aside = $"{path}.damaged{copy}";
        File.Move(path, aside);
        Log.Warning($"{Path.GetFileName(path)} is damaged ({reason}); it is kept as {aside}");
    }

    /// <summary>Sets a file aside for whoever goes on without it anyway. On a disk that can't be written, it stays where it is.</summary>
    public static void TrySetAside(string path, string reason)
    {
        try
        {
            SetAside(path, reason);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{Path.GetFileName(path)} is damaged ({reason}) and can't be moved: {error.Message}");
        }
    }
}
