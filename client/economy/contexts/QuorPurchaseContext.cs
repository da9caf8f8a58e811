using Analytics;
using QuorProfile;
using Store;
using Zorvik.Kivo.Player;

namespace Purchase;

/// <summary>One thing that the player buys: how many, what may change its price, and what the buyer wants to travel along.</summary>
public partial class QuorPurchaseContext
{
    private Dictionary<ModifierInputType, float>? _modifierInputs;
    private List<object>? _customData;

    /// <param name="instantPurchase">It is the player's once he has paid, and not only when some work on it is done.</param>
    public QuorPurchaseContext(IPurchasable? purchasable = null, int count = 1, bool instantPurchase = true, params ReadOnlySpan<object?> customData)
    {
        (Purchasable, Count, InstantPurchase) = (purchasable, count, instantPurchase);
        AddModifierInput(ModifierInputType.ItemCount, count);
        foreach (object? data in customData) AddCustomData(data);
    }

    public IPurchasable? Purchasable { get; }
    public int Count { get; set; }
    public bool InstantPurchase { get; }

    /// <summary>The game does it by itself: the player neither waits for it nor hears of a refusal.</summary>
    public bool IsAutomatic { get; init; }

    /// <summary>How the thing comes into the inventory.</summary>
    public InventorySource InventorySource =>
        GetCustomData<QuorSeasonalContentProfile>() is null ? InventorySource.Purchase : InventorySource.PurchaseSeasonalContent;

    /// <summary>Whether only what was delivered makes a thing the player's: the price goes as soon as it is paid, the rewards with the thing.</summary>
    public virtual bool OnlyConsiderDoneContextsForPrices => false;

    /// <inheritdoc cref="OnlyConsiderDoneContextsForPrices"/>
    public virtual bool OnlyConsiderDoneContextsForRewards => true;

    private static PurchaseDescription? PurchaseCatalog => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    private protected string ItemId => Purchasable?.GetItemId() ?? "";

    /// <summary>Only players of the series have an inventory that knows what was bought.</summary>
    internal bool IsOwned => KivoPlayerProfile.Current is not null && InventoryHelper.IsAlreadyPossessed(this);

    /// <summary>Other tickets can't pay for it: that would take more of them than it brings.</summary>
    internal bool GivesTickets => Purchasable is StoreDescription offer && new QuorOfferStoreItem(offer).Rewards.Any(static reward => reward.Type == PurchaseHelper.PremiumConsumable);

    /// <summary>The game's own store tells what an offer costs, the catalog everything else.</summary>
    private IReadOnlyDictionary<Consumable, float> FindPrices() =>
        Purchasable is StoreDescription offer ? offer.StorePrices : PurchaseCatalog!.GetPrices(ItemId, Input, PurchaseArea.World) ?? new Dictionary<Consumable, float>();

    /// <summary>The number that the thing's price follows; 0 where the purchase has none.</summary>
    private float Input => _modifierInputs!.GetValueOrDefault(PurchaseCatalog!.GetModifierInput(ItemId));

    /// <summary>Names this purchase to the services.</summary>
    public virtual string GenerateContext() => "";

    /// <summary>For purchases that give their buyer something to go on with. None does.</summary>
    public virtual void SetReturnObject(object returned) => Logger.LogError(GetType().Name, "You must override this SetReturnObject method.");

    public QuorPurchaseContext AddModifierInput(ModifierInputType modifierType, float value)
    {
        (_modifierInputs ??= [])[modifierType] = value;
        return this;
    }

    public IReadOnlyDictionary<ModifierInputType, float>? GetModifierInputs() => _modifierInputs;

    /// <summary>Nothing is added for null.</summary>
    public QuorPurchaseContext AddCustomData(object? customData)
    {
        if (customData is not null) (_customData ??= []).Add(customData);
        return customData is QuorSeasonalContentProfile season ? AddModifierInput(ModifierInputType.SeasonalContent, season.DescriptionUID) : this;
    }

    /// <summary>The first of the objects that is of this type.</summary>
    public T? GetCustomData<T>() where T : class => _customData?.OfType<T>().FirstOrDefault();

    public bool HasPurchaseCatalog()
    {
        if (GameLoop.IsRunning && PurchaseCatalog is not null) return true;
        Logger.LogError(GetType().Name, "Purchase catalog is null!");
        return false;
    }

    /// <summary>What all of it costs now, not rounded.</summary>
    /// <param name="disregardPurchaseHistory">Also for what the player owns, which costs him nothing.</param>
    public ConsumablesDictionary GetPrices(bool disregardPurchaseHistory)
    {
        var prices = new ConsumablesDictionary();
        if (Purchasable is null || !disregardPurchaseHistory && IsOwned || !HasPurchaseCatalog()) return prices;
        float factor = ABTestingManager.GetPriceRatio(Purchasable) * Count;
        foreach ((Consumable currency, float price) in FindPrices())
            prices.BankConsumables(currency, price * factor);
        return prices;
    }

    /// <summary>What buying it gives.</summary>
    /// <inheritdoc cref="GetPrices"/>
    public IReadOnlyList<Reward> GetRewards(bool disregardPurchaseHistory) =>
        Purchasable is null || !disregardPurchaseHistory && IsOwned || !HasPurchaseCatalog()
            ? [] : [.. (PurchaseCatalog!.GetRewards(ItemId, Input) ?? []).Select(reward => new Reward(reward.Type, reward.Value * Count))];

    public uint GetNeededLevel() => HasPurchaseCatalog() ? PurchaseCatalog!.GetLevelNeeded(ItemId, Input) : 0;
    public float GetBuildDelay() =>
        HasPurchaseCatalog() ? ABTestingManager.GetBuildDelayRatio(Purchasable!) * PurchaseCatalog!.GetBuildDelay(ItemId, Input) : 0f;
}

/// <summary>For developers: buys anything under a name of their own.</summary>
public sealed class QuorPurchaseContextDebug(string context, IPurchasable purchasable, int count, bool instantPurchase)
    : QuorPurchaseContext(purchasable, count, instantPurchase)
{
    public override string GenerateContext() => $"{context}.{ItemId}";
}

/// <summary>Tells the services that tickets may pay for what is missing of another currency.</summary>
public sealed class ContextDataAuthorizeConversion;
