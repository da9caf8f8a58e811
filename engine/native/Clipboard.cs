using static SDL.SDL3;

namespace Engine;

/// <summary>Text on its way between programs, or within this one when it has no window.</summary>
public static class Clipboard
{
    private static string _own = "";

    public static string Text
    {
        get => NativeWindow.IsOpen ? SDL_GetClipboardText() ?? "" : _own;
        set
        {
            _own = value;
            if (NativeWindow.IsOpen) SDL_SetClipboardText(value);
        }
    }
}
