using SeasonalContent;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>A season of grands prix, with its entry conditions, league pools, rewards, pass and appearance.</summary>
public sealed class GPEventSeasonDescription(int uniqueID) : IKivoEventDescription(uniqueID)
{
    private const int None = -1;

    /// <summary>The ID by which the season's grands prix refer to it.</summary>
    [DtdSerializeField]
    internal int _seasonUID;

    [DtdSerializeField]
    internal GPEventSeasonRestriction? _restriction = new();

    [DtdSerializeField]
    internal GPEventSeasonAgent _agentPreview = new();

    [DtdSerializeField]
    internal GPEventSeasonAgent _agentOngoing = new();

    [DtdSerializeField]
    internal GPEventSeasonAgent _agentResults = new();

    [DtdSerializeField]
    internal int _gpEventsBaseEntryCost; // Stored, but the game doesn't use it.

    [DtdSerializeField]
    internal List<int> _gpEventDescriptionUIDs = [];

    [DtdSerializeField]
    internal List<int> _gpEventSpecialDescriptionUIDs = [];

    /// <summary>The league pools. The index of a pool is also its ID.</summary>
    [DtdSerializeField]
    internal List<PoolMappingData> _poolMappingsData = [];

    [DtdSerializeField]
    internal GPEventLeagueIdToLeaguePoolId _gpEventLeagueIdToLeaguePoolID = new();

    /// <summary>The season's tiers. The rewards of a tier are listed by league pool.</summary>
    [DtdSerializeField]
    internal List<GPEventRewardsWithCondition> _gpEventRewardsWithCondition = [];

    // The season's appearance on screens, and the pass that it sells.

    [DtdSerializeField]
    internal Color _uiTextColor = Color.White;

    [DtdSerializeField]
    internal string _uiSpriteTitlePath = "";

    [DtdSerializeField]
    internal string _uiSpriteBackgroundPath = "";

    [DtdSerializeField]
    internal string _uiSpriteRewardsPath = "";

    [DtdSerializeField]
    internal bool _uiOverrideShopTileSprite;

    [DtdSerializeField]
    internal bool _uiDisplayTeasingCondition;

    [DtdSerializeField]
    internal int _uiFindOutMorePopupID = None;

    [DtdSerializeField]
    internal bool _uiOverrideRewardsBackground;

    [DtdSerializeField]
    internal string _uiRewardSpriteBackgroundPath = "";

    [DtdSerializeField]
    internal LocalizedString? _uiSeasonRewardDisclaimerText;

    [DtdSerializeField]
    internal LocalizedString? _uiSeasonRewardDisclaimerDetailText;

    [DtdSerializeField]
    internal List<EventPassPopupBulletData> _eventPassPopupBullets = [];

    [DtdSerializeField]
    internal string _uiSeasonRewardDisclaimerLink = ""; // Stored; nothing reads it.

    [DtdSerializeField]
    internal bool _useSeasonPass;

    [DtdSerializeField]
    internal float _seasonPassFactor = 3f;

    [DtdSerializeField]
    internal float _nbDaysBeforeEventEndToStopSellingPass = 2f;

    [DtdSerializeField]
    internal GPEventReward _rewardsWhenSeasonPassBought = new();

    public int SeasonUID => _seasonUID;
    public GPEventSeasonRestriction? Restriction => _restriction;
    public GPEventSeasonAgent AgentPreview => _agentPreview;
    public GPEventSeasonAgent AgentsOngoing => _agentOngoing;
    public GPEventSeasonAgent AgentResults => _agentResults;
    public int GPEventsEntryCost => _gpEventsBaseEntryCost;
    public List<int> GPEventDescriptionUIDs => _gpEventDescriptionUIDs;

    /// <summary>Special events, which reward players for finishing enough grands prix.</summary>
    public List<int> GPEventSpecialDescriptionUIDs => _gpEventSpecialDescriptionUIDs;
    public List<PoolMappingData> PoolMappingsData => _poolMappingsData;
    public GPEventLeagueIdToLeaguePoolId GPEventLeagueIdToLeaguePoolID => _gpEventLeagueIdToLeaguePoolID;
    public List<GPEventRewardsWithCondition> GPEventRewardsWithCondition => _gpEventRewardsWithCondition;

    public Color UiTextColor => _uiTextColor;
    public string UiSpriteTitlePath => _uiSpriteTitlePath;
    public string UiSpriteBackgroundPath => _uiSpriteBackgroundPath;
    public string UiSpriteRewardsPath => _uiSpriteRewardsPath;

    /// <summary>Whether the shop's tile for the pass also shows the season's rewards.</summary>
    public bool UiOverrideShopTileSprite => _uiOverrideShopTileSprite;

    /// <summary>Whether players see the required missions while the season is only announced.</summary>
    public bool UiDisplayTeasingCondition => _uiDisplayTeasingCondition;

    /// <summary>The ID of the popup with more information; -1 for none.</summary>
    public int UiFindOutMorePopupID => _uiFindOutMorePopupID;
    public bool UiOverrideRewardsBackground => _uiOverrideRewardsBackground;
    public string UiRewardSpriteBackgroundPath => _uiRewardSpriteBackgroundPath;
    public LocalizedString? UiSeasonRewardDisclaimerText => _uiSeasonRewardDisclaimerText;
    public LocalizedString? UiSeasonRewardDisclaimerDetailText => _uiSeasonRewardDisclaimerDetailText;
    public List<EventPassPopupBulletData> EventPassPopupBullets => _eventPassPopupBullets;

