/*
 * Looks up the kind of road for a sub-environment in a collection that is loaded from the database
 * on first use and then kept. GetCurrentTrackRoadInfo takes the sub-environment from the current
 * track and hands it to GetRoadInfo, which falls back step by step to a default.
 */
using Zorvik.TrackNetwork;

/// <summary>Finds the road information of a track by the variant of its environment.</summary>
public static class RoadInfoHelper
{
    private static readonly RoadInfo _plainRoad = new();
    private static RoadInfoCollection? _collection;

    /// <summary>None in a game without data.</summary>
    public static RoadInfoCollection? Collection
    {
        get
        {
            // As long as nothing was found, each access tries again.
            if (_collection == null) LoadCollection();
            return _collection;
        }
    }

    public static void LoadCollection()
    {
        DatabaseManager? database = DatabaseManager.TryGetInstance;
        _collection = database == null ? null : database.GetDataAsset<RoadInfoCollection>();
    }

    public static RoadInfo GetRoadInfo(EngineObject? subEnvironment)
    {
        RoadInfoCollection? collection = Collection;
        // Without a collection, callers share one entry with unset fields, so they needn't check
        // for null.
        if (collection == null) return _plainRoad;
        return subEnvironment == null ? collection!.DefaultRoadInfo : collection!.FindRoadInfo(subEnvironment!);
    }

    /// <summary>To be asked once the track is built.</summary>
    public static RoadInfo GetCurrentTrackRoadInfo()
    {
        if (Track.Current is not { } track)
        {
            Logger.LogError(nameof(RoadInfoHelper), "There's no track instance at the moment, fallback on the Normal road type. You should call this method later, when the track is deformed, or use the info stored in the MapElement catalog.");
            return GetRoadInfo(null);
        }
        // This just warns: the lookup below still runs with whatever sub-environment the track
        // has, and null gives the default.
        if (!track.Deformer.Deformed)
            Logger.LogError(nameof(RoadInfoHelper), "The current track has not been deformed yet, the returned RoadInfo will always be the default RoadInfo. Wait for the track to be deformed or use the MapElement catalog to retrieve the RoadType.");
        return GetRoadInfo(track.SubEnvironment);
    }

    public static RoadType GetCurrentTrackRoadType() => GetCurrentTrackRoadInfo().RoadType;
}
