using Zorvik.Serialization;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>
/// The track of one of the series' circuits: its scene is complete, and the track knows what belongs to which of its blocks. What the catalog
/// says of it is another one, in `catalogs/races`.
/// </summary>
public sealed class KivoTrack : Track
{
    [DtdSerializeField] private readonly List<KivoBlock> _kivoBlocks = [];
    [DtdSerializeField] private KivoTrackLayers? _layers;
    [DtdSerializeField] private bool _mergeLocators = true;
    [DtdSerializeField] private bool _newLightmaps;

    static KivoTrack()
    {
        Block.PreDeformEvent += PreDeformBlock;
        TrackDeformer.StaticPreDeformEvent += PreDeformTrack;
        TrackDeformer.StaticPostDeformEvent += PostDeformTrack;
    }

    public new static KivoTrack? Current => Track.Current as KivoTrack;

    /// <summary>What stands beside each block, by its number. Emptied once the track is built.</summary>
    public List<KivoBlock> KivoBlocks => _kivoBlocks;

    /// <summary>The layer on which each material is drawn.</summary>
    public KivoTrackLayers? Layers { get => _layers == null ? null : _layers; set => _layers = value; }

    /// <summary>What stands in many places becomes one mesh for each trunk.</summary>
    public bool MergeLocators { get => _mergeLocators; set => _mergeLocators = value; }

    /// <summary>Light comes in one picture for each trunk and zone, with a place in it for each of their parts.</summary>
    public bool NewLightmaps { get => _newLightmaps; set => _newLightmaps = value; }

    /// <summary>Prepares the track to be built. All of a circuit is seen from everywhere.</summary>
    public static void PreDeformTrack(Track track, DeformContext context)
    {
        if (track is not KivoTrack || track.SceneObject?.GetComponent<BillboardTrackManager>() is not { } manager) return;
        (manager.AllBlocksVisible, manager.ForceLightmap) = (true, true);
        manager.CreateMaterialPropertyBlock();
    }

    public static void PostDeformTrack(Track track, DeformContext context)
    {
        if (track is not KivoTrack circuit) return;
        circuit.CreateMeshCollidersToMaterials();
        if (TrackTools.IsPlaying) circuit._kivoBlocks.Clear();
    }

    public static void PreDeformBlock(Block block, DeformContext context)
    {
        if (context.RebuildLocator || block.Track is not KivoTrack track || block.Index >= track._kivoBlocks.Count) return;
        foreach (KivoBillboard billboard in track._kivoBlocks[block.Index].Billboards)
            track.AddBillBoardContainer(block, billboard.Container, billboard.LocalToWorld, buildLocator: false);
    }

    /// <param name="buildLocator">The track remembers it, to be stored.</param>
    public void AddBillBoardContainer(Block block, BillboardMeshContainer? container, in Matrix4x4 localToWorld, bool buildLocator)
    {
        if (container == null)
        {
            Logger.LogError(nameof(KivoTrack), $"Cannot add a null billboard container on block : {block.Index}");
            return;
        }
        if (buildLocator) _kivoBlocks[block.Index].Billboards.Add(new KivoBillboard { Container = container, LocalToWorld = localToWorld });
        if (SceneObject?.GetComponent<BillboardTrackManager>() is not { } manager) return;
        ReserveBillboards(block, container, manager);
        foreach (BillboardMesh picture in container.Children)
        {
            if (picture.GetMesh() is null)
            {
                Logger.LogError(nameof(KivoTrack), MissingMesh(block, picture), picture.Transform.Parent?.SceneObject);
                continue;
            }
            Transform at = picture.Transform;
            Matrix4x4 place = localToWorld * Matrix4x4.Compose(at.LocalPosition, at.LocalRotation, at.LocalScale);
            if (picture.CanRotate) place = Matrix4x4.Compose(place.Position, Quaternion.Identity, place.GetScale());
            Material? material = picture.GetComponent<Renderer>()?.SharedMaterial;
            if (manager.GetBillboardBlock(block.Index, material, container.RenderQueueOffset) is not { } target)
            {
                Logger.LogError(nameof(KivoTrack), "No BillboardBlock found.");
                continue;
            }
            if (target.IsFinalized) continue;
            Billboard billboard = target.AddBillboard();
            (billboard.LocalToWorldMatrix, billboard.PivotPosition, billboard.CanRotate) = (place, place.Position, picture.CanRotate);
            billboard.SetInfoFromMesh(picture);
        }
    }

    /// <summary>Puts together what the scene keeps apart, and lights it.</summary>
    public void Intialize()
    {
        if (GetComponent<KivoLightingManager>() is not { } light) return;
        light.CreateLocators();
        light.UpdateLightmapTileOffsets();
        if (TrackTools.IsPlaying) light.MergeTrunks();
        light.ApplyLightmaps();
    }

    public void CreateLocators() => GetComponent<KivoLightingManager>()?.CreateLocators();
    public void UpdateLightmapTileOffsets() => GetComponent<KivoLightingManager>()?.UpdateLightmapTileOffsets();

