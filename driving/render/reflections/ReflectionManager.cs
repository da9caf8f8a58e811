using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

/// <summary>Which reflection probes of a level are drawn, and when.</summary>
public enum ReflectionManagerMode
{
    /// <summary>Draws each visible probe in every frame.</summary>
    All = 0,

    /// <summary>Draws only the probe nearest to the main camera. All probes show its image.</summary>
    Closest = 1,

    /// <summary>Draws the probes one after the other, while reflections are requested.</summary>
    OnDemand = 2,

    /// <summary>Draws one probe once. All probes show its image.</summary>
    Static = 3,

    /// <summary>Draws nothing: all probes show the level's baked image.</summary>
    StaticBaked = 4,

    /// <summary>Draws only the player's probe. All probes show its image.</summary>
    Attached = 5,
    Count = 6,
}

/// <summary>Shared settings of a level's reflections, and the mode in which they are drawn.</summary>
public class ReflectionManager : SingletonForLevel<ReflectionManager>, IGraphicsComponent, IPausable
{
    /// <summary>Materials with this property receive reflections.</summary>
    public const string CubeMapProperty = "_CubeMapTex";

    public const string IgnoreReflectionLayer = "IgnoreReflection";
    public const string OnlyReflectionLayer = "OnlyReflection";
    public const string Layer3DUI = "3dUI";

    /// <summary>The keyword of materials whose reflections consist of two halves instead of a cube.</summary>
    public const string DPM_ENVMAP_ON = "DPM_ENVMAP_ON";

    public const string ReflectionShader = "Zorvik/Legacy/FX/Reflection";
    public const string ReflectionCubeShader = "Zorvik/Legacy/FX/ReflectionCube";
    public const int RoughReflectionSize = 128;
    public const int RoughReflectionBlurPass = 3;
    public const float RoughReflectionBlurKernel = 1f;

    [Authored]
    internal ReflectionManagerMode _updateMode;

    [Authored]
    internal float _fieldOfView = 90f;

    [Authored]
    internal float _cullingFieldOfView = 179f;

    [Authored]
    internal float _closestSwitchDistanceInMeter = 10f;

    [Authored]
    internal bool _debugMode;

    [Authored]
    internal CameraTextureFormat _textureFormat;

    private bool _isGamePaused;
    private InternalReflectionManager? _internalManager;

    /// <summary>Shader properties for reflections.</summary>
    public static class Uniforms
    {
        public static readonly PropertyId CubeMapProperty = ReflectionManager.CubeMapProperty;
        public static readonly PropertyId DualParaboloidFrontMapProperty = "_DPMFrontTex";
        public static readonly PropertyId DualParaboloidBackMapProperty = "_DPMBackTex";
        public static readonly PropertyId DualParaboloidBasisMatrixProperty = "_ParaboloidBasis";
        public static readonly PropertyId DualParaboloidProjectionMatrixProperty = "_DPMProjectionMatrix";
        public static readonly PropertyId RoughReflectionTexProperty = "_RoughCubeMapTex";
        public static readonly PropertyId BloomParametersProperty = "_BloomParameters";
        public static readonly PropertyId BlurDirectionProperty = "_BlurDirection";
        public static readonly PropertyId LocalReflectionBoxMinProperty = "_LocalReflectionBoxMin";
        public static readonly PropertyId LocalReflectionBoxMaxProperty = "_LocalReflectionBoxMax";
        public static readonly PropertyId LocalReflectionBoxCenterProperty = "_LocalReflectionBoxCenter";
        public static readonly PropertyId LocalReflectionActivatedProperty = "_LocalReflectionActivated";
    }

    /// <summary>Probes to draw once, each after a number of frames.</summary>
    public static Queue<(Reflection Probe, int FrameDelay)> OneTimeCubeMap { get; } = new();

    public static int ReflectionCameraCullingMask { get; } =
        ~MaskOf(IgnoreReflectionLayer, Layer3DUI, "UI", "Minimap", "Split#0", "Split#1", "Split#2", "Split#3");

    /// <summary>The level's mode. The device or the quality profile may replace it at runtime.</summary>
    public ReflectionManagerMode UpdateMode
    {
        get => _updateMode;
        set => _updateMode = value;
    }

