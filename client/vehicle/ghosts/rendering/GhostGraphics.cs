using Zorvik.Common;
using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>What one sees of one ghost: nothing close by, more and more glass further on, and far away the car itself.</summary>
public partial class GhostGraphics : IComparable<GhostGraphics>
{
    public enum GraphicsState
    {
        /// <summary>The ghost waits until it is shown.</summary>
        Hidden = 0,
        Opaque = 1,
        Transparent = 2,

        /// <summary>The ghost is too close to be seen.</summary>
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
    private float _transitionStartTime, _wantedGhostitude = 1f;
    private bool _rendererEnables = true, _isPreloading, _forceGhostitude;
    private float _targetDistance = -1f, _ghostitude = 1f;

    public GhostGraphics(Transform ghost) => Ghost = ghost;

    /// <summary>The root of the car; none after it is given up.</summary>
    public Transform? Ghost { get; private set; }
    public GraphicsState State { get; protected set; } = GraphicsState.Opaque;

    /// <summary>How much of it is there: from 0, nothing, to 1.</summary>
    public float Ghostitude => _ghostitude;
    public bool RendererEnables => _rendererEnables;
    public bool IsPreloading => _isPreloading;

    /// <summary>The game says how much of it is there, not the distance.</summary>
    public bool IsForceGhostitude => _forceGhostitude;

    /// <summary>The distance to the car that the ghost must not disturb, in metres; -1 before it was measured.</summary>
    internal float TargetDistance => _targetDistance;

    protected GhostRenderManager Manager => _ghostRenderManager!;

    /// <summary>The farthest comes first.</summary>
    public int CompareTo(GhostGraphics? other) => other is null ? 1 : other.TargetDistance.CompareTo(_targetDistance);

    public void Initialize(GhostRenderManager manager)
    {
        _ghostRenderManager = manager;
        _ghostCubeMap = Ghost == null ? null : Ghost.SceneObject.GetComponentInChildren<Reflection>(includeInactive: true);
        UpdateRenderers();
    }

    /// <summary>Looks anew for what the car is made of. It is hidden then.</summary>
    public virtual void UpdateRenderers()
    {
        if (Ghost == null) return;
        UpdateRenderersAndMaterials();
        UpdateTransparentRender(Manager.Ghosts.Count, 0f, becomeGhost: true);
        EnableRenderers(false);
        State = GraphicsState.Hidden;
    }

    /// <summary>The driver puts on another helmet, which looks like the rest of the car.</summary>
    public virtual void SetGhostHelmetRenderer(Renderer? renderer)
    {
        _helmetRenderer = renderer;
        bool isShown = _rendererEnables;
        UpdateRenderersAndMaterials();
        if (State != GraphicsState.Opaque) UpdateTransparentRender(0, _ghostitude, becomeGhost: true);
        EnableRenderers(isShown);
    }

    public void ComputeTargetDistance(Vector3 targetPosition) => _targetDistance = Vector3.Distance(Ghost!.Position, targetPosition);

    /// <param name="wantedGhostitude">0 hides the car, from 1 on it is solid.</param>
    public void ForceGhostitude(bool force, float wantedGhostitude) => (_forceGhostitude, _wantedGhostitude) = (force, wantedGhostitude);

    public void Hide() => (State, _ghostitude) = (GraphicsState.Hidden, 0f);

    public void Show()
    {
        if (State == GraphicsState.Hidden) State = GraphicsState.Invisible;
    }

    /// <summary>Shows the car as it was.</summary>
    public void Reset()
    {
        EnableRenderers(true);
        BecomeOpaque();
    }

    /// <summary>Draws it as nothing for a while, so that drawing it later takes no longer than usual.</summary>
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
        (Ghost, _helmetRenderer, _ghostCubeMap) = (null, null, null);
        _renderers.Clear();
        _materials.Clear();
    }

    protected void EnableRenderers(bool enable)
    {
        _rendererEnables = enable;
        foreach (Renderer renderer in _renderers)
            if (renderer != null) renderer.Enabled = enable;
    }

    protected void UpdateRenderersAndMaterials()
    {
        // Nothing must stay behind half seen.
        if (_renderers.Count > 0) Reset();
        _renderers.Clear();
        _materials.Clear();
        foreach (Renderer renderer in Ghost!.SceneObject.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            // What the car leaves in the air and on the road doesn't go with it.
            if (renderer is not ParticleSystem && renderer.GetComponentInParent<SkidmarksRenderer>(includeInactive: true) is null) Collect(renderer);
        }
        if (_helmetRenderer != null && !_renderers.Contains(_helmetRenderer)) Collect(_helmetRenderer);
    }

    protected void UpdateTransparentRender(int ghostPosition, float ghostitude, bool becomeGhost)
    {
        foreach (Material material in _materials)
        {
            if (becomeGhost && Manager._GetGhostShaderFromOpaqueShader(material.Shader) is { } ghost) material.Shader = ghost;
            material.Queue = Manager._ComputeGhostRenderQueue(material.Shader, ghostPosition);
            if (material.HasProperty(_ghostProperty)) material.SetFloat(_ghostProperty, ghostitude);
        }
        if (becomeGhost) RefreshReflection();
    }

    protected void BecomeOpaque()
    {
        foreach (Material material in _materials)
        {
            if (Manager._GetOpaqueShaderFromGhostShader(material.Shader) is { } opaque) material.Shader = opaque;
            material.Queue = Manager._ComputeOpaqueRenderQueue(material.Shader);
        }
        RefreshReflection();
    }

    /// <summary>Looks again for what mirrors: another shader may do so where the one before didn't.</summary>
    private void RefreshReflection()
    {
        if (_ghostCubeMap != null) _ghostCubeMap.IsRefreshTexturesAsked = true;
    }

    /// <summary>Adds one of the ghost's objects. What is switched off for another reason stays so.</summary>
    private void Collect(Renderer renderer)
    {
        if (renderer.Enabled) _renderers.Add(renderer);
        foreach (Material? material in renderer.Materials)
            if (material != null && Manager.IsKnown(material.Shader)) _materials.Add(material);
    }
}
