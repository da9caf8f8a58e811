/// <summary>The types of road in all environments.</summary>
public sealed class RoadInfoCollection : DataAsset
{
    [Authored]
    internal RoadInfo _defaultRoadInfo = new();

    [Authored]
    internal List<RoadInfo> _collection = [];

    /// <summary>The type of road in environments without an entry.</summary>
    public RoadInfo DefaultRoadInfo => _defaultRoadInfo;

    /// <summary>The types of road. The first entry that contains an environment is used.</summary>
    public List<RoadInfo> Collection => _collection;

    public void AddRoadInfo(RoadInfo info) => _collection.Add(info);

    public RoadInfo FindRoadInfo(EngineObject subEnvironment) =>
        _collection.Find(info => info.ContainsSubEnv(subEnvironment)) ?? _defaultRoadInfo;
}
