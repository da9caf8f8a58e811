/// <summary>The road of certain environments: its type, and whether cars may use its sides.</summary>
[Storable]
public sealed class RoadInfo
{
    [Authored]
    internal string _name = "";

    [Authored]
    internal List<SubEnv> _subEnvironmentsInstanceIDs = [];

    [Authored]
    internal bool _roadSidesAsRoad;

    [Authored]
    internal bool _forbiddenRoadSides;

    [Authored]
    internal RoadType _roadType;

    /// <summary>A variant of an environment, identified by its name.</summary>
    [Storable]
    public sealed class SubEnv
    {
        [Authored]
        internal string _name = "";

        public SubEnv(string name) => _name = name;

        private SubEnv() { }
    }

    public string Name => _name;

    /// <summary>Whether the road sides are driven on like the road.</summary>
    public bool RoadSidesAsRoad => _roadSidesAsRoad;

    /// <summary>Whether the racing line avoids the road sides.</summary>
    public bool ForbiddenRoadSides => _forbiddenRoadSides;
    public RoadType RoadType => _roadType;

    public bool ContainsSubEnv(EngineObject subEnvironment) =>
        _subEnvironmentsInstanceIDs.Exists(entry => entry._name == subEnvironment.Name);
}
