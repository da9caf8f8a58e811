namespace Engine;

/// <summary>Replaces whole files so that a crash or a full disk leaves the old content.</summary>
public static class SafeFile
{
    private const int PauseMilliseconds = 25, MaxPauses = 120;

    /// <summary>What Windows answers while somebody looks into a file.</summary>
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
            if (onlyForOwner && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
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

    /// <summary>Gives a new file its place.</summary>
    public static void Replace(string made, string path) => RunWithRetries(() => File.Move(made, path, overwrite: true));

    public static void Delete(string path) => RunWithRetries(() => File.Delete(path));

    /// <summary>Windows neither moves nor deletes a file while somebody looks into it, such as a virus scanner into a new one.</summary>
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
                Log.Warning($"{Path.GetFileName(file)} can't be deleted: {error.Message}", error);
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
            Log.Warning($"{Path.GetFileName(path)} is damaged ({reason}) and can't be moved: {error.Message}", error);
        }
    }
}
