using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Shows a message box of the system, for example when the game's window can't be opened.</summary>
public static unsafe class NativeMessage
{
    /// <summary>Width at which lines are wrapped, because the system's message box is as wide as its longest line.</summary>
    private const int CharactersPerLine = 60;

    /// <summary>Shows a message box and waits until it is closed. Without a display, the text is only printed.</summary>
    public static void Show(string text)
    {
        Log.Print(text, isError: true);
        SDL_ShowSimpleMessageBox(
            SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR,
            Device.ProductName,
            string.Join('\n', text.Split('\n').Select(Wrap)),
            null
        );
    }

    private static string Wrap(string line)
    {
        var wrapped = new StringBuilder();
        int length = 0;
        foreach (string word in line.Split(' '))
        {
            bool fits = length + word.Length < CharactersPerLine;
            if (length > 0)
                wrapped.Append(fits ? ' ' : '\n');
            wrapped.Append(word);
            length = (fits ? length + 1 : 0) + word.Length;
        }
        return wrapped.ToString();
    }
}
