namespace Engine;

/// <summary>
/// Knows what is selected and what lies under a point, and lets one input module work each frame.
/// What a press or a drag means is the module's.
/// </summary>
[FrameOrder(-500)]
public sealed class EventSystem : Component
{
    [Authored(Optional = true)] internal SceneObject? _firstSelected;
    [Authored] internal bool _sendsNavigation = true;
    [Authored] internal int _dragThreshold = 10;

    private static readonly List<EventSystem> _active = [];
    private static readonly List<PointerHit> _hits = [];

    private readonly List<InputModule> _modules = [];
    private EventData? _selectionData;

    /// <summary>The event system in use, if any.</summary>
    public static EventSystem? Current => _active.Count > 0 ? _active[0] : null;

    public InputModule? CurrentModule { get; private set; }

    /// <summary>The object that has the selection. One that was destroyed stays until somebody selects another.</summary>
    public SceneObject? Selected { get; private set; }

    /// <summary>The object that a module selects when nothing is.</summary>
    public SceneObject? FirstSelected
    {
        get => _firstSelected;
        set => _firstSelected = value;
    }

    /// <summary>Moves that begin below this stay there, as on the screen on top of others.</summary>
    public Transform? MovesWithin { get; set; }

    /// <summary>A change of the selection is being told.</summary>
    public bool IsSelecting { get; private set; }

    /// <summary>Whether modules send moves, submits and cancels.</summary>
    public bool SendsNavigation
    {
        get => _sendsNavigation;
        set => _sendsNavigation = value;
    }

    /// <summary>How many pixels a press must travel to become a drag.</summary>
    public int DragThreshold
    {
        get => _dragThreshold;
        set => _dragThreshold = value;
    }

    public void Select(SceneObject? target, EventData? data = null)
    {
        if (IsSelecting)
        {
            Log.Error($"Can't select {target} while another selection is being told", this);
            return;
        }
        if (ReferenceEquals(Selected, target)) return;
        if (data is null)
        {
            data = _selectionData ??= new EventData(this);
            data.Reset();
        }
        IsSelecting = true;
        UiEvents.Execute(Selected, data, UiEvents.Deselect);
        Selected = target;
        UiEvents.Execute(Selected, data, UiEvents.Select);
        IsSelecting = false;
    }

    /// <summary>Everything that catches pointers at a point, the frontmost first.</summary>
    public void RayCastAll(PointerEventData pointer, List<PointerHit> hits)
    {
        hits.Clear();
        GraphicRaycaster.CastAll(pointer.Position, hits);
    }

    /// <summary>Whether a pointer is over the user interface.</summary>
    public bool IsPointerOver(int pointerId = PointerInputModule.LeftButtonId) =>
        CurrentModule != null && CurrentModule.IsPointerOver(pointerId);

    /// <summary>The frontmost thing at a screen point.</summary>
    public static PointerHit HitAt(Vector2 position)
    {
        GraphicRaycaster.CastAll(position, _hits);
        PointerHit first = _hits.Count > 0 ? _hits[0] : default;
        _hits.Clear();
        return first;
    }

    protected override void OnEnable()
    {
        _active.Add(this);
        FindModules();
    }

    protected override void OnDisable()
    {
        _active.Remove(this);
        if (CurrentModule != null) CurrentModule.DeactivateModule();
        CurrentModule = null;
    }

    /// <summary>Modules on this object tell when they come and go.</summary>
    internal void FindModules()
    {
        _modules.Clear();
        SceneObject.GetComponents(_modules);
        for (int i = _modules.Count - 1; i >= 0; i--)
            if (!_modules[i].IsActiveAndEnabled) _modules.RemoveAt(i);
    }

    protected override void OnFrame()
    {
        if (!ReferenceEquals(Current, this)) return;
        for (int i = 0; i < _modules.Count; i++) _modules[i].UpdateModule();
        bool changed = ChooseModule();
        if (!changed && CurrentModule != null) CurrentModule.Process();
    }

    private bool ChooseModule()
    {
        InputModule? chosen = null;
        for (int i = 0; i < _modules.Count && chosen is null; i++)
            if (_modules[i].IsSupported && _modules[i].ShouldActivate()) chosen = _modules[i];
        if (chosen is null && CurrentModule == null)
        {
            for (int i = 0; i < _modules.Count && chosen is null; i++)
                if (_modules[i].IsSupported) chosen = _modules[i];
        }
        if (chosen is null || ReferenceEquals(chosen, CurrentModule)) return false;
        if (CurrentModule != null) CurrentModule.DeactivateModule();
        CurrentModule = chosen;
        chosen.ActivateModule();
        return true;
    }

    internal void Forget(InputModule module)
    {
        if (!ReferenceEquals(CurrentModule, module)) return;
        module.DeactivateModule();
        CurrentModule = null;
    }
}
