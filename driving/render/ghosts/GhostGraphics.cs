using Zorvik.Common;
using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>Renders a ghost: invisible near the player's car, transparent farther away, and opaque in the distance.</summary>
public partial class GhostGraphics : IComparable<GhostGraphics>
{
    public enum GraphicsState
    {
        /// <summary>Hidden until <see cref="Show"/> is called.</summary>
        Hidden = 0,
        Opaque = 1,
        Transparent = 2,

        /// <summary>Not drawn, for example because the ghost is too close to the player's car.</summary>
        Invisible = 3,
        OpaqueToTransparent = 4,
        TransparentToOpaque = 5,
        Count = 6,
    }

    private static readonly PropertyId _ghostProperty = GameShaders.Ghostitude;

    private readonly List<Renderer> _renderers = [];
    private readonly List<Material> _materials = new(20);
    private Renderer? _helmetRenderer;
    private Reflection? _ghostCubeMap;
    private GhostRenderManager? _ghostRenderManager;
    private bool _annihilated;
    private float _transitionStartTime;
    private float _wantedGhostitude = 1f;
    private bool _rendererEnables = true;
    private bool _isPreloading;
    private bool _forceGhostitude;
    private float _targetDistance = -1f;
    private float _ghostitude = 1f;

    public GhostGraphics(Transform ghost) => Ghost = ghost;

    /// <summary>The car's root. Null after <see cref="Clear"/>.</summary>
    public Transform? Ghost { get; private set; }
    public GraphicsState State { get; protected set; } = GraphicsState.Opaque;

    /// <summary>Opacity, from 0 to 1.</summary>
    public float Ghostitude => _ghostitude;
    public bool RendererEnables => _rendererEnables;
    public bool IsPreloading => _isPreloading;

    /// <summary>Whether the opacity was set explicitly, instead of by the distance.</summary>
    public bool IsForceGhostitude => _forceGhostitude;

    /// <summary>Distance to the player's car in metres. -1 before it was measured.</summary>
    internal float TargetDistance => _targetDistance;

    protected GhostRenderManager Manager => _ghostRenderManager!;

    /// <summary>Sorts the farthest ghost first.</summary>
    public int CompareTo(GhostGraphics? other) => other is null ? 1 : other.TargetDistance.CompareTo(_targetDistance);

    public void Initialize(GhostRenderManager manager)
    {
        _ghostRenderManager = manager;
        _ghostCubeMap = Ghost.Alive?.SceneObject.GetComponentInChildren<Reflection>(includeInactive: true);
        UpdateRenderers();
    }

    /// <summary>Collects the car's renderers and materials again, and hides the car.</summary>
    public virtual void UpdateRenderers()
    {
        if (Ghost == null)
            return;
        UpdateRenderersAndMaterials();
        UpdateTransparentRender(Manager.Ghosts.Count, 0f, becomeGhost: true);
        EnableRenderers(false);
        State = GraphicsState.Hidden;
    }

    /// <summary>Sets the driver's helmet, which is rendered like the rest of the car.</summary>
    public virtual void SetGhostHelmetRenderer(Renderer? renderer)
    {
        _helmetRenderer = renderer;
        bool isShown = _rendererEnables;
        UpdateRenderersAndMaterials();
        if (State != GraphicsState.Opaque)
            UpdateTransparentRender(0, _ghostitude, becomeGhost: true);
        EnableRenderers(isShown);
    }

    public void ComputeTargetDistance(Vector3 targetPosition) => _targetDistance = Vector3.Distance(Ghost!.Position, targetPosition);

    /// <param name="wantedGhostitude">0 hides the car, 1 and above makes it opaque.</param>
    public void ForceGhostitude(bool force, float wantedGhostitude)
    {
        _forceGhostitude = force;
        _wantedGhostitude = wantedGhostitude;
    }

    public void Hide()
    {
        State = GraphicsState.Hidden;
        _ghostitude = 0f;
    }

    public void Show()
    {
        if (State == GraphicsState.Hidden)
            State = GraphicsState.Invisible;
    }

    /// <summary>Shows the car with its original materials.</summary>
    public void Reset()
    {
        EnableRenderers(true);
        BecomeOpaque();
    }

    /// <summary>Starts to draw the ghost completely transparent, so that its first visible frame isn't delayed.</summary>
    public void StartPreload()
    {
        _isPreloading = true;
        EnableRenderers(true);
        UpdateTransparentRender(0, 0f, becomeGhost: true);
    }

    public void StopPreload()
    {
        _isPreloading = false;
        EnableRenderers(false);
    }

    public void Clear()
    {
        Ghost = null;
        _helmetRenderer = null;
        _ghostCubeMap = null;
        _renderers.Clear();
        _materials.Clear();
    }

    protected void EnableRenderers(bool enable)
    {
        _rendererEnables = enable;
        foreach (Renderer renderer in _renderers)
            if (renderer != null)
                renderer.Enabled = enable;
    }

    protected void UpdateRenderersAndMaterials()
    {
        // Restore the previous renderers and materials first.
        if (_renderers.Count > 0)
            Reset();
        _renderers.Clear();
        _materials.Clear();
        foreach (Renderer renderer in Ghost!.SceneObject.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            // Particles and skid marks aren't part of the ghost.
            if (renderer is not ParticleSystem && renderer.GetComponentInParent<SkidmarksRenderer>(includeInactive: true) is null)
                Collect(renderer);
        }
        if (_helmetRenderer != null && !_renderers.Contains(_helmetRenderer))
            Collect(_helmetRenderer);
    }

    protected void UpdateTransparentRender(int ghostPosition, float ghostitude, bool becomeGhost)
    {
        foreach (Material material in _materials)
        {
            if (becomeGhost && Manager._GetGhostShaderFromOpaqueShader(material.Shader) is { } ghost)
                material.Shader = ghost;
            material.Queue = Manager._ComputeGhostRenderQueue(material.Shader, ghostPosition);
            if (material.HasProperty(_ghostProperty))
                material.SetFloat(_ghostProperty, ghostitude);
        }
        if (becomeGhost)
            RefreshReflection();
    }

    protected void BecomeOpaque()
    {
        foreach (Material material in _materials)
        {
            if (Manager._GetOpaqueShaderFromGhostShader(material.Shader) is { } opaque)
                material.Shader = opaque;
            material.Queue = Manager._ComputeOpaqueRenderQueue(material.Shader);
        }
        RefreshReflection();
    }

    /// <summary>Requests that the reflection's textures are assigned again, because the shaders have changed.</summary>
    private void RefreshReflection()
    {
        if (_ghostCubeMap != null)
            _ghostCubeMap.IsRefreshTexturesAsked = true;
    }

    /// <summary>Adds a renderer and its materials. A disabled renderer isn't added, so that it stays disabled.</summary>
    private void Collect(Renderer renderer)
    {
        if (renderer.Enabled)
            _renderers.Add(renderer);
        foreach (Material? material in renderer.Materials)
            if (material != null && Manager.IsKnown(material.Shader))
                _materials.Add(material);
    }
}
