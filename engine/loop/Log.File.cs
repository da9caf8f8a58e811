using System.Globalization;

namespace Engine;

// Writes the log to a file beside the saved game.
public static partial class Log
{
    /// <summary>Maximum size of the log file. An error in every frame could otherwise fill the disk.</summary>
    private const int MaxFileBytes = 10_000_000;

    private static readonly Lock _fileLock = new();
    private static StreamWriter? _file;

    /// <summary>The path of the log file, or <c>null</c> while there is none.</summary>
    public static string? FilePath { get; private set; }

    /// <summary>Writes all further lines to <c>log.txt</c> in the folder. The file of the previous start becomes <c>log-before.txt</c>.</summary>
    public static void OpenFile(string folder)
    {
        string path = Path.Combine(folder, "log.txt");
        try
        {
            lock (_fileLock)
            {
                _file?.Dispose();
                _file = null;
                FilePath = null;
                if (File.Exists(path))
                    SafeFile.Replace(path, Path.Combine(folder, "log-before.txt"));
                _file = new StreamWriter(path) { AutoFlush = true };
                FilePath = path;
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ToConsole = true;
            Warning($"The log can't be written to {path}: {error}");
        }
    }

    private static void WriteToFile(string line)
    {
        lock (_fileLock)
        {
            if (_file is null)
                return;
            try
            {
                if (_file.BaseStream.Position > MaxFileBytes)
                {
                    // Keep the start, which contains the first error, and replace the rest.
                    _file.BaseStream.SetLength(MaxFileBytes / 2);
                    _file.WriteLine("\n... The log was full. Some lines are missing here.");
                }
                _file.WriteLine($"{DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture)} {line}");
            }
            catch (IOException)
            {
                // The disk is full.
            }
        }
    }
}
