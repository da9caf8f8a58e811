using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Windows opens a console for a game that is started from its folder. Once the game has a window nobody needs it, and whoever closed it
/// would end the game.
/// </summary>
public static class OwnConsole
{
    /// <summary>The player's terminal isn't the game's own: another program uses it as well.</summary>
    public static bool IsThere => OperatingSystem.IsWindows() && CountUsers(new uint[1], 1) == 1;

    /// <summary>What the game says goes there once its console has. Null before, and where nothing can be written.</summary>
    public static string? LogFile { get; private set; }

    public static void Close()
    {
        if (!IsThere) return;
        // What is written to a console that has gone might reach a file that was opened since.
        TextWriter log = TextWriter.Synchronized(OpenLog());
        Console.SetOut(log);
        Console.SetError(log);
        LetGo();
    }

    private static TextWriter OpenLog()
    {
        string file = Path.Combine(Device.PersistentFolder, "log.txt");
        try
        {
            // Whoever starts the game again after a crash may still want to know why.
            if (File.Exists(file)) File.Move(file, Path.Combine(Device.PersistentFolder, "log-before.txt"), overwrite: true);
            var log = new ShortLog(file);
            LogFile = file;
            return log;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return TextWriter.Null;
        }
    }

    [DllImport("kernel32", EntryPoint = "GetConsoleProcessList")]
    private static extern uint CountUsers([Out] uint[] programs, uint room);

    [DllImport("kernel32", EntryPoint = "FreeConsole")]
    private static extern int LetGo();

    /// <summary>A fault in each frame mustn't fill the disk.</summary>
    private sealed class ShortLog : StreamWriter
    {
        private const int MostBytes = 10_000_000;

        public ShortLog(string file) : base(file) => AutoFlush = true;

        public override void WriteLine(string? line)
        {
            if (BaseStream.Position < MostBytes) base.WriteLine(line);
        }
    }
}
