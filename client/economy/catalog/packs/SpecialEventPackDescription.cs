/*
 * Extends a shop pack with items, two currencies and experience points. SetPackContent sets the
 * items, amounts and part counts in one call, while AddItem and RemoveItem edit the item list
 * alone. The currencies and experience points reach GivenRewards and the JSON, whereas the code
 * here puts the items in neither. The static item lookups don't use a pack's own list but hand the
 * search to BundleDescription.
 */
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Purchase;

/// <summary>A pack that may contain parts, items, currencies and experience points.</summary>
public class SpecialEventPackDescription : IShopPackDescription
{
    [DtdSerializeField]
    internal List<string> _items = [];

    /// <summary>
    /// Written to the JSON as -1 unless another value is stored.
    /// </summary>
    [DtdSerializeField]
    internal int _leagueIndex = -1;

    [DtdSerializeField]
    internal int _kivoCredits;

    [DtdSerializeField]
    internal int _resourcePoints;

    [DtdSerializeField]
    internal int _xp;

    [DtdSerializeField]
    internal float _packValue;

    public SpecialEventPackDescription()
        : this(CustomPurchaseType.SpecialEventPack, ConsumableState.BoughtOnce) { }

    /// <summary>
    /// Lets a derived class keep this content under another purchase type and consumable state, as
    /// SpecializedPackDescription does.
    /// </summary>
    protected SpecialEventPackDescription(CustomPurchaseType customType, ConsumableState state)
        : base(customType, state) { }

    /// <summary>Ids of the items in the pack.</summary>
    public List<string> Items
    {
        get => _items;
        set => _items = value;
    }

    public int LeagueIndex => _leagueIndex;
    public int KivoCredits => _kivoCredits;
    public int ResourcePoints => _resourcePoints;
    public int XP => _xp;

    /// <inheritdoc cref="SeasonPassPackDescription.PackValue"/>
    public float PackValue => _packValue;

    private protected override string[] UncomparedFields => [.. base.UncomparedFields, nameof(_items)];

    private protected override IReadOnlyList<Reward> GivenRewards =>
        [new(Consumable.KivoTicket, _kivoCredits), new(Consumable.ResourcePoint, _resourcePoints), new(Consumable.XP, _xp)];

    public void SetPackContent(
        List<string> items,
        int kivoCredits,
        int resourcePoints,
        int xp,
        int minPartCount,
        int maxPartCount,
        int guaranteedRegularParts,
        int guaranteedRareParts,
        int guaranteedEpicParts,
        int guaranteedLegendaryParts
    )
    {
        // Stores the list itself and not a copy, so a later AddItem also changes the caller's
        // list. The league index and the pack value aren't touched by this method.
        _items = items;
        _kivoCredits = kivoCredits;
        _resourcePoints = resourcePoints;
        _xp = xp;
        // Also resets the four drop rates to 0.
        SetPartsContent(
            minPartCount,
            maxPartCount,
            guaranteedRegularParts,
            guaranteedRareParts,
            guaranteedEpicParts,
            guaranteedLegendaryParts
        );
    }

    public void AddItem(string itemId) => _items.Add(itemId);

    /// <summary>
    /// Removes the first match only, so an item that was added twice is still in the pack after one
    /// call. An unknown id changes nothing.
    /// </summary>
    public void RemoveItem(string itemId) => _items.Remove(itemId);

    public bool ContainsItem(string itemId) => _items.Contains(itemId);

    public static bool ContainsItem(string itemId, PurchaseDescription description) => BundleDescription.ContainsItem(itemId, description);

    public static ItemDescription? GetItem(string itemId, PurchaseDescription description) =>
        BundleDescription.GetItem(itemId, description);

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.Purchase.LeagueIndex.Value] = JSONNode.Text(_leagueIndex);
        json[Keys.Wallet.KivoTickets.Value] = JSONNode.Text(_kivoCredits);
        json[Keys.Wallet.ResourcePoints.Value] = JSONNode.Text(_resourcePoints);
        json[Keys.Wallet.XP.Value] = JSONNode.Text(_xp);
        return json;
    }
}
