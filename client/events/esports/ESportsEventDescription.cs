using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace SeasonalContent;

/// <summary>A contest of teams in one event of the world map. The game's content contains none.</summary>
public class ESportsEventDescription(int uniqueID = int.MaxValue) : ISeasonalContentDescription(uniqueID)
{
    private const int None = -1;

    [DtdSerializeField]
    internal ESportsEventAgentPreview _agentPreview = new();

    [DtdSerializeField]
    internal ESportsEventAgentOngoing _agentOngoing = new();

    [DtdSerializeField]
    internal ESportsEventAgentResults _agentResults = new();

    [DtdSerializeField]
    internal int _mapElementEventId = None;

    [DtdSerializeField]
    internal string _retryPurchasableCustomId = $"{int.MaxValue}"; // Stored; nothing reads it.

    [DtdSerializeField]
    internal int _maxTickets = 5;

    [DtdSerializeField]
    internal int _initialTickets = 5;

    [DtdSerializeField]
    internal float _refillTicketFrequency = 30f;

    [DtdSerializeField]
    internal int _refillTicketNumber = 1;

    [DtdSerializeField]
    internal int _leaderBoardRankedCount = 500;

    [DtdSerializeField]
    internal LocalizedString _eSportTeamLocalizedString = new();

    [DtdSerializeField]
    internal LocalizedString _eSportContestLocalizedString = new();

    [DtdSerializeField]
    internal float _minGhostTimeDelta = -3f; // Stored; nothing reads it.

    [DtdSerializeField]
    internal float _maxGhostTimeDelta = 1f; // Stored; nothing reads it.

    public ESportsEventAgentPreview AgentPreview => _agentPreview;

    /// <summary>The phase in which players can drive the event's races.</summary>
    public ESportsEventAgentOngoing AgentOngoing => _agentOngoing;
    public ESportsEventAgentResults AgentResults => _agentResults;

    /// <summary>The ID of the event on the world map.</summary>
    public int MapElementEventId => _mapElementEventId;

    /// <summary>The item that players buy for another attempt.</summary>
    public string RetryPurchasableCustomId => _retryPurchasableCustomId;

    // The tickets of each player. `RefillTicketFrequency` is the time between refills in minutes.
    public int MaxTickets => _maxTickets;
    public int InitialTickets => _initialTickets;
    public float RefillTicketFrequency => _refillTicketFrequency;
    public int RefillTicketNumber => _refillTicketNumber;

    /// <summary>Number of players with a rank.</summary>
    public int LeaderBoardRankedCount => _leaderBoardRankedCount;
    public LocalizedString ESportTeamLocalizedString => _eSportTeamLocalizedString;
    public LocalizedString ESportContestLocalizedString => _eSportContestLocalizedString;

    // Limits for the difference between a ghost's time and the player's.
    public float MinGhostTimeDelta => _minGhostTimeDelta;
    public float MaxGhostTimeDelta => _maxGhostTimeDelta;

    public override List<SeasonalContentAgent> GetAgent(SeasonalContentPhase phase) =>
        phase switch
        {
            SeasonalContentPhase.Preview => [_agentPreview],
            SeasonalContentPhase.Ongoing => [_agentOngoing],
            SeasonalContentPhase.Results => [_agentResults],
            _ => [],
        };

    /// <summary>Returns an empty list, so that the seasonal content manager never starts such an event.</summary>
    public override List<SeasonalContentAgent> GetAllAgents() => [];

    public override DateTime GetUtcDate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent) => DateTime.MaxValue;

    public override JSONNode ToJSONString()
    {
        JSONNode json = base.ToJSONString();
        json[Keys.Event.Value] = JSONNode.Text(_mapElementEventId);
        json[Keys.MaxTickets.Value] = JSONNode.Text(_maxTickets);
        json[Keys.InitialTickets.Value] = JSONNode.Text(_initialTickets);
        json[Keys.RefillTicketFrequency.Value] = JSONNode.Text(_refillTicketFrequency);
        json[Keys.RefillTicketNumber.Value] = JSONNode.Text(_refillTicketNumber);
        json[Keys.RankCount.Value] = JSONNode.Text(_leaderBoardRankedCount);
        return json;
    }
}
