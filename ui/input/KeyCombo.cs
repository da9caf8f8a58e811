namespace Zorvik.Inputs;

/// <summary>Up to eight keys that are pressed together, stored as indices in <see cref="KeyInfo.KeyList"/>.</summary>
public readonly struct KeyCombo
{
    private const int MaxKeys = 8;
    private const int BitsPerKey = 8;

    private readonly int _size;
    private readonly ulong _data;

    private KeyCombo(int size, ulong data) => (_size, _data) = (size, data);

    public int Count => _size;

    /// <summary>Index of a key in <see cref="KeyInfo.KeyList"/>.</summary>
    public int this[int index] => (int)(_data >> (index * BitsPerKey)) & byte.MaxValue;

    /// <summary>Returns the keys that are pressed now.</summary>
    /// <param name="modifiersAsKeys">True: a key together with its modifiers. False: a single key, which may be a modifier.</param>
    public static KeyCombo Detect(bool modifiersAsKeys)
    {
        KeyCombo keys = default;
        if (modifiersAsKeys)
        {
            for (int key = KeyInfo.FirstModifier; key < KeyInfo.FirstSidedModifier; key++)
                if (KeyInfo.KeyList[key].IsPressed)
                    keys = keys.With(key);
            int pressed = FindPressed(KeyInfo.FirstOrdinary, KeyInfo.KeyList.Length);
            return pressed > 0 ? keys.With(pressed) : default;
        }
        int alone = FindPressed(KeyInfo.FirstSidedModifier, KeyInfo.KeyList.Length);
        return alone > 0 ? keys.With(alone) : default;
    }

    private static int FindPressed(int first, int end)
    {
        for (int key = first; key < end; key++)
            if (KeyInfo.KeyList[key].IsPressed)
                return key;
        return 0;
    }

    private KeyCombo With(int key) => _size == MaxKeys ? this : new KeyCombo(_size + 1, _data | ((ulong)key << (_size * BitsPerKey)));
}

/// <summary>A key, or a pair of keys with the same meaning, such as both Shift keys.</summary>
public readonly record struct KeyInfo(string Name, Key Key, Key OtherKey = Key.None)
{
    public const int FirstModifier = 1;
    public const int FirstSidedModifier = 5;
    public const int FirstOrdinary = 13;

    /// <summary>No key, the modifiers, the modifiers of each side, Escape, then all others.</summary>
    public static readonly KeyInfo[] KeyList =
    [
        new("None", Key.None),
        new("Shift", Key.LeftShift, Key.RightShift),
        new("Alt", Key.LeftAlt, Key.RightAlt),
        new("Command", Key.None),
        new("Control", Key.LeftControl, Key.RightControl),
        new("Left Shift", Key.LeftShift),
        new("Left Alt", Key.LeftAlt),
        new("Left Command", Key.None),
        new("Left Control", Key.LeftControl),
        new("Right Shift", Key.RightShift),
        new("Right Alt", Key.RightAlt),
        new("Right Command", Key.None),
        new("Right Control", Key.RightControl),
        new("Escape", Key.Escape),
        .. Enum.GetValues<Key>().Where(IsOrdinary).Select(static key => new KeyInfo(key.ToString(), key)),
    ];

    public bool IsPressed => Keyboard.IsHeld(Key) || Keyboard.IsHeld(OtherKey);

    private static bool IsOrdinary(Key key) =>
        key is not (Key.None or Key.Escape or Key.CapsLock) and not (>= Key.RightShift and <= Key.LeftAlt);
}
