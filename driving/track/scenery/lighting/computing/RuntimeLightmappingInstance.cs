using System.Collections;
using Zorvik.Core;

namespace Zorvik.TrackCommon;

/// <summary>
/// Computes which areas the sun reaches and draws them into lightmaps. The lightmaps exist until the next computation or until <see cref="Destroy"/>.
/// </summary>
public partial class RuntimeLightmappingInstance
{
    private const string NoFakeOcclusionName = "_NO_FAKE_AO";

    private readonly SceneObject _parent;
    private readonly List<Lightmap> _lightmaps = [];

    /// <summary>The original layer of each renderer.</summary>
    private readonly Dictionary<SceneObject, int> _renderersLayer = [];
    private readonly PropertyBlock _materialProps = new();
    private RuntimeLightmapSettings? _defaultSettings;
    private Camera? _camera;
    private Camera? _previousCamera;
    private RenderTexture? _previousRenderTexture;

    public RuntimeLightmappingInstance(SceneObject parent) => _parent = parent;

    public static RuntimeLightmappingManager Manager => RuntimeLightmappingManager.Instance;

    public Light? Light { get; private set; }
    public int LightmapSize => Settings.LightmapSize;

    /// <summary>The depths as seen from the sun. Only available during the computation.</summary>
    public RenderTexture? DepthTexture { get; private set; }
    public IReadOnlyList<Lightmap> Lightmaps => _lightmaps;

    /// <summary>The object whose children each get a lightmap, unless <see cref="PreCompute"/> adds the lightmaps.</summary>
    public SceneObject? RootSceneObject { get; set; }

    /// <summary>Meshes that darken the ground around objects. They are drawn only into <see cref="DepthTexture"/>.</summary>
    public SceneObject? ShadowMeshes { get; set; }

    /// <summary>Whether the quality profile is ignored.</summary>
    public bool ForceDefaultSettings { get; set; }

    /// <summary>Whether the bounds of the lit areas are drawn.</summary>
    public bool DebugLightBounds { get; set; }
    public float FarScale { get; set; } = 1f;
    public bool PointFilter { get; set; }
    public bool DepthBufferIn32Bits { get; set; }

    public RuntimeLightmapSettings Settings =>
        (ForceDefaultSettings ? null : TrackPlugin.Proxy?.RuntimeLightmapSettings) ?? (_defaultSettings ??= new RuntimeLightmapSettings());

    /// <param name="light">The sun. If this is null or not directional, the level's sun is used.</param>
    /// <param name="cullingMask">The layers that cast shadows.</param>
    public void Compute(Light? light, int cullingMask)
    {
        if (!BeginCompute(light))
            return;
        try
        {
            if (!PreCompute() && RootSceneObject is { } root)
                for (int i = 0; i < root.Transform.ChildCount; i++)
                    AddChild(root.Transform.GetChild(i).SceneObject);
            foreach (Lightmap lightmap in _lightmaps)
                SetupRenderers(lightmap);
            foreach (Lightmap lightmap in _lightmaps)
                Compute(lightmap, cullingMask);
            foreach (Lightmap lightmap in _lightmaps)
            {
                if (!lightmap.AutoRelease)
                    continue;
                if (lightmap.LightmapTexture is { } texture)
                    texture.Wrap = WrapMode2D.Repeat;
                lightmap.RootSceneObject = null;
                lightmap.Renderers.Clear();
            }
        }
        finally
        {
            // Restore the layers and the player's camera, even after an exception.
            foreach ((SceneObject part, int layer) in _renderersLayer)
                if (part != null)
                    part.Layer = layer;
            _renderersLayer.Clear();
            _masks.Clear();
            EndCompute();
        }
        PostCompute();
    }

    /// <summary>Computes the lighting one frame later.</summary>
    public IEnumerator ComputeRoutine()
    {
        yield return null;
        // The level may have been unloaded.
        if (_parent != null)
            Compute((Light?)null, Camera.EverythingMask);
    }

    public void ComputeInEditor() => RoutineManager.Start(ComputeInEditorRoutine());

    public virtual IEnumerator ComputeInEditorRoutine()
    {
        Compute(Light, Camera.EverythingMask);
        yield break;
    }

    /// <summary>Adds the lightmaps. Returns false to create one for each child of the root object.</summary>
    public virtual bool PreCompute() => false;

    public virtual void PostCompute() { }

    public Lightmap AddLightmap(SceneObject rootObject)
    {
        var lightmap = new Lightmap(rootObject);
        SetRenderers(lightmap, rootObject);
        _lightmaps.Add(lightmap);
        return lightmap;
    }

