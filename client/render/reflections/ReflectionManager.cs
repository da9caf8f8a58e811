using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

/// <summary>Which probes of a level are drawn, and when.</summary>
public enum ReflectionManagerMode
{
    /// <summary>Each probe that is seen is drawn in every frame.</summary>
    All = 0,

    /// <summary>The probe nearest to the main camera, for all.</summary>
    Closest = 1,

    /// <summary>Probes are drawn one after the other, while somebody wants them.</summary>
    OnDemand = 2,

    /// <summary>One probe is drawn once, for all.</summary>
    Static = 3,

    /// <summary>Probes are never drawn: all show the level's own picture of its surroundings.</summary>
    StaticBaked = 4,

    /// <summary>The player's probe, for all.</summary>
    Attached = 5,
    Count = 6,
}

/// <summary>What a level's reflections have in common, and the policy by which they are drawn.</summary>
public class ReflectionManager : SingletonForLevel<ReflectionManager>, IGraphicsComponent, IPausable
{
    /// <summary>A material with this property takes reflections.</summary>
    public const string CubeMapProperty = "_CubeMapTex";

    public const string IgnoreReflectionLayer = "IgnoreReflection", OnlyReflectionLayer = "OnlyReflection", Layer3DUI = "3dUI";

    /// <summary>The material's reflections lie in two halves instead of a cube.</summary>
    public const string DPM_ENVMAP_ON = "DPM_ENVMAP_ON";

    public const string ReflectionShader = "Zorvik/Legacy/FX/Reflection", ReflectionCubeShader = "Zorvik/Legacy/FX/ReflectionCube";
    public const int RoughReflectionSize = 128, RoughReflectionBlurPass = 3;
    public const float RoughReflectionBlurKernel = 1f;

    [Authored] internal ReflectionManagerMode _updateMode;
    [Authored] internal float _fieldOfView = 90f;
    [Authored] internal float _cullingFieldOfView = 179f;
    [Authored] internal float _closestSwitchDistanceInMeter = 10f;
    [Authored] internal bool _debugMode;
    [Authored] internal CameraTextureFormat _textureFormat;

    private bool _isGamePaused;
    private InternalReflectionManager? _internalManager;

    /// <summary>The names that reflections and shaders share.</summary>
    public static class Uniforms
    {
        public static readonly PropertyId
            CubeMapProperty = ReflectionManager.CubeMapProperty,
            DualParaboloidFrontMapProperty = "_DPMFrontTex", DualParaboloidBackMapProperty = "_DPMBackTex",
            DualParaboloidBasisMatrixProperty = "_ParaboloidBasis", DualParaboloidProjectionMatrixProperty = "_DPMProjectionMatrix",
            RoughReflectionTexProperty = "_RoughCubeMapTex", BloomParametersProperty = "_BloomParameters", BlurDirectionProperty = "_BlurDirection",
            LocalReflectionBoxMinProperty = "_LocalReflectionBoxMin", LocalReflectionBoxMaxProperty = "_LocalReflectionBoxMax",
            LocalReflectionBoxCenterProperty = "_LocalReflectionBoxCenter", LocalReflectionActivatedProperty = "_LocalReflectionActivated";
    }

    /// <summary>Probes that want to be drawn once, each after so many frames.</summary>
    public static Queue<(Reflection Probe, int FrameDelay)> OneTimeCubeMap { get; } = new();

    /// <summary>The layers that reflections show: all but those that only one player's screen shows.</summary>
    public static int ReflectionCameraCullingMask { get; } = ~MaskOf(IgnoreReflectionLayer, Layer3DUI, "UI", "Minimap", "Split#0", "Split#1", "Split#2", "Split#3");

    /// <summary>The mode that the level asks for; once it runs, the one that the machine allows.</summary>
    public ReflectionManagerMode UpdateMode { get => _updateMode; set => _updateMode = value; }

    /// <summary>The angle of view of pictures in two halves, in degrees.</summary>
    public float FieldOfView { get => _fieldOfView; set => _fieldOfView = value; }
    public float CullingFieldOfView { get => _cullingFieldOfView; set => _cullingFieldOfView = value; }

    /// <summary>Counts on squared distances.</summary>
    public float ClosestSwitchDistanceInMeter { get => _closestSwitchDistanceInMeter; set => _closestSwitchDistanceInMeter = value; }
    public CameraTextureFormat TextureFormat { get => _textureFormat; set => _textureFormat = value; }
    public bool DebugMode { get => _debugMode; set => _debugMode = value; }

    public InternalReflectionManager InternalManager
    {
        get
        {
            CreateInternalManager();
            return _internalManager!;
        }
    }

    public InternalDynamicReflectionManagerAll? InternalManagerAll => GetInternalManager<InternalDynamicReflectionManagerAll>(ReflectionManagerMode.All);
    public InternalDynamicReflectionManagerClosest? InternalManagerClosest => GetInternalManager<InternalDynamicReflectionManagerClosest>(ReflectionManagerMode.Closest);
    public InternalDynamicReflectionManagerAttached? InternalManagerAttached => GetInternalManager<InternalDynamicReflectionManagerAttached>(ReflectionManagerMode.Attached);
    public InternalReflectionOnDemand? InternalManagerOnDemand => GetInternalManager<InternalReflectionOnDemand>(ReflectionManagerMode.OnDemand);
    public InternalStaticReflectionManager? InternalManagerStatic => GetInternalManager<InternalStaticReflectionManager>(ReflectionManagerMode.Static);

