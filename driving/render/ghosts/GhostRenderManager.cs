/*
 * Keeps the cars that are drawn faded in two sets: the ghosts of the race, whose opacity follows
 * their distance to Target, and other cars that FadeActor fades on demand. InitializeGhosts fills
 * the first set and has to run before ShowAllGhosts has anything to show; it also drops everything
 * from an earlier call. FadeActor and ShowActor work as a pair: the first forces an opacity, the
 * second gives it up again. The query methods look a car up in these sets and answer as for a
 * normal opaque car if it is in neither.
 */
using Zorvik.Common;
using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>Renders the ghosts of a race. Can also fade any other car.</summary>
public sealed partial class GhostRenderManager : Singleton<GhostRenderManager>, IGraphicsComponent, IPausable
{
    [Authored]
    internal GhostRenderSettings _ghostRenderSettings = new();

    private readonly List<GhostGraphics> _ghosts = [];
    private readonly List<GhostGraphics> _activeGhosts = [];
    private readonly List<GhostGraphics> _inactiveGhosts = [];
    private readonly List<OneTimeGhostGraphics> _oneTimeGhosts = [];
    /// <summary>
    /// The value 2 applies until InitializeGhosts replaces it.
    /// </summary>
    private int _maxTransparentGhosts = 2;
    private bool _gamePaused;
    private bool _destroyed;
    private RoutineEx? _updateRoutine;
    private Listeners<Action> _onPreloadComplete;

    /// <summary>Raised when all ghosts were drawn once.</summary>
    public event Action OnPreloadComplete
    {
        add => _onPreloadComplete.Add(value);
        remove => _onPreloadComplete.Remove(value);
    }

    public GhostRenderSettings GhostRenderSettings => _ghostRenderSettings;
    public float NearInvisibleDistance
    {
        get => _ghostRenderSettings.NearInvisibleDistance;
        set => _ghostRenderSettings.NearInvisibleDistance = value;
    }

    public float FarOpaqueDistance
    {
        get => _ghostRenderSettings.FarOpaqueDistance;
        set => _ghostRenderSettings.FarOpaqueDistance = value;
    }

    public float TransitionTime
    {
        get => _ghostRenderSettings.TransitionTime;
        set => _ghostRenderSettings.TransitionTime = value;
    }

    public GhostFadeMode GhostFade
    {
        get => _ghostRenderSettings.GhostFade;
        set => _ghostRenderSettings.GhostFade = value;
    }

    /// <summary>The player's car, which must not be covered by ghosts.</summary>
    public Transform? Target { get; set; }
    public IReadOnlyList<GhostGraphics> Ghosts => _ghosts;

    /// <summary>Sets the cars that are ghosts. They are hidden until <see cref="ShowAllGhosts"/>.</summary>
    /// <param name="maxTransparentGhosts">Maximum number of transparent ghosts at the same time. 0 disables transparency.</param>
    public void InitializeGhosts(IEnumerable<Transform> ghosts, int maxTransparentGhosts)
    {
        // This empties both sets before the parameter is read, so the sequence must not be a query
        // over Ghosts. Fades that FadeActor has set on other cars end here too.
        ClearGhosts();
        foreach (Transform ghost in ghosts)
            if (ghost != null)
                _ghosts.Add(new GhostGraphics(ghost));
        // A second loop, so that Ghosts already has its final count when the first ghost is
        // initialized.
        foreach (GhostGraphics ghost in _ghosts)
            ghost.Initialize(this);
        _maxTransparentGhosts = maxTransparentGhosts;
        InitializeInactiveGhosts();
    }

    /// <summary>Hides and resets all ghosts.</summary>
    public void RestartGhosts(bool preloadGhosts)
    {
        InitializeInactiveGhosts();
        foreach (GhostGraphics ghost in _ghosts)
            ghost.UpdateRenderers();
        // Preloading runs as a routine, so the return of this method doesn't mean that it is done;
        // OnPreloadComplete tells that.
        if (preloadGhosts)
            RoutineManager.Start(PreloadGhosts());
    }

    /// <summary>Shows all ghosts, with an opacity that depends on their distance.</summary>
    public void ShowAllGhosts()
    {
        foreach (GhostGraphics ghost in _ghosts)
            ghost.Show();
        MeasureDistances();
        // One allowance is shared by the whole loop: it is passed by reference, so what
        // UpdateGhost takes for one ghost is missing for the next. The loop runs backwards, so the
        // indices still to come stay valid even if the entry at i leaves the list.
        int allowance = _maxTransparentGhosts;
        for (int i = _activeGhosts.Count - 1; i >= 0; i--)
            UpdateGhost(i, ref allowance);
    }

    public void RestartAndShowGhosts()
    {
        // The reset hides the ghosts, so it has to come before they are shown.
        RestartGhosts(preloadGhosts: false);
        ShowAllGhosts();
    }

    public void HideAllGhosts()
    {
        foreach (GhostGraphics ghost in _ghosts)
            ghost.Hide();
    }

