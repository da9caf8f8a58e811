using SDL;
using static SDL.SDL_Scancode;

namespace Engine;

/// <summary>Maps physical key positions to keys.</summary>
internal static class KeyMap
{
    private static readonly Key[] _keys = Create();

    public static Key Of(SDL_Scancode place) => (uint)place < (uint)_keys.Length ? _keys[(int)place] : Key.None;

    public static SDL_Scancode GetScancode(Key key) => (SDL_Scancode)Math.Max(Array.IndexOf(_keys, key), 0);

    private static Key[] Create()
    {
        var keys = new Key[(int)SDL_SCANCODE_COUNT];
        Run(SDL_SCANCODE_A, Key.A, 26);
        Run(SDL_SCANCODE_1, Key.Alpha1, 9);
        Run(SDL_SCANCODE_F1, Key.F1, 12);
        Run(SDL_SCANCODE_KP_1, Key.Keypad1, 9);
        (SDL_Scancode, Key)[] others =
        [
            (SDL_SCANCODE_0, Key.Alpha0),
            (SDL_SCANCODE_RETURN, Key.Return),
            (SDL_SCANCODE_ESCAPE, Key.Escape),
            (SDL_SCANCODE_BACKSPACE, Key.Backspace),
            (SDL_SCANCODE_TAB, Key.Tab),
            (SDL_SCANCODE_SPACE, Key.Space),
            (SDL_SCANCODE_MINUS, Key.Minus),
            (SDL_SCANCODE_EQUALS, Key.Equals),
            (SDL_SCANCODE_LEFTBRACKET, Key.LeftBracket),
            (SDL_SCANCODE_RIGHTBRACKET, Key.RightBracket),
            (SDL_SCANCODE_BACKSLASH, Key.Backslash),
            (SDL_SCANCODE_NONUSBACKSLASH, Key.Less),
            (SDL_SCANCODE_SEMICOLON, Key.Semicolon),
            (SDL_SCANCODE_APOSTROPHE, Key.Quote),
            (SDL_SCANCODE_GRAVE, Key.BackQuote),
            (SDL_SCANCODE_COMMA, Key.Comma),
            (SDL_SCANCODE_PERIOD, Key.Period),
            (SDL_SCANCODE_SLASH, Key.Slash),
            (SDL_SCANCODE_CAPSLOCK, Key.CapsLock),
            (SDL_SCANCODE_PRINTSCREEN, Key.Print),
            (SDL_SCANCODE_PAUSE, Key.Pause),
            (SDL_SCANCODE_INSERT, Key.Insert),
            (SDL_SCANCODE_HOME, Key.Home),
            (SDL_SCANCODE_PAGEUP, Key.PageUp),
            (SDL_SCANCODE_DELETE, Key.Delete),
            (SDL_SCANCODE_END, Key.End),
            (SDL_SCANCODE_PAGEDOWN, Key.PageDown),
            (SDL_SCANCODE_RIGHT, Key.RightArrow),
            (SDL_SCANCODE_LEFT, Key.LeftArrow),
            (SDL_SCANCODE_DOWN, Key.DownArrow),
            (SDL_SCANCODE_UP, Key.UpArrow),
            (SDL_SCANCODE_KP_DIVIDE, Key.KeypadDivide),
            (SDL_SCANCODE_KP_MULTIPLY, Key.KeypadMultiply),
            (SDL_SCANCODE_KP_MINUS, Key.KeypadMinus),
            (SDL_SCANCODE_KP_PLUS, Key.KeypadPlus),
            (SDL_SCANCODE_KP_ENTER, Key.KeypadEnter),
            (SDL_SCANCODE_KP_0, Key.Keypad0),
            (SDL_SCANCODE_KP_PERIOD, Key.KeypadPeriod),
            (SDL_SCANCODE_APPLICATION, Key.Menu),
            (SDL_SCANCODE_MENU, Key.Menu),
            (SDL_SCANCODE_LCTRL, Key.LeftControl),
            (SDL_SCANCODE_LSHIFT, Key.LeftShift),
            (SDL_SCANCODE_LALT, Key.LeftAlt),
            (SDL_SCANCODE_RCTRL, Key.RightControl),
            (SDL_SCANCODE_RSHIFT, Key.RightShift),
            (SDL_SCANCODE_RALT, Key.RightAlt),
        ];
        foreach ((SDL_Scancode place, Key key) in others)
            keys[(int)place] = key;
        return keys;

        void Run(SDL_Scancode first, Key key, int count)
        {
            for (int i = 0; i < count; i++)
                keys[(int)first + i] = key + i;
        }
    }
}
