namespace Zorvik.Network;

/// <summary>Computes what players pay. The game shows the result, and the services charge it.</summary>
public static class Payment
{
    /// <summary>The ID of the tickets, the currency that can replace others.</summary>
    public const int Tickets = 1;

    /// <summary>Returns the prices of this many items.</summary>
    /// <param name="input">The value on which the price depends.</param>
    public static List<Price> Total(GoodsRules goods, int count, float input)
    {
        IReadOnlyList<Price> each = goods.Modifier is { } modifier ? [modifier.Modify(goods.Prices, input, out _)] : goods.Prices;
        return [.. each.Select(price => price with { Value = price.Value * count })];
    }

    /// <summary>Lets tickets pay for missing amounts where that is possible.</summary>
    /// <param name="ratio">Scales the number of tickets for the missing amounts.</param>
    /// <param name="missing">The amounts for which the tickets pay.</param>
    public static List<Price> Convert(
        IEnumerable<Price> prices,
        Func<int, float> balance,
        IReadOnlyCollection<TicketConversion> conversions,
        float ratio,
        out List<Price> missing
    )
    {
        List<Price> amounts = [];
        missing = [];
        float tickets = 0f;
        foreach (Price price in prices)
        {
            float available = price.Currency == Tickets ? float.PositiveInfinity : balance(price.Currency);
            TicketConversion? conversion =
                available >= price.Value ? null : conversions.FirstOrDefault(conversion => conversion.Currency == price.Currency);
            if (conversion is not null)
            {
                missing.Add(price with { Value = price.Value - available });
                tickets += ratio * conversion.Convert(price.Value - available);
            }
            if (price.Currency == Tickets)
                tickets += price.Value;
            else
                amounts.Add(conversion is null ? price : price with { Value = available });
        }
        if (tickets != 0f)
            amounts.Add(new Price(Tickets, tickets));
        return amounts;
    }
}
