using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Windows opens a console for a game that is started from its folder. Once the game has a window nobody needs it, and whoever closed it
/// would end the game.
/// </summary>
public static class OwnConsole
{
    /// <summary>One that another program uses as well, such as the player's terminal, stays.</summary>
    public static void Close()
    {
        if (!OperatingSystem.IsWindows() || CountUsers(new uint[1], 1) != 1) return;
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
