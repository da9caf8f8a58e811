namespace Engine;

/// <summary>Manages the selection, and runs the input module that turns presses and drags into events.</summary>
[FrameOrder(-500)]
public sealed class EventSystem : Component
{
    [Authored]
    internal SceneObject? _firstSelected;

    [Authored]
    internal bool _sendsNavigation = true;

    [Authored]
    internal int _dragThreshold = 10;

    private static readonly List<EventSystem> _active = [];
    private static readonly List<PointerHit> _hits = [];

    private readonly List<InputModule> _modules = [];
    private EventData? _selectionData;

    /// <summary>The event system in use, if any.</summary>
    public static EventSystem? Current => _active.Count > 0 ? _active[0] : null;

    public InputModule? CurrentModule { get; private set; }

    /// <summary>The selected object. A destroyed object stays selected until another object is selected.</summary>
    public SceneObject? Selected { get; private set; }

    /// <summary>The object that the input module selects when nothing is selected.</summary>
    public SceneObject? FirstSelected
    {
        get => _firstSelected;
        set => _firstSelected = value;
    }

    /// <summary>Navigation can't move the selection out of this object. Used for the topmost screen.</summary>
    public Transform? NavigationRoot { get; set; }

    /// <summary>Whether the handlers of a selection change are being called.</summary>
    public bool IsSelecting { get; private set; }

    /// <summary>Whether input modules send move, submit and cancel events.</summary>
    public bool SendsNavigation
    {
        get => _sendsNavigation;
        set => _sendsNavigation = value;
    }

    /// <summary>Pixels that a press must move to become a drag.</summary>
    public int DragThreshold
    {
        get => _dragThreshold;
        set => _dragThreshold = value;
    }

    public void Select(SceneObject? target, EventData? data = null)
    {
        if (IsSelecting)
        {
            Log.Error($"Can't select {target} while listeners are notified of another selection", this);
            return;
        }
        if (ReferenceEquals(Selected, target))
            return;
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

    /// <summary>Collects all graphics at a point that block pointers, front to back.</summary>
    public void RayCastAll(PointerEventData pointer, List<PointerHit> hits)
    {
        hits.Clear();
        GraphicRaycaster.CastAll(pointer.Position, hits);
    }

    /// <summary>Returns whether a pointer is over the user interface.</summary>
    public bool IsPointerOver(int pointerId = PointerInputModule.LeftButtonId) =>
        CurrentModule != null && CurrentModule.IsPointerOver(pointerId);

    /// <summary>Returns the frontmost graphic that blocks pointers at a screen point.</summary>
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
        if (CurrentModule != null)
            CurrentModule.DeactivateModule();
        CurrentModule = null;
    }

    /// <summary>Updates the list of input modules. Called by the modules on this object when they are enabled or disabled.</summary>
    internal void FindModules()
    {
        _modules.Clear();
        SceneObject.GetComponents(_modules);
        for (int i = _modules.Count - 1; i >= 0; i--)
            if (!_modules[i].IsActiveAndEnabled)
                _modules.RemoveAt(i);
    }

    protected override void OnFrame()
    {
        if (!ReferenceEquals(Current, this))
            return;
        for (int i = 0; i < _modules.Count; i++)
            _modules[i].UpdateModule();
        bool changed = ChooseModule();
        if (!changed && CurrentModule != null)
            CurrentModule.Process();
    }

    private bool ChooseModule()
    {
        InputModule? chosen = null;
        for (int i = 0; i < _modules.Count && chosen is null; i++)
            if (_modules[i].IsSupported && _modules[i].ShouldActivate())
                chosen = _modules[i];
        if (chosen is null && CurrentModule == null)
        {
            for (int i = 0; i < _modules.Count && chosen is null; i++)
                if (_modules[i].IsSupported)
                    chosen = _modules[i];
        }
        if (chosen is null || ReferenceEquals(chosen, CurrentModule))
            return false;
        if (CurrentModule != null)
            CurrentModule.DeactivateModule();
        CurrentModule = chosen;
        chosen.ActivateModule();
        return true;
    }

    internal void RemoveModule(InputModule module)
    {
        if (!ReferenceEquals(CurrentModule, module))
            return;
        module.DeactivateModule();
        CurrentModule = null;
    }
}
