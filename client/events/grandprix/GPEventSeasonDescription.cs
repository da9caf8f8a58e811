using System.Globalization;
using SeasonalContent;
using Zorvik.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>Grands prix that belong together, and who meets whom in them.</summary>
public sealed class GPEventSeasonDescription(int uniqueID) : IKivoEventDescription(uniqueID)
{
    /// <summary>Its grands prix name it by this number.</summary>
    [DtdSerializeField] internal int _seasonUID;
    [DtdSerializeField] internal GPEventSeasonRestriction? _restriction = new();
    [DtdSerializeField] internal GPEventSeasonAgent _agentPreview = new(), _agentOngoing = new(), _agentResults = new();
    [DtdSerializeField] internal List<int> _gpEventDescriptionUIDs = [];

    /// <summary>The season sells a pass.</summary>
    [DtdSerializeField] internal bool _useSeasonPass;
    [DtdSerializeField] internal float _nbDaysBeforeEventEndToStopSellingPass = 2f;
    [DtdSerializeField] internal GPEventLeagueIdToLeaguePoolId _gpEventLeagueIdToLeaguePoolID = new();

    /// <summary>Each brings something to each pool of leagues.</summary>
    [DtdSerializeField] internal List<GPEventRewardsWithCondition> _gpEventRewardsWithCondition = [];

    public int SeasonUID => _seasonUID;
    public GPEventSeasonRestriction? Restriction => _restriction;
    public List<int> GPEventDescriptionUIDs => _gpEventDescriptionUIDs;

    public bool UseSeasonPass => _useSeasonPass;
    public float NbDaysBeforeEventEndToStopSellingPass => _nbDaysBeforeEventEndToStopSellingPass;
    public GPEventSeasonAgent AgentsOngoing => _agentOngoing;
    public List<GPEventRewardsWithCondition> GPEventRewardsWithCondition => _gpEventRewardsWithCondition;

    private protected override KivoEventAgent[] PhaseAgents => [_agentPreview, _agentOngoing, _agentResults];

    /// <summary>Who is kept out may not enter.</summary>
    /// <param name="defaultReturnValue">The answer where the player's data don't tell.</param>
    public bool IsAnyRestrictionBlocking(KivoPlayerProfile? playerProfile, bool defaultReturnValue) =>
        _restriction?.IsAnyRestrictionBlocking(playerProfile, defaultReturnValue) ?? false;

    /// <summary>Of the grands prix whose phase runs, the first that began.</summary>
    public GPEventDescription? GetNextEventDescription(SeasonalContentCatalog catalog, DateTime date, SeasonalContentPhase phase) =>
        FindEvents(catalog, date, phase).Reverse().MinBy(grandPrix => Begins(grandPrix, phase));

    /// <summary>The last that began.</summary>
    /// <inheritdoc cref="GetNextEventDescription"/>
    public GPEventDescription? GetLastEventDescription(SeasonalContentCatalog catalog, DateTime date, SeasonalContentPhase phase) =>
        FindEvents(catalog, date, phase).MaxBy(grandPrix => Begins(grandPrix, phase));

    /// <summary>The last that began and in which players still meet.</summary>
    public GPEventDescription? GetLastLiveEventDescription(SeasonalContentCatalog catalog, DateTime date) =>
        FindEvents(catalog, date, SeasonalContentPhase.Ongoing).Where(grandPrix => date < grandPrix.UTCLiveEnd)
            .MaxBy(static grandPrix => Begins(grandPrix, SeasonalContentPhase.Ongoing));

    /// <summary>-1 without one.</summary>
    public int GetRewardTier(double points) => _gpEventRewardsWithCondition.GetRewardTier(points);

    /// <inheritdoc cref="GetRewardTier"/>
    public int GetMinScoreForRewardTier(int tier) => _gpEventRewardsWithCondition.GetMinScoreForRewardTier(tier);

    public GPEventRewardsWithCondition? GetRewardByTier(int tier) => _gpEventRewardsWithCondition.GetRewardByTier(tier);
    public RewardQuality GetRewardQualityByTier(int tier) => GetRewardByTier(tier)?.RewardQuality ?? RewardQuality.NONE;

    /// <summary>Leagues that aren't listed share pool 0.</summary>
    public int GetLeaguePoolIdFromLeague(int leagueId) => _gpEventLeagueIdToLeaguePoolID.GetLeaguePoolId(leagueId);

    private static DateTime Begins(GPEventDescription grandPrix, SeasonalContentPhase phase) => grandPrix.GetCatalogUTCdate(phase, SeasonalPhaseEvent.Start);

    private IEnumerable<GPEventDescription> FindEvents(SeasonalContentCatalog catalog, DateTime date, SeasonalContentPhase phase) =>
        _gpEventDescriptionUIDs.Select(catalog.FindSeasonalContent).OfType<GPEventDescription>()
            .Where(grandPrix => Begins(grandPrix, phase) <= date && date <= grandPrix.GetCatalogUTCdate(phase, SeasonalPhaseEvent.End));
}

/// <summary>Who may enter a season, and what his car may do.</summary>
public sealed class GPEventSeasonRestriction : StoredRecord
{
    [DtdSerializeField] internal bool _applyMinimumLeagueId;

    /// <summary>The best league has the smallest number.</summary>
    [DtdSerializeField] internal int _minimumLeagueId = 7;
    [DtdSerializeField, DtdFormerlySerializedAs("_applyMinimumEliteLeagueId")] internal bool _applyMinimumHighestEliteLeagueId;
    [DtdSerializeField, DtdFormerlySerializedAs("_minimumEliteLeagueId")] internal int _minimumHighestEliteLeagueId = 4;
    [DtdSerializeField] internal bool _applyCarsUIDs;

    /// <summary>One of them is enough.</summary>
    [DtdSerializeField] internal List<int> _carsUIDs = [];
    [DtdSerializeField] internal bool _applyCappedPI;
    [DtdSerializeField] internal int _cappedPI = -1;

    public bool ApplyCappedPI => _applyCappedPI;

    /// <summary>No car has a higher performance index.</summary>
    public int CappedPI => _cappedPI;

    public bool IsAnyRestrictionBlocking(KivoPlayerProfile? playerProfile, bool defaultReturnValue)
    {
        if (playerProfile is null)
        {
            Logger.LogError(nameof(GPEventSeasonRestriction), "Can not check for any restriction blocking since player profile is null");
            return defaultReturnValue;
        }
        return (_applyMinimumLeagueId && playerProfile.Ranking.LeagueTier > _minimumLeagueId)
            || (_applyMinimumHighestEliteLeagueId && playerProfile.Ranking.HighestEliteLeagueReached > _minimumHighestEliteLeagueId)
            || (_applyCarsUIDs && !_carsUIDs.Exists(static car => InventoryHelper.IsAlreadyPossessed(car.ToString(CultureInfo.InvariantCulture))));
    }
}

public struct LeagueIdLeaguePoolId
{
    [DtdSerializeField] public int leagueId;
    [DtdSerializeField] public int leaguePoolId;
}

/// <summary>Leagues of one pool have the same objectives and rivals.</summary>
public sealed class GPEventLeagueIdToLeaguePoolId : StoredRecord
{
    [DtdSerializeField] internal List<LeagueIdLeaguePoolId> _leagueIdToLeaguePoolIds = [];

    public List<LeagueIdLeaguePoolId> LeagueIdToLeaguePoolIds => _leagueIdToLeaguePoolIds;

    public int GetLeaguePoolId(int leagueId) => _leagueIdToLeaguePoolIds.Find(entry => entry.leagueId == leagueId).leaguePoolId;
}
