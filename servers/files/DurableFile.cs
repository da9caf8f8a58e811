namespace Zorvik.Servers;

/// <summary>Replaces whole files. After a crash, a full disk or a power cut, a file has either its old content or the new one.</summary>
internal static class DurableFile
{
    private const int PauseMilliseconds = 25;
    private const int MaxPauses = 40;

    /// <param name="onlyForOwner">Whether other users of the machine can't read the file. Windows protects the player's folder instead.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool onlyForOwner = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string beside = $"{path}.new";
        // An earlier attempt may have left the file with other permissions.
        File.Delete(beside);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (onlyForOwner && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var stream = new FileStream(beside, options))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            Replace(beside, path);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>Moves the new file to its path. On Windows, retries for a second, because another request or a virus scanner may have it open.</summary>
    private static void Replace(string beside, string path)
    {
        for (int pauses = 0; ; pauses++)
        {
            try
            {
                File.Move(beside, path, overwrite: true);
                return;
            }
            catch (Exception error)
                when (OperatingSystem.IsWindows() && pauses < MaxPauses && error is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(PauseMilliseconds);
            }
        }
    }
}
