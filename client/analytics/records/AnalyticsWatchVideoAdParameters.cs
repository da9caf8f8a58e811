namespace Analytics;

/// <summary>An advert that was watched or clicked, and what it brought.</summary>
public sealed class AnalyticsWatchVideoAdParameters(string context)
{
    public Consumable Currency;
    public int Amount;

    public AnalyticsWatchVideoAdParameters(string context, Consumable currency, int amount) : this(context) => (Currency, Amount) = (currency, amount);

    public string Context { get; set; } = context;
}
