using System.Globalization;
using Purchase;
using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace SeasonalContent;

public enum SeasonalContentDebugMode
{
    Live = 0,
    Debug = 1,
}

/// <summary>Content that is open for a limited time, such as a season, a grand prix or a holiday.</summary>
public abstract class ISeasonalContentDescription(int uniqueID) : StoredRecord, IUnique
{
    private static readonly SeasonalContentPhase[] _phases =
    [
        SeasonalContentPhase.Preview,
        SeasonalContentPhase.Ongoing,
        SeasonalContentPhase.Results,
    ];

    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal string _name = "";

    /// <summary>Only used by the services.</summary>
    [DtdSerializeField]
    internal SeasonalContentDebugMode _serverDebugMode;

    public int UniqueID => _uniqueID;

    /// <summary>The content's name for logs and developers.</summary>
    public string Name => _name;

    /// <summary>Returns the agents that handle the start and the end of a phase. Empty if there are none.</summary>
    public virtual List<SeasonalContentAgent> GetAgent(SeasonalContentPhase phase) => [];

    /// <summary>Returns all agents in a new list.</summary>
    public virtual List<SeasonalContentAgent> GetAllAgents() => [.. _phases.SelectMany(GetAgent)];

    public virtual DateTime GetUtcDate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent)
    {
        Logger.LogError(GetType().Name, "No override given, return DateTime.MaxValue as UtcDate.");
        return DateTime.MaxValue;
    }

    /// <summary>Adds what the content sells.</summary>
    public virtual void GetPurchasableItems(List<IPurchasable> purchasables) { }

    public List<SeasonalContentAgent> FindActiveAgents() => GetAllAgents().FindAll(static agent => agent.IsActive);

    /// <summary>Returns the agents whose phase is open at this time. Debug settings can select other agents.</summary>
    /// <param name="closestFutureAgentStart">Lowered to the start of the next phase.</param>
    public List<SeasonalContentAgent> _RetrieveMatchingAgents(DateTime dateTime, ref DateTime closestFutureAgentStart)
    {
        List<SeasonalContentAgent> agents = [];
        foreach (SeasonalContentAgent agent in GetAllAgents())
            if (IsAgentMatching(agent, dateTime, ref closestFutureAgentStart))
                agents.Add(agent);
        return DunvikDebugManager.Instance.FindActiveSeasonalAgents(this) ?? agents;
    }

    /// <summary>Returns the content's data for the services.</summary>
    public virtual JSONNode ToJSONString()
    {
        var agents = new JSONArray();
        foreach (SeasonalContentPhase phase in _phases)
        {
            DateTime start = GetUtcDate(phase, SeasonalPhaseEvent.Start);
            DateTime end = GetUtcDate(phase, SeasonalPhaseEvent.End);
            if (start == end)
                continue;
            agents.Add(
                new JSONClass
                {
                    [Keys.Phase.Value] = phase.ToString(),
                    [Keys.StartDate.Value] = FillJSonDate(start),
                    [Keys.EndDate.Value] = FillJSonDate(end),
                }
            );
        }
        return new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(_uniqueID),
            [Keys.Name.Value] = _name,
            [Keys.Type.Value] = GetType().Name,
            [Keys.ServerDebugMode.Value] = _serverDebugMode.ToString(),
            [Keys.SeasonalContentAgents.Value] = agents,
        };
    }

    /// <summary>Returns the data for the services as a dictionary. Derived classes add more.</summary>
    public virtual Dictionary<string, JSONNode?> ComputeSynchronizeData() => ((JSONClass)ToJSONString()).ToDictionary();

    protected virtual JSONNode FillJSonDate(DateTime date) => date.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture);

    protected virtual bool IsAgentMatching(SeasonalContentAgent agent, DateTime dateTime, ref DateTime closestFutureAgentStart)
    {
        if (agent.Matches(dateTime))
            return true;
        if (agent.UtcStart > dateTime && agent.UtcStart < closestFutureAgentStart)
            closestFutureAgentStart = agent.UtcStart;
        return false;
    }
}
