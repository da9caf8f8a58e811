using Zorvik.Graphics;
using static Zorvik.Rendering.GraphicsQualityProfile;

namespace Zorvik.Racing.Rendering;

/// <summary>Draws a car's shadow as the quality settings require: not at all, as a blob, or in the car's true shape.</summary>
public partial class ShadowDynamicBlob : ShadowBlob
{
    /// <summary>The number of frames over which the updates of the cars' shadow maps are distributed.</summary>
    private const int ShadowStepFrameLoop = 5;

    private const int DefaultTextureSize = 512;
    private const string ShadowCasterPassName = "SHADOWCASTER";

    private static int _nextShadowIndex;

    [Authored]
    internal bool _updateTimeSliced = true;

    [Authored]
    internal bool _useShadowMesh;

    [Authored]
    internal MeshFieldsData _shadowMeshData;

    private readonly List<Renderer> _casters = [];
    private SceneObject? _shadowObjectRoot;
    private ShadowMap? _shadowMap;
    private LodGroup? _lodGroup;
    private Vector2 _initialBaseScale;
    private ActorShadowMode _mode;
    private int _shadowIndex = -1;
    private bool _firstShoot = true;

    /// <summary>Whether the shadow map is updated only in every fifth frame. The cars take turns.</summary>
    public bool UpdateTimeSliced
    {
        get => _updateTimeSliced;
        set => _updateTimeSliced = value;
    }

    /// <summary>Whether the car's parts are merged for the shadow map. Wheels and wings then don't move in the shadow.</summary>
    public bool UseShadowMesh
    {
        get => _useShadowMesh;
        set => _useShadowMesh = value;
    }

    /// <summary>The channels that the shadow's mesh keeps in addition to its vertices.</summary>
    public MeshFieldsData ShadowMeshDataFields
    {
        get => _shadowMeshData;
        set => _shadowMeshData = value;
    }

    public ShadowMap? ShadowMap => _shadowMap;

    protected ActorShadowMode Mode => _mode;
    private bool NeedsShadowCompute => !_updateTimeSliced || Clock.FrameCount % ShadowStepFrameLoop == _shadowIndex;

    protected override void Initialize()
    {
        if (IsInitialized)
            return;
        _mode = GetShadowModeInQualitySettings();
        if (_mode == ActorShadowMode.None)
            return;
        if (_mode == ActorShadowMode.Realtime)
            _lodGroup = GetComponent<LodGroup>();
        base.Initialize();
    }

    /// <summary>Returns the shadow mode from the quality settings. Opponents never get a better mode than the player.</summary>
    protected ActorShadowMode GetShadowModeInQualitySettings()
    {
        if (CurrentProfile is not { } profile)
        {
            Logger.LogError(nameof(ShadowDynamicBlob), "Can't retrieve GraphicsQualityManager. Disabling shadows by default.", this);
            return ActorShadowMode.None;
        }
        ActorShadowMode mode = profile.RealTimeVehicleShadow;
        ActorShadowMode others = profile.RealTimeOpponentVehicleShadow;
        return _shadowActorType == ShadowActorType.Player || mode < others ? mode : others;
    }

    protected override void GenerateShadowMesh()
    {
        if (_mode != ActorShadowMode.Realtime)
        {
            base.GenerateShadowMesh();
            return;
        }
        DestroyShadow();
        _scaleDeformationFactor = new Vector2(1.3f, 1f);
        MeasureCasters();
        GenerateDeformation();
        if (_initialBaseScale == Vector2.Zero)
            _initialBaseScale = _baseScale;
        _baseScale = Vector2.Zero;
        for (LightCardinal side = LightCardinal.North; side <= LightCardinal.West; side++)
        {
            Vector3 scale = GetDeformation(side).Scale;
            _baseScale = new Vector2(MathF.Max(_baseScale.X, scale.X), MathF.Max(_baseScale.Y, scale.Z));
        }
        _BuildShadow(ObjectBounds);
        CreateShadowMap();
    }

