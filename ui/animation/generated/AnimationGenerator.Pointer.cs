namespace Zorvik.UI.Animation;

// Handles clicks, and dims elements that can't be used.
public sealed partial class AnimationGenerator : IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    public const float NOT_INTERACTABLE_ALPHA = 0.64f;
    public const float NOT_INTERACTABLE_V_VALUE = 0.64f;

    private readonly Dictionary<Graphic, (Color Own, Color Dimmed)> _dimmed = [];
    private bool _pointerDown;
    private bool _pointerDragged;
    private bool _interactable = true;
    private Vector2 _pointerStartPosition;
    private PointerEventData? _pointer;

    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            if (value)
                Brighten();
            else
                Dim();
        }
    }

    public void OnPointerDown(PointerEventData data)
    {
        _pointerDown = true;
        _pointerDragged = false;
        _pointerStartPosition = data.Position;
        _pointer = data;
        UiEvents.ExecuteUpwards(Transform.Parent?.SceneObject, data, UiEvents.PointerDown);
    }

    public void OnPointerUp(PointerEventData data)
    {
        FollowPointer();
        _pointerDown = false;
        _pointer = null;
        UiEvents.ExecuteUpwards(Transform.Parent?.SceneObject, data, UiEvents.PointerUp);
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (_interactable && !_pointerDragged && !_playingAnimation)
            Execute(GeneratedAnimationTrigger.OnClick, playBackwards: true);
        UiEvents.ExecuteUpwards(Transform.Parent?.SceneObject, data, UiEvents.PointerClick);
    }

    protected override void OnFrame() => FollowPointer();

    private void FollowPointer()
    {
        if (_pointerDown && EventSystem.Current is { } events)
            _pointerDragged |= (_pointer!.Position - _pointerStartPosition).Length > events.DragThreshold;
    }

    private void Dim()
    {
        foreach (Graphic graphic in GetComponentsInChildren<Graphic>(includeInactive: true))
        {
            Color own = graphic.Color;
            // Texts must be darkened more to look as dark as images.
            float light = graphic is Label ? NOT_INTERACTABLE_V_VALUE * NOT_INTERACTABLE_V_VALUE : NOT_INTERACTABLE_V_VALUE;
            graphic.Color = new Color(own.R * light, own.G * light, own.B * light, own.A * NOT_INTERACTABLE_ALPHA);
            _dimmed[graphic] = (own, graphic.Color);
        }
    }

    /// <summary>Restores the original colours, except for graphics whose colour was changed in the meantime.</summary>
    private void Brighten()
    {
        foreach ((Graphic graphic, (Color own, Color dimmed)) in _dimmed)
            if (graphic != null && graphic.Color.Equals(dimmed))
                graphic.Color = own;
        _dimmed.Clear();
    }
}
