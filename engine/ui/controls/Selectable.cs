namespace Engine;

/// <summary>Base class of all controls. Shows the control's state, and moves the selection to its neighbours.</summary>
public partial class Selectable
    : UiBehaviour,
        IMoveHandler,
        IPointerDownHandler,
        IPointerUpHandler,
        IPointerEnterHandler,
        IPointerExitHandler,
        ISelectHandler,
        IDeselectHandler
{
    [Authored]
    internal bool _interactable = true;

    [Authored]
    internal Graphic? _targetGraphic;

    [Authored]
    internal Transition _transition = Transition.ColorTint;

    [Authored]
    internal StateColors _colors = StateColors.Default;

    [Authored]
    internal StateSprites _sprites;

    [Authored]
    internal Navigation _navigation = Navigation.Default;

    private static readonly List<Selectable> _all = [];

    private bool _groupsAllowInteraction = true;
    private SelectionState _shownState;

    /// <summary>All active controls.</summary>
    public static IReadOnlyList<Selectable> All => _all;

    /// <summary>Whether the control itself can be used. Canvas groups above can still disable it.</summary>
    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            if (!value && EventSystem.Current is { } system && ReferenceEquals(system.Selected, SceneObject) && !system.IsSelecting)
                system.Select(null);
            ShowState(instant: false);
        }
    }

    /// <summary>The graphic that shows the state.</summary>
    public Graphic? TargetGraphic
    {
        get => _targetGraphic;
        set
        {
            if (ReferenceEquals(_targetGraphic, value))
                return;
            _targetGraphic = value;
            ShowState(instant: true);
        }
    }

    public Image? Image
    {
        get => _targetGraphic as Image;
        set => TargetGraphic = value;
    }

    public Transition Transition
    {
        get => _transition;
        set
        {
            _transition = value;
            ShowState(instant: true);
        }
    }

    public StateColors Colors
    {
        get => _colors;
        set
        {
            _colors = value;
            ShowState(instant: true);
        }
    }

    public StateSprites Sprites
    {
        get => _sprites;
        set
        {
            _sprites = value;
            ShowState(instant: true);
        }
    }

    public Navigation Navigation
    {
        get => _navigation;
        set => _navigation = value;
    }

    protected bool IsPointerInside { get; set; }
    protected bool IsPointerDown { get; set; }

    /// <summary>Whether the control is active and selected.</summary>
    protected virtual bool HasSelection { get; set; }

    protected SelectionState CurrentState
    {
        get
        {
            if (!IsInteractable())
                return SelectionState.Disabled;
            if (IsPointerDown && IsPointerInside)
                return SelectionState.Pressed;
            return IsPointerInside || HasSelection ? SelectionState.Highlighted : SelectionState.Normal;
        }
    }

    /// <summary>Returns whether the control and all groups above it allow its use.</summary>
    public virtual bool IsInteractable() => _interactable && _groupsAllowInteraction;

    public virtual void Select()
    {
        if (EventSystem.Current is { IsSelecting: false } system)
            system.Select(SceneObject);
    }

    public virtual void OnPointerDown(PointerEventData data)
    {
        if (data.Button != PointerButton.Left)
            return;
        if (IsInteractable() && _navigation.Mode != NavigationMode.None && data.System is { IsSelecting: false } system)
            system.Select(SceneObject, data);
        IsPointerDown = true;
        ShowState(instant: false);
    }

    public virtual void OnPointerUp(PointerEventData data)
    {
        if (data.Button != PointerButton.Left)
            return;
        IsPointerDown = false;
        ShowState(instant: false);
    }

    public virtual void OnPointerEnter(PointerEventData data)
    {
        IsPointerInside = true;
        ShowState(instant: false);
    }

    public virtual void OnPointerExit(PointerEventData data)
    {
        IsPointerInside = false;
        ShowState(instant: false);
    }

    public virtual void OnSelect(EventData data)
    {
        HasSelection = true;
        ShowState(instant: false);
    }

    public virtual void OnDeselect(EventData data)
    {
        HasSelection = false;
        ShowState(instant: false);
    }

    protected override void OnEnable()
    {
        _all.Add(this);
        HasSelection = EventSystem.Current is { } system && ReferenceEquals(system.Selected, SceneObject);
        _groupsAllowInteraction = CanvasGroup.AllowsInteraction(Transform);
        ShowState(instant: true);
    }

    protected override void OnDisable()
    {
        _all.Remove(this);
        HasSelection = false;
        IsPointerDown = false;
        IsPointerInside = false;
        ClearState();
    }

    protected override void OnParentChanged() => OnCanvasGroupChanged();

    protected internal override void OnCanvasGroupChanged()
    {
        bool allow = CanvasGroup.AllowsInteraction(Transform);
        if (allow == _groupsAllowInteraction)
            return;
        _groupsAllowInteraction = allow;
        ShowState(instant: false);
    }

    /// <summary>Updates the display to the current state.</summary>
    protected void ShowState(bool instant)
    {
        SelectionState state = CurrentState;
        if (!IsActiveAndEnabled || (!instant && state == _shownState))
            return;
        DoStateTransition(state, instant);
    }

    protected virtual void DoStateTransition(SelectionState state, bool instant)
    {
        _shownState = state;
        if (_targetGraphic == null)
            return;
        if (_transition == Transition.ColorTint)
            _targetGraphic.FadeTint(ColorOf(state), instant ? 0f : _colors.FadeSeconds);
        else if (_transition == Transition.SpriteSwap && Image is { } image)
            image.OverrideSprite = SpriteOf(state);
    }

    /// <summary>Reverts the changes that the control made to its target.</summary>
    protected virtual void ClearState()
    {
        if (_targetGraphic == null)
            return;
        if (_transition == Transition.ColorTint)
            _targetGraphic.Tint = Color.White;
        else if (_transition == Transition.SpriteSwap && Image is { } image)
            image.OverrideSprite = null;
    }

    internal static void ClearAll() => _all.Clear();

    private Color ColorOf(SelectionState state) =>
        state switch
        {
            SelectionState.Highlighted => _colors.Highlighted,
            SelectionState.Pressed => _colors.Pressed,
            SelectionState.Disabled => _colors.Disabled,
            _ => _colors.Normal,
        };

    private Sprite? SpriteOf(SelectionState state) =>
        state switch
        {
            SelectionState.Highlighted => _sprites.Highlighted,
            SelectionState.Pressed => _sprites.Pressed,
            SelectionState.Disabled => _sprites.Disabled,
            _ => null,
        };
}
