namespace Zorvik.UI;

/// <summary>An icon that follows a place in the world. It could also stay at the screen's edge, but no content uses this.</summary>
[FrameOrder(400)]
public class UIDaridIcon : Component
{
    private const int OutScreenOrder = 1;

    [Authored]
    internal Label? _text;

    [Authored]
    internal UiRect _rootRectTransform = null!;

    /// <summary>The icon's size is that of this rectangle and its children.</summary>
    [Authored]
    internal UiRect? _boundingBoxRect;

    [Authored]
    internal bool _autoUpdatePosition = true;

    [Authored]
    internal bool _outScreenMode;

    [Authored]
    internal Button? _buttonNormal;

    /// <summary>Replaces the normal button at the screen's edge.</summary>
    [Authored]
    internal Button? _buttonOutScreen;

    /// <summary>Fades out when the camera is far away.</summary>
    [Authored]
    internal CanvasGroup? _textFadeGroup;

    /// <summary>Hidden at the screen's edge.</summary>
    [Authored]
    internal UiRect? _outScreenHideGroup;

    [Authored]
    internal Navigation _navigation;

    private UIDaridIconSelectable? _selectable;
    private Bounds _bounds;
    private Listeners<Action> _iconPressedEvent;
    private Canvas? _outScreenCanvas;
    private Transform? _iconParent;
    private bool _isInOutScreenMode;

    public event Action Pressed
    {
        add => _iconPressedEvent.Add(value);
        remove => _iconPressedEvent.Remove(value);
    }

    public Label? Text => _text.Alive;
    public UiRect RootRectTransform => _rootRectTransform;
    public UiRect? BoundingBoxRect => _boundingBoxRect.Alive;
    public bool AutoUpdatePosition
    {
        get => _autoUpdatePosition;
        set => _autoUpdatePosition = value;
    }

    public bool OutScreenMode
    {
        get => _outScreenMode;
        set => _outScreenMode = value;
    }

    public Button? ButtonNormal => _buttonNormal.Alive;
    public Button? ButtonOutScreen => _buttonOutScreen.Alive;
    public CanvasGroup? TextFadeGroup => _textFadeGroup.Alive;
    public UiRect? OutScreenHideGroup => _outScreenHideGroup.Alive;

    /// <summary>The menu that shows the icon. Null until the icon is added to one.</summary>
    public UIDaridIconMenu? Menu { get; set; }
    public Transform? FollowedTransform { get; set; }

    /// <summary>The part of the icon that keys and gamepads select. Also available before the icon is first activated.</summary>
    public UIDaridIconSelectable? Selectable => (_selectable ??= GetComponent<UIDaridIconSelectable>()).Alive;

    /// <summary>The parent to which the icon was added.</summary>
    public SceneObject? ModifierRoot { get; set; }
    public bool CanUpdate2DPosition { get; set; } = true;

    /// <summary>The icon's own canvas in the world, or null if the icon is part of the screen's canvas.</summary>
    public UIDaridIconCanvas3D? Canvas3d { get; set; }

    public virtual void ButtonPressed() => _iconPressedEvent.Alive?.Invoke();

    public Vector2 Get2DPosition() => (Vector2)Transform.LocalPosition;

    public virtual Vector3 GetFollowed3DPosition() => FollowedTransform.Alive?.Position ?? Vector3.Zero;

    public bool IsOnScreen() => Menu is { } menu && menu.IsPointOnScreen(Get2DPosition());

    public bool IsBoundsOnScreen() => Menu is { } menu && menu.IsBoundsOnScreen(Get2DPosition(), (Vector2)Transform.LocalScale, _bounds);

    public virtual void UpdateUI2DPosition()
    {
        if (!CanUpdate2DPosition || Menu is not { } menu)
            return;
        Vector3 position = _outScreenMode ? GetCorrected2DPosition() : menu.GetUIPosition(GetFollowed3DPosition());
        if (Transform.LocalPosition != position)
            Transform.LocalPosition = position;
    }

    // Overridden by icons that can expand.
    public virtual bool AnimExpand() => false;

    public virtual bool AnimCollapse() => false;

    /// <summary>Called when the texts of all icons start to fade in or out.</summary>
    public virtual void NotifyTextFade(bool fadeIn) { }

