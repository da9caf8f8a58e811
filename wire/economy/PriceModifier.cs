namespace Zorvik.Network;

/// <summary>An amount of one of the game's currencies, named by its number.</summary>
public readonly record struct Price(int Currency, float Value);

/// <summary>From this input on the price is what the curve makes of the price in that currency.</summary>
public readonly record struct PriceBand(float Threshold, PriceCurve Curve, int Currency);

/// <summary>Why a price stays as it is.</summary>
public enum PriceFault
{
    None = 0,
    NoBand = 1,
    NoSuchCurrency = 2,
    NoPrice = 3,
    SeveralPrices = 4,
}

/// <summary>
/// How a price follows from one number of the purchase: by bands, by how many are bought, or from a table of seasons. The game shows prices and the
/// services take them by these rules.
/// </summary>
public sealed record PriceModifier
{
    /// <summary>Numbers that the services know of a purchase: how many it is, how far the player is in a car's event, and for which season.</summary>
    public const int ItemCount = 2, EventTier = 4, SeasonalContent = 5;

    /// <summary>Which number of the purchase it takes.</summary>
    public int Input { get; init; }

    /// <summary>Bands of prices by rising threshold.</summary>
    public List<PriceBand>? Bands { get; init; }
    public PivotCurve? Pivot { get; init; }
    public Dictionary<int, float>? Seasons { get; init; }

    /// <summary>For what buying gives; null where it gives the same always.</summary>
    public PriceCurve? Rewards { get; init; }

    /// <summary>The band of an input. What lies below the first one belongs to the last.</summary>
    public static int FindBand(IReadOnlyList<PriceBand> bands, float t)
    {
        for (int i = 0; i < bands.Count - 1; i++)
            if (t >= bands[i].Threshold && t < bands[i + 1].Threshold) return i;
        return bands.Count - 1;
    }

    /// <summary>The value of a season, which stands for itself.</summary>
    public static float Find(Dictionary<int, float>? seasons, float t, float value) => seasons?.GetValueOrDefault((int)t, value) ?? value;

    /// <summary>The only price that is left. It is below nothing where there was none.</summary>
    public Price Modify(IReadOnlyList<Price> prices, float t, out PriceFault fault)
    {
        fault = PriceFault.None;
        if (Bands is not null) return ModifyByBand(Bands, prices, t, out fault);
        if (prices.Count != 1) fault = prices.Count == 0 ? PriceFault.NoPrice : PriceFault.SeveralPrices;
        if (fault != PriceFault.None) return First(prices);
        (int currency, float value) = prices[0];
        // One of them costs its part of what all cost together.
        return new Price(currency, Pivot is { } pivot ? pivot.Ceil(pivot.Compute(t, value)) / t : Find(Seasons, t, value));
    }

    public float ModifyReward(float value, float t) => Rewards is { } curve ? curve.Round(curve.Compute(t) * value) : value;

    private static Price ModifyByBand(List<PriceBand> bands, IReadOnlyList<Price> prices, float t, out PriceFault fault)
    {
        fault = bands.Count == 0 ? PriceFault.NoBand : PriceFault.None;
        if (fault != PriceFault.None) return First(prices);
        PriceBand band = bands[FindBand(bands, t)];
        foreach (Price price in prices)
            if (price.Currency == band.Currency) return price with { Value = band.Curve.Round(price.Value * band.Curve.Compute(t)) };
        fault = PriceFault.NoSuchCurrency;
        return First(prices);
    }

    private static Price First(IReadOnlyList<Price> prices) => prices.Count > 0 ? prices[0] : new Price(0, -1f);
}
