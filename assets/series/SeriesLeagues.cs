namespace Zorvik.Assets.Series;

/// <summary>The leagues, the best one first.</summary>
internal static class SeriesLeagues
{
    /// <summary>The minimum number of cups for each league. The first league is divided into tiers, the last league is for the tutorial.</summary>
    public static readonly int[] FirstCups = [5000, 4000, 3200, 2500, 1900, 1400, 950, 550, 200, 0];

    /// <summary>The minimum number of cups for each tier of the first league. Tiers start at 1, so entry 0 can't be reached.</summary>
    public static readonly int[] FirstEliteCups = [MaxCups + 1, 8500, 7200, 6000, 5000];

    public const int MaxCups = 9999;

    // Performance indices of rivals. After the tutorial, players are about as strong as the weakest rivals of their new league. With the rewards of a
    // league, they are about as strong as its strongest rivals.
    private const int MinIndex = 90;
    private const int IndexPerLeague = 60;
    private const int IndexRange = 120;

    public static int Count => FirstCups.Length;

    /// <summary>Returns the indices of a league's weakest and strongest rivals.</summary>
    public static (int Lowest, int Highest) IndicesOf(int league)
    {
        int lowest = MinIndex + (Count - 1 - league) * IndexPerLeague;
        return (lowest, lowest + IndexRange);
    }

    /// <summary>
    /// Returns the indices of the weakest and strongest rivals in a tier of the first league. The ranges of the tiers don't overlap.
    /// </summary>
    public static (int Lowest, int Highest) IndicesOfTier(int tier)
    {
        int tiers = FirstEliteCups.Length - 1;
        int lowest = IndicesOf(1).Highest;
        int step = (IndicesOf(0).Highest - lowest) / tiers;
        lowest += (tiers - Math.Max(tier, 1)) * step;
        return (lowest, lowest + step);
    }
}
