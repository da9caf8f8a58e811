using Purchase;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>A design for the whole car with up to three colours.</summary>
public sealed class MasterLiveryDescription(int uniqueID) : KivoCustomizationTextureDescription(uniqueID)
{
    public const int MAX_COLORS_COUNT = 3;

    /// <summary>The allowed ids for each colour. The first id is the default, or negative if the design doesn't use this colour.</summary>
    [DtdSerializeField]
    internal List<List<int>> _colorsIds = [];

    [DtdSerializeField]
    internal bool _noStickerAllowed;

    [DtdSerializeField]
    internal bool _isVipOnly;

    public MasterLiveryDescription()
        : this(0) { }

    public List<List<int>> ColorsIds => _colorsIds;
    public bool NoStickerAllowed => _noStickerAllowed;
    public bool IsVipOnly => _isVipOnly;

    /// <summary>Number of colours in the design.</summary>
    public int ValidColorsListCount => _colorsIds?.Count(static ids => ids is [>= 0, ..]) ?? 0;

    /// <summary>Returns the default id for a colour, or -1 if the design doesn't use this colour.</summary>
    public int GetDefaultColorId(int colorListIndex) => _colorsIds.ElementAtOrDefault(colorListIndex) is [var usual, ..] ? usual : -1;

    /// <summary>Returns a random allowed id for a colour, or -1 if the design doesn't use this colour.</summary>
    public int GetRandomColorId(int colorListIndex) =>
        _colorsIds.ElementAtOrDefault(colorListIndex) is { Count: > 0 } ids ? ids[SharedRandom.Range(0, ids.Count)] : -1;

    /// <summary>Returns the default id for each colour. There are always <see cref="MAX_COLORS_COUNT"/> ids.</summary>
    public List<int> GetDefaultColorsIds() => [.. Enumerable.Range(0, MAX_COLORS_COUNT).Select(GetDefaultColorId)];

    public override PurchaseType GetPurchasableType() => PurchaseType.Livery;
}
