namespace Zorvik.Network;

/// <summary>What research costs. The game shows these prices, and the services take them.</summary>
public static class ResearchPrices
{
    /// <summary>Clocks differ a little: what ends within this time is over.</summary>
    public static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(5);

    /// <summary>Tickets for parts at once.</summary>
    public static int FastTrack(TimeSpan left, float pricePerMinute) =>
        left <= Tolerance ? 0 : (int)MathF.Ceiling(pricePerMinute * (float)left.TotalMinutes);

    /// <summary>What copies of a part cost to give away, or bring.</summary>
    public static int Recycle(int copies, float each) => (int)MathF.Ceiling(copies * each);
}
