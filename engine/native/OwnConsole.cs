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

    public static void Close()
    {
        if (!IsThere) return;
        // What is written to a console that has gone might reach a file that was opened since.
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        LetGo();
    }

    [DllImport("kernel32", EntryPoint = "GetConsoleProcessList")]
    private static extern uint CountUsers([Out] uint[] programs, uint room);

    [DllImport("kernel32", EntryPoint = "FreeConsole")]
    private static extern int LetGo();
}