    /// <summary>The field of view, in degrees, of probes that draw their surroundings as two halves.</summary>
    public float FieldOfView
    {
        get => _fieldOfView;
        set => _fieldOfView = value;
    }

    public float CullingFieldOfView
    {
        get => _cullingFieldOfView;
        set => _cullingFieldOfView = value;
    }

    /// <summary>A margin that keeps the current probe until another one is clearly closer. In metres; 0 always uses the closest probe.</summary>
    public float ClosestSwitchDistanceInMeter
    {
        get => _closestSwitchDistanceInMeter;
        set => _closestSwitchDistanceInMeter = value;
    }

    public CameraTextureFormat TextureFormat
    {
        get => _textureFormat;
        set => _textureFormat = value;
    }

    public bool DebugMode
    {
        get => _debugMode;
        set => _debugMode = value;
    }

    public InternalReflectionManager InternalManager
    {
        get
        {
            CreateInternalManager();
            return _internalManager!;
        }
    }

    public InternalDynamicReflectionManagerAll? InternalManagerAll =>
        GetInternalManager<InternalDynamicReflectionManagerAll>(ReflectionManagerMode.All);
    public InternalDynamicReflectionManagerClosest? InternalManagerClosest =>
        GetInternalManager<InternalDynamicReflectionManagerClosest>(ReflectionManagerMode.Closest);
    public InternalDynamicReflectionManagerAttached? InternalManagerAttached =>
        GetInternalManager<InternalDynamicReflectionManagerAttached>(ReflectionManagerMode.Attached);
    public InternalReflectionOnDemand? InternalManagerOnDemand =>
        GetInternalManager<InternalReflectionOnDemand>(ReflectionManagerMode.OnDemand);
    public InternalStaticReflectionManager? InternalManagerStatic =>
        GetInternalManager<InternalStaticReflectionManager>(ReflectionManagerMode.Static);

    private protected bool HasInternalManager => _internalManager is not null;

    /// <summary>Moves objects to the layer that reflections ignore.</summary>
    /// <param name="includeChildren">Whether to hide all rendered objects below the target.</param>
    /// <param name="includeTarget">Whether to hide the target even if it isn't rendered itself.</param>
    public static void HideInReflection(SceneObject target, bool includeChildren, bool includeTarget)
    {
        int layer = Layers.Find(IgnoreReflectionLayer);
        if (includeChildren)
        {
            foreach (Renderer renderer in target.GetComponentsInChildren<Renderer>())
                Hide(renderer.SceneObject);
            if (includeTarget)
                Hide(target);
        }
        else if (includeTarget || target.GetComponent<Renderer>() is not null)
            Hide(target);

        // Collisions depend on the layer, so objects with a collider keep theirs.
        void Hide(SceneObject part)
        {
            if (part.GetComponent<Collider>() is null)
                part.Layer = layer;
        }
    }

    public static void HideInReflection(Transform target, bool includeChildren, bool includeTarget) =>
        HideInReflection(target.SceneObject, includeChildren, includeTarget);

    public static bool AllowsRenderTexture() =>
        GraphicsManager.TryGetInstance is not null && QuorGraphicsManager.PlatformAllowsRenderTexture();

    public GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    public bool MatchParadigm() => GraphicsQualityManager.TryGetInstance?.IsActiveParadigm(GetParadigm()) ?? true;

    /// <summary>Registers a probe. Returns false while there is no internal manager to draw it.</summary>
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

    /// <summary>Creates the internal manager for the current mode. The quality profile may replace dynamic reflections by static ones.</summary>
    internal void CreateInternalManager()
    {
        if (_internalManager is not null)
            return;
        if (!AllowsRenderTexture())
        {
            _updateMode = ReflectionManagerMode.StaticBaked;
            Logger.LogWarning(
                GetType().Name,
                "Cannot use dynamic reflection as render textures are not allowed on this platform. Fallback on static baked reflection (taken from RenderSettings)."
            );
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
        if (_isGamePaused || _internalManager is not { } manager)
            return;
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
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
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
        foreach (string layer in layers)
            mask |= 1 << Layers.Find(layer);
        return mask;
    }

    private T? GetInternalManager<T>(ReflectionManagerMode mode)
        where T : InternalReflectionManager
    {
        CreateInternalManager();
        return _updateMode == mode ? _internalManager as T : null;
    }
}
