/// <summary>The kinds of road of all environments.</summary>
public sealed class RoadInfoCollection : DataAsset
{
    [Authored] internal RoadInfo _defaultRoadInfo = new();
    [Authored] internal List<RoadInfo> _collection = [];

    /// <summary>The kind of road in environments that no entry names.</summary>
    public RoadInfo DefaultRoadInfo => _defaultRoadInfo;

    /// <summary>The first that names an environment holds.</summary>
    public List<RoadInfo> Collection => _collection;
    public void AddRoadInfo(RoadInfo info) => _collection.Add(info);

    public RoadInfo FindRoadInfo(EngineObject subEnvironment) =>
        _collection.Find(info => info.ContainsSubEnv(subEnvironment)) ?? _defaultRoadInfo;
}
