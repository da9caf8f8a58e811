using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

public enum ReflectionShape
{
    CubeMap = 0,

    /// <summary>Two textures, each with half of the surroundings.</summary>
    DualParaboloidMap = 1,
    Count = 2,
}

/// <summary>How the surroundings are divided into two halves.</summary>
public enum DualParaboloidMode
{
    /// <summary>An upper and a lower half.</summary>
    Horizontal = 0,

    /// <summary>A front and a back half.</summary>
    Vertical = 1,
    Count = 2,
}

/// <summary>A reflection probe. It draws the surroundings from its position, and this object and its children reflect them.</summary>
public partial class Reflection : LegacyGraphicsComponent
{
    private const int AllFaces = 63;
    private const int FaceCount = 6;

    [Authored]
    internal ReflectionShape _mode;

    [Authored]
    internal DualParaboloidMode _dualParaboloidSplitMode;

    [Authored]
    internal float _nearClipPlane = 0.1f;

    [Authored]
    internal float _farClipPlane = 100f;

    [Authored]
    internal float _layerCullDistancesFactor = 0.5f;

    [Authored]
    internal bool _useSpecularSun;

    [Authored]
    internal float _specularSunSize = 1f;

    [Authored]
    internal Material? _specularSunMaterial;

    [Authored]
    internal bool _oneFacePerFrame;

    [Authored]
    internal CameraClear _clearFlags = CameraClear.Color;

    [Authored]
    internal Color _clearColor = Color.Clear;

    [Authored]
    internal Vector3 _positionOffset;

    [Authored]
    internal int _maximumLODLevel;

    [Authored]
    internal bool _parallaxCorrected;

    [Authored]
    internal Bounds _localBounds;

    [Authored]
    internal List<string> _ignoredLayers = [];

    private readonly Dictionary<Camera, float[]> _reflectionCullingDistancesByCamera = [];
    private int _layer = -1;
    private int _skyboxLayer = -1;
    private Transform? _sceneLightTransform;
    private Light? _sceneLight;
    private bool _isRegistered;
    private ReflectionManager? _reflectionManager;

    public ReflectionShape Mode
    {
        get => _mode;
        set => _mode = value;
    }

    public DualParaboloidMode DualParaboloidSplitMode
    {
        get => _dualParaboloidSplitMode;
        set => _dualParaboloidSplitMode = value;
    }

    public float NearClipPlane
    {
        get => _nearClipPlane;
        set => _nearClipPlane = value;
    }

    public float FarClipPlane
    {
        get => _farClipPlane;
        set => _farClipPlane = value;
    }

    /// <summary>The view distance in reflections, as a fraction of the main camera's view distance.</summary>
    public float LayerCullDistancesFactor
    {
        get => _layerCullDistancesFactor;
        set => _layerCullDistancesFactor = value;
    }

    /// <summary>Whether a bright disc is drawn at the sun's position.</summary>
    public bool UseSpecularSun
    {
        get => _useSpecularSun;
        set => _useSpecularSun = value;
    }

    public float SpecularSunSize
    {
        get => _specularSunSize;
        set => _specularSunSize = value;
    }

    public Material? SpecularSunMaterial
    {
        get => _specularSunMaterial.Alive;
        set => _specularSunMaterial = value;
    }

    /// <summary>Whether only one of the six faces is drawn per frame.</summary>
    public bool OneFacePerFrame
    {
        get => _oneFacePerFrame;
        set => _oneFacePerFrame = value;
    }

    public CameraClear ClearFlags
    {
        get => _clearFlags;
        set => _clearFlags = value;
    }

    public Color ClearColor
    {
        get => _clearColor;
        set => _clearColor = value;
    }

    /// <summary>The offset from the object's position. Set only the height, because horizontal offsets are rotated the wrong way.</summary>
    public Vector3 PositionOffset
    {
        get => _positionOffset;
        set => _positionOffset = value;
    }

    /// <summary>The finest level of detail that is drawn.</summary>
    public int MaximumLODLevel
    {
        get => _maximumLODLevel;
        set => _maximumLODLevel = value;
    }

    /// <summary>Layers that are drawn only up to a distance of one metre.</summary>
    public List<string> IgnoredLayers
    {
        get => _ignoredLayers;
        set => _ignoredLayers = value;
    }

    public Transform? SceneLightTransform => _sceneLightTransform.Alive;
    public Light? SceneLight => _sceneLight.Alive;
    public bool IsRegistered => _isRegistered;

    /// <summary>The camera's view matrix for the half of a <see cref="ReflectionShape.DualParaboloidMap"/> that was drawn last.</summary>
    public Matrix4x4 CameraViewMatrix { get; set; } = Matrix4x4.Identity;