    protected override void _BuildShadow(Bounds bounds)
    {
        base._BuildShadow(bounds);
        if (_ShadowTransform is not { } shadow)
            return;
        if (_mode == ActorShadowMode.Blob)
        {
            if (GraphicsManager.FindShader(GameShaders.VehicleShadow) is { } shader)
                InstancedMaterial!.Shader = shader;
            return;
        }
        _shadowObjectRoot = new SceneObject($"RootShadow_{SceneObject.Name}_{Clock.FrameCount}")
        {
            HideFlags = HideFlags.DontSave,
            Tag = DontSave.TagName,
        };
        _shadowObjectRoot.Transform.SetParent(Transform, keepWorldPlace: false);
        shadow.SetParent(_shadowObjectRoot.Transform, keepWorldPlace: false);
        _ShadowTransform = _shadowObjectRoot.Transform;
        // The ambient occlusion below the car keeps its size when the cast shadow is enlarged.
        for (int i = 0; i < QuadCorners; i++)
        {
            _Vertices[i] = Vector3.Scale(
                _Vertices[i],
                new Vector3(_initialBaseScale.X / _baseScale.X, 1f, _initialBaseScale.Y / _baseScale.Y)
            );
        }
        _UploadMesh();
    }

    protected override bool UpdateShadowGeometry()
    {
        if (_mode != ActorShadowMode.Realtime)
            return _mode == ActorShadowMode.Blob && base.UpdateShadowGeometry();
        if (_ShadowTransform is null)
            return false;
        UpdateShadowMap();
        UpdateColors();
        return true;
    }

    /// <summary>Draws the shadow map from the sun's direction.</summary>
    protected virtual void ComputeShadowMap() => _shadowMap!.Compute(ShadowLight);

    protected virtual ShadowMap.ShadowUniforms CreateShadowMapUniforms() => new();

    /// <summary>Returns the name of the shader for the shadow map; empty for the default.</summary>
    protected virtual string GetShadowShader() => "";

    /// <summary>Returns the meshes that cast the shadow.</summary>
    protected virtual List<ShadowMap.ShadowMesh> GetShadowMeshes()
    {
        if (_useShadowMesh)
            return MergeShadowMeshes();
        var meshes = new List<ShadowMap.ShadowMesh>();
        foreach ((MeshFilter filter, Renderer renderer) in GetFilterAndRenderers())
        {
            (Material? material, int pass) = GetShadowMaterial(renderer);
            meshes.Add(new ShadowMap.ShadowMesh(filter.SharedMesh, filter.Transform, renderer, material, pass));
        }
        return meshes;
    }

    /// <summary>Returns the material that casts a renderer's shadow. Null uses the map's default.</summary>
    protected static (Material? Material, int Pass) GetShadowMaterial(Renderer renderer) =>
        GraphicsHelper.TryGetPass(renderer.SharedMaterial, ShadowCasterPassName, out int pass)
            ? (renderer.SharedMaterial, pass)
            : (null, 0);

    /// <summary>Returns the meshes that cast the shadow, at the coarsest level of detail.</summary>
    protected virtual Dictionary<MeshFilter, Renderer> GetFilterAndRenderers()
    {
        var found = new Dictionary<MeshFilter, Renderer>();
        IEnumerable<Renderer> renderers = GetComponentsInChildren<Renderer>(includeInactive: true);
        if (_lodGroup is { LodCount: > 0 } group)
            renderers = group.GetLods()[^1].Renderers;
        foreach (Renderer renderer in renderers)
            if (
                renderer != null
                && FilterShadowCaster(renderer.SceneObject)
                && renderer.GetComponent<MeshFilter>() is { } filter
                && !ReferenceEquals(filter.SharedMesh, _ShadowMesh)
            )
                found[filter] = renderer;
        return found;
    }

