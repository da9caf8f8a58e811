using System.Text;
using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

/// <summary>
/// Manages the billboards along a track, such as forests and spectators. Creates them with the track's blocks and keeps them sorted for drawing.
/// </summary>
public partial class BillboardTrackManager : ICameraListener
{
    /// <summary>When the billboards are sorted.</summary>
    public enum UpdateMode
    {
        /// <summary>One block per frame.</summary>
        TimeSliced = 0,

        /// <summary>All billboards, before each camera draws.</summary>
        Direct = 1,
        None = 2,
        Count = 3,
    }

    public enum SortMode
    {
        BackToFront = 0,
        FrontToBack = 1,
    }

    /// <summary>Shader properties of the billboards.</summary>
    public static class Uniforms
    {
        public static readonly PropertyId EngineLightmapSTId = Lightmaps.ScaleOffsetName;
        public static readonly PropertyId LightmapChannelMaskId = "lightmapChannelMask";
        public static readonly PropertyId TangentPositionPropertyId = "_tangentPosition";
    }

    /// <summary>The shader of a new <see cref="BillboardArea"/>, until the area gets its material.</summary>
    public const string DefaultShaderName = "Zorvik/Legacy/Common/YBillboardDiffuseAlpha";

    private const string RootName = "Billboards";
    private const float DefaultSortThreshold = 64f;

    private static readonly PropertyId _lightmapId = Lightmaps.TextureName;

    [Authored]
    internal bool _safeSort;

    [Authored]
    internal SortMode _sortMode;

    [Authored]
    internal BillboardsStats _billboardStats = new();

    [Authored]
    internal Texture? _lightmap;

    // The debug options are stored, but nothing reads them.
    [Authored]
    internal bool _debugSort;

    [Authored]
    internal bool _debugInstallation;

    [Authored]
    internal bool _debugAllocation;

    [Authored]
    internal Vector4 _lightmapScaleOffset = new(1f, 1f, 0f, 0f);

    private readonly List<BillboardArea> _billboardsArea = [];
    private readonly BillboardMeshCache _meshCache = new();
    private Transform? _billboardRoot;
    private Vector3 _cameraPosition;
    private int _cameraCurrentBlockIndex = -1;
    private bool _ignoreVisibilityCulling;
    private bool _cameraDirectAccess;
    private PropertyBlock? _materialPropertyBlock;
    private bool _allBlocksVisibles;
    private bool _forceLightmap;

    /// <summary>Whether a tool builds the track. The whole track is visible then.</summary>
    public static bool EditorMode { get; set; }

    /// <summary>The number of track blocks whose billboards are merged into one mesh.</summary>
    public static int BlockCountByArea { get; set; } = 8;
    public static int MaxEstimatedLoadedBlock { get; set; } = 48;
    public static int MaxEstimatedLoadedArea { get; set; } = 10;

    /// <summary>The index of the next free cell on the lightmap.</summary>
    public static int CurrentMesh { get; set; }

    /// <summary>Whether billboards are sorted exactly. Otherwise those at almost the same distance may be drawn in the wrong order.</summary>
    public bool SafeSort
    {
        get => _safeSort;
        set => _safeSort = value;
    }

    public SortMode BillboardSortMode
    {
        get => _sortMode;
        set => _sortMode = value;
    }

    public BillboardsStats BillboardStats
    {
        get => _billboardStats;
        set => _billboardStats = value;
    }

    public Texture? Lightmap
    {
        get => _lightmap;
        set => _lightmap = value;
    }

    public bool DebugSort
    {
        get => _debugSort;
        set => _debugSort = value;
    }

    public bool DebugInstallation
    {
        get => _debugInstallation;
        set => _debugInstallation = value;
    }

    public bool DebugAllocation
    {
        get => _debugAllocation;
        set => _debugAllocation = value;
    }

    public Vector4 LightmapScaleOffset
    {
        get => _lightmapScaleOffset;
        set => _lightmapScaleOffset = value;
    }

    public UpdateMode UpdateModeProp
    {
        get => _updateMode;
        set => _updateMode = value;
    }

    public bool IgnoreVisibilityCulling
    {
        get => _ignoreVisibilityCulling;
        set => _ignoreVisibilityCulling = value;
    }

    public bool AllBlocksVisible
    {
        get => _allBlocksVisibles;
        set => _allBlocksVisibles = value;
    }

    /// <summary>Whether the lightmap is also used on tracks without streaming.</summary>
    public bool ForceLightmap
    {
        get => _forceLightmap;
        set => _forceLightmap = value;
    }

    /// <summary>Whether to use the engine's main camera instead of the game's current one.</summary>
    public bool CameraDirectAccess
    {
        get => _cameraDirectAccess;
        set => _cameraDirectAccess = value;
    }

