namespace Zorvik.Network;

/// <summary>Prices of research. The game shows them, and the services charge them.</summary>
public static class ResearchPrices
{
    /// <summary>Research that ends within this time counts as finished, because clocks differ a little.</summary>
    public static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(5);

    /// <summary>Returns the number of tickets for finishing research immediately.</summary>
    public static int FastTrack(TimeSpan left, float pricePerMinute) =>
        left <= Tolerance ? 0 : (int)MathF.Ceiling(pricePerMinute * (float)left.TotalMinutes);

    /// <summary>Returns the price in tickets, or the reward in research points, for recycling copies of a part.</summary>
    /// <param name="each">The price or reward for one copy.</param>
    public static int Recycle(int copies, float each) => (int)MathF.Ceiling(copies * each);
}
