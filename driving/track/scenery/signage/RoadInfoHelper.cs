using Zorvik.TrackCommon;

/// <summary>Finds the road information of a track by the variant of its environment.</summary>
public static class RoadInfoHelper
{
    private static readonly RoadInfo _plainRoad = new();
    private static readonly Dictionary<string, RoadInfo> _infoCache = [];
    private static RoadInfoCollection? _collection;

    /// <summary>The types of roads; null in a game without this data.</summary>
    public static RoadInfoCollection? Collection
    {
        get
        {
            if (_collection == null)
                LoadCollection();
            return _collection;
        }
    }

    public static void LoadCollection()
    {
        _collection = TrackPlugin.Proxy.LoadRoadInfo();

        // The cached entries may differ from the new data.
        _infoCache.Clear();
    }

    public static RoadInfo GetRoadInfo(EngineObject? subEnvironment)
    {
        RoadInfoCollection? collection = Collection;
        if (collection == null)
            return _plainRoad;
        if (subEnvironment == null)
            return collection.DefaultRoadInfo;
        string name = subEnvironment.Name;
        if (!_infoCache.TryGetValue(name, out RoadInfo? info))
        {
            info = collection.FindRoadInfo(subEnvironment);
            _infoCache.Add(name, info);
        }
        return info;
    }

    public static RoadType GetRoadType(EngineObject? subEnvironment) => GetRoadInfo(subEnvironment).RoadType;

    /// <summary>Returns the road information of the loaded track. Call it after the track has been built.</summary>
    public static RoadInfo GetCurrentTrackRoadInfo()
    {
        if (!CurrentTrack.HasInstance)
        {
            Logger.LogError(
                nameof(RoadInfoHelper),
                "There's no track instance at the moment, fallback on the Normal road type. You should call this method later, when the track is deformed, or use the info stored in the MapElement catalog."
            );
        }
        else if (!CurrentTrack.Deformed)
        {
            Logger.LogError(
                nameof(RoadInfoHelper),
                "The current track has not been deformed yet, the returned RoadInfo will always be the default RoadInfo. Wait for the track to be deformed or use the MapElement catalog to retrieve the RoadType."
            );
        }
        return GetRoadInfo(CurrentTrack.SubEnvironment);
    }

    public static RoadType GetCurrentTrackRoadType() => GetCurrentTrackRoadInfo().RoadType;
}
