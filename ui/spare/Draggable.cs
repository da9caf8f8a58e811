using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>An object that can be dragged to a <see cref="DropTarget"/>, or moved there with two taps.</summary>
public partial class Draggable
    : Component,
        IBeginDragHandler,
        IDragHandler,
        IEndDragHandler,
        IPointerClickHandler,
        ISelectHandler,
        IDeselectHandler
{
    [Authored]
    internal UiRect _dragabbleTransform = null!;

    /// <summary>Whether to reset rotation and scale of the copy that follows the pointer.</summary>
    [Authored]
    internal bool _identityMatrixWhenDragging = true;

    /// <summary>Whether the copy is moved to the canvas, in front of everything else there.</summary>
    [Authored]
    internal bool _dragInCanvas = true;

    [Authored]
    internal Vector2 _dragDirection = Vector2.Right;

    /// <summary>In degrees.</summary>
    [Authored]
    internal float _dragDirectionTolerance = 15f;

    /// <summary>Whether to keep the initial offset between pointer and object.</summary>
    [Authored]
    internal bool _keepStartingOffset = true;

    [Authored]
    internal bool _enableTapTapDraggable;

    [Authored]
    internal UiRect? _selectionFrameTemplate;

    [Authored]
    internal EngineEvent onDragStarted = new();

    [Authored]
    internal EngineEvent onDragEnded = new();

    private SceneObject? _draggedClone;
    private UiRect? _draggedCloneTransform;
    private bool _canBeDragged = true;
    private bool _dragging;
    private float _dragStartTime;
    private Vector3 _dragOffset;

    static Draggable() =>
        GameLoop.Ended += static () =>
        {
            AnyDragBegan = null;
            AnyDragEnded = null;
            AnyTapTapDraggableSelected = null;
        };

    public static event Action<Draggable>? AnyDragBegan;
    public static event Action<Draggable>? AnyDragEnded;

    /// <summary>
    /// Raised when an object that can be moved with two taps is selected or deselected. The second parameter is true if it was selected.
    /// </summary>
    public static event Action<Draggable, bool, EventData>? AnyTapTapDraggableSelected;

    public UiRect DragabbleTransform
    {
        get => _dragabbleTransform;
        set => _dragabbleTransform = value;
    }

    public bool IdentityMatrixWhenDragging
    {
        get => _identityMatrixWhenDragging;
        set => _identityMatrixWhenDragging = value;
    }

    public bool DragInCanvas
    {
        get => _dragInCanvas;
        set => _dragInCanvas = value;
    }

    public Vector2 DragDirection
    {
        get => _dragDirection;
        set => _dragDirection = value.Normalized;
    }

    public float DragDirectionTolerance
    {
        get => _dragDirectionTolerance;
        set => _dragDirectionTolerance = Math.Clamp(value, 0f, 180f);
    }

    public bool KeepStartingOffset
    {
        get => _keepStartingOffset;
        set => _keepStartingOffset = value;
    }

    public bool HandleSelectDrop
    {
        get => _enableTapTapDraggable;
        set => _enableTapTapDraggable = value;
    }

    public UiRect? SelectionFrameTemplate
    {
        get => _selectionFrameTemplate;
        set => _selectionFrameTemplate = value;
    }

    public bool CanBeDragged
    {
        get => _canBeDragged;
        set => _canBeDragged = value;
    }

    public bool CurrentlyDragged => _dragging;
    public SceneObject? CurrentlyDraggedObject => _draggedClone.Alive;

    /// <summary>Duration of the current drag in seconds; -1 if there is none.</summary>
    public float CurrentDragDuration => _dragging ? Clock.GameTime - _dragStartTime : -1f;

    public virtual void OnBeginDrag(PointerEventData data)
    {
        if (_canBeDragged && DragHelpers.IsAlong(data, _dragDirection, _dragDirectionTolerance))
            StartDrag(DragHelpers.Project(_dragabbleTransform, data));
        else
            this.Pass(data, UiEvents.BeginDrag);
    }

    public virtual void OnDrag(PointerEventData data)
    {
        if (_dragging)
            MoveTo(DragHelpers.Project(_draggedCloneTransform!, data));
        else
            this.Pass(data, UiEvents.Drag);
    }

    public virtual void OnEndDrag(PointerEventData data)
    {
        if (_dragging)
            StopDrag();
        else
            this.Pass(data, UiEvents.EndDrag);
    }

    /// <summary>Starts a drag. The object itself is hidden until the copy is released.</summary>
    internal void StartDrag(Vector3 globalPointerPos)
    {
        EndSelection(alsoDeselectInEventSystem: true);
        _draggedClone = Clone(_dragabbleTransform.SceneObject, _dragabbleTransform.Parent);
        _draggedCloneTransform = (UiRect)_draggedClone.Transform;
        if (_dragInCanvas && GetComponentInParent<Canvas>() is { } canvas)
            _draggedCloneTransform.SetParent(canvas.Transform, keepWorldPlace: true);
        _dragabbleTransform.SceneObject.SetActive(false);
        // Let pointers reach the drop targets below the copy.
        (_draggedClone.GetComponent<CanvasGroup>() ?? _draggedClone.AddComponent<CanvasGroup>()).BlocksRays = false;
        if (_identityMatrixWhenDragging)
        {
            _draggedCloneTransform.LocalScale = Vector3.One;
            _draggedCloneTransform.LocalRotation = Quaternion.Identity;
        }
        _dragOffset = _keepStartingOffset ? _draggedCloneTransform.Position - globalPointerPos : Vector3.Zero;
        _dragOffset.Z = 0f;
        _dragging = true;
        _dragStartTime = Clock.GameTime;
        onDragStarted.Invoke();
        AnyDragBegan?.Invoke(this);
    }

    internal void MoveTo(Vector3 globalPointerPos) => _draggedCloneTransform!.Position = globalPointerPos + _dragOffset;

    internal void StopDrag()
    {
        if (_dragabbleTransform != null)
            _dragabbleTransform.SceneObject.SetActive(true);
        if (CurrentlyDraggedObject is { } copy)
            DestroyNow(copy);
        _draggedClone = null;
        _draggedCloneTransform = null;
        _dragging = false;
        onDragEnded.Invoke();
        AnyDragEnded?.Invoke(this);
    }

    protected override void OnDisable()
    {
        if (_dragging)
            StopDrag();
    }

    protected override void OnDestroy()
    {
        if (_dragging)
            StopDrag();
        EndSelection(alsoDeselectInEventSystem: false);
    }
}
