namespace Analytics;

/// <summary>An advertisement that was watched or clicked, and its reward.</summary>
public sealed class AnalyticsWatchVideoAdParameters(string context)
{
    public Consumable Currency;
    public int Amount;

    public AnalyticsWatchVideoAdParameters(string context, Consumable currency, int amount)
        : this(context) => (Currency, Amount) = (currency, amount);

    public string Context { get; set; } = context;
}
