namespace Zorvik.Assets.Series;

/// <summary>The ladder, the best league first.</summary>
internal static class SeriesLeagues
{
    /// <summary>Cups from which each league begins. The first is cut into tiers, the last is the tutorial's.</summary>
    public static readonly int[] FirstCups = [5000, 4000, 3200, 2500, 1900, 1400, 950, 550, 200, 0];

    /// <summary>Cups from which each tier of the first league begins. Tiers count from 1: nobody reaches the first entry.</summary>
    public static readonly int[] FirstEliteCups = [MaxCups + 1, 8500, 7200, 6000, 5000];

    public const int MaxCups = 9999;

    // Performance indices of rivals, from the first steps to the top. Who has fitted what a league gives is among its strongest, and who has just
    // learnt to race, with a single better part, is among the weakest of the first real league.
    private const int MinIndex = 90, IndexPerLeague = 60, IndexRange = 120;

    public static int Count => FirstCups.Length;

    /// <summary>The weakest rivals of a league, and the strongest.</summary>
    public static (int Lowest, int Highest) IndicesOf(int league)
    {
        int lowest = MinIndex + (Count - 1 - league) * IndexPerLeague;
        return (lowest, lowest + IndexRange);
    }

    /// <summary>The same for a tier of the first league: the lowest begins where the league below ends, and each better one where that before it does.</summary>
    public static (int Lowest, int Highest) IndicesOfTier(int tier)
    {
        int tiers = FirstEliteCups.Length - 1, lowest = IndicesOf(1).Highest, step = (IndicesOf(0).Highest - lowest) / tiers;
        lowest += (tiers - Math.Max(tier, 1)) * step;
        return (lowest, lowest + step);
    }
}
