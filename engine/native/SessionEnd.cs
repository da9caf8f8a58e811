using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Saves the game when the user logs out or shuts Windows down. Windows ends the process when <see cref="HandleMessage"/> returns, so the game is
/// saved there.
/// </summary>
internal static unsafe class SessionEnd
{
    private const int WindowProcedure = -4;
    private const uint EndSession = 0x16;

    private static nint _previousProcedure;

    /// <summary>Starts handling the message for the end of the session. Other systems send a signal instead.</summary>
    public static void Register(SDL_Window* window)
    {
        if (!OperatingSystem.IsWindows())
            return;
        nint handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
        _previousProcedure = SetWindowLong(
            handle,
            WindowProcedure,
            (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&HandleMessage
        );
    }

    /// <summary>Handles the window's messages: saves and exits when the session ends, and passes all other messages on.</summary>
    /// <param name="first">For the end of a session: non-zero if it really ends, 0 if it was cancelled.</param>
    [UnmanagedCallersOnly]
    private static nint HandleMessage(nint window, uint message, nint first, nint second)
    {
        if (message == EndSession && first != 0)
        {
            GameLoop.SaveAndStop();
            // Exit here: the game has been stopped, so the current frame can't continue.
            Environment.Exit(0);
        }
        return CallWindowProc(_previousProcedure, window, message, first, second);
    }

    [DllImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static extern nint SetWindowLong(nint window, int what, nint value);

    [DllImport("user32", EntryPoint = "CallWindowProcW")]
    private static extern nint CallWindowProc(nint procedure, nint window, uint message, nint first, nint second);
}
