using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Kivo.Event;

/// <summary>A range of ranks and points with the same reward. Rank 1 is the best.</summary>
public sealed class GPEventTierDesc
{
    public int TopPoints { get; private set; }
    public int TopRank { get; private set; }
    public int BottomPoints { get; private set; }
    public int BottomRank { get; private set; }
    public int Tier { get; private set; }

    /// <summary>Reads the values that the data contains. Missing ones stay unchanged.</summary>
    public void SetFromJSON(JSONNode? json)
    {
        Tier = Read(Keys.Tier, Tier);
        TopRank = Read(Keys.TopRank, TopRank);
        BottomRank = Read(Keys.BottomRank, BottomRank);
        TopPoints = Read(Keys.TopScore, TopPoints);
        BottomPoints = Read(Keys.BottomScore, BottomPoints);

        int Read(Zorvik.Network.QuorServer.Parameter key, int former) => json?[key.Value] is { } value ? value.AsInt : former;
    }
}

/// <summary>All tiers of a season or of one of its grands prix, in any order, as sent by the services.</summary>
public sealed class GPEventTiers
{
    public List<GPEventTierDesc> TierDescs { get; } = [];

    /// <summary>Reads the tiers, which replace the previous ones. Data without tiers changes nothing.</summary>
    public void SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.Tiers.Value] is not { } tiers)
            return;
        TierDescs.Clear();
        foreach (JSONNode? entry in tiers.AsArray)
        {
            var tier = new GPEventTierDesc();
            tier.SetFromJSON(entry);
            TierDescs.Add(tier);
        }
    }

    /// <summary>Returns the tier for a rank, or null below the last tier.</summary>
    public GPEventTierDesc? GetTierDescByRank(int rank)
    {
        GPEventTierDesc? found = null;
        foreach (GPEventTierDesc tier in TierDescs)
            if (tier.BottomRank >= rank && !(found?.BottomRank <= tier.BottomRank))
                found = tier;
        return found;
    }

    public GPEventTierDesc? GetTierDescByTier(int tier) => TierDescs.Find(desc => desc.Tier == tier);
}
