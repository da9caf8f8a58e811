using SeasonalContent;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>Grands prix that belong together, who meets whom in them, and what the whole season brings.</summary>
public sealed partial class GPEventSeasonDescription(int uniqueID) : IKivoEventDescription(uniqueID)
{
    private const int None = -1;

    /// <summary>The number by which the season's grands prix name it.</summary>
    [DtdSerializeField] internal int _seasonUID;
    [DtdSerializeField] internal GPEventSeasonRestriction? _restriction = new();
    [DtdSerializeField] internal GPEventSeasonAgent _agentPreview = new(), _agentOngoing = new(), _agentResults = new();
    [DtdSerializeField] internal int _gpEventsBaseEntryCost; // Stored; nothing reads it.
    [DtdSerializeField] internal List<int> _gpEventDescriptionUIDs = [];
    [DtdSerializeField] internal List<int> _gpEventSpecialDescriptionUIDs = [];

    /// <summary>Each pool stands at the place that its number tells.</summary>
    [DtdSerializeField] internal List<PoolMappingData> _poolMappingsData = [];
    [DtdSerializeField] internal GPEventLeagueIdToLeaguePoolId _gpEventLeagueIdToLeaguePoolID = new();

    /// <summary>Each brings something to each pool of leagues.</summary>
    [DtdSerializeField] internal List<GPEventRewardsWithCondition> _gpEventRewardsWithCondition = [];

    public int SeasonUID => _seasonUID;
    public GPEventSeasonRestriction? Restriction => _restriction;
    public GPEventSeasonAgent AgentPreview => _agentPreview;
    public GPEventSeasonAgent AgentsOngoing => _agentOngoing;
    public GPEventSeasonAgent AgentResults => _agentResults;
    public int GPEventsEntryCost => _gpEventsBaseEntryCost;
    public List<int> GPEventDescriptionUIDs => _gpEventDescriptionUIDs;

    /// <summary>Prizes for who has finished enough of them.</summary>
    public List<int> GPEventSpecialDescriptionUIDs => _gpEventSpecialDescriptionUIDs;
    public List<PoolMappingData> PoolMappingsData => _poolMappingsData;
    public GPEventLeagueIdToLeaguePoolId GPEventLeagueIdToLeaguePoolID => _gpEventLeagueIdToLeaguePoolID;
    public List<GPEventRewardsWithCondition> GPEventRewardsWithCondition => _gpEventRewardsWithCondition;

    private protected override KivoEventAgent[] PhaseAgents => [_agentPreview, _agentOngoing, _agentResults];

    /// <summary>Who is kept out may not enter.</summary>
    /// <param name="defaultReturnValue">The answer where the player's data don't tell.</param>
    public bool IsAnyRestrictionBlocking(KivoPlayerProfile? playerProfile, bool defaultReturnValue) =>
        _restriction?.IsAnyRestrictionBlocking(playerProfile, defaultReturnValue) ?? false;

    /// <summary>-1 without one.</summary>
    public int GetRewardTier(double points) => _gpEventRewardsWithCondition.GetRewardTier(points);

    /// <inheritdoc cref="GetRewardTier"/>
    public int GetMinScoreForRewardTier(int tier) => _gpEventRewardsWithCondition.GetMinScoreForRewardTier(tier);

    /// <summary>The season has prizes. One that never ends only sorts its players into tiers.</summary>
    public bool HasRewards => _gpEventRewardsWithCondition.Exists(static tier => tier.Rewards.Count > 0);

    public GPEventRewardsWithCondition? GetRewardByTier(int tier) => _gpEventRewardsWithCondition.GetRewardByTier(tier);
    public RewardQuality GetRewardQualityByTier(int tier) => GetRewardByTier(tier)?.RewardQuality ?? RewardQuality.NONE;

    /// <summary>-1 for a season without special events.</summary>
    public int GetFirstSpecialEvent() => _gpEventSpecialDescriptionUIDs is [int first, ..] ? first : None;

    /// <inheritdoc cref="GetFirstSpecialEvent"/>
    public int GetLastSpecialEvent() => _gpEventSpecialDescriptionUIDs is [.., int last] ? last : None;

