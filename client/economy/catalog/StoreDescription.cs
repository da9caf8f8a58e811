using SeasonalContent;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>An offer of the cash shop. The game's own store sells it for the game's currencies. Other stores sell it for money.</summary>
public sealed class StoreDescription : TaggedPurchasable, IContainer
{
    private const float NoPrice = -1f;

    [DtdSerializeField]
    internal long _expirationDate;

    [DtdSerializeField]
    internal List<string> _imagesPath = [];

    [DtdSerializeField]
    internal List<Reward> _rewards = [];

    [DtdSerializeField]
    internal uint _levelNeeded;

    [DtdSerializeField]
    internal bool _showInCashShop = true;

    [DtdSerializeField]
    internal bool _isPreview;

    [DtdSerializeField]
    internal List<string> _items = [];

    [DtdSerializeField]
    internal Color _backgroundColor = Color.White;

    [DtdSerializeField]
    internal string _promotedIAP = "";

    [DtdSerializeField]
    internal float _price;

    [DtdSerializeField]
    internal Dictionary<Consumable, float> _storePrices = [];

    /// <summary>Ids of the items in the offer.</summary>
    public List<string> Items
    {
        get => _items;
        set => _items = value;
    }

    public IReadOnlyList<Reward> Rewards => _rewards;
    public string[] ImagePaths => [.. _imagesPath];
    public Color BackgroundColor => _backgroundColor;
    public bool IsPreview => _isPreview;
    public bool ShowInCashShop
    {
        get => _showInCashShop;
        set => _showInCashShop = value;
    }

    public uint LevelNeeded
    {
        get => _levelNeeded;
        set => _levelNeeded = value;
    }

    /// <summary>Id of the same offer at its usual price; empty if there is none.</summary>
    public string PromotedIAP => _promotedIAP;

    /// <summary>A reference price in US dollars, or 0 if the offer isn't sold for money. The stores outside the game set their own prices.</summary>
    public float Price => _price;

    /// <summary>The price in the game's own store, by currency.</summary>
    public IReadOnlyDictionary<Consumable, float> StorePrices => _storePrices;

    private protected override string[] UncomparedFields => [.. base.UncomparedFields, nameof(_placeInInventory), nameof(_isMostPopular)];

    /// <summary>Returns -1. The prices in the game's currencies are in <see cref="StorePrices"/>.</summary>
    public static float GetPrice(Consumable currency) => NoPrice;

    public static Dictionary<Consumable, float> GetPrices() => [];

    public uint GetNeededLevel() => _levelNeeded;

    public static float GetBuildDelay() => 0f;

    public bool HasExpired() => _expirationDate > 0 && SeasonalManager.GetSeasonalUTCNow().Ticks >= _expirationDate;

    public void AddItem(string itemId) => _items.Add(itemId);

    public void RemoveItem(string itemId) => _items.Remove(itemId);

    public bool ContainsItem(string itemId) => _items.Contains(itemId);

    public void ClearItems() => _items.Clear();

    public static bool ContainsItem(string itemId, PurchaseDescription description) => GetItem(itemId, description) is not null;

    public static ItemDescription? GetItem(string itemId, PurchaseDescription description) =>
        BundleDescription.GetItem(itemId, description) ?? description.GetCustom(itemId);

    /// <inheritdoc cref="BundleDescription.CheckItemsConsistency"/>
    public void CheckItemsConsistency(PurchaseDescription description) =>
        ContainedItems.DropUnknown(_items, id => ContainsItem(id, description), nameof(StoreDescription));

    public bool ContainsReward(Consumable type) => _rewards.Find(type) is not null;

    public Reward? GetReward(Consumable type) => _rewards.Find(type);

    public void ClearRewards() => _rewards.Clear();

    public void AddReward(Consumable type, int value) => _rewards.Set(type, value);

    public void AddReward(Reward reward) => _rewards.AddNew(reward, nameof(StoreDescription));

    public void RemoveReward(Consumable type) => _rewards.Remove(type);

    public JSONClass ToJSONString() =>
        new()
        {
            [Keys.UID.Value] = _uniqueID,
            [Keys.Type.Value] = _type.ToString(),
            [Keys.NeededLevel.Value] = JSONNode.Text(_levelNeeded),
            [Keys.Consumable.Value] = _consumableState.ToString(),
            [Keys.InstantRewards.Value] = JSONNode.Text(_instantRewards),
            [Keys.Name.Value] = _name,
            [Keys.Rewards.Value] = Reward.ListToJSONArray(_rewards, ignoreEmpty: true),
            [Keys.Items.Value] = new JSONArray(_items.Select(static id => (JSONNode?)id)),
        };

    protected override bool HasSameContent(Zorvik.Catalogs.StoredRecord other) =>
        base.HasSameContent(other) && _serverTags.SequenceEqual(((StoreDescription)other)._serverTags);
}
