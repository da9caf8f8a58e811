namespace Analytics;

/// <summary>Where the player was when he bought.</summary>
public sealed record StoreContext : AnalyticsLabel
{
    public static readonly StoreContext MainMenu = new("MAINMENU"), Race = new("RACE");

    private StoreContext(string value) : base(value)
    {
    }
}

/// <summary>What became of a purchase.</summary>
public sealed record TransactionType : AnalyticsLabel
{
    public static readonly TransactionType Purchase = new("PURCHASE"), CancelPurchase = new("CANCELPURCHASE"),
        TerminatePurchase = new("TERMINATEPURCHASE");

    private TransactionType(string value) : base(value)
    {
    }
}

/// <summary>Who takes the money.</summary>
public sealed record ProviderType : AnalyticsLabel
{
    public static readonly ProviderType Google = new("Google"), Apple = new("Apple"), Windows = new("Windows");

    private ProviderType(string value) : base(value)
    {
    }
}

/// <summary>How rare a part is.</summary>
public sealed record Rarity : AnalyticsLabel
{
    public static readonly Rarity Regular = new("REGULAR"), Rare = new("RARE"), Epic = new("EPIC"), Legendary = new("LEGENDARY");

    private Rarity(string value) : base(value)
    {
    }
}
