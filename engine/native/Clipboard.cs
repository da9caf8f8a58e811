using static SDL.SDL3;

namespace Engine;

/// <summary>The system's clipboard, or one within the process if there is no window.</summary>
public static class Clipboard
{
    private static string _own = "";

    public static string Text
    {
        get => NativeWindow.IsOpen ? SDL_GetClipboardText() ?? "" : _own;
        set
        {
            _own = value;
            if (NativeWindow.IsOpen)
                SDL_SetClipboardText(value);
        }
    }
}
