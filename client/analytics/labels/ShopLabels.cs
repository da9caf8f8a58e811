/*
 * Defines the fixed names that describe purchases, payment stores and part rarities in analytics.
 * Each type has a private constructor and static instances, and AppAnalyticsShopService reads the
 * text of StoreContext and ProviderType through Value when it fills an event.
 */
namespace Analytics;

/// <summary>Where the player was during a purchase.</summary>
public sealed record StoreContext : AnalyticsLabel
{
    public static readonly StoreContext MainMenu = new("MAINMENU");
    public static readonly StoreContext Race = new("RACE");

    private StoreContext(string value)
        : base(value) { }
}

/// <summary>What happened to a purchase.</summary>
public sealed record TransactionType : AnalyticsLabel
{
    public static readonly TransactionType Purchase = new("PURCHASE");
    public static readonly TransactionType CancelPurchase = new("CANCELPURCHASE");
    public static readonly TransactionType TerminatePurchase = new("TERMINATEPURCHASE");

    private TransactionType(string value)
        : base(value) { }
}

/// <summary>The store that receives the payment.</summary>
public sealed record ProviderType : AnalyticsLabel
{
    /// <summary>
    /// Sent as the source of a completed payment, in this exact mixed case.
    /// </summary>
    public static readonly ProviderType Google = new("Google");
    public static readonly ProviderType Apple = new("Apple");
    public static readonly ProviderType Windows = new("Windows");

    private ProviderType(string value)
        : base(value) { }
}

/// <summary>The rarity of a part.</summary>
public sealed record Rarity : AnalyticsLabel
{
    /// <summary>
    /// The fields run from common to rare, but records define equality and no order, so ranking two
    /// rarities needs separate code.
    /// </summary>
    public static readonly Rarity Regular = new("REGULAR");
    public static readonly Rarity Rare = new("RARE");
    public static readonly Rarity Epic = new("EPIC");
    public static readonly Rarity Legendary = new("LEGENDARY");

    private Rarity(string value)
        : base(value) { }
}
