using Zorvik.Catalogs;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>A rectangle in the car's texture, in UV coordinates from 0 to 1.</summary>
public abstract class IStickerLocation : StoredRecord
{
    [DtdSerializeField]
    internal int _id;

    [DtdSerializeField]
    internal Vector2 _uvOrigin;

    [DtdSerializeField]
    internal Vector2 _uvSize;

    [DtdSerializeField]
    internal bool _overrideStickerUVSizeToZero;

    public int Id => _id;
    public Vector2 UvOrigin => _uvOrigin;
    public Vector2 UvSize => _overrideStickerUVSizeToZero ? Vector2.Zero : _uvSize;

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_overrideStickerUVSizeToZero));
}

public sealed class BaseStickerLocationDescription : IStickerLocation;

/// <summary>Location of a sticker.</summary>
public sealed class StickerLocationDescription : IStickerLocation
{
    [DtdSerializeField]
    internal string _workName = "";

    [DtdSerializeField]
    internal AlphaNumericStickerLocation _alphaNumericStickerLocation = new();

    /// <summary>Orientation in the texture at which stickers are upright on the car.</summary>
    [DtdSerializeField]
    internal StickerTurn _turn;

    public string WorkName => _workName;
    public AlphaNumericStickerLocation AlphaNumericStickerLocation => _alphaNumericStickerLocation;
    public StickerTurn Turn => _turn;

    /// <summary>Whether names and numbers can be placed here.</summary>
    public bool CanUseAlphaNumeric => _alphaNumericStickerLocation is { Id: not 0 };
}

/// <summary>
/// The area for a name or number. Each character is a separate sticker. The characters use consecutive location ids, beginning with the id of this
/// area.
/// </summary>
public sealed class AlphaNumericStickerLocation : IStickerLocation
{
    [DtdSerializeField]
    internal int _maxCharacters = 3;

    /// <summary>Direction of the text: (1, 0) is along the sticker's width, (0, 1) along its height.</summary>
    [DtdSerializeField]
    internal Vector2 _characterUvDirection = Vector2.One;

    public int MaxCharacters => _maxCharacters;
    public Vector2 CharacterUvDirection => _characterUvDirection;
    public bool IsValid => _id > 0;
}
