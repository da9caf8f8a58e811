using Analytics;
using QuorProfile;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>The purchase of an item in a certain quantity, with all data that affects the price.</summary>
public class QuorPurchaseContext
{
    private Dictionary<ModifierInputType, float>? _modifierInputs;
    private List<object>? _customData;

    /// <param name="instantPurchase">Whether the player receives the item immediately, without waiting for its build time.</param>
    public QuorPurchaseContext(
        IPurchasable? purchasable = null,
        int count = 1,
        bool instantPurchase = true,
        params ReadOnlySpan<object?> customData
    )
    {
        Purchasable = purchasable;
        Count = count;
        InstantPurchase = instantPurchase;
        AddModifierInput(ModifierInputType.ItemCount, count);
        foreach (object? data in customData)
            AddCustomData(data);
    }

    public IPurchasable? Purchasable { get; }
    public int Count { get; set; }
    public bool InstantPurchase { get; }

    /// <summary>Whether the game makes the purchase by itself. The player doesn't see progress or errors in this case.</summary>
    public bool IsAutomatic { get; init; }

    /// <summary>How the item gets into the inventory. Nothing reads it.</summary>
    public InventorySource InventorySource =>
        GetCustomData<QuorSeasonalContentProfile>() is null ? InventorySource.Purchase : InventorySource.PurchaseSeasonalContent;

    /// <summary>Whether only delivered items count as owned when the price is calculated. Nothing reads it.</summary>
    public virtual bool OnlyConsiderDoneContextsForPrices => false;

    /// <summary>Whether only delivered items count as owned when the rewards are calculated. Nothing reads it.</summary>
    public virtual bool OnlyConsiderDoneContextsForRewards => true;

    /// <summary>Whether the item can still be bought. Checked when the player has agreed, because the question may have been open for long.</summary>
    public virtual bool IsAvailable => true;

    private protected string ItemId => Purchasable?.GetItemId() ?? "";

    /// <summary>Whether the player owns the item. Always false without a <see cref="KivoPlayerProfile"/>.</summary>
    internal bool IsOwned => KivoPlayerProfile.Current is not null && InventoryHelper.IsAlreadyPossessed(this);

    /// <summary>Whether the purchase grants tickets. In this case, tickets can't replace another currency.</summary>
    internal bool GivesTickets =>
        Purchasable is StoreDescription offer
        && new QuorOfferStoreItem(offer).Rewards.Any(static reward => reward.Type == PurchaseHelper.PremiumConsumable);

    private static PurchaseDescription? PurchaseCatalog => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <summary>The value on which the item's price depends, for example the quantity. 0 if the purchase doesn't contain the value.</summary>
    private float Input => _modifierInputs!.GetValueOrDefault(PurchaseCatalog!.GetModifierInput(ItemId));

    /// <summary>Returns the name of this purchase for the services.</summary>
    public virtual string GenerateContext() => "";

    /// <summary>Logs an error, because no purchase supports return objects.</summary>
    public virtual void SetReturnObject(object returned) =>
        Logger.LogError(GetType().Name, "You must override this SetReturnObject method.");

    public QuorPurchaseContext AddModifierInput(ModifierInputType modifierType, float value)
    {
        (_modifierInputs ??= [])[modifierType] = value;
        return this;
    }

    public IReadOnlyDictionary<ModifierInputType, float>? GetModifierInputs() => _modifierInputs;

    /// <summary>Adds an object. Null is ignored.</summary>
    public QuorPurchaseContext AddCustomData(object? customData)
    {
        if (customData is not null)
            (_customData ??= []).Add(customData);
        return customData is QuorSeasonalContentProfile season
            ? AddModifierInput(ModifierInputType.SeasonalContent, season.DescriptionUID)
            : this;
    }

    /// <summary>Returns the first object of this type in the custom data, or null if there is none.</summary>
    public T? GetCustomData<T>()
        where T : class
    {
        return _customData?.OfType<T>().FirstOrDefault();
    }

    public bool HasPurchaseCatalog()
    {
        if (GameLoop.IsRunning && PurchaseCatalog is not null)
            return true;
        Logger.LogError(GetType().Name, "Purchase catalog is null!");
        return false;
    }

