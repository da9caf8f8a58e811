using Zorvik.Serialization;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>
/// The track of one of the game's circuits. It stores the billboards and the repeated objects of each block. The catalog's record of a track is a
/// different class, in `catalogs/races`.
/// </summary>
public sealed class KivoTrack : Track
{
    [DtdSerializeField]
    private readonly List<KivoBlock> _kivoBlocks = [];

    [DtdSerializeField]
    private KivoTrackLayers? _layers;

    [DtdSerializeField]
    private bool _mergeLocators = true;

    [DtdSerializeField]
    private bool _newLightmaps;

    static KivoTrack()
    {
        Block.PreDeformEvent += PreDeformBlock;
        TrackDeformer.StaticPreDeformEvent += PreDeformTrack;
        TrackDeformer.StaticPostDeformEvent += PostDeformTrack;
    }

    public static new KivoTrack? Current => Track.Current as KivoTrack;

    /// <summary>The objects beside each block, by the block's index. Empty after the game has built the track.</summary>
    public List<KivoBlock> KivoBlocks => _kivoBlocks;

    /// <summary>The layers on which materials are drawn.</summary>
    public KivoTrackLayers? Layers
    {
        get => _layers.Alive;
        set => _layers = value;
    }

    /// <summary>Whether the repeated objects of each trunk are merged into one mesh. A trunk is a section of the circuit's scene.</summary>
    public bool MergeLocators
    {
        get => _mergeLocators;
        set => _mergeLocators = value;
    }

    /// <summary>Whether the parts of a trunk have separate areas on the lightmap. Otherwise, they have separate colour channels.</summary>
    public bool NewLightmaps
    {
        get => _newLightmaps;
        set => _newLightmaps = value;
    }

    /// <summary>
    /// Prepares the billboards of a circuit before the circuit is built. The billboards are drawn even if the camera doesn't see their block.
    /// </summary>
    public static void PreDeformTrack(Track track, DeformContext context)
    {
        if (track is not KivoTrack || track.SceneObject?.GetComponent<BillboardTrackManager>() is not { } manager)
            return;
        manager.AllBlocksVisible = true;
        manager.ForceLightmap = true;
        manager.CreateMaterialPropertyBlock();
    }

    public static void PostDeformTrack(Track track, DeformContext context)
    {
        if (track is not KivoTrack circuit)
            return;
        circuit.CreateMeshCollidersToMaterials();
        if (TrackTools.IsPlaying)
            circuit._kivoBlocks.Clear();
    }

    public static void PreDeformBlock(Block block, DeformContext context)
    {
        if (context.RebuildLocator || block.Track is not KivoTrack track || block.Index >= track._kivoBlocks.Count)
            return;
        foreach (KivoBillboard billboard in track._kivoBlocks[block.Index].Billboards)
            track.AddBillBoardContainer(block, billboard.Container, billboard.LocalToWorld, buildLocator: false);
    }

    /// <param name="buildLocator">Whether the track stores the billboard.</param>
    public void AddBillBoardContainer(Block block, BillboardMeshContainer? container, in Matrix4x4 localToWorld, bool buildLocator)
    {
        if (container == null)
        {
            Logger.LogError(nameof(KivoTrack), $"Cannot add a null billboard container on block : {block.Index}");
            return;
        }
        if (buildLocator)
            _kivoBlocks[block.Index].Billboards.Add(new KivoBillboard { Container = container, LocalToWorld = localToWorld });
        if (SceneObject?.GetComponent<BillboardTrackManager>() is not { } manager)
            return;
        ReserveBillboards(block, container, manager);
        foreach (BillboardMesh picture in container.Children)
        {
            if (picture.GetMesh() is null)
            {
                Logger.LogError(nameof(KivoTrack), DescribeMissingMesh(block, picture), picture.Transform.Parent?.SceneObject);
                continue;
            }
            Transform at = picture.Transform;
            Matrix4x4 place = localToWorld * Matrix4x4.Compose(at.LocalPosition, at.LocalRotation, at.LocalScale);
            if (picture.CanRotate)
                place = Matrix4x4.Compose(place.Position, Quaternion.Identity, place.GetScale());
            Material? material = picture.GetComponent<Renderer>()?.SharedMaterial;
            if (manager.GetBillboardBlock(block.Index, material, container.RenderQueueOffset) is not { } target)
            {
                Logger.LogError(nameof(KivoTrack), "No BillboardBlock found.");
                continue;
            }
            if (target.IsFinalized)
                continue;
            Billboard billboard = target.AddBillboard();
            billboard.LocalToWorldMatrix = place;
            billboard.PivotPosition = place.Position;
            billboard.CanRotate = picture.CanRotate;
            billboard.SetInfoFromMesh(picture);
        }
    }

    /// <summary>Merges the parts of the scene and applies their lighting.</summary>
    public void Intialize()
    {
        if (GetComponent<KivoLightingManager>() is not { } light)
            return;
        light.CreateLocators();
        light.UpdateLightmapTileOffsets();
        if (TrackTools.IsPlaying)
            light.MergeTrunks();
        light.ApplyLightmaps();
    }

