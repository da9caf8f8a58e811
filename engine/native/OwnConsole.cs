using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The console that Windows opens for a game that is started from its folder. The player doesn't need it once the game has a window, and
/// closing it would end the game.
/// </summary>
public static class OwnConsole
{
    /// <summary>Whether the console is the game's own. Other programs also use the terminal that a player starts the game in.</summary>
    public static bool IsOwnConsole => OperatingSystem.IsWindows() && CountUsers(new uint[1], 1) == 1;

    public static void Close()
    {
        if (!IsOwnConsole) return;
        // Windows may give the console's handles to files that are opened later.
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        FreeConsole();
    }

    [DllImport("kernel32", EntryPoint = "GetConsoleProcessList")]
    private static extern uint CountUsers([Out] uint[] programs, uint room);

    [DllImport("kernel32", EntryPoint = "FreeConsole")]
    private static extern int FreeConsole();
}
