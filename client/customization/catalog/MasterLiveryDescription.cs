using Purchase;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>A design over the whole car. It has up to three places for colours.</summary>
public sealed class MasterLiveryDescription(int uniqueID) : KivoCustomizationTextureDescription(uniqueID)
{
    public const int MAX_COLORS_COUNT = 3;

    /// <summary>The colours that each place allows, the usual one first. A place that the design lacks begins with a negative number.</summary>
    [DtdSerializeField] internal List<List<int>> _colorsIds = [];
    [DtdSerializeField] internal bool _noStickerAllowed;
    [DtdSerializeField] internal bool _isVipOnly;

    public MasterLiveryDescription() : this(0)
    {
    }

    public List<List<int>> ColorsIds => _colorsIds;
    public bool NoStickerAllowed => _noStickerAllowed;
    public bool IsVipOnly => _isVipOnly;

    /// <summary>How many places for colours the design has.</summary>
    public int ValidColorsListCount => _colorsIds?.Count(static ids => ids is [>= 0, ..]) ?? 0;

    /// <summary>-1 for a place that there isn't.</summary>
    public int GetDefaultColorId(int colorListIndex) => _colorsIds.ElementAtOrDefault(colorListIndex) is [var usual, ..] ? usual : -1;

    /// <inheritdoc cref="GetDefaultColorId"/>
    public int GetRandomColorId(int colorListIndex) =>
        _colorsIds.ElementAtOrDefault(colorListIndex) is { Count: > 0 } ids ? ids[SharedRandom.Range(0, ids.Count)] : -1;

    /// <summary>One for each place that a livery may have, so that any of them can be painted anew.</summary>
    public List<int> GetDefaultColorsIds() => [.. Enumerable.Range(0, MAX_COLORS_COUNT).Select(GetDefaultColorId)];

    public override PurchaseType GetPurchasableType() => PurchaseType.Livery;
}
