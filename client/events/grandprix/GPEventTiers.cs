using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Kivo.Event;

/// <summary>Ranks and points that bring the same.</summary>
public readonly record struct GPEventTierDesc(int Tier, int TopPoints, int TopRank, int BottomPoints, int BottomRank);

/// <summary>All tiers of a season or of one of its grands prix, as the services tell them.</summary>
public sealed class GPEventTiers
{
    public List<GPEventTierDesc> TierDescs { get; } = [];

    /// <summary>What isn't told stays.</summary>
    public void SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.Tiers.Value] is not { } tiers) return;
        TierDescs.Clear();
        TierDescs.AddRange(tiers.AsArray.Select(static tier => new GPEventTierDesc((tier?[Keys.Tier.Value]).AsInt, (tier?[Keys.TopScore.Value]).AsInt,
            (tier?[Keys.TopRank.Value]).AsInt, (tier?[Keys.BottomScore.Value]).AsInt, (tier?[Keys.BottomRank.Value]).AsInt)));
    }
}
