using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A typing event: a key that was pressed or repeats, or text that was entered.</summary>
public readonly record struct KeyStroke(Key Key, string Text);

/// <summary>The state of the keyboard in this frame.</summary>
public static class Keyboard
{
    /// <summary>Key codes from here on aren't characters.</summary>
    private const int FirstNonPrintable = 0x110000;

    private static readonly ButtonStates _keys = new((int)Key.Menu + 1);
    private static readonly List<KeyStroke> _strokes = [];
    private static bool _isTyping;
    private static bool _expectsText;

    public static bool WasAnyPressed => _keys.WasAnyPressed;

    /// <summary>
    /// The typing events of this frame, in order. Text is only reported while <see cref="IsTyping"/> or <see cref="ExpectsText"/> is set.
    /// </summary>
    public static IReadOnlyList<KeyStroke> Strokes => _strokes;

    /// <summary>Whether a text field has the keyboard. Keys then enter text and must not be used as controls.</summary>
    public static bool IsTyping
    {
        get => _isTyping;
        set
        {
            _isTyping = value;
            UpdateTextInput();
        }
    }

    /// <summary>Whether a text field is selected. Keys stay controls until the first character is entered.</summary>
    public static bool ExpectsText
    {
        get => _expectsText;
        set
        {
            _expectsText = value;
            UpdateTextInput();
        }
    }

    private static bool AcceptsText => _isTyping || _expectsText;

    public static bool IsHeld(Key key) => _keys.IsHeld((int)key);

    public static bool WasPressed(Key key) => _keys.WasPressed((int)key);

    public static bool WasReleased(Key key) => _keys.WasReleased((int)key);

    /// <summary>Returns the label of a key in the player's keyboard layout. Empty for keys with a name, such as Home.</summary>
    public static string GetKeyLabel(Key key)
    {
        int sign = NativeWindow.IsOpen ? (int)SDL_GetKeyFromScancode(KeyMap.GetScancode(key), SDL_Keymod.SDL_KMOD_NONE, true) : (int)key;
        return sign is > (int)Key.Space and not (int)Key.Delete and < FirstNonPrintable && key < Key.Keypad0
            ? char.ConvertFromUtf32(sign).ToUpperInvariant()
            : "";
    }

    internal static void BeginFrame()
    {
        _keys.BeginFrame();
        _strokes.Clear();
    }

    internal static void Handle(in InputEvent what)
    {
        switch (what.Kind)
        {
            case InputKind.KeyDown:
                _keys.Set(what.Code, true);
                _strokes.Add(new KeyStroke((Key)what.Code, ""));
                break;
            case InputKind.KeyRepeat:
                _strokes.Add(new KeyStroke((Key)what.Code, ""));
                break;
            case InputKind.KeyUp:
                _keys.Set(what.Code, false);
                break;
            case InputKind.Text:
                if (AcceptsText)
                    _strokes.Add(new KeyStroke(Key.None, what.Text!));
                break;
            case InputKind.FocusLost:
                _keys.ReleaseAll();
                break;
        }
    }

    internal static void Reset()
    {
        _keys.Reset();
        _strokes.Clear();
        _isTyping = false;
        _expectsText = false;
    }

    private static unsafe void UpdateTextInput()
    {
        if (!NativeWindow.IsOpen || AcceptsText == SDL_TextInputActive(NativeWindow.Handle))
            return;
        if (AcceptsText)
            SDL_StartTextInput(NativeWindow.Handle);
        else
            SDL_StopTextInput(NativeWindow.Handle);
    }
}