    /// <summary>Updates the renderers of a ghost. Called when the car's parts have changed.</summary>
    public void GhostGraphicsHasChanged(Transform ghost) => Find(_ghosts, ghost)?.UpdateRenderers();

    public void SetHelmetForGhost(Transform ghost, Renderer? helmet) => Find(_ghosts, ghost)?.SetGhostHelmetRenderer(helmet);

    /// <summary>Sets the opacity of a car independently of its distance.</summary>
    /// <param name="ghostitude">The opacity, from 0 (invisible) to 1 (opaque).</param>
    public void FadeActor(Transform actor, float ghostitude)
    {
        // Race ghosts are handled first and return, so they don't get a second entry as a one-time
        // ghost.
        if (Find(_ghosts, actor) is { } ghost)
        {
            ghost.ForceGhostitude(true, ghostitude);
            return;
        }
        if (Find(_oneTimeGhosts, actor) is not { } oneTime)
        {
            // A car without an entry is opaque already, so there is nothing to create. An existing
            // entry that is faded back to 1 stays in the list until ShowActor removes it, and
            // IsGamePlayDrivenGhost returns true until then.
            if (ghostitude >= 1f)
                return;
            oneTime = new OneTimeGhostGraphics(actor);
            _oneTimeGhosts.Add(oneTime);
            oneTime.Initialize(this);
        }
        // An opacity of exactly 0 makes the car invisible and exactly 1 opaque; a value between,
        // such as 0.4, makes it transparent.
        oneTime.SetGhostitude(0, ghostitude);
    }

    /// <summary>Undoes <see cref="FadeActor"/>. The opacity of a ghost depends on its distance again.</summary>
    public void ShowActor(Transform actor)
    {
        if (Find(_oneTimeGhosts, actor) is { } oneTime)
        {
            oneTime.Reset();
            _oneTimeGhosts.Remove(oneTime);
        }
        // A ghost that is still preloading is skipped and keeps its forced opacity.
        if (Find(_ghosts, actor) is { IsPreloading: false } ghost)
            ghost.ForceGhostitude(false, 1f);
    }

    /// <summary>
    /// A car in neither set counts as fully opaque.
    /// </summary>
    public float GetGhostitude(Transform actor) => FindAny(actor)?.Ghostitude ?? 1f;

    public bool IsGhost(Transform actor) => Find(_ghosts, actor) is not null;

    public bool GetGhostRendererEnables(Transform actor) => FindAny(actor)?.RendererEnables ?? true;

    /// <summary>Returns whether the car's opacity was set explicitly.</summary>
    public bool IsGamePlayDrivenGhost(Transform actor) =>
        Find(_ghosts, actor) is { } ghost ? ghost.IsForceGhostitude : Find(_oneTimeGhosts, actor) is not null;

    public GraphicParadigm GetParadigm() => GraphicParadigm.All;

    /// <summary>
    /// Without a quality manager there is nothing to compare with, so the component counts as
    /// matching and stays.
    /// </summary>
    public bool MatchParadigm() => GraphicsQualityManager.TryGetInstance?.IsActiveParadigm(GetParadigm()) ?? true;

    public void OnGamePaused() => _gamePaused = true;

    public void OnGameResumed() => _gamePaused = false;

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize() => InitializeDefaultShaderValues();

    protected override void OnFirstFrame()
    {
        PauseManager.Instance.RegisterPausable(this);
        // On a mismatch the component is destroyed at once and no update routine starts. Otherwise
        // one starts only if none is running, so that two never update the same ghosts.
        if (!MatchParadigm())
            GraphicsComponent.DisableGraphicsComponent(this);
        else if (_updateRoutine is null or { IsDone: true })
            _updateRoutine = RoutineManager.Start(UpdateOperation());
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The pause manager may be gone before this object, for example when the game ends, hence
        // the check before Instance is used.
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        _updateRoutine = null;
        _destroyed = true;
    }

    private void ClearGhosts()
    {
        foreach (GhostGraphics ghost in _ghosts)
            End(ghost);
        foreach (OneTimeGhostGraphics ghost in _oneTimeGhosts)
            End(ghost);
        _ghosts.Clear();
        _activeGhosts.Clear();
        _inactiveGhosts.Clear();
        _oneTimeGhosts.Clear();

        static void End(GhostGraphics ghost)
        {
            // The car may have been destroyed in the meantime. Reset runs only while it exists,
            // but Clear runs in both cases.
            if (ghost.Ghost != null)
                ghost.Reset();
            ghost.Clear();
        }
    }

    private GhostGraphics? FindAny(Transform actor) => Find(_ghosts, actor) ?? Find(_oneTimeGhosts, actor);

    /// <summary>
    /// Compares by identity, which bypasses any equality operator of Transform, and returns the
    /// first match or null. The type parameter lets callers that search the one-time ghosts use
    /// SetGhostitude without a cast.
    /// </summary>
    private static T? Find<T>(List<T> ghosts, Transform actor)
        where T : GhostGraphics
    {
        foreach (T ghost in ghosts)
            if (ReferenceEquals(ghost.Ghost, actor))
                return ghost;
        return null;
    }
}
