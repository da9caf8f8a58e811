namespace Zorvik.Kivo.Customization;

/// <summary>Position of a letter in the font's texture, in pixels from the top left.</summary>
[Storable]
public struct StickerGlyph(char character, float x, float y, float width, float height, float offset = 0f)
{
    [Authored]
    internal char _character = character;

    [Authored]
    internal float _x = x;

    [Authored]
    internal float _y = y;

    [Authored]
    internal float _width = width;

    [Authored]
    internal float _height = height;

    /// <summary>Space before the next letter.</summary>
    [Authored]
    internal float _offset = offset;

    public readonly char Character => _character;
    public readonly float X => _x;
    public readonly float Y => _y;
    public readonly float Width => _width;
    public readonly float Height => _height;
    public readonly float Offset => _offset;
}

/// <summary>A font for stickers: a texture with all letters.</summary>
public sealed class StickerFontAsset : DataAsset
{
    /// <summary>Path of a built-in texture. Loaded on first use, because few cars need more than one font.</summary>
    [Authored]
    internal string _atlasPath = "";

    [Authored]
    internal List<StickerGlyph> _glyphs = [];

    private Dictionary<char, StickerGlyph>? _glyphsByCharacter;
    private Texture? _atlas;

    public Texture Atlas
    {
        get
        {
            if (_atlas == null)
                _atlas = Resources.Load<Texture>(_atlasPath) ?? Texture.Missing;
            return _atlas;
        }
        internal set => _atlas = value;
    }

    /// <summary>Returns the position of a letter, or null if the font doesn't contain it.</summary>
    public StickerGlyph? FindGlyph(char character)
    {
        _glyphsByCharacter ??= _glyphs.ToDictionary(static glyph => glyph.Character);
        return _glyphsByCharacter.TryGetValue(character, out StickerGlyph glyph) ? glyph : null;
    }
}
