namespace Analytics;

/// <summary>A word that statistics have for something. Those of one kind are told apart by it.</summary>
public abstract record AnalyticsLabel(string Value)
{
    public sealed override string ToString() => Value;
}