    protected override void Show(bool isShown)
    {
        base.Show(isShown);
        ExcludeFromSunShadows(isShown && _mode == ActorShadowMode.Realtime);
    }

    protected override void Clear()
    {
        ExcludeFromSunShadows(false);
        _shadowMap?.Clear();
        _shadowMap = null;
        base.Clear();
    }

    protected override void DestroyShadow()
    {
        base.DestroyShadow();
        if (_shadowObjectRoot != null)
            DestroyNow(_shadowObjectRoot);
        _shadowObjectRoot = null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _lodGroup = null;
        _shadowMap = null;
    }

    private void CreateShadowMap()
    {
        if (_mode != ActorShadowMode.Realtime || _shadowObjectRoot == null)
            return;
        ExcludeFromSunShadows(false);
        _shadowMap ??= new ShadowMap();
        _shadowMap.ForceEmulatedShadows = CurrentProfile is { AllowNativeShadow: false };
        _shadowMap.Initialize(
            GetShadowMeshes(),
            SceneObject,
            CurrentProfile?.VehicleShadowResolution ?? DefaultTextureSize,
            CreateShadowMapUniforms(),
            destroyShadowMeshes: _useShadowMesh,
            GetShadowShader()
        );
        _casters.Clear();
        foreach (Renderer renderer in GetComponentsInChildren<Renderer>(includeInactive: true))
            if (FilterShadowCaster(renderer.SceneObject))
                _casters.Add(renderer);
        _firstShoot = true;
        _shadowIndex = _nextShadowIndex++ % ShadowStepFrameLoop;
    }

    /// <summary>Merges the shadow casters into one mesh per material and pass, in the car's local space.</summary>
    private List<ShadowMap.ShadowMesh> MergeShadowMeshes()
    {
        var meshes = new List<ShadowMap.ShadowMesh>();
        Matrix4x4 toCar = Transform.WorldToLocal;
        var castersByMaterial = GetFilterAndRenderers()
            .Where(static caster => caster.Key.SharedMesh != null)
            .GroupBy(static caster =>
            {
                (Material? material, int pass) = GetShadowMaterial(caster.Value);
                return (material?.Name, pass);
            });
        foreach (var alike in castersByMaterial)
        {
            var merged = new MeshBuilder();
            foreach ((MeshFilter filter, _) in alike)
                merged.Add(filter.SharedMesh!, toCar * filter.Transform.LocalToWorld);
            Mesh whole = merged.Build($"{SceneObject.Name} as it throws its shadow");
            (Material? material, int pass) = GetShadowMaterial(alike.First().Value);
            meshes.Add(new ShadowMap.ShadowMesh(GraphicsHelper.CreateLightMesh(whole, _shadowMeshData), Transform, null, material, pass));
            DestroyNow(whole);
        }
        return meshes;
    }

    private void UpdateShadowMap()
    {
        if (_shadowMap is null || LightSource is not { } light)
            return;
        Apply(Deformation.identity);
        Quaternion turn = light.Rotation;
        Vector3 angles = light.EulerAngles;
        bool isLow = angles.X < ClampPitch(angles.X);
        if (isLow)
            light.Rotation = Quaternion.Euler(ClampPitch(angles.X), angles.Y, angles.Z);
        if (_firstShoot || NeedsShadowCompute)
        {
            ComputeShadowMap();
            _firstShoot = false;
        }
        else
            _shadowMap.UpdateLightParameters();
        if (isLow)
            light.Rotation = turn;
        _shadowMap.PostCompute();
    }

    /// <summary>Sets whether the sun's shadow map leaves out the car. Cars with their own shadow map would otherwise have two shadows.</summary>
    private void ExcludeFromSunShadows(bool isOut)
    {
        foreach (Renderer renderer in _casters)
            if (renderer != null)
                renderer.CastsSunShadow = !isOut;
    }
}
