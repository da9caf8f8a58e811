using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Tells the player something while the game has no window, as when it can't open one.</summary>
public static unsafe class NativeMessage
{
    /// <summary>Waits until it was read. Without a display the text is only printed.</summary>
    public static void Show(string text)
    {
        Log.Print(text, isError: true);
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Device.ProductName, text, null);
    }
}