    private protected bool HasInternalManager => _internalManager is not null;

    /// <summary>Moves things to the layer that no reflection shows.</summary>
    /// <param name="includeChildren">All that is drawn below the target.</param>
    /// <param name="includeTarget">The target too, whether or not it is drawn itself.</param>
    public static void HideInReflection(SceneObject target, bool includeChildren, bool includeTarget)
    {
        int layer = Layers.Find(IgnoreReflectionLayer);
        if (includeChildren)
        {
            foreach (Renderer renderer in target.GetComponentsInChildren<Renderer>()) Hide(renderer.SceneObject);
            if (includeTarget) Hide(target);
        }
        else if (includeTarget || target.GetComponent<Renderer>() is not null) Hide(target);

        // What a body touches goes by its layer: a car would stand on itself.
        void Hide(SceneObject part)
        {
            if (part.GetComponent<Collider>() is null) part.Layer = layer;
        }
    }

    public static void HideInReflection(Transform target, bool includeChildren, bool includeTarget) =>
        HideInReflection(target.SceneObject, includeChildren, includeTarget);

    public static bool AllowsRenderTexture() => GraphicsManager.TryGetInstance is not null && QuorGraphicsManager.PlatformAllowsRenderTexture();

    public GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;
    public bool MatchParadigm() => GraphicsQualityManager.TryGetInstance?.IsActiveParadigm(GetParadigm()) ?? true;

    /// <summary>Answers false as long as there is nobody to draw the probe.</summary>
    public virtual bool RegisterReflection(Reflection reflection)
    {
        _internalManager?.RegisterReflection(reflection);
        return HasInternalManager;
    }

    public virtual bool UnregisterReflection(Reflection reflection)
    {
        _internalManager?.UnregisterReflection(reflection);
        return HasInternalManager;
    }

    public void OnGamePaused() => _isGamePaused = true;
    public void OnGameResumed() => _isGamePaused = false;

    /// <summary>The quality profile can turn moving reflections into still ones, never the other way round.</summary>
    internal void CreateInternalManager()
    {
        if (_internalManager is not null) return;
        if (!AllowsRenderTexture())
        {
            _updateMode = ReflectionManagerMode.StaticBaked;
            Logger.LogWarning(GetType().Name,
                "Cannot use dynamic reflection as render textures are not allowed on this platform. Fallback on static baked reflection (taken from RenderSettings).");
        }
        else if (_updateMode is ReflectionManagerMode.All or ReflectionManagerMode.Closest or ReflectionManagerMode.Attached)
        {
            _updateMode = GraphicsQualityProfile.CurrentProfile?.ReflectionManagerMode switch
            {
                GraphicsQualityProfile.ReflectionManagerUpdateMode.Static => ReflectionManagerMode.Static,
                GraphicsQualityProfile.ReflectionManagerUpdateMode.StaticBaked => ReflectionManagerMode.StaticBaked,
                _ => _updateMode,
            };
        }
        _internalManager = _updateMode switch
        {
            ReflectionManagerMode.Closest => new InternalDynamicReflectionManagerClosest(this),
            ReflectionManagerMode.OnDemand => new InternalReflectionOnDemand(this),
            ReflectionManagerMode.Static => new InternalStaticReflectionManager(this),
            ReflectionManagerMode.StaticBaked => new InternalStaticBakedReflectionManager(this),
            ReflectionManagerMode.Attached => new InternalDynamicReflectionManagerAttached(this),
            _ => new InternalDynamicReflectionManagerAll(this),
        };
        _internalManager.SetUp();
    }

    protected override void OnEnable()
    {
        if (!MatchParadigm())
        {
            GraphicsComponent.DisableGraphicsComponent(this);
            return;
        }
        CreateInternalManager();
        _internalManager!.Start();
    }

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnLateFrame()
    {
        if (_isGamePaused || _internalManager is not { } manager) return;
        manager.PreUpdate();
        try
        {
            manager.Update();
        }
        finally
        {
            manager.PostUpdate();
        }
    }

    protected override void OnDisable() => DropInternalManager();

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance) PauseManager.Instance.UnregisterPausable(this);
        base.OnDestroy();
    }

    private protected void DropInternalManager()
    {
        _internalManager?.Shutdown();
        _internalManager = null;
    }

    private static int MaskOf(params ReadOnlySpan<string> layers)
    {
        int mask = 0;
        foreach (string layer in layers) mask |= 1 << Layers.Find(layer);
        return mask;
    }

    private T? GetInternalManager<T>(ReflectionManagerMode mode) where T : InternalReflectionManager
    {
        CreateInternalManager();
        return _updateMode == mode ? _internalManager as T : null;
    }
}
