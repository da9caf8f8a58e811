using Purchase;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

public enum LocationsSelectionType
{
    AllExcept = 0,
    OnlySelected = 1,
}

/// <summary>Whether a sticker shows an image or the driver's name or number.</summary>
public enum StickerType
{
    Default = 0,
    ShortName = 1,
    Number = 2,
}

public enum StickerFont
{
    Default = 0,
    Oval = 1,
    OldSchoolKivo = 2,
}

public sealed class KivoStickerDescription(int uniqueID) : KivoCustomizationTextureDescription(uniqueID)
{
    [DtdSerializeField]
    internal LocationsSelectionType _locationsSelectionType;

    /// <summary>The only allowed locations, or the forbidden ones, depending on <see cref="_locationsSelectionType"/>.</summary>
    [DtdSerializeField]
    internal List<int> _specificLocationIds = [];

    /// <summary>The default colour of each colour area. Negative for areas that the image doesn't have.</summary>
    [DtdSerializeField]
    internal List<int> _defaultColorsIds = [-1, -1, -1];

    [DtdSerializeField]
    internal StickerType _stickerType;

    [DtdSerializeField]
    internal StickerFont _stickerFont;

    /// <summary>Whether the sticker is twice as wide as high.</summary>
    [DtdSerializeField]
    internal bool _isRectangular;

    public KivoStickerDescription()
        : this(0) { }

    public List<int> DefaultColorsIds => _defaultColorsIds;
    public int DefaultColorsCount => _defaultColorsIds?.Count(static id => id >= 0) ?? 0;
    public StickerType StickerType => _stickerType;
    public StickerFont StickerFont => _stickerFont;
    public bool IsRectangular => _isRectangular;

    /// <summary>Whether there are locations at which the sticker is allowed.</summary>
    public bool HasStickerLocation =>
        _specificLocationIds is { } ids && (_locationsSelectionType == LocationsSelectionType.AllExcept || ids.Count > 0);

    /// <summary>Returns the default colour of a colour area, or -1 if the image doesn't have this area.</summary>
    public int GetDefaultColorId(int colorListIndex) =>
        (uint)colorListIndex < (uint)_defaultColorsIds.Count ? _defaultColorsIds[colorListIndex] : -1;

    public bool CanBeApplied(int stickerLocationId) =>
        _locationsSelectionType switch
        {
            LocationsSelectionType.AllExcept => !_specificLocationIds.Contains(stickerLocationId),
            LocationsSelectionType.OnlySelected => _specificLocationIds.Contains(stickerLocationId),
            _ => false,
        };

    public override PurchaseType GetPurchasableType() => PurchaseType.KivoSticker;
}
