using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>A holiday, which changes the game for a limited time. Each agent makes one change and has its own dates.</summary>
public sealed class HolidaysDescription(int uniqueID) : ISeasonalContentDescription(uniqueID)
{
    [DtdSerializeField]
    internal List<HolidaysAgent> _holidaysAgents = [];

    public List<HolidaysAgent> HolidaysAgents => _holidaysAgents;

    /// <summary>Returns the agents of a phase. A holiday has neither a preview nor results.</summary>
    public override List<SeasonalContentAgent> GetAgent(SeasonalContentPhase phase) =>
        phase == SeasonalContentPhase.Ongoing ? GetAllAgents() : [];

    public override List<SeasonalContentAgent> GetAllAgents() => [.. _holidaysAgents];

    public override DateTime GetUtcDate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent) =>
        phase switch
        {
            SeasonalContentPhase.Preview => GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start),
            SeasonalContentPhase.Results => GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.End),
            SeasonalContentPhase.Ongoing => phaseEvent switch
            {
                SeasonalPhaseEvent.Start => _holidaysAgents.Select(static agent => agent.UtcStart).Append(DateTime.MaxValue).Min(),
                SeasonalPhaseEvent.End => _holidaysAgents.Select(static agent => agent.UtcEnd).Append(DateTime.MinValue).Max(),
                _ => throw new NotImplementedException($"{phaseEvent}"),
            },
            _ => DateTime.MaxValue,
        };
}
