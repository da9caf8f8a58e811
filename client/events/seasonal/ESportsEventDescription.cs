using Zorvik.Localization;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>A contest that is open for a time only.</summary>
public class ESportsEventDescription(int uniqueID = int.MaxValue) : ISeasonalContentDescription(uniqueID)
{
    [DtdSerializeField] internal int _mapElementEventId = int.MaxValue;
    [DtdSerializeField] internal ESportsEventAgent _agentOngoing = new();
    [DtdSerializeField] internal LocalizedString _eSportTeamLocalizedString = new(), _eSportContestLocalizedString = new();

    /// <summary>The event of the world map that is raced.</summary>
    public int MapElementEventId => _mapElementEventId;

    /// <summary>While it can be raced.</summary>
    public ESportsEventAgent AgentOngoing => _agentOngoing;

    public LocalizedString ESportTeamLocalizedString => _eSportTeamLocalizedString;
    public LocalizedString ESportContestLocalizedString => _eSportContestLocalizedString;

    public override List<SeasonalContentAgent> GetAgent(SeasonalContentPhase phase) => phase == SeasonalContentPhase.Ongoing ? [_agentOngoing] : [];

    /// <summary>It is opened from elsewhere.</summary>
    public override List<SeasonalContentAgent> GetAllAgents() => [];
    public override DateTime GetUtcDate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent) => DateTime.MaxValue;
}

public sealed class ESportsEventAgent : SeasonalContentAgent;
