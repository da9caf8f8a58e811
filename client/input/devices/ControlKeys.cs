namespace Zorvik.Inputs;

/// <summary>
/// The keys as controls. While somebody types they are letters, and one that was typed stays a letter until it is let go. Only Escape
/// always leads out.
/// </summary>
internal static class ControlKeys
{
    private static readonly bool[] _isLetter = new bool[(int)Key.Menu + 1];
    private static bool _hasLetters;

    static ControlKeys() => GameLoop.Ended += static () =>
    {
        Array.Clear(_isLetter);
        _hasLetters = false;
    };

    public static bool IsHeld(Key key) => Keyboard.IsHeld(key) && !_isLetter[(int)key];

    /// <summary>Called once a tick, before anybody reads keys.</summary>
    public static void Update()
    {
        if (!Keyboard.IsTyping && !_hasLetters) return;
        _hasLetters = false;
        for (int key = 0; key < _isLetter.Length; key++)
        {
            _isLetter[key] = Keyboard.IsHeld((Key)key) && (Keyboard.IsTyping || _isLetter[key]) && key != (int)Key.Escape;
            _hasLetters |= _isLetter[key];
        }
    }
}