    public void SetRenderers(Lightmap lightmap, SceneObject meshesRoot)
    {
        foreach (MeshFilter filter in meshesRoot.GetComponentsInChildren<MeshFilter>(includeInactive: true))
            if (filter.GetComponent<MeshRenderer>() is { } renderer)
                lightmap.Renderers.Add(renderer);
    }

    /// <summary>Scales the shadow meshes and moves them towards the sun. Hides them until the depth texture is drawn.</summary>
    public void BuildShadowMeshes()
    {
        Vector3 way = -Light!.Transform.Forward;
        way = new Vector3(way.X, 0f, way.Z).Normalized * Settings.FakeAoLightTranslationFactor;
        foreach (MeshFilter filter in ShadowMeshes!.GetComponentsInChildren<MeshFilter>(includeInactive: true))
        {
            if (filter.Name.Contains(NoFakeOcclusionName, StringComparison.Ordinal))
                continue;
            filter.Transform.LocalPosition += way;
            filter.Transform.LocalScale = Vector3.One * Settings.FakeAoScaleFactor;
        }
        ShadowMeshes.SetActive(false);
    }

    public void ClearLightmaps()
    {
        foreach (Lightmap lightmap in _lightmaps)
            if (lightmap.AutoRelease && lightmap.LightmapTexture is { } texture)
                RuntimeLightmapTools.ReleaseTemporaryRenderTexture(texture);
        _lightmaps.Clear();
    }

    public void DestroyLightmappings()
    {
        if (DepthTexture is not null)
            RuntimeLightmapTools.ReleaseTemporaryRenderTexture(DepthTexture);
        DepthTexture = null;
    }

    public void Destroy()
    {
        ClearLightmaps();
        DestroyLightmappings();
    }

    /// <summary>Starts the computation. Without a sun, keeps the existing lighting and returns false.</summary>
    public bool BeginCompute(Light? light)
    {
        if (light == null || light.Type != LightType.Directional)
            light = RuntimeLightmapTools.FindLight(_parent);
        Light = light;
        if (light is null)
        {
            Log.Info("No directional light");
            return false;
        }
        _previousRenderTexture = RenderTexture.Active;
        _previousCamera = Camera.Main;
        _previousCamera?.SceneObject.SetActive(false);
        _camera = _parent.AddComponent<Camera>();
        // The camera is rendered explicitly.
        _camera.Enabled = false;
        ClearLightmaps();
        CreateLightmapping();
        return true;
    }

    public void EndCompute()
    {
        RenderTexture.Active = _previousRenderTexture;
        EngineObject.DestroyNow(_camera);
        _previousCamera?.SceneObject.SetActive(true);
        _camera = null;
        _previousCamera = null;
        _previousRenderTexture = null;
        DestroyLightmappings();
        ShadowMeshes = null;
        GarbageUtility.Garbage();
    }

    /// <summary>Stores the layers of a lightmap's objects and moves the objects to the default layer.</summary>
    public void SetupRenderers(Lightmap lightmap)
    {
        foreach (Renderer renderer in lightmap.Renderers)
        {
            renderer.GetPropertyBlock(_materialProps);
            _materialProps.SetVector(Engine.Lightmaps.ScaleOffsetName, renderer.LightmapScaleOffset);
            _renderersLayer.TryAdd(renderer.SceneObject, renderer.SceneObject.Layer);
            renderer.SceneObject.Layer = _defaultLayer;
            renderer.SetPropertyBlock(_materialProps);
        }
    }

    /// <summary>Adds all billboards, which share one lightmap.</summary>
    protected void AddBillboards(SceneObject? track)
    {
        if (track?.GetComponent<BillboardTrackManager>() is not { BillboardRoot: { ChildCount: > 0 } root } billboards)
            return;
        billboards.ShowAllBillboards(Vector3.Zero, sort: false, ignoreVisibilityCulling: false);
        Lightmap lightmap = AddLightmap(root.SceneObject);
        lightmap.worldBounds = billboards.ComputeBounds();
        lightmap.TilingOffset = new Vector4(1f, 1f, 0f, 0f);
    }

    private void AddChild(SceneObject child)
    {
        Lightmap lightmap = AddLightmap(child);
        lightmap.worldBounds = RuntimeLightmapTools.CalculateBounds(lightmap);
        if (child.GetComponent<RuntimeLightmapData>() is { } painted)
        {
            lightmap.AdditiveTexture = painted.AdditiveTexture;
            lightmap.AdditiveTextureTilingOffset = painted.tilingOffset;
        }
    }
}
