namespace Analytics;

/// <summary>A name used in analytics. Derived types keep different kinds of names apart.</summary>
public abstract record AnalyticsLabel(string Value)
{
    public sealed override string ToString() => Value;
}