    /// <summary>Whether the textures have to be assigned to the renderers again. Other code may have replaced them.</summary>
    public bool IsRefreshTexturesAsked { get; set; }

    public static int FaceToMask(int face) => 1 << face;

    /// <summary>Draws the surroundings once, after a number of frames.</summary>
    public void AskForOneTimeRendering(int frameDelay) => ReflectionManager.OneTimeCubeMap.Enqueue((this, frameDelay));

    public Vector3 _GetSceneObjectPosition() => Transform.Position + Transform.WorldToLocal.MultiplyVector(_positionOffset);

    /// <summary>Returns the view distance of each of the 32 layers.</summary>
    public virtual float[] _GetReflectionCullingDistances()
    {
        if (GraphicsHelper.CameraMain is not { } main)
            return new float[32];
        if (_reflectionCullingDistancesByCamera.TryGetValue(main, out float[]? distances))
            return distances;
        distances = main.LayerDistances;
        for (int layer = 0; layer < distances.Length; layer++)
        {
            if (layer == _skyboxLayer)
                distances[layer] = float.MaxValue;
            else if (_ignoredLayers.Contains(Layers.NameOf(layer)))
                distances[layer] = 1f;
            else if (distances[layer] == 0f)
                distances[layer] = _farClipPlane;
            else
                distances[layer] *= _layerCullDistancesFactor;
        }
        return _reflectionCullingDistancesByCamera[main] = distances;
    }

    /// <summary>Returns a mask of the faces to draw next.</summary>
    public virtual int GetNextFacesToRender() => _oneFacePerFrame ? FaceToMask(Clock.FrameCount % FaceCount) : AllFaces;

    /// <summary>Hides the object from its own reflection.</summary>
    public virtual void _OnPreRender()
    {
        _layer = SceneObject.Layer;
        SetLayer(Layers.Find(ReflectionManager.IgnoreReflectionLayer));
    }

    public virtual void _OnPostRender()
    {
        if (_layer != -1)
            SetLayer(_layer);
    }

    public bool RegisterToManager()
    {
        _reflectionManager = ReflectionManager.TryGetInstance;
        return _reflectionManager?.RegisterReflection(this) ?? false;
    }

    public void RegisterToUpdater() => this.RegisterToActor(UpdateGraphicsEvent);

    public void UnregisterFromUpdater() => this.UnregisterToActor(UpdateGraphicsEvent);

    public void UpdateGraphicsEvent() => UpdateGraphics();

    /// <summary>Finds the first directional light, if the probe draws the sun.</summary>
    public bool TryGetLightInScene(out Transform? lightTransform)
    {
        lightTransform = _useSpecularSun
            ? Scenes.FindComponents<Light>().Find(static light => light.Type == LightType.Directional)?.Transform
            : null;
        return lightTransform is not null;
    }

    /// <summary>Called when the manager was disabled. The probe has to register with the next one.</summary>
    internal void ResetRegistration() => _isRegistered = false;

    protected virtual void Initialize()
    {
        _isRegistered = false;
        FindLight();
        _isRegistered = RegisterToManager();
        _skyboxLayer = Layers.Find(Skydome.SkyboxLayerName);
    }

    protected override void OnEnable()
    {
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        if (_useSpecularSun && SceneLightTransform is null)
            FindLight();
        _propertyBlock ??= new PropertyBlock();
        UpdateGraphics();
        RegisterToUpdater();
    }

    protected override void OnFirstFrame() => Initialize();

    protected override void OnFrame()
    {
        if (!_isRegistered)
            _isRegistered = RegisterToManager();
    }

    protected override void OnDisable() => UnregisterFromUpdater();

    protected override void OnDestroy()
    {
        if (_reflectionManager != null)
            _reflectionManager.UnregisterReflection(this);
        if (_destroyTextureOnQuit)
            DestroyTextures();
        _specularSunMaterial = null;
        _renderTexture = null;
        _backRenderTexture = null;
        _roughRenderTexture = null;
        _bakedReflection = null;
        _reflectionManager = null;
        _sceneLightTransform = null;
        _sceneLight = null;
        _SetMaterialKeywordsToChildren(ReflectionManager.DPM_ENVMAP_ON, enable: false);
        _materials = null;
        _propertyBlock = null;
        _renderers = null;
        _reflectionCullingDistancesByCamera.Clear();
    }

    private void FindLight()
    {
        if (!TryGetLightInScene(out Transform? found))
            return;
        _sceneLightTransform = found;
        _sceneLight = found!.GetComponent<Light>();
    }

    private void SetLayer(int layer)
    {
        SceneObject.Layer = layer;
        SetLayerToChildren(layer);
    }
}
