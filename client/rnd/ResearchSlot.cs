using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

public enum ResearchSlotState
{
    Empty = 0,

    /// <summary>There is a blueprint.</summary>
    Waiting = 1,
    Researching = 2,

    /// <summary>The parts can be taken.</summary>
    Finished = 3,
}

/// <summary>A place in which a blueprint becomes parts.</summary>
public sealed class ResearchSlot : IUnique
{
    public int UniqueID { get; private set; }

    /// <summary>Of the blueprint.</summary>
    public PartRarity Rarity { get; private set; } = PartRarity.None;
    public ResearchSlotState State { get; private set; }

    /// <summary>Universal time.</summary>
    public DateTime StartTime { get; private set; } = DateTime.MinValue;

    /// <summary>In which the blueprint was found: it decides the parts.</summary>
    public int LeagueTier { get; private set; } = int.MinValue;

    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.UID.Value] is not { } id || json[Keys.RnD.Rarity.Value] is not { } rarity
            || !json.HasKey(Keys.RnD.ResearchStartTime.Value) || json[Keys.RnD.ResearchState.Value] is not { } state) return false;
        (UniqueID, Rarity, State) = (id.AsInt, (PartRarity)rarity.AsInt, (ResearchSlotState)state.AsInt);
        StartTime = GSExtensions.GetDate(json, Keys.RnD.ResearchStartTime.Value);
        LeagueTier = json[Keys.Ranking.LeagueTier.Value].AsInt;
        return true;
    }
}
