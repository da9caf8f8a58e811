using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>Rewards of the player, and whether they were collected.</summary>
public sealed class GPEventConsumedRewards
{
    public List<RewardList> RewardLists { get; } = [];
    public bool Consumed { get; set; }
    public bool IsWaiting => !Consumed && RewardLists.Count > 0;

    public bool SetFromJSON(JSONNode? json)
    {
        if (json is null)
        {
            IKivoEventProfile.LogMissing(GetType());
            return false;
        }
        if (json[Keys.Consumed.Value] is { } consumed)
            Consumed = consumed.AsBool;
        RewardLists.Clear();
        SetRewardsFromJSON(json);
        return true;
    }

    /// <summary>Reads the rewards. If the data has no entry for rewards, returns false and changes nothing.</summary>
    public bool SetRewardsFromJSON(JSONNode? json)
    {
        if (json?[Keys.Rewards.Value] is not { } rewards)
            return false;
        RewardLists.Clear();
        foreach (JSONNode? entry in rewards.AsArray)
            if (entry is not null && RewardListFactory.InstantiateFromJson(entry) is { } list && list.SetFromJSON(entry))
                RewardLists.Add(list);
        return true;
    }

    /// <summary>Copies the state of another object. Both then contain the same <see cref="RewardList"/> objects.</summary>
    public void Copy(GPEventConsumedRewards source)
    {
        Consumed = source.Consumed;
        RewardLists.Clear();
        RewardLists.AddRange(source.RewardLists);
    }
}
