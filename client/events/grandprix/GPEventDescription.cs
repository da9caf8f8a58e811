using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Localization;
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>One weekend of a grand prix season.</summary>
public sealed class GPEventDescription(int uniqueID) : IKivoEventDescription(uniqueID)
{
    /// <summary>The ID of its season.</summary>
    [DtdSerializeField]
    internal int _seasonUID;

    [DtdSerializeField]
    internal LocalizedString _localizedSubtitle = new(); // Stored; nothing reads it.

    [DtdSerializeField]
    internal GPEventAgentPreview _agentPreview = new();

    [DtdSerializeField]
    internal GPEventAgentOngoing _agentOngoing = new();

    [DtdSerializeField]
    internal GPEventAgentResults _agentResults = new();

    /// <summary>Until this time, the menu marks the grand prix as live. Players can still drive it afterwards.</summary>
    [DtdSerializeField]
    internal DateTime _utcLiveEnd = DateTime.MinValue;

    /// <summary>The parts of the grand prix, in the order in which they are driven.</summary>
    [DtdSerializeField, DtdFormerlySerializedAs("_GPEventSeries")]
    internal List<GPEventSerie> _gpEventSeries = [];

    /// <summary>The reward tiers, by points. Each tier has a reward for every league pool.</summary>
    [DtdSerializeField]
    internal List<GPEventRewardsWithCondition> _gpEventRewardsWithCondition = [];

    private bool _isFaultLogged;

    public int SeasonUID => _seasonUID;
    public LocalizedString LocalizedSubtitle => _localizedSubtitle;
    public DateTime UTCLiveEnd => _utcLiveEnd;
    public List<GPEventSerie> GPEventSeries => _gpEventSeries;
    public List<GPEventRewardsWithCondition> GPEventRewardsWithCondition => _gpEventRewardsWithCondition;

    private protected override KivoEventAgent[] PhaseAgents => [_agentPreview, _agentOngoing, _agentResults];

    public override DateTime GetUtcDate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent)
    {
        if (GetFirstAgent(phase) is { } agent)
            return agent.GetUtcDate(phaseEvent);
        Logger.LogError(nameof(GPEventDescription), $"no agent found for phase {phase}");
        return DateTime.MaxValue;
    }

    public TimeSpan GetDuration(SeasonalContentPhase phase) =>
        GetCatalogUTCdate(phase, SeasonalPhaseEvent.End) - GetCatalogUTCdate(phase, SeasonalPhaseEvent.Start);

    public SeasonalContentAgent? GetFirstAgent(SeasonalContentPhase phase) => GetAgent(phase) is [{ } agent, ..] ? agent : null;

    /// <summary>Returns whether the phase is open at this time.</summary>
    public bool IsAgentValid(SeasonalContentPhase phase, DateTime now) => GetAgent(phase).Exists(agent => agent.Matches(now));

    public GPEventSerie? GetSerieById(int id) => _gpEventSeries.Find(serie => serie.Id == id);

    /// <summary>Returns the first series of a type, by opening date.</summary>
    public GPEventSerie? GetFirstSerieByType(GPEventSerieType type) =>
        _gpEventSeries.Where(serie => serie.SerieType == type).MinBy(static serie => serie.UTCStart);

    /// <summary>Returns the reward tier for a number of points, or -1 if there is none.</summary>
    public int GetRewardTier(double points) => _gpEventRewardsWithCondition.GetRewardTier(points);

    /// <summary>Returns the minimum points for a reward tier, or -1 if the tier doesn't exist.</summary>
    public int GetMinScoreForRewardTier(int tier) => _gpEventRewardsWithCondition.GetMinScoreForRewardTier(tier);

    public GPEventRewardsWithCondition? GetRewardByTier(int tier) => _gpEventRewardsWithCondition.GetRewardByTier(tier);

    public RewardQuality GetRewardQualityByTier(int tier) => GetRewardByTier(tier)?.RewardQuality ?? RewardQuality.NONE;

    /// <summary>Returns the tier with its reward for one league pool, or null if there is none.</summary>
    public GPEventCustomReward? GetEventReward(int tier, int leaguePoolIndex)
    {
        if (GetRewardByTier(tier) is not { } entry || (uint)leaguePoolIndex >= (uint)entry.Rewards.Count)
            return null;
        GPEventReward? reward = entry.GetRewardForLeaguePool(leaguePoolIndex);
        return new GPEventCustomReward(reward, tier, entry.ComputeLocalizedRewardQuality(), entry.RewardQuality);
    }

    /// <summary>Returns the track of the first race of the grand prix, or null.</summary>
    public KivoTrack? GetFirstTrack(out KivoRace? firstRace)
    {
        firstRace = null;
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() is not { } races)
            return null;
        foreach (int uid in _gpEventSeries.SelectMany(static serie => serie.SessionUIDs))
        {
            if (races.FindGPEventSessionDescription(uid) is not { } session || !races.ContainsRace(session.RaceUID))
                continue;
            firstRace = races.FindRace(session.RaceUID);
            if (races.FindTrack(firstRace.TrackUID) is { } track)
                return track;
        }
        firstRace = null;
        if (!_isFaultLogged)
            Logger.LogError(nameof(GPEventDescription), $"Unable to find first track for event with UID {UniqueID}");
        _isFaultLogged = true;
        return null;
    }

    public override Dictionary<string, JSONNode?> ComputeSynchronizeData()
    {
        Dictionary<string, JSONNode?> data = base.ComputeSynchronizeData();
        data.Remove(Zorvik.Network.QuorServer.Parameters.ServerDebugMode.Value);
        DateTime end = GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.End);
        data[Keys.GPEvents.Series.Value] = new JSONArray(_gpEventSeries.Select(serie => serie.ToJSON(end)));
        data[Keys.Rewards.Value] = new JSONArray(_gpEventRewardsWithCondition.Select(static tier => tier.ToJSONString()));
        return data;
    }
}
