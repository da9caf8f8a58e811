using SDL;
using static SDL.SDL3;

namespace Engine;

internal delegate void NativeEventHandler(in SDL_Event what);

/// <summary>Passes the system's events to the listeners at the start of each frame.</summary>
internal static class NativeEvents
{
    /// <summary>Raised on the main thread for each event, in order. Shortcuts for full screen don't raise it.</summary>
    public static event NativeEventHandler? Received;

    public static unsafe void Pump()
    {
        SDL_Event what;
        while (SDL_PollEvent(&what))
            Raise(what);
    }

    /// <summary>Handles an event from the system, or a simulated one.</summary>
    public static void Raise(in SDL_Event what)
    {
        switch (what.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN when IsFullScreenShortcut(what.key):
                if (!what.key.repeat)
                    Screen.FullScreen = !Screen.FullScreen;
                return;
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED when GameLoop.Closing?.Invoke() == true:
                break;
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_TERMINATING:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                GameLoop.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_WILL_ENTER_BACKGROUND:
                GameLoop.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
            case SDL_EventType.SDL_EVENT_DID_ENTER_FOREGROUND:
                GameLoop.SetPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                GameLoop.SetFocused(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                GameLoop.SetFocused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            // The refresh rate may be different now.
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
            case SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED:
                Screen.Measure();
                break;
        }
        Received?.Invoke(what);
    }

    /// <summary>Returns whether the key switches full screen: F11, or Alt with Enter.</summary>
    private static bool IsFullScreenShortcut(in SDL_KeyboardEvent stroke) =>
        stroke.scancode == SDL_Scancode.SDL_SCANCODE_F11
        || (
            stroke.scancode is SDL_Scancode.SDL_SCANCODE_RETURN or SDL_Scancode.SDL_SCANCODE_KP_ENTER
            && (stroke.mod & SDL_Keymod.SDL_KMOD_ALT) != 0
        );
}
