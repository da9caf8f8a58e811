namespace Engine;

/// <summary>Where a canvas appears.</summary>
public enum CanvasMode
{
    /// <summary>Drawn over the finished image. World units are screen pixels.</summary>
    Overlay = 0,

    /// <summary>Fills the view of one camera, at a distance in front of it.</summary>
    Camera = 1,

    /// <summary>Stands in the world like any other object.</summary>
    World = 2,
}

/// <summary>A surface for graphics. A nested canvas can have its own sorting order.</summary>
public sealed partial class Canvas : UiBehaviour
{
    [Authored]
    internal CanvasMode _mode;

    [Authored]
    internal Camera? _camera;

    [Authored]
    internal float _planeDistance = 100f;

    [Authored]
    internal int _sortingOrder;

    [Authored]
    internal bool _overridesSorting;

    private static readonly List<Canvas> _active = [];

    private float _scaleFactor = 1f;

    /// <summary>Where the canvas appears. Nested canvases use the mode of their root.</summary>
    public CanvasMode Mode
    {
        get => IsRoot ? _mode : Root._mode;
        set
        {
            if (_mode == value)
                return;
            _mode = value;
            FitView();
            NotifyChanged();
        }
    }

    /// <summary>The camera that draws a camera canvas, and through which pointers hit a world canvas.</summary>
    public Camera? Camera
    {
        get => IsRoot ? _camera : Root._camera;
        set
        {
            if (ReferenceEquals(_camera, value))
                return;
            _camera = value;
            FitView();
            NotifyChanged();
        }
    }

    /// <summary>The distance from the camera to a camera canvas.</summary>
    public float PlaneDistance
    {
        get => _planeDistance;
        set
        {
            _planeDistance = value;
            FitView();
        }
    }

    /// <summary>
    /// Canvases with a higher value are drawn later. For a nested canvas, this only applies if <see cref="OverridesSorting"/> is set.
    /// </summary>
    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            if (_sortingOrder == value)
                return;
            _sortingOrder = value;
            _isOrderStale = true;
        }
    }

    /// <summary>Whether a nested canvas uses its <see cref="SortingOrder"/> instead of its place in the hierarchy.</summary>
    public bool OverridesSorting
    {
        get => _overridesSorting;
        set
        {
            if (_overridesSorting == value)
                return;
            _overridesSorting = value;
            NotifyChanged();
        }
    }

    /// <summary>Screen pixels per canvas unit.</summary>
    public float ScaleFactor
    {
        get => IsRoot ? CurrentScale : Root.CurrentScale;
        set
        {
            if (_scaleFactor == value || value <= 0f)
                return;
            _scaleFactor = value;
            FitView();
        }
    }

    public bool IsRoot => Above is null;

    public Canvas Root
    {
        get
        {
            Canvas root = this;
            while (root.Above is { } above)
                root = above;
            return root;
        }
    }

    private Canvas? Above => Transform.Parent is { } parent ? Of(parent) : null;

    /// <summary>Returns the nearest enabled canvas at or above an object.</summary>
    public static Canvas? Of(Transform transform)
    {
        for (Transform? at = transform; at is not null; at = at.Parent)
        {
            if (!at.SceneObject.MayHave(ComponentTraits.Canvas))
                continue;
            List<Component> components = at.SceneObject.Components;
            for (int i = 1; i < components.Count; i++)
                if (components[i] is Canvas { Enabled: true } canvas)
                    return canvas;
        }
        return null;
    }

    protected override void OnEnable()
    {
        _active.Add(this);
        FitView();
        NotifyChanged();
    }

    protected override void OnDisable()
    {
        _active.Remove(this);
        DropRenderer();
        NotifyChanged();
    }

    protected internal override void OnCanvasGroupChanged() => _isStructureStale = true;

    protected override void OnParentChanged()
    {
        _isStructureStale = true;
        FitView();
        _isOrderStale = true;
    }

    private void NotifyChanged()
    {
        _isOrderStale = true;
        MarkChanged(Transform);
        NotifyTree(SceneObject, static behaviour => behaviour.OnCanvasChanged());
    }
}
