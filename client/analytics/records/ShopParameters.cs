namespace Analytics;

/// <param name="InstantPurchase">Whether the player received the item immediately.</param>
public sealed record AnalyticsTransactionItem(string Name, string Type, int Count, bool InstantPurchase);

/// <summary>One side of a purchase: what was spent or received.</summary>
public sealed class AnalyticsTransactionProduct
{
    /// <summary>Amounts by ISO code.</summary>
    public readonly Dictionary<string, float> RealCurrencies = [];
    public readonly Dictionary<string, int> VirtualCurrencies = [];
    public readonly List<AnalyticsTransactionItem> Items = [];
}

public class AnalyticsTransactionParameters
{
    public TransactionType TransactionType = TransactionType.Purchase;
    public ProviderType ProviderType = ProviderType.Google;
    public string MainProductID = "";
    public string AdditionalProductName = "";
    public AnalyticsTransactionProduct ProductReceived = new();
    public AnalyticsTransactionProduct ProductSpent = new();
}

/// <summary>Where an event happened: in the menus, or in a race of a certain type.</summary>
public interface IAnalyticsTransactionContextualParameters
{
    StoreContext StoreContext { get; set; }
    RaceType RaceType { get; set; }
}

/// <summary>A purchase in the store.</summary>
public sealed class AnalyticsStoreTransactionParameters : AnalyticsTransactionParameters, IAnalyticsTransactionContextualParameters
{
    public StoreContext StoreContext { get; set; } = StoreContext.MainMenu;
    public RaceType RaceType { get; set; } = RaceType.Single;
}

/// <summary>A visit to the cash shop that has ended.</summary>
public sealed class CashShopOpenedParameters : IAnalyticsTransactionContextualParameters
{
    public bool UserHasPurchased;
    public List<string> StoreItemsUID = [];
    public ISet<string> ClickedStoreItemsUID = new HashSet<string>();

    public StoreContext StoreContext { get; set; } = StoreContext.MainMenu;
    public RaceType RaceType { get; set; } = RaceType.Single;
}

public sealed class AnalyticsDiscountDisplayedParameters
{
    public string DiscountedItemName = "";
    public string DiscountedItemId = "";
    public string IAPtier = "";

    /// <summary>Seconds until the discount ends.</summary>
    public float DiscountDuration;
    public string VirtualCurrency = "";
    public float VirtualAmount;
    public string RealCurrency = "";
    public float RealAmountUsd;
}

public sealed class AnalyticsEnterCarEventParameters
{
    public string CarEventId = "";
    public string Phase = "";
}

public sealed class AnalyticsExitPerformanceShopParameters
{
    public int TimeInPerformanceShopInSeconds;
}
