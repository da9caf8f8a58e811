using Purchase;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

public enum LocationsSelectionType
{
    AllExcept = 0,
    OnlySelected = 1,
}

/// <summary>What a sticker shows: its own picture, or something of the driver's, in letters.</summary>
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
    [DtdSerializeField] internal LocationsSelectionType _locationsSelectionType;

    /// <summary>The only places where it may be, or those where it may not.</summary>
    [DtdSerializeField] internal List<int> _specificLocationIds = [];

    /// <summary>Colour of each part of the picture that takes one. Negative for a part that takes none.</summary>
    [DtdSerializeField] internal List<int> _defaultColorsIds = [-1, -1, -1];
    [DtdSerializeField] internal StickerType _stickerType;
    [DtdSerializeField] internal StickerFont _stickerFont;

    /// <summary>Twice as wide as high.</summary>
    [DtdSerializeField] internal bool _isRectangular;

    public KivoStickerDescription() : this(0)
    {
    }

    public List<int> DefaultColorsIds => _defaultColorsIds;
    public int DefaultColorsCount => _defaultColorsIds?.Count(static id => id >= 0) ?? 0;
    public StickerType StickerType => _stickerType;
    public StickerFont StickerFont => _stickerFont;
    public bool IsRectangular => _isRectangular;

    /// <summary>Whether there is any place for it.</summary>
    public bool HasStickerLocation => _specificLocationIds is { } ids && (_locationsSelectionType == LocationsSelectionType.AllExcept || ids.Count > 0);

    /// <summary>-1 for a part that the picture lacks.</summary>
    public int GetDefaultColorId(int colorListIndex) => (uint)colorListIndex < (uint)_defaultColorsIds.Count ? _defaultColorsIds[colorListIndex] : -1;

    public bool CanBeApplied(int stickerLocationId) => _locationsSelectionType switch
    {
        LocationsSelectionType.AllExcept => !_specificLocationIds.Contains(stickerLocationId),
        LocationsSelectionType.OnlySelected => _specificLocationIds.Contains(stickerLocationId),
        _ => false,
    };

    public override PurchaseType GetPurchasableType() => PurchaseType.KivoSticker;
}
