using System.Collections;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>A control that can have another object highlighted in its place.</summary>
public interface IUIHighlightForwarder
{
    SceneObject? ForwardUIHighlightTo { get; }
}

/// <summary>Highlights the selected control with a frame while keys or a gamepad are used.</summary>
[FrameOrder(100)]
public sealed partial class SelectableUIHighlighterManager : Singleton<SelectableUIHighlighterManager>
{
    [Authored]
    internal UIFocusableHighlighter _highlighterTemplate = null!;

    /// <summary>Depth of the frame's camera relative to the camera that draws the selected control.</summary>
    [Authored]
    internal float _camOverlayDepthOffset = 1f;

    // Minimum and maximum padding between a control and its frame during the pulse.
    [Authored]
    internal Vector2 _highlighterDefaultPadding = new(58f, 58f);

    [Authored]
    internal Vector2 _highlighterMaximumPadding = new(58f, 58f);

    [Authored]
    internal bool _isHighlighterPaddingAnimated = true;

    /// <summary>Speed of the pulse. At 1, the frame grows for one second and shrinks for one second.</summary>
    [Authored]
    internal float _highlighterAnimationSpeed = 2f;

    [Authored]
    internal Color _colorMin = Color.White;

    [Authored]
    internal Color _colorMax = Color.White;

    /// <summary>
    /// Parent of the frame while the selected control isn't in a menu. Covers the same area as the `RectMask` around the control, or the whole canvas
    /// if there is none.
    /// </summary>
    [Authored]
    internal UiRect? _maskTransform;

    [Authored]
    internal Camera? _currentCamera;

    [Authored]
    internal Canvas? _highlighterCanvas;

    private UIFocusableHighlighter? _highlighterInstance;
    private UIFocusableHighlighterDisabler? _highlighterDisabler;
    private Vector2 _highlighterCurrentPadding;
    private float _currentHighlighterAnimationInterpolationLength = 1f;
    private SceneObject? _currentSelectableObject;
    private Selectable? _currentSelectable;
    private UiRect? _currentHighlightable;
    private BaseUIHandler? _highlightableMenu;
    private Canvas? _highlightableCanvas;
    private MenuContextManager? _contexts;
    private bool _justChangedContext = true;
    private Routine? _expandingRoutine;
    private Listeners<Action<SceneObject?, SceneObject?>> _selectableChangedEvent;

    /// <summary>
    /// Raised when the selection changes, with the new and the previous object. Not raised while the player uses the mouse or a finger.
    /// </summary>
    public event Action<SceneObject?, SceneObject?> SelectableChanged
    {
        add => _selectableChangedEvent.Add(value);
        remove => _selectableChangedEvent.Remove(value);
    }

    public UIFocusableHighlighter? HighlighterInstance => _highlighterInstance.Alive;
    public SceneObject? CurrentSelectableObject => _currentSelectableObject.Alive;
    public UiRect? CurrentHighlightable => _currentHighlightable.Alive;

    public bool ShouldBeActive => Enabled && !InputManager.IsPointing;

    /// <summary>Sets whether the frame may be shown. Screens with their own cursor hide the frame.</summary>
    public void AllowHighlighterActivation(bool enable) => HighlighterInstance?.CanActivate(enable);

    /// <summary>Starts the pulse of the frame. Returns false if the frame is already pulsing.</summary>
    public bool StartExpandingHighlighter()
    {
        if (_expandingRoutine is not null)
            return false;
        _expandingRoutine = StartRoutine(_HighlighterExpanding());
        return true;
    }

    /// <summary>Stops the pulse of the frame. Returns false if the frame wasn't pulsing.</summary>
    public bool StopExpandingHighlighter()
    {
        if (_expandingRoutine is null)
            return false;
        StopRoutine(_expandingRoutine);
        _expandingRoutine = null;
        return true;
    }

    protected override void Initialize()
    {
        _highlighterCurrentPadding = _highlighterDefaultPadding;
        if (_currentCamera == null)
            _currentCamera = GetComponentInChildren<Camera>();
        if (_highlighterCanvas == null)
            _highlighterCanvas = GetComponentInChildren<Canvas>();
        _CreateHighlighter();
    }

    protected override void OnEnable() => StartExpandingHighlighter();

    protected override void OnFirstFrame()
    {
        MenuContextContainer.Instance.OnSetNewManager += SubscribeToContexts;
        SubscribeToContexts();
    }

