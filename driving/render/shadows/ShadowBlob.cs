using System.Text.RegularExpressions;
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.TrackCommon;

namespace Zorvik.Racing.Rendering;

/// <summary>The kind of car that a shadow belongs to.</summary>
public enum ShadowActorType
{
    Player = 0,
    Opponent = 1,
    Count = 2,
}

/// <summary>Draws a car's shadow on the ground: the ambient occlusion below the car, and the shadow cast by the sun.</summary>
public partial class ShadowBlob : ICameraListener
{
    private const string PowerPropertyName = "_power";
    private const string DeformationPropertyName = "_deformationMatrix";

    [Authored(isOptional: false)]
    internal Material? _shadowMaterial;

    [Authored]
    internal bool _visibilityCulling = true;

    [Authored]
    internal bool _showInEnvironmentMap;

    [Authored]
    internal float _startFadeDistanceInMeters = 40f;

    [Authored]
    internal float _endFadeDistanceInMeters = 60f;

    [Authored]
    internal Vector2 _baseScale = new(1.2f, 1f);

    [Authored]
    internal Vector2 _scaleDeformationFactor = new(0.7f, 0.9f);

    [Authored]
    internal float _minLightAngle = 30f;

    [Authored]
    internal int _ringBufferSize = 1;

    [Authored]
    internal ShadowActorType _shadowActorType = ShadowActorType.Opponent;

    [Authored]
    internal string _casterFilterRegExp = ".*";

    [Authored]
    internal float _minOcclusionPower = 0.3f;

    private readonly Plane[] _cameraFrustumPlanes = new Plane[6];
    private IRebuildable? _actor;
    private Light? _light;
    private Transform? _lightSource;
    private IShadowProbesReceiver? _shadowProbesReceiver;
    private FloatRingBuffer? _lightReceivedFilter;
    private PropertyId _powerPropertyID;
    private PropertyId _deformationPropertyID;
    private float _currentFadePower;
    private float _lightReceived = 1f;
    private bool _isInitialized;
    private bool _visibleByCameraInPreviousFrame;

    public Material? ShadowMaterial
    {
        get => _shadowMaterial;
        set => _shadowMaterial = value;
    }

    public bool VisibilityCulling
    {
        get => _visibilityCulling;
        set => _visibilityCulling = value;
    }

    public bool ShowInEnvironmentMap
    {
        get => _showInEnvironmentMap;
        set => _showInEnvironmentMap = value;
    }

    /// <summary>The distances from the camera between which the shadow fades, linearly with the squared distance.</summary>
    public float StartFadeDistanceInMeters
    {
        get => _startFadeDistanceInMeters;
        set => _startFadeDistanceInMeters = value;
    }

    public float EndFadeDistanceInMeters
    {
        get => _endFadeDistanceInMeters;
        set => _endFadeDistanceInMeters = value;
    }

    /// <summary>The size of the shadow relative to the car's width and length.</summary>
    public Vector2 BaseScale
    {
        get => _baseScale;
        set => _baseScale = value;
    }

    public Vector2 ScaleDeformationFactor
    {
        get => _scaleDeformationFactor;
        set => _scaleDeformationFactor = value;
    }

    /// <summary>If the sun is lower than this angle in degrees, the shadow doesn't become longer.</summary>
    public float MinLightInclination
    {
        get => _minLightAngle;
        set => _minLightAngle = value;
    }

    public int RingBufferSize
    {
        get => _ringBufferSize;
        set => _ringBufferSize = value;
    }

    public ShadowActorType ShadowActorType
    {
        get => _shadowActorType;
        set => _shadowActorType = value;
    }

    /// <summary>The names of the parts that cast a shadow.</summary>
    public string CasterFilterRegExp
    {
        get => _casterFilterRegExp;
        set => _casterFilterRegExp = value;
    }

    public float MinOcclusionPower
    {
        get => _minOcclusionPower;
        set => _minOcclusionPower = value;
    }

    /// <summary>Whether the shadow has its full strength at any distance.</summary>
    public bool ForceNoFade { get; set; }

    /// <summary>The light that the car receives, from 0 in full shade to 1 in the sun.</summary>
    public float LightReceived
    {
        get => _lightReceived;
        set => _lightReceived = value;
    }

    public Transform? LightSource => _lightSource.Alive;
    public Vector3 LightDirection => LightSource?.Forward ?? Vector3.Down;
    public Vector3 LightForward => LightDirection;

    protected Light? ShadowLight => _light.Alive;
    protected IShadowProbesReceiver? ShadowProbesReceiver => _shadowProbesReceiver.Alive;
    protected FloatRingBuffer? LightReceivedFilter => _lightReceivedFilter;
    protected bool IsInitialized
    {
        get => _isInitialized;
        set => _isInitialized = value;
    }

    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    public bool FilterShadowCaster(SceneObject caster) =>
        _casterFilterRegExp.Length == 0 || Regex.IsMatch(caster.Name, _casterFilterRegExp);

