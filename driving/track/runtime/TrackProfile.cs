namespace Zorvik.TrackNetwork;

/// <summary>The features and parts of a kind of track.</summary>
public sealed class TrackProfile
{
    /// <summary>Tracks use this profile if the name of their root object contains "_" followed by this text.</summary>
    public string NameFilter { get; set; } = "";

    /// <summary>Whether the meshes of a block can be merged.</summary>
    public bool CanMergeMeshes { get; set; }
    public bool CanMergeBlocks { get; set; }
    public bool HaveLightprobes { get; set; }
    public bool HaveShadowProbes { get; set; }

    /// <summary>The class that arranges the objects of a block on its lightmap.</summary>
    public Type AtlasPackerType { get; set; } = typeof(RuntimeLightmaps.DefaultLightmapsPacker);

    /// <summary>Whether blocks that are streamed during a race use pooled objects.</summary>
    public bool EnabledPools { get; set; }

    /// <summary>Whether tools rebuild only the blocks within <see cref="TrackDeformer.Bounds"/>.</summary>
    public bool EnabledZoneDeformation { get; set; }
    public bool LandmarkVisibility { get; set; }
    public bool UndoRedoEnabled { get; set; }
    public bool CompressInEditor { get; set; }

    /// <summary>
    /// Whether each block covers an equal share of the positions along the track, which go from 0 to 1. If false, each arc of the road covers an
    /// equal share.
    /// </summary>
    public bool NearestBlockContiniousTime { get; set; }

    /// <summary>The parts that a track must have. Others are removed.</summary>
    public List<Type> Components { get; } = [];

    public static TrackProfile CreateDefault()
    {
        var profile = new TrackProfile
        {
            CanMergeMeshes = true,
            CanMergeBlocks = true,
            HaveShadowProbes = true,
            EnabledPools = true,
            LandmarkVisibility = true,
            UndoRedoEnabled = true,
            CompressInEditor = true,
            NearestBlockContiniousTime = true,
        };
        profile.AddDefaultComponents();
        profile.AddComponent<BreadthTrackVisibility>();
        profile.AddComponent<AtlasedLightmapManager>();
        profile.AddComponent<TrackRuntimeLighmapComponent>();
        return profile;
    }

    public void AddComponent<T>()
        where T : class, IComponent, new()
    {
        Components.Add(typeof(T));
    }

    /// <summary>Adds the parts that all kinds of tracks have.</summary>
    public void AddDefaultComponents()
    {
        AddComponent<TrackMeshColliders>();
        AddComponent<TrackStreaming>();
        AddComponent<TrackBlocksMerger>();
        AddComponent<TrackDeformer>();
        AddComponent<TrackShadowMeshes>();
        AddComponent<TrackRoadSignage>();
    }

    /// <summary>Removes the parts that don't belong to this kind of track and adds missing ones.</summary>
    public void UpdateTrack(Track track)
    {
        if (track.Component is { } holder)
        {
            holder.UndoRedoEnabled = UndoRedoEnabled;
            if (holder.DtdInstance is { } stored)
                stored.CompressInEditor = CompressInEditor;
        }
        for (int i = track.ComponentCount - 1; i >= 0; i--)
            if (track.GetComponent(i) is { } part && !Components.Contains(part.GetType()))
                track.RemoveComponent(i);
        foreach (Type type in Components)
            if (track.GetComponent(type) is null)
                track.AddComponent(type);
    }
}
