namespace Zorvik.Inputs;

/// <summary>Reads keys as controls. Ignores the keys with which the player types text, except for Escape.</summary>
internal static class ControlKeys
{
    private static readonly bool[] _isTyped = new bool[(int)Key.Menu + 1];
    private static bool _hasTypedKeys;

    static ControlKeys() =>
        GameLoop.Ended += static () =>
        {
            Array.Clear(_isTyped);
            _hasTypedKeys = false;
        };

    public static bool IsHeld(Key key) => Keyboard.IsHeld(key) && !_isTyped[(int)key];

    /// <summary>Updates which keys are being typed. Called once per tick, before any keys are read.</summary>
    public static void Update()
    {
        if (!Keyboard.IsTyping && !_hasTypedKeys)
            return;
        _hasTypedKeys = false;
        for (int key = 0; key < _isTyped.Length; key++)
        {
            _isTyped[key] = Keyboard.IsHeld((Key)key) && (Keyboard.IsTyping || _isTyped[key]) && key != (int)Key.Escape;
            _hasTypedKeys |= _isTyped[key];
        }
    }
}
