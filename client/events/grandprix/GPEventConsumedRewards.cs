using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>What something has brought the player, and whether he has taken it.</summary>
public sealed class GPEventConsumedRewards
{
    public List<RewardList> RewardLists { get; } = [];
    public bool Consumed { get; set; }

    /// <summary>Lists that make no sense are left out.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (json is null)
        {
            IKivoEventProfile.LogMissing(GetType());
            return false;
        }
        if (json[Keys.Consumed.Value] is { } consumed) Consumed = consumed.AsBool;
        RewardLists.Clear();
        foreach (JSONNode? entry in json[Keys.Rewards.Value].AsArray)
            if (entry is not null && RewardListFactory.InstantiateFromJson(entry) is { } list && list.SetFromJSON(entry)) RewardLists.Add(list);
        return true;
    }
}
