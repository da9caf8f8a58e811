using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The console that Windows opens when the game is started from its folder. The game removes the console, because closing it by hand would end the
/// game.
/// </summary>
public static class OwnConsole
{
    /// <summary>Whether only the game uses the console. A terminal is also used by its shell.</summary>
    public static bool IsOwnConsole => OperatingSystem.IsWindows() && CountUsers(new uint[1], 1) == 1;

    public static void Close()
    {
        if (!IsOwnConsole)
            return;
        // Discard later output. Windows may reuse the console's handles for files, and the output would end up in them.
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        FreeConsole();
    }

    [DllImport("kernel32", EntryPoint = "GetConsoleProcessList")]
    private static extern uint CountUsers([Out] uint[] programs, uint room);

    [DllImport("kernel32", EntryPoint = "FreeConsole")]
    private static extern int FreeConsole();
}