    public void CreateLocators() => GetComponent<KivoLightingManager>()?.CreateLocators();

    public void UpdateLightmapTileOffsets() => GetComponent<KivoLightingManager>()?.UpdateLightmapTileOffsets();

    /// <summary>Stores the surface of each collider, for the cars that touch it.</summary>
    public void CreateMeshCollidersToMaterials()
    {
        if (new KivoTrackTrunks(this).Root is not { } trunks)
            return;
        TrackMeshColliderToMaterial surfaces = SceneObject!.GetComponent<TrackMeshColliderToMaterial>()
            ?? SceneObject.AddComponent<TrackMeshColliderToMaterial>();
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
            foreach (Material? material in look.SharedMaterials)
                surfaces.TryAddMaterial(collider, material);
        }
    }

    /// <summary>Sets the layers of objects. Colliders keep their own.</summary>
    public void ApplyLayers()
    {
        if (Layers is not { } layers)
        {
            Log.Error("Missing Track Layers");
            return;
        }
        var trunks = new KivoTrackTrunks(this);
        for (int i = 0; i < trunks.Count; i++)
        {
            foreach (MeshRenderer renderer in KivoTrackTrunks.GetRenderers(trunks[i]))
                if (renderer.GetComponent<Collider>() == null)
                    renderer.SceneObject.Layer = layers.Find(renderer.SharedMaterial);
        }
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
        if (_newLightmaps)
            profile.AddComponent<KivoEngineLightmapManager>();
        else
            profile.AddComponent<KivoRuntimeLightmapManager>();
        return profile;
    }

    /// <summary>Clears the track's list of assets, because all references to them have been resolved.</summary>
    protected override void Wake()
    {
        base.Wake();
        if (TrackTools.IsPlaying)
            Component?.DtdInstance?.ClearObjects();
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
        if (TrackTools.IsPlaying)
            ApplyLayers();
    }

    /// <summary>Announces the number of billboards, so that memory can be allocated.</summary>
    private static void ReserveBillboards(Block block, BillboardMeshContainer container, BillboardTrackManager manager)
    {
        foreach (BillboardMesh picture in container.Children)
        {
            if (picture.GetMesh() is not { } mesh)
            {
                Logger.LogWarning(nameof(KivoTrack), DescribeMissingMesh(block, picture), picture.Transform.Parent?.SceneObject);
                continue;
            }
            if (picture.GetComponent<Renderer>()?.SharedMaterial is not { } material)
                continue;
            BillboardBlock target = manager.GetOrCreateBillboardBlock(block.Index, material, container.RenderQueueOffset);
            if (target.IsFinalized)
                continue;
            target.VertexCount += mesh.VertexCount;
            target.IndexCount += manager.MeshCache.GetMeshData(mesh).Indices.Length;
            target.BillboardsCount++;
        }
    }

    private static string DescribeMissingMesh(Block block, BillboardMesh picture) =>
        $"{block.SceneObject?.Name} : Null mesh on billboard mesh : "
        + $"{picture.SceneObject.Name}({picture.Transform.Parent?.SceneObject.Name})";
}

/// <summary>The objects beside one block of a circuit.</summary>
public sealed class KivoBlock
{
    [DtdSerializeField]
    public readonly List<KivoBillboard> Billboards = [];

    [DtdSerializeField]
    public readonly List<KivoInstance> Instances = [];
}

/// <summary>A position for the billboards of a template.</summary>
public sealed class KivoBillboard
{
    [DtdSerializeField]
    public BillboardMeshContainer? Container;

    [DtdSerializeField]
    public Matrix4x4 LocalToWorld;
}

/// <summary>A repeated object: the renderer of its template, its transform and its place on the lightmap.</summary>
public sealed class KivoInstance
{
    [DtdSerializeField]
    public MeshRenderer? Renderer;

    [DtdSerializeField]
    public Vector3 Position;

    /// <summary>The rotation about each axis in degrees.</summary>
    [DtdSerializeField]
    public Vector3 Rotation;

    [DtdSerializeField]
    public Vector3 Scale = Vector3.One;

    [DtdSerializeField]
    public Vector4 LightmapTileOffset = new(1f, 1f, 0f, 0f);

    /// <summary>
    /// The part of the trunk that contains the object, from 0 to 3. Despite the name, it determines an area on the lightmap, not a colour channel.
    /// Only used if <see cref="KivoTrack.NewLightmaps"/> is true.
    /// </summary>
    [DtdSerializeField]
    public int LightmapChannel;

    public Matrix4x4 LocalToWorld => Matrix4x4.Compose(Position, Quaternion.Euler(Rotation.X, Rotation.Y, Rotation.Z), Scale);
}

/// <summary>The component that holds a circuit's track in its scene.</summary>
public sealed class KivoTrackComponent() : TrackComponent(typeof(KivoTrack))
{
    public new KivoTrack? Instance => (KivoTrack?)base.Instance;
}
