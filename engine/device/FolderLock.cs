namespace Engine;

/// <summary>
/// Keeps a folder of saved data for one running game: another one would write over what this one saves. It ends with the program, however that
/// ends.
/// </summary>
public sealed class FolderLock : IDisposable
{
    private const string FileName = "playing";
    private const int PauseMilliseconds = 50;

    /// <summary>What Linux, macOS and Windows answer when somebody else has the file.</summary>
    private static readonly int[] _lockedErrors = [11, 35, unchecked((int)0x80070020)];

    private readonly FileStream? _file;

    private FolderLock(FileStream? file) => _file = file;

    /// <summary>Null when another game has it. On a disk that can't be written there is nothing to keep, and anybody may play.</summary>
    /// <param name="patience">A game that was just closed may still be saving.</param>
    public static FolderLock? TryAcquire(string folder, TimeSpan patience)
    {
        for (long end = Environment.TickCount64 + (long)patience.TotalMilliseconds; ; Thread.Sleep(PauseMilliseconds))
        {
            try
            {
                Directory.CreateDirectory(folder);
                return new FolderLock(new FileStream(Path.Combine(folder, FileName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
            }
            catch (IOException error) when (_lockedErrors.Contains(error.HResult))
            {
                if (Environment.TickCount64 >= end) return null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return new FolderLock(null);
            }
        }
    }

    public void Dispose() => _file?.Dispose();
}
