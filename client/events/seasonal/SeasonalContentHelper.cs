namespace SeasonalContent;

/// <summary>Finds the agents of seasonal contents. An agent is one phase of a content, such as its preview or its results.</summary>
public static class SeasonalContentHelper
{
    public static SeasonalContentAgent? GetSeasonalContentAgent(ISeasonalContentProfile profile) =>
        GetSeasonalContentAgentFromContentDescriptionUId(profile.DescriptionUID);

    public static SeasonalContentAgent? GetSeasonalContentAgent(ISeasonalContentDescription description) =>
        GetSeasonalContentAgentFromContentDescriptionUId(description.UniqueID);

    /// <summary>Returns the agent of a content's current phase, or null if no phase is open.</summary>
    public static SeasonalContentAgent? GetSeasonalContentAgentFromContentDescriptionUId(int id)
    {
        List<SeasonalContentAgent> agents = [];
        SeasonalManager.TryGetInstance?.RetrieveOngoingSeasonalAgents(agents);
        return agents.Find(agent => agent.ContentDescription?.UniqueID == id);
    }

    /// <param name="filteredAgents">Contains only the matching agents afterwards.</param>
    public static void GetSeasonalContentAgentsFromPhase<T>(ref List<T> filteredAgents, List<T> agents, SeasonalContentPhase phase)
        where T : SeasonalContentAgent
    {
        filteredAgents.Clear();
        foreach (T agent in agents)
            if (agent.IsInSeasonalContentPhase(phase))
                filteredAgents.Add(agent);
    }

    /// <summary>Returns the agent that begins first, or null if none has a start date.</summary>
    public static T? GetSeasonalContentAgentWithLowestDate<T>(List<T> agents)
        where T : SeasonalContentAgent
    {
        return agents.Where(static agent => agent.UtcStart < DateTime.MaxValue).MinBy(static agent => agent.UtcStart);
    }
}
