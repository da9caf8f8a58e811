using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Rendering.Sticker;
using StickerOperation = Zorvik.Kivo.Rendering.Sticker.StickerOperation;

namespace Zorvik.Kivo.Customization;

// Places names and numbers, letter by letter.
public sealed partial class KivoCustomizer
{
    /// <summary>The font asset for one value of <see cref="StickerFont"/>.</summary>
    [Storable]
    public struct FontStickerData(StickerFont fontType, StickerFontAsset fontAsset)
    {
        [Authored]
        internal StickerFont _fontType = fontType;

        [Authored]
        internal StickerFontAsset _fontAsset = fontAsset;

        public readonly StickerFont FontType => _fontType;
        public readonly StickerFontAsset FontAsset => _fontAsset;
    }

    /// <summary>The available fonts. A sticker whose font isn't listed uses the first one.</summary>
    [Authored]
    internal FontStickerData[] _fontStickersData = [];

    /// <summary>The mask for letters. It gives them the sticker's first colour. Masks of other stickers can combine all three colours.</summary>
    [Authored]
    internal Texture _fontMask = null!;

    private readonly Dictionary<int, (int Sticker, string Text)> _textPerLocation = [];

    public void UpdateAlphaNumericSticker(int stickerId, string text, int locationId, StickerType stickerType) =>
        UpdateAlphaNumericStickerTextures(stickerId, text, locationId, stickerType, _fontMask);

    /// <summary>Places a text at a location and truncates it if it's too long. Does nothing if the location doesn't support letters.</summary>
    public void UpdateAlphaNumericStickerTextures(int stickerId, string text, int locationId, StickerType stickerType, Texture mask)
    {
        if (GetStickerLocationDesc(locationId) is not { CanUseAlphaNumeric: true, AlphaNumericStickerLocation.MaxCharacters: > 0 } location)
            return;
        AlphaNumericStickerLocation letters = location.AlphaNumericStickerLocation;
        text = text.Length > letters.MaxCharacters ? text[..letters.MaxCharacters] : text;
        if (_textPerLocation.TryGetValue(locationId, out (int, string) written) && written == (stickerId, text))
            return;
        RemoveBaseStickers(location);
        RemoveAlphanumericStickers(location);
        _stickerTypePerLocation[locationId] = stickerType;
        _textPerLocation[locationId] = (stickerId, text);
        if (FindStickerFont(GetStickerDesc(stickerId)?.StickerFont ?? StickerFont.Default) is not { } font)
            return;
        foreach ((int index, Rect place, Rect glyph) in LayOutCharacters(text, font, letters.MaxCharacters, letters.CharacterUvDirection))
        {
            Rect laid = ToTexture(location, place);
            Write(PrepareStickerOperation(letters.Id + index, laid.Position, laid.Size, location.Turn), font, glyph, mask);
        }
    }

    public StickerFontAsset? FindStickerFont(StickerFont fontType) =>
        _fontStickersData.Length == 0
            ? null
            : _fontStickersData[Math.Max(0, Array.FindIndex(_fontStickersData, font => font.FontType == fontType))].FontAsset;

    public static StickerGlyph? GetGlyphData(char character, StickerFontAsset font) => font.FindGlyph(character);

    /// <summary>Finds the rectangle of a letter in the font's texture. Returns false if the font doesn't contain the letter.</summary>
    public static bool TryGetFontStickerData(
        char character,
        StickerFontAsset font,
        float atlasWidth,
        float atlasHeight,
        out Rect textureRect
    ) => TryGetFontStickerData(character, font, atlasWidth, atlasHeight, out textureRect, out _);

    /// <inheritdoc cref="TryGetFontStickerData(char, StickerFontAsset, float, float, out Rect)"/>
    public static bool TryGetFontStickerData(
        char character,
        StickerFontAsset font,
        float atlasWidth,
        float atlasHeight,
        out Rect textureRect,
        out StickerGlyph? glyph
    )
    {
        glyph = GetGlyphData(character, font);
        textureRect = glyph is { } found
            ? new Rect(
                found.X / atlasWidth,
                (atlasHeight - (found.Y + found.Height)) / atlasHeight,
                found.Width / atlasWidth,
                found.Height / atlasHeight
            )
            : default;
        return glyph is not null;
    }

    /// <summary>Divides a location into equal cells and places one letter in each. Shorter texts are centred in the location.</summary>
    /// <param name="cells">Maximum number of letters.</param>
    /// <param name="direction">Direction of the text: (1, 0) is along the location's width, (0, 1) along its height.</param>
    /// <returns>For each letter, its rectangle in the location and its rectangle in the font's texture.</returns>
    internal static IEnumerable<(int Index, Rect Place, Rect Glyph)> LayOutCharacters(
        string text,
        StickerFontAsset font,
        int cells,
        Vector2 direction
    )
    {
        StickerGlyph?[] glyphs = [.. text.Select(character => GetGlyphData(character, font))];
        // The size of each letter is relative to the average width and the maximum height.
        float width = 0f;
        float highest = 0f;
        for (int i = 0; i < glyphs.Length; i++)
        {
            if (glyphs[i] is not { } glyph)
                continue;
            width += glyph.Width + (i < glyphs.Length - 1 ? glyph.Offset : 0f);
            highest = MathF.Max(highest, glyph.Height);
        }
        if (highest <= 0f)
            yield break;
        width /= glyphs.Length;
        var cell = Vector2.One - direction * ((cells - 1f) / cells);
        float atlasWidth = font.Atlas.Width;
        float atlasHeight = font.Atlas.Height;
        for (int i = 0; i < glyphs.Length; i++)
        {
            if (!TryGetFontStickerData(text[i], font, atlasWidth, atlasHeight, out Rect part))
                continue;
            Vector2 along = direction * ((cells - glyphs.Length + 1f + 2f * i) / (2f * cells));
            var middle = new Vector2(along.X + (1f - direction.X) * cell.X * 0.5f, along.Y + (1f - direction.Y) * cell.Y * 0.5f);
            var size = new Vector2(cell.X * atlasWidth * part.Width / width, cell.Y * atlasHeight * part.Height / highest);
            yield return (i, new Rect(middle - size * 0.5f, size), part);
        }
    }

    private static void Write(StickerOperation letter, StickerFontAsset font, Rect glyph, Texture mask)
    {
        letter.Resource.StickerTexture = font.Atlas;
        letter.Resource.StickerMask = mask;
        letter.Resource.TextureRect = glyph;
    }

    private static IEnumerable<int> GetCharacterLocationIds(int locationId) =>
        GetStickerLocationDesc(locationId)?.AlphaNumericStickerLocation is { IsValid: true } letters
            ? Enumerable.Range(letters.Id, letters.MaxCharacters)
            : [];
}
