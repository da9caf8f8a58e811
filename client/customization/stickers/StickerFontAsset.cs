namespace Zorvik.Kivo.Customization;

/// <summary>Where a letter is in the atlas of its font, in pixels from the top left.</summary>
[Storable]
public struct StickerGlyph(char character, float x, float y, float width, float height, float offset = 0f)
{
    [Authored] internal char _character = character;
    [Authored] internal float _x = x, _y = y, _width = width, _height = height;

    /// <summary>Room before the next letter.</summary>
    [Authored] internal float _offset = offset;

    public readonly char Character => _character;
    public readonly float X => _x;
    public readonly float Y => _y;
    public readonly float Width => _width;
    public readonly float Height => _height;
    public readonly float Offset => _offset;
}

/// <summary>The letters that cars are written on with: one picture with all of them.</summary>
public sealed class StickerFontAsset : DataAsset
{
    /// <summary>A built-in picture. Few cars need more than one font, so each is loaded when it is first written with.</summary>
    [Authored] internal string _atlasPath = "";
    [Authored] internal List<StickerGlyph> _glyphs = [];

    private Dictionary<char, StickerGlyph>? _glyphsByCharacter;
    private Texture? _atlas;

    public Texture Atlas { get => _atlas != null ? _atlas : _atlas = Resources.Load<Texture>(_atlasPath) ?? Texture.Missing; internal set => _atlas = value; }

    /// <summary>None for what the font lacks.</summary>
    public StickerGlyph? FindGlyph(char character) =>
        (_glyphsByCharacter ??= _glyphs.ToDictionary(static glyph => glyph.Character)).TryGetValue(character, out StickerGlyph glyph) ? glyph : null;
}
