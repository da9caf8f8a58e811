using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>Something that is open for a time only: a season, a grand prix.</summary>
public abstract class ISeasonalContentDescription(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID = uniqueID;
    [DtdSerializeField] internal string _name = "";

    public int UniqueID => _uniqueID;

    /// <summary>For logs and developers.</summary>
    public string Name => _name;

    /// <summary>The days of one phase. None for content that is always there.</summary>
    public virtual List<SeasonalContentAgent> GetAgent(SeasonalContentPhase phase) => [];

    public virtual List<SeasonalContentAgent> GetAllAgents() =>
        [.. GetAgent(SeasonalContentPhase.Preview), .. GetAgent(SeasonalContentPhase.Ongoing), .. GetAgent(SeasonalContentPhase.Results)];

    public virtual DateTime GetUtcDate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent)
    {
        if (GetAgent(phase) is [{ } agent, ..]) return agent.GetUtcDate(phaseEvent);
        Logger.LogError(GetType().Name, $"no agent found for phase {phase}");
        return DateTime.MaxValue;
    }

    /// <summary>Those that are open at a time.</summary>
    /// <param name="closestFutureStart">Becomes earlier when something opens before it.</param>
    public List<SeasonalContentAgent> RetrieveMatchingAgents(DateTime time, ref DateTime closestFutureStart)
    {
        List<SeasonalContentAgent> agents = GetAllAgents();
        foreach (SeasonalContentAgent agent in agents)
            if (agent.UtcStart > time && agent.UtcStart < closestFutureStart) closestFutureStart = agent.UtcStart;
        agents.RemoveAll(agent => !agent.Matches(time));
        return agents;
    }
}
