using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>A season's reward for finishing enough of its grands prix.</summary>
public sealed class GPEventSpecialDescription(int uniqueID) : IKivoEventDescription(uniqueID)
{
    /// <summary>The ID of its season.</summary>
    [DtdSerializeField]
    internal int _seasonUID;

    [DtdSerializeField]
    internal GPEventSpecialAgent _agentPreview = new();

    [DtdSerializeField]
    internal GPEventSpecialAgent _agentOngoing = new();

    [DtdSerializeField]
    internal GPEventSpecialAgent _agentResults = new();

    /// <summary>The grands prix that count towards the reward. The services decide whether the player has finished enough of them.</summary>
    [DtdSerializeField]
    internal List<int> _gpEventDescriptionToFinishUIDs = [];

    [DtdSerializeField]
    internal List<GPEventRewardWithCondition> _gpEventRewardsWithCondition = [];

    public int SeasonUID => _seasonUID;
    public GPEventSpecialAgent AgentPreview => _agentPreview;
    public GPEventSpecialAgent AgentsOngoing => _agentOngoing;
    public GPEventSpecialAgent AgentResults => _agentResults;
    public List<GPEventRewardWithCondition> GPEventRewardsWithCondition => _gpEventRewardsWithCondition;

    private protected override KivoEventAgent[] PhaseAgents => [_agentPreview, _agentOngoing, _agentResults];

    /// <summary>Returns the reward tier for a number of finished grands prix, or -1 if there is none.</summary>
    public int GetRewardTier(double points) => _gpEventRewardsWithCondition.GetRewardTier(points);

    /// <summary>Returns the number of finished grands prix that the player must exceed to reach a tier, or -1 if the tier doesn't exist.</summary>
    public int GetMinScoreForRewardTier(int tier) => _gpEventRewardsWithCondition.GetMinScoreForRewardTier(tier);

    public GPEventRewardWithCondition? GetRewardByTier(int tier) => _gpEventRewardsWithCondition.GetRewardByTier(tier);

    public override Dictionary<string, JSONNode?> ComputeSynchronizeData()
    {
        Dictionary<string, JSONNode?> data = base.ComputeSynchronizeData();
        data[Keys.Rewards.Value] = new JSONArray(_gpEventRewardsWithCondition.Select(static tier => tier.ToJSONString()));
        data[Keys.GPEvents.GPEventsArray.Value] = new JSONArray(_gpEventDescriptionToFinishUIDs.Select(static uid => (JSONNode)uid));
        return data;
    }
}