    /// <summary>Among the grands prix whose phase runs the first that began.</summary>
    public GPEventDescription? GetNextEventDescription(SeasonalContentCatalog catalog, DateTime date, SeasonalContentPhase phase) =>
        FindEvents(catalog, date, phase).Reverse().MinBy(grandPrix => GetPhaseStart(grandPrix, phase));

    /// <summary>The last that began.</summary>
    /// <inheritdoc cref="GetNextEventDescription"/>
    public GPEventDescription? GetLastEventDescription(SeasonalContentCatalog catalog, DateTime date, SeasonalContentPhase phase) =>
        FindEvents(catalog, date, phase).MaxBy(grandPrix => GetPhaseStart(grandPrix, phase));

    /// <summary>The last that began and in which players still meet.</summary>
    public GPEventDescription? GetLastLiveEventDescription(SeasonalContentCatalog catalog, DateTime date) =>
        FindEvents(catalog, date, SeasonalContentPhase.Ongoing).Where(grandPrix => date < grandPrix.UTCLiveEnd)
            .MaxBy(static grandPrix => GetPhaseStart(grandPrix, SeasonalContentPhase.Ongoing));

    /// <summary>Leagues that aren't listed share pool 0.</summary>
    public int GetLeaguePoolIdFromLeague(int leagueId) => _gpEventLeagueIdToLeaguePoolID.GetLeaguePoolId(leagueId);

    public PoolMappingData? GetPoolMappingData(int poolId)
    {
        PoolMappingData? found = _poolMappingsData.Find(pool => pool.ID == poolId);
        if (found is null) Logger.LogWarning(GetType().Name, $"No league pool mapping with ID {poolId} found");
        return found;
    }

    public LocalizedString? GetPoolMappingLocalization(int poolId) => GetPoolMappingData(poolId)?.Localization;

    /// <summary>Entry cost in tickets; -1 for a pool that isn't there.</summary>
    public int GetPoolMappingEntryCost(int poolId) => GetPoolMappingData(poolId)?.EntryCost ?? None;

    public override Dictionary<string, JSONNode?> ComputeSynchronizeData()
    {
        Dictionary<string, JSONNode?> data = base.ComputeSynchronizeData();
        var costs = new JSONClass();
        foreach (int pool in _gpEventLeagueIdToLeaguePoolID.GetLeaguePoolsIDs()) costs[JSONNode.Text(pool).AsText] = GetPoolMappingEntryCost(pool);
        data[Keys.GPEvents.EntryCost.Value] = costs;
        data[Keys.GPEvents.Restriction.Value] = _restriction?.ToJSONString();
        data[Keys.GPEvents.UseSeasonPass.Value] = _useSeasonPass;
        data[Keys.GPEvents.SeasonPassFactor.Value] = _seasonPassFactor;
        data[Keys.GPEvents.GPEventsArray.Value] = ToJSON(_gpEventDescriptionUIDs);
        data[Keys.GPEvents.GPEventLeagueIdToLeaguePoolID.Value] = _gpEventLeagueIdToLeaguePoolID.ToJSONString();
        data[Keys.GPEvents.GPEventsSpecialArray.Value] = ToJSON(_gpEventSpecialDescriptionUIDs);
        data[Keys.Rewards.Value] = new JSONArray(_gpEventRewardsWithCondition.Select(static tier => tier.ToJSONString()));
        data[Keys.GPEvents.RewardsWhenSeasonPassBought.Value] = _rewardsWhenSeasonPassBought.ToJSONString();
        return data;

        static JSONArray ToJSON(List<int> uids) => new(uids.Select(static uid => (JSONNode)uid));
    }

    private static DateTime GetPhaseStart(GPEventDescription grandPrix, SeasonalContentPhase phase) => grandPrix.GetCatalogUTCdate(phase, SeasonalPhaseEvent.Start);

    private IEnumerable<GPEventDescription> FindEvents(SeasonalContentCatalog catalog, DateTime date, SeasonalContentPhase phase) =>
        _gpEventDescriptionUIDs.Select(catalog.FindSeasonalContent).OfType<GPEventDescription>()
            .Where(grandPrix => GetPhaseStart(grandPrix, phase) <= date && date <= grandPrix.GetCatalogUTCdate(phase, SeasonalPhaseEvent.End));
}