    /// <summary>Updates the frame after layouts and lists have moved the controls.</summary>
    protected override void OnLateFrame()
    {
        CheckObjects();
        bool isActive = ShouldHighlighterBeActive();
        if (isActive)
            _SuitHighlighterToRectTransform(_currentHighlightable);
        SceneObject? selected = EventSystem.Current?.Selected;
        if (ShouldBeActive && !ReferenceEquals(selected, _currentSelectableObject))
            ChangeFocus(selected, _currentSelectableObject);
        else
            HighlighterInstance?.Activate(isActive);
        _justChangedContext = false;
    }

    protected override void OnDisable()
    {
        StopExpandingHighlighter();
        ClearSelection();
        HighlighterInstance?.Activate(false);
    }

    protected override void OnDestroy()
    {
        if (MenuContextContainer.HasInstance)
            MenuContextContainer.Instance.OnSetNewManager -= SubscribeToContexts;
        if (_contexts is { } contexts)
            contexts.ContextChange -= OnContextChange;
        ClearMenu();
        if (HighlighterInstance is { } frame)
            Destroy(frame.SceneObject);
        _selectableChangedEvent = default;
        base.OnDestroy();
    }

    /// <summary>Returns whether to show the frame. It is hidden during transitions and for controls that can't be used.</summary>
    private bool ShouldHighlighterBeActive()
    {
        if (_justChangedContext || !ShouldBeActive || GameProxy.Current.IsInTransition)
            return false;
        if (
            CurrentHighlightable is null
            || CurrentSelectableObject is not { ActiveInHierarchy: true } focus
            || _currentSelectable is not { } control
        )
            return false;
        if (_highlighterDisabler != null && _highlighterDisabler.ShouldHideHighlighter())
            return false;
        if (focus.Transform is UiRect { Size: var size } && (size.X == 0f || size.Y == 0f))
            return false;
        return control.IsActiveAndEnabled
            && control.IsInteractable()
            && control.TargetGraphic != null
            && focus.Transform.LocalScale != Vector3.Zero;
    }

    private void ChangeFocus(SceneObject? focus, SceneObject? former)
    {
        SceneObject? target = focus != null ? focus.GetComponent<IUIHighlightForwarder>()?.ForwardUIHighlightTo ?? focus : null;
        if (target == null || target.Transform is not UiRect place)
            ClearSelection();
        else
        {
            _currentSelectableObject = focus;
            _currentSelectable = focus!.GetComponent<Selectable>();
            _highlighterDisabler = focus.GetComponent<UIFocusableHighlighterDisabler>();
            _currentHighlightable = target.GetComponentInChildren<UIFocusableHighlighterOptions>(includeInactive: true)?.CustomBoundingBox
                ?? place;
            _highlightableCanvas = _currentHighlightable.GetComponentInParent<Canvas>();
            UpdateMenu();
            UpdateMask();
            _SuitHighlighterToRectTransform(_currentHighlightable);
        }
        HighlighterInstance?.Activate(ShouldHighlighterBeActive());
        _selectableChangedEvent.Alive?.Invoke(focus, former);
    }

    private void CheckObjects()
    {
        _CreateHighlighter();
        if (_highlightableMenu is not null && _highlightableMenu == null)
            _highlightableMenu = null;
        if (_currentSelectableObject == null)
            _currentSelectableObject = null;
        if (_currentSelectable == null)
            _currentSelectable = null;
        if (_highlightableCanvas == null)
            _highlightableCanvas = null;
        if (_currentHighlightable == null)
            _currentHighlightable = null;
    }

    private void ClearSelection()
    {
        _currentSelectableObject = null;
        _currentSelectable = null;
        _highlighterDisabler = null;
        _currentHighlightable = null;
    }

    private void OnContextChange(MenuContext? context) => _justChangedContext = true;

    private void SubscribeToContexts()
    {
        if (_contexts is { } former)
            former.ContextChange -= OnContextChange;
        _contexts = MenuContextContainer.Instance.MenuContextManager;
        _contexts.ContextChange += OnContextChange;
    }

    private IEnumerator _HighlighterExpanding()
    {
        while (_isHighlighterPaddingAnimated)
        {
            _currentHighlighterAnimationInterpolationLength += _highlighterAnimationSpeed * Clock.FrameTime;
            float share = Easing.EaseInOut(Maths.PingPong(_currentHighlighterAnimationInterpolationLength, 1f), EasingType.Sine);
            _highlighterCurrentPadding = Vector2.Lerp(_highlighterDefaultPadding, _highlighterMaximumPadding, share);
            if (HighlighterInstance is { } frame)
                frame.Image.Color = Color.Lerp(_colorMin, _colorMax, share);
            yield return null;
        }
        _expandingRoutine = null;
    }
}