    public Vector3 CameraPosition => _cameraPosition;
    public int CameraCurrentBlockIndex => _cameraCurrentBlockIndex;
    public IReadOnlyList<BillboardArea> BillboardsArea => _billboardsArea;
    public Transform? BillboardRoot => _billboardRoot;
    public BillboardMeshCache MeshCache => _meshCache;

    /// <summary>The number of distance steps for sorting.</summary>
    public int SortDimension
    {
        get
        {
            float resolution = 1f;
            TrackPlugin.Proxy.GetBillboardSortResolutionInMeter(ref resolution);
            return Math.Max(1, (int)(64f / resolution));
        }
    }

    private Camera? ViewCamera => _cameraDirectAccess ? Camera.Main : TrackPlugin.Proxy.CameraMain;

    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    /// <summary>Returns the container for a block's billboards with one material. Creates it if needed.</summary>
    public BillboardBlock GetOrCreateBillboardBlock(int blockIndex, Material material, int renderQueueOffset) =>
        GetBillboardBlock(blockIndex, material, renderQueueOffset)
        ?? GetFreeBillboardArea(material, renderQueueOffset).AddBillboardBlock(blockIndex);

    public BillboardBlock? GetBillboardBlock(int blockIndex, Material? material, int renderQueueOffset)
    {
        foreach (BillboardArea area in _billboardsArea)
            if (
                ReferenceEquals(area.Material, material)
                && area.RenderQueueOffset == renderQueueOffset
                && area.GetBillboardBlock(blockIndex) is { } block
            )
                return block;
        return null;
    }

    public bool ContainsBillboardBlock(int blockIndex, Material material)
    {
        foreach (BillboardArea area in _billboardsArea)
            if (ReferenceEquals(area.Material, material) && area.ContainsBillboardBlock(blockIndex))
                return true;
        return false;
    }

    public void ApplyLayerToBillboards(int layer)
    {
        foreach (BillboardArea area in _billboardsArea)
            area.SetLayer(layer);
    }

    /// <summary>Returns the bounds of all finalized areas.</summary>
    public Bounds ComputeBounds()
    {
        Bounds? bounds = null;
        foreach (BillboardArea area in _billboardsArea)
        {
            if (!area.Finalized)
                continue;
            Bounds all = bounds ?? area.Bounds;
            all.Encapsulate(area.Bounds);
            bounds = all;
        }
        return bounds ?? default;
    }

    /// <summary>Logs the blocks of each area.</summary>
    public void DumpState()
    {
        var text = new StringBuilder("Billboards State : ");
        foreach (BillboardArea area in _billboardsArea)
        {
            text.Append($"\n\t {area.Name}\n\t Material {area.Material?.Name}");
            foreach (BillboardBlock? block in area.Blocks ?? [])
                if (block is not null)
                {
                    text.Append($"\n\t\t Block_{block.BlockIndex}\n\t\t\t Hidden : {block.Hidden}\n\t\t\t Finalized : {block.IsFinalized}")
                        .Append($"\n\t\t\t Area : {area.Name}");
                }
        }
        Logger.Log(nameof(BillboardTrackManager), text.ToString());
    }

    public void UpdateLightmap(SceneObject? instance)
    {
        bool usesLightmap = CurrentTrack.IsStreaming || _forceLightmap;
        if (!usesLightmap || _lightmap == null || _materialPropertyBlock is not { } block)
            return;
        if (instance?.GetComponent<Renderer>() is not { } renderer)
            return;
        renderer.GetPropertyBlock(block);
        block.SetTexture(_lightmapId, _lightmap);
        block.SetVector(Uniforms.EngineLightmapSTId, _lightmapScaleOffset);
        block.SetVector(Uniforms.LightmapChannelMaskId, new Vector4(1f, 0f, 0f, 0f));
        renderer.SetPropertyBlock(block);
    }

    public void CreateMaterialPropertyBlock() => _materialPropertyBlock = new PropertyBlock();

    private BillboardArea GetFreeBillboardArea(Material material, int renderQueueOffset)
    {
        foreach (BillboardArea free in _billboardsArea)
            if (free.CanAddBillboardBlock(material, renderQueueOffset))
                return free;
        BillboardArea area = GetBillboardArea(material, renderQueueOffset, _billboardRoot);
        _billboardsArea.Add(area);
        return area;
    }

    protected override void OnWake() => CreateMaterialPropertyBlock();

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!MatchParadigm())
            DisableGraphicsComponent(this);
    }

    protected override void OnDestroy()
    {
        Clear();
        ClearObjectPools();
        if (_billboardRoot != null)
            Destroy(_billboardRoot.SceneObject);
        _destroyed = true;
        _materialPropertyBlock = null;
    }
}
