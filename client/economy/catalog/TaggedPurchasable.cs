using SeasonalContent;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Purchase;

/// <summary>One entry of the purchase catalog.</summary>
public abstract class TaggedPurchasable : StoredRecord, IPurchasable, IUniqueStr
{
    [DtdSerializeField]
    internal string _name = "No-name";

    [DtdSerializeField]
    internal string _uniqueID = "";

    [DtdSerializeField]
    internal PurchaseType _type;

    [DtdSerializeField]
    internal ConsumableState _consumableState;

    [DtdSerializeField]
    internal bool _instantRewards;

    [DtdSerializeField]
    internal bool _placeInInventory = true;

    [DtdSerializeField]
    internal bool _isMostPopular;

    [DtdSerializeField]
    internal List<ServerTag> _serverTags = [];

    public string UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    /// <summary>The entry's name in the catalog. The shop uses it to find a pack's title and its discounted version.</summary>
    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public PurchaseType Type
    {
        get => _type;
        set => _type = value;
    }

    public ConsumableState ConsumableStateItem
    {
        get => _consumableState;
        set => _consumableState = value;
    }

    public bool InstantRewards
    {
        get => _instantRewards;
        set => _instantRewards = value;
    }

    public bool PlaceInInventoryProp
    {
        get => _placeInInventory;
        set => _placeInInventory = value;
    }

    public bool IsMostPopular
    {
        get => _isMostPopular;
        set => _isMostPopular = value;
    }

    public List<ServerTag> ServerTags => _serverTags;
    public bool IsPromo => HasTag(ServerTag.Discount);

    /// <summary>The part of the id after the last dot.</summary>
    public string ShortCode => _uniqueID[(_uniqueID.LastIndexOf('.') + 1)..];

    /// <summary>Fields that the general comparison skips. The tags are compared separately.</summary>
    private protected virtual string[] UncomparedFields => [nameof(_uniqueID), nameof(_serverTags)];

    /// <param name="year">A year before 2018 is replaced by the current one.</param>
    public static ServerTag GetYearTag(int year)
    {
        const int firstYear = 2018;
        return ServerTag.Year2018 + (byte)((year < firstYear ? SeasonalManager.GetSeasonalUTCNow().Year : year) - firstYear);
    }

    public string GetItemId() => _uniqueID;

    public string GetName() => _name;

    public PurchaseType GetPurchasableType() => _type;

    public bool IsInstantRewards() => _instantRewards;

    public ConsumableState GetConsumableState() => _consumableState;

    public bool PlaceInInventory() => _placeInInventory;

    public bool HasTag(ServerTag tag) => _serverTags.Contains(tag);

    /// <summary>Returns whether the entry has the tags. By default one of them is enough.</summary>
    /// <param name="hasExactly">Whether the entry must have all of them and no others.</param>
    public bool HasTags(ServerTag[]? tags, bool hasAll = false, bool hasExactly = false)
    {
        if (tags is null)
            return true;
        if (!hasAll && !hasExactly)
            return Array.Exists(tags, HasTag);
        bool hasWrongCount = hasExactly ? _serverTags.Count != tags.Length : _serverTags.Count < tags.Length;
        if (hasWrongCount)
            return false;
        foreach (ServerTag tag in tags)
            if (!HasTag(tag))
                return false;
        return true;
    }

    public PartRarity GetRarity() =>
        HasTag(ServerTag.Legendary) ? PartRarity.Legendary
        : HasTag(ServerTag.Epic) ? PartRarity.Epic
        : HasTag(ServerTag.Rare) ? PartRarity.Rare
        : HasTag(ServerTag.Regular) ? PartRarity.Regular
        : PartRarity.None;

    protected override bool HasSameContent(StoredRecord other) =>
        StoredFields.AreEqual(this, other, UncomparedFields)
        && other is TaggedPurchasable tagged
        && _serverTags.Count == tagged._serverTags.Count
        && _serverTags.TrueForAll(tagged.HasTag);
}
