using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// When its user logs out or the machine shuts down, Windows tells the program's window, and ends the program as soon as that has answered. So the
/// game saves before.
/// </summary>
internal static unsafe class SessionEnd
{
    private const int WindowProcedure = -4;
    private const uint EndSession = 0x16;

    private static nint _previousProcedure;

    /// <summary>Does nothing where the system tells it by a signal.</summary>
    public static void Register(SDL_Window* window)
    {
        if (!OperatingSystem.IsWindows()) return;
        nint handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
        _previousProcedure = SetWindowLong(handle, WindowProcedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&HandleMessage);
    }

    /// <param name="first">To the end of a session: whether it comes, or somebody has held it up.</param>
    [UnmanagedCallersOnly]
    private static nint HandleMessage(nint window, uint message, nint first, nint second)
    {
        if (message == EndSession && first != 0)
        {
            GameLoop.SaveAndStop();
            // The frame in work would go on without all that has just ended.
            Environment.Exit(0);
        }
        return CallWindowProc(_previousProcedure, window, message, first, second);
    }

    [DllImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static extern nint SetWindowLong(nint window, int what, nint value);

    [DllImport("user32", EntryPoint = "CallWindowProcW")]
    private static extern nint CallWindowProc(nint procedure, nint window, uint message, nint first, nint second);
}
