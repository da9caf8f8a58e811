/*
 * Files agents under the arc they are on and tells them their distance from the player. `Update`
 * locates the player, refiles the moving agents and then starts the distance recorder, whose
 * `VisitArc` event runs `UpdateArc` for the agents of an arc. Locations must be updated before
 * distances, because `UpdateArc` reads the lists per arc and the stored locations.
 */
namespace Zorvik.TrackNetwork;

/// <summary>
/// Tells objects beside the track, called agents, how far away the player is along the road. Don't add arcs to the graph while the manager is in use.
/// </summary>
public sealed class SplineAgentManager<TNode, TArc>
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    private readonly SplineGraph<TNode, TArc> _graph;
    private readonly List<SplineAgent> _agents = [];
    private readonly DistanceRecorder<TNode, TArc> _distanceRecorder;

    /// <summary>The agents on each arc.</summary>
    private readonly List<SplineAgent>[] _arcsAgents;
    private SplineLocation _mainAgentLocation;

    public SplineAgentManager(SplineGraph<TNode, TArc> graph)
    {
        _graph = graph;
        // Indexed by `Arc.Index` and sized once, so an arc added later would have no list.
        _arcsAgents = new List<SplineAgent>[graph.Arcs.Count];
        for (int i = 0; i < _arcsAgents.Length; i++)
            _arcsAgents[i] = new List<SplineAgent>(capacity: 16);
        _distanceRecorder = new DistanceRecorder<TNode, TArc>(graph);
        _distanceRecorder.Visitor.VisitArc += UpdateArc;
    }

    /// <summary>The player's position.</summary>
    public Vector3 MainAgentPosition { get; set; }
    public SplineLocation MainAgentLocation => _mainAgentLocation;

    /// <summary>The distance in metres below which the direct distance gradually replaces the distance along the road.</summary>
    public float MinDistance { get; set; } = 64f;
    public float MaxDistance
    {
        get => _distanceRecorder.MaxDistance;
        set => _distanceRecorder.MaxDistance = value;
    }

    /// <summary>
    /// Returns the live list, which `UpdateLocation` and `RemoveAgent` change.
    /// </summary>
    public List<SplineAgent> GetAgents(int arcIndex) => _arcsAgents[arcIndex];

    public void AddAgent(SplineAgent agent)
    {
        _agents.Add(agent);
        // `UpdateAgentsLocations` skips static agents, so they are located here. A moving agent
        // enters an arc's list at the next update.
        if (agent.IsStatic)
            UpdateLocation(_agents.Count - 1);
    }

    public void RemoveAgent(SplineAgent agent)
    {
        _agents.Remove(agent);
        if (agent.Location.Initialized)
            _arcsAgents[agent.Location.ArcIndex].Remove(agent);
    }

    public void Update()
    {
        _mainAgentLocation = NearestSpline.GetNearest(_graph, MainAgentPosition, _mainAgentLocation);
        UpdateAgentsLocations();
        UpdateAgentsDistances();
    }

    public void UpdateAgentsLocations()
    {
        for (int i = 0; i < _agents.Count; i++)
            if (!_agents[i].IsStatic)
                UpdateLocation(i);
    }

    public void UpdateLocation(int agentIndex)
    {
        SplineAgent agent = _agents[agentIndex];
        SplineLocation former = agent.Location;
        agent.Location = NearestSpline.GetNearest(_graph, agent.GetPosition(), former);
        // The agent is already in the right list, and its new place on the arc was stored above.
        if (former.Initialized && former.ArcIndex == agent.Location.ArcIndex)
            return;
        if (former.Initialized)
            _arcsAgents[former.ArcIndex].Remove(agent);
        _arcsAgents[agent.Location.ArcIndex].Add(agent);
    }

    public void UpdateAgentsDistances()
    {
        _distanceRecorder.Clear();
        _distanceRecorder.Start(_mainAgentLocation);
    }

    public float AdjustDistance(float distance, Vector3 position)
    {
        float direct = (position - MainAgentPosition).Length;
        // The squared ratio blends without a jump, from 0 at the player to the full road distance
        // at `MinDistance`. With a minimum of 64, a direct distance of 32 and a road distance of
        // 100 give 32 + 68 * 0.25 = 49.
        return direct < MinDistance ? direct + (distance - direct) * (direct / MinDistance).Square() : distance;
    }

    private void UpdateArc(TArc arc, bool reversed, VisitParameters parameters)
    {
        // `UpdateDistance` must not add, remove or refile agents on this arc, because changing the
        // list during the loop makes it throw.
        foreach (SplineAgent agent in _arcsAgents[arc.Index])
            agent.UpdateDistance(AdjustDistance(_distanceRecorder.GetDistance(arc, reversed, agent.Location), agent.GetPosition()));
    }
}