    /// <summary>Whether the season sells a pass.</summary>
    public bool UseSeasonPass => _useSeasonPass;

    /// <summary>Factor for the season's reward if the player has the pass.</summary>
    public float SeasonPassFactor => _seasonPassFactor;
    public float NbDaysBeforeEventEndToStopSellingPass => _nbDaysBeforeEventEndToStopSellingPass;
    public GPEventReward RewardsWhenSeasonPassBought => _rewardsWhenSeasonPassBought;

    /// <summary>Whether the season has rewards. Players get them after the season, so a season without an end has none.</summary>
    public bool HasRewards => _gpEventRewardsWithCondition.Exists(static tier => tier.Rewards.Count > 0);

    private protected override KivoEventAgent[] PhaseAgents => [_agentPreview, _agentOngoing, _agentResults];

    /// <summary>Returns whether any restriction prevents the player from entering.</summary>
    /// <param name="defaultReturnValue">Returned if the player's data isn't available.</param>
    public bool IsAnyRestrictionBlocking(KivoPlayerProfile? playerProfile, bool defaultReturnValue) =>
        _restriction?.IsAnyRestrictionBlocking(playerProfile, defaultReturnValue) ?? false;

    /// <summary>Returns the reward tier for a number of points, or -1 if there is none.</summary>
    public int GetRewardTier(double points) => _gpEventRewardsWithCondition.GetRewardTier(points);

    /// <summary>Returns the minimum points for a reward tier, or -1 if the tier doesn't exist.</summary>
    public int GetMinScoreForRewardTier(int tier) => _gpEventRewardsWithCondition.GetMinScoreForRewardTier(tier);

    public GPEventRewardsWithCondition? GetRewardByTier(int tier) => _gpEventRewardsWithCondition.GetRewardByTier(tier);

    public RewardQuality GetRewardQualityByTier(int tier) => GetRewardByTier(tier)?.RewardQuality ?? RewardQuality.NONE;

    /// <summary>Returns the ID of the first special event, or -1 for a season without special events.</summary>
    public int GetFirstSpecialEvent() => _gpEventSpecialDescriptionUIDs is [int first, ..] ? first : None;

    /// <summary>Returns the ID of the last special event, or -1 for a season without special events.</summary>
    public int GetLastSpecialEvent() => _gpEventSpecialDescriptionUIDs is [.., int last] ? last : None;

    /// <summary>Returns the grand prix that has been in this phase for the longest time.</summary>
    public GPEventDescription? GetNextEventDescription(SeasonalContentCatalog catalog, DateTime date, SeasonalContentPhase phase) =>
        FindEvents(catalog, date, phase).Reverse().MinBy(grandPrix => GetPhaseStart(grandPrix, phase));

    /// <summary>Returns the grand prix that has been in this phase for the shortest time.</summary>
    public GPEventDescription? GetLastEventDescription(SeasonalContentCatalog catalog, DateTime date, SeasonalContentPhase phase) =>
        FindEvents(catalog, date, phase).MaxBy(grandPrix => GetPhaseStart(grandPrix, phase));

    /// <summary>Returns the newest grand prix that the menu marks as live.</summary>
    public GPEventDescription? GetLastLiveEventDescription(SeasonalContentCatalog catalog, DateTime date) =>
        FindEvents(catalog, date, SeasonalContentPhase.Ongoing)
            .Where(grandPrix => date < grandPrix.UTCLiveEnd)
            .MaxBy(static grandPrix => GetPhaseStart(grandPrix, SeasonalContentPhase.Ongoing));

    /// <summary>Returns the pool of a league, or 0 for a league that isn't listed.</summary>
    public int GetLeaguePoolIdFromLeague(int leagueId) => _gpEventLeagueIdToLeaguePoolID.GetLeaguePoolId(leagueId);

    public PoolMappingData? GetPoolMappingData(int poolId)
    {
        PoolMappingData? found = _poolMappingsData.Find(pool => pool.ID == poolId);
        if (found is null)
            Logger.LogWarning(GetType().Name, $"No league pool mapping with ID {poolId} found");
        return found;
    }

    public LocalizedString? GetPoolMappingLocalization(int poolId) => GetPoolMappingData(poolId)?.Localization;

    /// <summary>Returns the entry cost in tickets; -1 for an unknown pool.</summary>
    public int GetPoolMappingEntryCost(int poolId) => GetPoolMappingData(poolId)?.EntryCost ?? None;

    public override Dictionary<string, JSONNode?> ComputeSynchronizeData()
    {
        Dictionary<string, JSONNode?> data = base.ComputeSynchronizeData();
        var costs = new JSONClass();
        foreach (int pool in _gpEventLeagueIdToLeaguePoolID.GetLeaguePoolsIDs())
            costs[JSONNode.Text(pool).AsText] = GetPoolMappingEntryCost(pool);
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

    private static DateTime GetPhaseStart(GPEventDescription grandPrix, SeasonalContentPhase phase) =>
        grandPrix.GetCatalogUTCdate(phase, SeasonalPhaseEvent.Start);

    private IEnumerable<GPEventDescription> FindEvents(SeasonalContentCatalog catalog, DateTime date, SeasonalContentPhase phase) =>
        _gpEventDescriptionUIDs
            .Select(catalog.FindSeasonalContent)
            .OfType<GPEventDescription>()
            .Where(grandPrix =>
                GetPhaseStart(grandPrix, phase) <= date && date <= grandPrix.GetCatalogUTCdate(phase, SeasonalPhaseEvent.End)
            );
}