    public bool IsInOutScreenMode() => _isInOutScreenMode;

    protected override void OnFirstFrame()
    {
        if (BoundingBoxRect is { } box)
            _bounds = UITools.CalculateRelativeRectTransformBounds(Transform, box, encapsulateChildren: true);
        Update();
    }

    protected sealed override void OnLateFrame() => Update();

    /// <summary>Updates the position. Called once per frame, after the cameras have moved.</summary>
    protected virtual void Update()
    {
        if (Menu == null)
            return;
        if (_autoUpdatePosition)
        {
            if (Canvas3d is not { } canvas)
                UpdateUI2DPosition();
            else if (FollowedTransform != null)
                canvas.Transform.Position = FollowedTransform.Position;
        }
        if (_outScreenMode)
            UpdateOutScreen();
    }

    protected override void OnDestroy()
    {
        if (Menu is { } menu)
            menu.RemoveIcon(this);
        DestroyOutScreenCanvas();
        Menu = null;
        FollowedTransform = null;
        ModifierRoot = null;
        Canvas3d = null;
        _iconParent = null;
    }

    /// <summary>Returns the icon's position. Places behind the camera appear on the side to which the camera has to turn.</summary>
    protected virtual Vector3 GetCorrected2DPosition()
    {
        Vector3 place = GetFollowed3DPosition();
        Vector3 seen = Menu!.GetUIPosition(place);
        if (Menu.WorldCamera is not { } camera)
            return seen;
        return Vector3.Dot((place - camera.Transform.Position).Normalized, camera.Transform.Forward) <= 0f ? -seen : seen;
    }

    protected virtual void UpdateUIOutScreenPosition() =>
        Transform.LocalPosition = Menu!.GetUIOutScreenPosition((Vector3)Get2DPosition(), (Vector2)Transform.LocalScale, _bounds);

    protected virtual void OnOutScreenEnter()
    {
        CreateOutScreenCanvas();
        ShowAtEdge(true);
    }

    protected virtual void OnOutScreenLeave()
    {
        DestroyOutScreenCanvas();
        ShowAtEdge(false);
    }

    /// <summary>Keeps the icon at the screen's edge while its place is off the screen. There, it is drawn above the other icons.</summary>
    private void UpdateOutScreen()
    {
        bool isOut = !IsBoundsOnScreen();
        if (isOut != _isInOutScreenMode)
        {
            _isInOutScreenMode = isOut;
            if (isOut)
                OnOutScreenEnter();
            else
                OnOutScreenLeave();
        }
        if (isOut)
            UpdateUIOutScreenPosition();
    }

    private void ShowAtEdge(bool isOut)
    {
        if (ButtonOutScreen is { } edge)
        {
            edge.SceneObject.SetActive(isOut);
            ButtonNormal?.SceneObject.SetActive(!isOut);
        }
        OutScreenHideGroup?.SceneObject.SetActive(!isOut);
    }

    private void CreateOutScreenCanvas()
    {
        if (_outScreenCanvas != null)
            return;
        _iconParent = Transform.Parent;
        int index = Transform.SiblingIndex;
        var holder = new SceneObject($"Canvas {Name}", typeof(UiRect)) { Layer = SceneObject.Layer };
        holder.Transform.SetParent(_iconParent, keepWorldPlace: false);
        _outScreenCanvas = holder.AddComponent<Canvas>();
        _outScreenCanvas.OverridesSorting = true;
        _outScreenCanvas.SortingOrder = OutScreenOrder;
        holder.Transform.SiblingIndex = index;
        holder.Transform.LocalScale = Vector3.One;
        holder.Transform.LocalPosition = Vector3.Zero;
        Transform.SetParent(holder.Transform, keepWorldPlace: false);
        holder.AddComponent<GraphicRaycaster>();
    }

    private void DestroyOutScreenCanvas()
    {
        if (_outScreenCanvas == null)
            return;
        int index = _outScreenCanvas.Transform.SiblingIndex;
        if (this != null && _iconParent != null)
        {
            Transform.SetParent(_iconParent, keepWorldPlace: false);
            Transform.SiblingIndex = index;
        }
        Destroy(_outScreenCanvas.SceneObject);
        _outScreenCanvas = null;
    }
}
