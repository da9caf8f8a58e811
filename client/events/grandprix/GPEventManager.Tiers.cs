using Zorvik.Kivo.Event;

// Which tier of rewards a rank leads to.
public sealed partial class GPEventManager
{
    /// <param name="eventUID">The season that runs, or one of its grands prix.</param>
    public int ComputeTierFromRank(int eventUID, int rank) =>
        eventUID == GetCurSeasonID() ? ComputeSeasonTierFromRank(rank) : ComputeGPEventTierFromRank(eventUID, rank);

    public int ComputeSeasonTierFromRank(int rank) => FindTier(SeasonTiers, rank);
    public int ComputeGPEventTierFromRank(int gpEventUID, int rank) => FindTier(GetGPEventTiers(gpEventUID), rank);

    /// <summary>Who has no rank is in no tier.</summary>
    private static int FindTier(GPEventTiers? tiers, int rank) => rank > 0 ? tiers?.GetTierDescByRank(rank)?.Tier ?? None : None;
}
