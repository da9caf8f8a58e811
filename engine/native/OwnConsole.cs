using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The console that Windows opens for a game that is started from its folder. If the player closed it, the game would end. <see cref="Close"/>
/// removes it without ending the game.
/// </summary>
public static class OwnConsole
{
    /// <summary>
    /// Whether the game is the only program that uses the console. A terminal in which the player started the game is also used by its shell.
    /// </summary>
    public static bool IsOwnConsole => OperatingSystem.IsWindows() && CountUsers(new uint[1], 1) == 1;

    public static void Close()
    {
        if (!IsOwnConsole) return;
        // Discard later output, which could otherwise end up in a file: Windows may give the console's handles to files that are opened later.
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        FreeConsole();
    }

    [DllImport("kernel32", EntryPoint = "GetConsoleProcessList")]
    private static extern uint CountUsers([Out] uint[] programs, uint room);

    [DllImport("kernel32", EntryPoint = "FreeConsole")]
    private static extern int FreeConsole();
}