    /// <summary>Returns the total price, not rounded.</summary>
    /// <param name="disregardPurchaseHistory">Whether to include the price and the rewards of an item that the player already owns.</param>
    public ConsumablesDictionary GetPrices(bool disregardPurchaseHistory)
    {
        var prices = new ConsumablesDictionary();
        if (
            Purchasable is null
            || !IsPriced(disregardPurchaseHistory)
            || (!disregardPurchaseHistory && PurchaseHelper.IsLastCarOfPass(Purchasable))
        )
            return prices;
        float factor = ABTestingManager.GetPriceRatio(Purchasable) * Count;
        foreach ((Consumable currency, float price) in FindPrices())
            prices.BankConsumables(currency, price * factor);
        return prices;
    }

    /// <summary>Returns the rewards for the purchase.</summary>
    /// <inheritdoc cref="GetPrices"/>
    public IReadOnlyList<Reward> GetRewards(bool disregardPurchaseHistory) =>
        Purchasable is null || !IsPriced(disregardPurchaseHistory)
            ? []
            : [.. (PurchaseCatalog!.GetRewards(ItemId, Input) ?? []).Select(reward => new Reward(reward.Type, reward.Value * Count))];

    public uint GetNeededLevel() => HasPurchaseCatalog() ? PurchaseCatalog!.GetLevelNeeded(ItemId, Input) : 0;

    public float GetBuildDelay() =>
        HasPurchaseCatalog() ? ABTestingManager.GetBuildDelayRatio(Purchasable!) * PurchaseCatalog!.GetBuildDelay(ItemId, Input) : 0f;

    /// <summary>Returns the data that the services receive when the purchase starts.</summary>
    public virtual JSONClass ToJSONString()
    {
        var json = new JSONClass
        {
            [Keys.Context.Value] = GenerateContext(),
            [Keys.Item.Value] = ItemId,
            [Keys.Count.Value] = JSONNode.Text(Count),
            [Keys.InstantPurchase.Value] = JSONNode.Text(InstantPurchase),
            [Keys.Platform.Value] = Device.Platform.ToString(),
        };
        var customData = new JSONClass();
        if (_customData?.OfType<QuorSeasonalContentProfile>().LastOrDefault() is { } season)
        {
            customData[Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(season.DescriptionUID);
            if (season is QuorCarEventProfile progress)
                customData[Keys.CurrentRaceIndex.Value] = JSONNode.Text(progress.CurrentRaceIndex);
        }
        // The pass for a season is the same offer in all seasons, so the request must also contain the season.
        else if (_customData?.OfType<ISeasonalContentDescription>().LastOrDefault() is { } content)
            customData[Keys.SeasonalContentDescriptionUID.Value] = JSONNode.Text(content.UniqueID);
        if (GetCustomData<ContextDataAuthorizeConversion>() is not null)
            customData[Keys.AuthorizeConversion.Value] = JSONNode.Text(true);
        if (customData.Count > 0)
            json[Keys.CustomData.Value] = customData;
        return json;
    }

    /// <summary>Returns the data that the services receive when the purchase is cancelled.</summary>
    public virtual JSONClass ToCancelJSONString() =>
        new()
        {
            [Keys.Context.Value] = GenerateContext(),
            [Keys.Item.Value] = ItemId,
            [Keys.Platform.Value] = Device.Platform.ToString(),
        };

    /// <summary>Returns the data that the services receive when the purchase completes.</summary>
    public virtual JSONClass ToTerminateJSONString()
    {
        var json = new JSONClass { [Keys.Context.Value] = GenerateContext() };
        if (Purchasable is not null)
            json[Keys.Item.Value] = ItemId;
        json[Keys.Platform.Value] = Device.Platform.ToString();
        return json;
    }

    /// <summary>Returns whether the item has a price and rewards. Items that the player already owns have none.</summary>
    /// <inheritdoc cref="GetPrices"/>
    private bool IsPriced(bool disregardPurchaseHistory) => (disregardPurchaseHistory || !IsOwned) && HasPurchaseCatalog();

    private IReadOnlyDictionary<Consumable, float> FindPrices() =>
        Purchasable is StoreDescription offer
            ? offer.StorePrices
            : PurchaseCatalog!.GetPrices(ItemId, Input, PurchaseArea.World) ?? new Dictionary<Consumable, float>();
}

/// <summary>For developers: buys any item.</summary>
/// <param name="context">The first part of the purchase's name for the services. The item's id follows.</param>
public sealed class QuorPurchaseContextDebug(string context, IPurchasable purchasable, int count, bool instantPurchase)
    : QuorPurchaseContext(purchasable, count, instantPurchase)
{
    public override string GenerateContext() => $"{context}.{ItemId}";
}

/// <summary>Added to the custom data of a purchase. Lets the services take tickets if the player doesn't have enough of another currency.</summary>
public sealed class ContextDataAuthorizeConversion;
