namespace SeasonalContent;

/// <summary>Finds what is open now, and what of it counts.</summary>
public static class SeasonalContentHelper
{
    public static SeasonalContentAgent? GetSeasonalContentAgent(ISeasonalContentProfile profile) =>
        GetSeasonalContentAgentFromContentDescriptionUId(profile.DescriptionUID);

    public static SeasonalContentAgent? GetSeasonalContentAgent(ISeasonalContentDescription description) =>
        GetSeasonalContentAgentFromContentDescriptionUId(description.UniqueID);

    /// <summary>The first that is open of a content.</summary>
    public static SeasonalContentAgent? GetSeasonalContentAgentFromContentDescriptionUId(int id)
    {
        List<SeasonalContentAgent> agents = [];
        SeasonalManager.TryGetInstance?.RetrieveOngoingSeasonalAgents(agents);
        return agents.Find(agent => agent.ContentDescription?.UniqueID == id);
    }

    /// <param name="filteredAgents">Holds nothing else afterwards.</param>
    public static void GetSeasonalContentAgentsFromPhase<T>(ref List<T> filteredAgents, List<T> agents, SeasonalContentPhase phase) where T : SeasonalContentAgent
    {
        filteredAgents.Clear();
        foreach (T agent in agents)
            if (agent.IsInSeasonalContentPhase(phase)) filteredAgents.Add(agent);
    }

    /// <summary>The one that began first; none without dates.</summary>
    public static T? GetSeasonalContentAgentWithLowestDate<T>(List<T> agents) where T : SeasonalContentAgent =>
        agents.Where(static agent => agent.UtcStart < DateTime.MaxValue).MinBy(static agent => agent.UtcStart);
}
