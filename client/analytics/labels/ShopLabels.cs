namespace Analytics;

/// <summary>Where the player was during a purchase.</summary>
public sealed record StoreContext : AnalyticsLabel
{
    public static readonly StoreContext MainMenu = new("MAINMENU"), Race = new("RACE");

    private StoreContext(string value) : base(value)
    {
    }
}

/// <summary>What happened to a purchase.</summary>
public sealed record TransactionType : AnalyticsLabel
{
    public static readonly TransactionType Purchase = new("PURCHASE"), CancelPurchase = new("CANCELPURCHASE"),
        TerminatePurchase = new("TERMINATEPURCHASE");

    private TransactionType(string value) : base(value)
    {
    }
}

/// <summary>The store that receives the payment.</summary>
public sealed record ProviderType : AnalyticsLabel
{
    public static readonly ProviderType Google = new("Google"), Apple = new("Apple"), Windows = new("Windows");

    private ProviderType(string value) : base(value)
    {
    }
}

/// <summary>The rarity of a part.</summary>
public sealed record Rarity : AnalyticsLabel
{
    public static readonly Rarity Regular = new("REGULAR"), Rare = new("RARE"), Epic = new("EPIC"), Legendary = new("LEGENDARY");

    private Rarity(string value) : base(value)
    {
    }
}