    public override void BeforeCullingCamera(Camera camera)
    {
        if (!_isInitialized || !GraphicsHelper.Is3DCamera(camera))
            return;
        if (UpdateVisibilityCulling(camera) && UpdateFade(camera, _ShadowTransform!))
        {
            _visibleByCameraInPreviousFrame = true;
            Show(true);
        }
        else if (_ShadowTransform is { } shadow)
        {
            shadow.LocalPosition = Vector3.Zero;
            Show(false);
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        Clear();
        Initialize();
    }

    /// <summary>Creates the shadow if there is a sun already.</summary>
    protected virtual void Initialize()
    {
        if (_isInitialized)
            return;
        if (TryFindLight())
        {
            GenerateShadowMesh();
            _isInitialized = true;
        }
        Prepare();
    }

    /// <summary>Finds the sun. Returns false if there isn't one.</summary>
    protected bool TryFindLight()
    {
        Light? light = null;
        if (IRenderSettings.CurrentRenderSettings is { } settings)
            settings.TryFindLight(LightType.Directional, out light);
        _light = light.Alive ?? Light.Sun;
        if (_light == null)
            return false;
        _lightSource = _light.Transform;
        _powerPropertyID = PowerPropertyName;
        _deformationPropertyID = DeformationPropertyName;
        _shadowProbesReceiver = CurrentTrack.GetShadowProbeReceiver(SceneObject) is { Enabled: true } receiver ? receiver : null;
        return true;
    }

    protected void Prepare()
    {
        _lightReceivedFilter ??= new FloatRingBuffer(_ringBufferSize);
        RegisterToUpdater();
    }

    protected virtual void RegisterToUpdater()
    {
        if (_actor != null)
            return;
        _actor = GetComponentInParent<IRebuildable>();
        if (_actor != null)
            _actor.UpdateGraphics += UpdateGraphics;
    }

    protected virtual void UnregisterFromUpdater()
    {
        if (_actor != null)
            _actor.UpdateGraphics -= UpdateGraphics;
        _actor = null;
    }

    /// <summary>Recreates the shadow. Called when the car was rebuilt.</summary>
    protected virtual void UpdateGraphics()
    {
        if (_isInitialized)
            GenerateShadowMesh();
    }

    protected override void OnLateFrame()
    {
        if (_shadowMaterial == null)
            return;
        // The sun is replaced when the time of day changes.
        if (_isInitialized && _light == null)
            Clear();
        if (!_isInitialized)
            Initialize();
        if (_isInitialized && _visibleByCameraInPreviousFrame)
        {
            UpdateLightReceived();
            UpdateShadowGeometry();
        }
        _visibleByCameraInPreviousFrame = false;
    }

    protected virtual void UpdateLightReceived()
    {
        if (ShadowProbesReceiver is not { } receiver)
            return;
        _lightReceivedFilter!.Add(receiver.CurrentShadowParam.X);
        _lightReceived = _lightReceivedFilter.Mean;
    }

    protected virtual bool UpdateVisibilityCulling(Camera? camera)
    {
        if (_ShadowTransform is not { } shadow)
            return false;
        if (!_visibilityCulling || camera == null)
            return true;
        GraphicsHelper.ExtractFrustumPlanes(camera, _cameraFrustumPlanes);
        return GraphicsHelper.TestPlanesAABB(_cameraFrustumPlanes, new Bounds(Transform.Position, _bounds.Size * 4f));
    }

    private bool UpdateFade(Camera camera, Transform shadow) =>
        UpdateFadeFromDistance((camera.Transform.Position - shadow.Position).SquareLength);

    protected virtual bool UpdateFadeFromDistance(float sqrDistance)
    {
        if (_shadowInstancedMaterial == null)
            return _currentFadePower > 0f;
        if (_currentFadePower != _shadowInstancedMaterial.GetFloat(_powerPropertyID))
            Logger.LogError(nameof(ShadowBlob), "Problem : the value of shadow fade is different in GPU material than in CPU.", this);
        float start = _startFadeDistanceInMeters * _startFadeDistanceInMeters;
        float end = _endFadeDistanceInMeters * _endFadeDistanceInMeters;
        float fade = _currentFadePower;
        if (ForceNoFade || sqrDistance < start)
            fade = 1f;
        else if (sqrDistance > end)
            fade = 0f;
        else if (sqrDistance > start && sqrDistance < end)
            fade = 1f - Maths.Clamp01((sqrDistance - start) / (end - start));
        _currentFadePower = fade;
        _shadowInstancedMaterial.SetFloat(_powerPropertyID, fade);
        return fade > 0f;
    }

    /// <summary>Shows or hides the shadow before a camera draws.</summary>
    protected virtual void Show(bool isShown)
    {
        if (_ShadowTransform is { } shadow && shadow.SceneObject.ActiveSelf != isShown)
            shadow.SceneObject.SetActive(isShown);
    }

    protected virtual void Clear()
    {
        DestroyShadow();
        _isInitialized = false;
    }

    protected override void OnDisable()
    {
        Clear();
        UnregisterFromUpdater();
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        DestroyShadow();
        _shadowMaterial = null;
        _light = null;
        _lightSource = null;
        _shadowProbesReceiver = null;
    }
}
