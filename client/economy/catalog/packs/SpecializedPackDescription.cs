using Zorvik.Serialization;

namespace Purchase;

/// <summary>The contents of a specialised pack.</summary>
public enum SpecializedPackType
{
    None = 0,
    KivoTickets = 1,
    ResourcePoints = 2,
    Item = 3,
    Parts = 4,
    XP = 5,
}

/// <summary>A pack with one kind of content, for use as a reward.</summary>
public sealed class SpecializedPackDescription : SpecialEventPackDescription
{
    [DtdSerializeField]
    internal SpecializedPackType _packType = SpecializedPackType.KivoTickets;

    [DtdSerializeField]
    internal string _itemUID = "";

    [DtdSerializeField]
    internal int _regularParts;

    [DtdSerializeField]
    internal int _rareParts;

    [DtdSerializeField]
    internal int _epicParts;

    [DtdSerializeField]
    internal int _legendaryParts;

    public SpecializedPackDescription()
        : base(CustomPurchaseType.SpecializedPack, ConsumableState.Consumable) => (_instantRewards, _showInCashShop) = (false, false);

    public SpecializedPackType PackType => _packType;

    /// <summary>The item, for packs that contain one.</summary>
    public string ItemUID => _itemUID;

    // The exact number of parts in the pack.
    public int RegularPartsCount => _regularParts;
    public int RarePartsCount => _rareParts;
    public int EpicPartsCount => _epicParts;
    public int LegendaryPartsCount => _legendaryParts;

    public string ImageAssetBundlePath => _imagesPath.FirstOrDefault("");
}
