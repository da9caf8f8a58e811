namespace Zorvik.TrackNetwork;

/// <summary>What a kind of track can do, and the parts that it has.</summary>
public sealed class TrackProfile
{
    /// <summary>Tracks with an underscore and this in the name of their root are of this kind.</summary>
    public string NameFilter { get; set; } = "";

    /// <summary>The meshes of a block may become one.</summary>
    public bool CanMergeMeshes { get; set; }
    public bool CanMergeBlocks { get; set; }
    public bool HaveLightprobes { get; set; }
    public bool HaveShadowProbes { get; set; }

    /// <summary>How the things of a block find their places on its lightmap.</summary>
    public Type AtlasPackerType { get; set; } = typeof(RuntimeLightmaps.DefaultLightmapsPacker);

    /// <summary>Blocks that come in while racing are built with pooled objects.</summary>
    public bool EnabledPools { get; set; }

    /// <summary>Tools build only what lies in their zone anew.</summary>
    public bool EnabledZoneDeformation { get; set; }
    public bool LandmarkVisibility { get; set; }
    public bool UndoRedoEnabled { get; set; }
    public bool CompressInEditor { get; set; }

    /// <summary>Time along the track gives each block an equal share; otherwise each arc of the road.</summary>
    public bool NearestBlockContiniousTime { get; set; }

    /// <summary>The parts that a track must have; it has no others.</summary>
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

    public void AddComponent<T>() where T : class, IComponent, new() => Components.Add(typeof(T));

    /// <summary>Adds the parts that every kind of track has.</summary>
    public void AddDefaultComponents()
    {
        AddComponent<TrackMeshColliders>();
        AddComponent<TrackStreaming>();
        AddComponent<TrackBlocksMerger>();
        AddComponent<TrackDeformer>();
        AddComponent<TrackShadowMeshes>();
        AddComponent<TrackRoadSignage>();
    }

    /// <summary>Removes the parts that don't belong to this kind and adds those that are missing.</summary>
    public void UpdateTrack(Track track)
    {
        if (track.Component is { } holder)
        {
            holder.UndoRedoEnabled = UndoRedoEnabled;
            if (holder.DtdInstance is { } stored) stored.CompressInEditor = CompressInEditor;
        }
        for (int i = track.ComponentCount - 1; i >= 0; i--)
            if (track.GetComponent(i) is { } part && !Components.Contains(part.GetType())) track.RemoveComponent(i);
        foreach (Type type in Components)
            if (track.GetComponent(type) is null) track.AddComponent(type);
    }
}
