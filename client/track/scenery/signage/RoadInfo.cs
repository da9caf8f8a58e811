/// <summary>What kind of road the tracks of some environments have.</summary>
[Storable]
public sealed class RoadInfo
{
    [Authored] internal string _name = "";
    [Authored] internal List<string> _subEnvironments = [];
    [Authored] internal bool _roadSidesAsRoad;
    [Authored] internal bool _forbiddenRoadSides;
    [Authored] internal RoadType _roadType;

    public string Name => _name;

    /// <summary>The sides are driven like the road.</summary>
    public bool RoadSidesAsRoad => _roadSidesAsRoad;

    /// <summary>The racing line keeps off the sides.</summary>
    public bool ForbiddenRoadSides => _forbiddenRoadSides;
    public RoadType RoadType => _roadType;

    public bool ContainsSubEnv(EngineObject subEnvironment) => _subEnvironments.Contains(subEnvironment.Name);
}

public sealed class RoadInfoCollection : DataAsset
{
    [Authored] internal RoadInfo _defaultRoadInfo = new();
    [Authored] internal List<RoadInfo> _collection = [];

    public RoadInfo DefaultRoadInfo => _defaultRoadInfo;
    public List<RoadInfo> Collection => _collection;
    public void AddRoadInfo(RoadInfo info) => _collection.Add(info);

    public RoadInfo FindRoadInfo(EngineObject subEnvironment) =>
        _collection.Find(info => info.ContainsSubEnv(subEnvironment)) ?? _defaultRoadInfo;
}
