using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Tells the player something while the game has no window, as when it can't open one.</summary>
public static unsafe class NativeMessage
{
    /// <summary>The system's box is as wide as its longest line, whatever the screen's width.</summary>
    private const int CharactersPerLine = 60;

    /// <summary>Waits until it was read. Without a display the text is only printed.</summary>
    public static void Show(string text)
    {
        Log.Print(text, isError: true);
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Device.ProductName, string.Join('\n', text.Split('\n').Select(Wrap)), null);
    }

    private static string Wrap(string line)
    {
        var wrapped = new StringBuilder();
        int length = 0;
        foreach (string word in line.Split(' '))
        {
            bool fits = length + word.Length < CharactersPerLine;
            if (length > 0) wrapped.Append(fits ? ' ' : '\n');
            wrapped.Append(word);
            length = (fits ? length + 1 : 0) + word.Length;
        }
        return wrapped.ToString();
    }
}
