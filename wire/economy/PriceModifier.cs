namespace Zorvik.Network;

/// <summary>An amount of one of the game's currencies, which is identified by its number.</summary>
public readonly record struct Price(int Currency, float Value);

/// <summary>A curve that modifies the price in one currency for a range of inputs, for example of quantities.</summary>
/// <param name="Threshold">The lowest input of the range, which ends at the threshold of the next band.</param>
public readonly record struct PriceBand(float Threshold, PriceCurve Curve, int Currency);

/// <summary>Why a price isn't modified.</summary>
public enum PriceFault
{
    None = 0,
    NoBand = 1,
    NoSuchCurrency = 2,
    NoPrice = 3,
    SeveralPrices = 4,
}

/// <summary>
/// Computes a price that depends on the purchase, for example on the quantity. The game shows these prices, and the services charge them.
/// </summary>
public sealed record PriceModifier
{
    // Values of Input that the services support: the quantity, the finished tiers of a car's event, and the season.
    public const int ItemCount = 2;
    public const int EventTier = 4;
    public const int SeasonalContent = 5;

    /// <summary>Identifies the number on which the price depends, for example <see cref="ItemCount"/> for the quantity.</summary>
    public int Input { get; init; }

    /// <summary>Price bands by ascending threshold.</summary>
    public List<PriceBand>? Bands { get; init; }
    public PivotCurve? Pivot { get; init; }
    public Dictionary<int, float>? Seasons { get; init; }

    /// <summary>Modifies the rewards of a purchase; null if they are always the same.</summary>
    public PriceCurve? Rewards { get; init; }

    /// <summary>Returns the index of the band for an input. Inputs below the first threshold belong to the last band.</summary>
    public static int FindBand(IReadOnlyList<PriceBand> bands, float t)
    {
        for (int i = 0; i < bands.Count - 1; i++)
            if (t >= bands[i].Threshold && t < bands[i + 1].Threshold)
                return i;
        return bands.Count - 1;
    }

    /// <summary>Returns the value of a season, or the unmodified value if the season has none.</summary>
    public static float Find(Dictionary<int, float>? seasons, float t, float value) => seasons?.GetValueOrDefault((int)t, value) ?? value;

    /// <summary>Returns the modified price of one item. It is negative if there was no price.</summary>
    public Price Modify(IReadOnlyList<Price> prices, float t, out PriceFault fault)
    {
        fault = PriceFault.None;
        if (Bands is not null)
            return ModifyByBand(Bands, prices, t, out fault);
        if (prices.Count != 1)
            fault = prices.Count == 0 ? PriceFault.NoPrice : PriceFault.SeveralPrices;
        if (fault != PriceFault.None)
            return First(prices);
        (int currency, float value) = prices[0];
        // The pivot curve returns the total price of t items.
        return new Price(currency, Pivot is { } pivot ? pivot.Ceil(pivot.Compute(t, value)) / t : Find(Seasons, t, value));
    }

    public float ModifyReward(float value, float t) => Rewards is { } curve ? curve.Round(curve.Compute(t) * value) : value;

    private static Price ModifyByBand(List<PriceBand> bands, IReadOnlyList<Price> prices, float t, out PriceFault fault)
    {
        fault = bands.Count == 0 ? PriceFault.NoBand : PriceFault.None;
        if (fault != PriceFault.None)
            return First(prices);
        PriceBand band = bands[FindBand(bands, t)];
        foreach (Price price in prices)
            if (price.Currency == band.Currency)
                return price with { Value = band.Curve.Round(price.Value * band.Curve.Compute(t)) };
        fault = PriceFault.NoSuchCurrency;
        return First(prices);
    }

    private static Price First(IReadOnlyList<Price> prices) => prices.Count > 0 ? prices[0] : new Price(0, -1f);
}
