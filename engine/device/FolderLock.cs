namespace Engine;

/// <summary>Locks a folder of saved data, so that two running games don't overwrite each other's data. The lock ends with the process.</summary>
public sealed class FolderLock : IDisposable
{
    private const string FileName = "playing";
    private const int PauseMilliseconds = 50;

    /// <summary>Error codes of Linux, macOS and Windows for a file that another process has locked.</summary>
    private static readonly int[] _lockedErrors = [11, 35, unchecked((int)0x80070020)];

    private readonly FileStream? _file;

    private FolderLock(FileStream? file) => _file = file;

    /// <summary>Locks the folder. Returns null if another game holds the lock. A read-only folder needs no lock.</summary>
    /// <param name="patience">How long to wait for a game that was just closed and may still be saving.</param>
    public static FolderLock? TryAcquire(string folder, TimeSpan patience)
    {
        for (long end = Environment.TickCount64 + (long)patience.TotalMilliseconds; ; Thread.Sleep(PauseMilliseconds))
        {
            try
            {
                Directory.CreateDirectory(folder);
                return new FolderLock(
                    new FileStream(Path.Combine(folder, FileName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None)
                );
            }
            catch (IOException error) when (_lockedErrors.Contains(error.HResult))
            {
                if (Environment.TickCount64 >= end)
                    return null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return new FolderLock(null);
            }
        }
    }

    public void Dispose() => _file?.Dispose();
}