    /// <summary>The surfaces that cars touch.</summary>
    public void CreateMeshCollidersToMaterials()
    {
        if (new KivoTrackTrunks(this).Root is not { } trunks) return;
        TrackMeshColliderToMaterial surfaces =
            SceneObject!.GetComponent<TrackMeshColliderToMaterial>() ?? SceneObject.AddComponent<TrackMeshColliderToMaterial>();
        if (trunks.Transform.Parent?.Find("Trunks_Colliders") is not { } colliders)
        {
            Log.Warning("Trunks_Colliders not found");
            return;
        }
        foreach (MeshCollider collider in colliders.GetComponentsInChildren<MeshCollider>())
        {
            if (collider.GetComponent<MeshRenderer>() is not { } look)
            {
                Log.Error($"Missing mesh renderer on {collider}", collider);
                continue;
            }
            foreach (Material? material in look.SharedMaterials) surfaces.TryAddMaterial(collider, material);
        }
    }

    /// <summary>Puts things on their layers. What cars touch keeps its own.</summary>
    public void ApplyLayers()
    {
        if (Layers is not { } layers)
        {
            Log.Error("Missing Track Layers");
            return;
        }
        var trunks = new KivoTrackTrunks(this);
        for (int i = 0; i < trunks.Count; i++)
            foreach (MeshRenderer renderer in KivoTrackTrunks.GetRenderers(trunks[i]))
                if (renderer.GetComponent<Collider>() == null) renderer.SceneObject.Layer = layers.Find(renderer.SharedMaterial);
        layers.MaterialsToLayers = null;
    }

    protected override TrackProfile FindProfile()
    {
        var profile = new TrackProfile
        {
            CanMergeBlocks = true,
            CanMergeMeshes = true,
            HaveShadowProbes = true,
            EnabledPools = true,
            UndoRedoEnabled = true,
            LandmarkVisibility = true,
            CompressInEditor = true,
        };
        profile.AddDefaultComponents();
        profile.AddComponent<KivoTrackRuntimeLighmapComponent>();
        profile.AddComponent<KivoTrackVisibilty>();
        if (_newLightmaps) profile.AddComponent<KivoEngineLightmapManager>();
        else profile.AddComponent<KivoRuntimeLightmapManager>();
        return profile;
    }

    /// <summary>The assets that the stored track named have found their places.</summary>
    protected override void Wake()
    {
        base.Wake();
        if (TrackTools.IsPlaying) Component?.DtdInstance?.ClearObjects();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Intialize();
    }

    protected override void Reload()
    {
        base.Reload();
        Intialize();
    }

    protected override void Start()
    {
        base.Start();
        if (TrackTools.IsPlaying) ApplyLayers();
    }

    /// <summary>Tells how much is to come, so that there is room for it.</summary>
    private static void ReserveBillboards(Block block, BillboardMeshContainer container, BillboardTrackManager manager)
    {
        foreach (BillboardMesh picture in container.Children)
        {
            if (picture.GetMesh() is not { } mesh)
            {
                Logger.LogWarning(nameof(KivoTrack), MissingMesh(block, picture), picture.Transform.Parent?.SceneObject);
                continue;
            }
            if (picture.GetComponent<Renderer>()?.SharedMaterial is not { } material) continue;
            BillboardBlock target = manager.GetOrCreateBillboardBlock(block.Index, material, container.RenderQueueOffset);
            if (target.IsFinalized) continue;
            target.VertexCount += mesh.VertexCount;
            target.IndexCount += manager.MeshCache.GetMeshData(mesh).Indices.Length;
            target.BillboardsCount++;
        }
    }

    private static string MissingMesh(Block block, BillboardMesh picture) => $"{block.SceneObject?.Name} : Null mesh on billboard mesh : "
        + $"{picture.SceneObject.Name}({picture.Transform.Parent?.SceneObject.Name})";
}

/// <summary>What stands beside one block of a circuit.</summary>
public sealed class KivoBlock
{
    [DtdSerializeField] public readonly List<KivoBillboard> Billboards = [];
    [DtdSerializeField] public readonly List<KivoInstance> Instances = [];
}

/// <summary>One place where the pictures of a template stand.</summary>
public sealed class KivoBillboard
{
    [DtdSerializeField] public BillboardMeshContainer? Container;
    [DtdSerializeField] public Matrix4x4 LocalToWorld;
}

/// <summary>One place where a template stands.</summary>
public sealed class KivoInstance
{
    [DtdSerializeField] public MeshRenderer? Renderer;
    [DtdSerializeField] public Vector3 Position;

    /// <summary>How the template is turned about each axis, in degrees.</summary>
    [DtdSerializeField] public Vector3 Rotation;
    [DtdSerializeField] public Vector3 Scale = Vector3.One;
    [DtdSerializeField] public Vector4 LightmapTileOffset = new(1f, 1f, 0f, 0f);

    /// <summary>The quarter of the trunk's light that it takes.</summary>
    [DtdSerializeField] public int LightmapChannel;

    public Matrix4x4 LocalToWorld => Matrix4x4.Compose(Position, Quaternion.Euler(Rotation.X, Rotation.Y, Rotation.Z), Scale);
}

/// <summary>Holds a circuit's track in its scene.</summary>
public sealed class KivoTrackComponent() : TrackComponent(typeof(KivoTrack))
{
    public new KivoTrack? Instance => (KivoTrack?)base.Instance;
}
