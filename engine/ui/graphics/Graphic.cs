namespace Engine;

/// <summary>Modifies the mesh of a graphic before it is drawn.</summary>
public interface IMeshHook
{
    void ModifyMesh(UiMesh mesh);
}

/// <summary>Base class of everything visible on a canvas. Draws a plain rectangle by default.</summary>
public abstract partial class Graphic : UiBehaviour
{
    [Authored]
    internal Color _color = Color.White;

    [Authored]
    internal bool _blocksPointers;

    [Authored]
    internal Material? _material;

    private Canvas? _canvas;
    private bool _isCanvasCached;
    private bool _isMeshStale = true;

    /// <summary>The rectangle for which the mesh was built.</summary>
    private Rect _meshRect;

    /// <summary>Whether the graphic is queued for an update at the end of the frame.</summary>
    internal bool IsRebuildPending { get; set; }
    private Color _tint = Color.White;

    internal UiMesh Mesh { get; } = new();

    /// <summary>The graphic's own colour. Control tints and group opacity are applied on top.</summary>
    public virtual Color Color
    {
        get => _color;
        set
        {
            if (_color.Equals(value))
                return;
            _color = value;
            MarkVerticesDirty();
        }
    }

    /// <summary>A colour that is multiplied with the graphic's own colour. Controls use it to show their state.</summary>
    public Color Tint
    {
        get => _tint;
        set
        {
            TintFades.Stop(this);
            ApplyTint(value);
        }
    }

    /// <summary>Whether the graphic blocks pointers from the objects behind it. Its transparent parts block them too.</summary>
    public bool BlocksPointers
    {
        get => _blocksPointers;
        set => _blocksPointers = value;
    }

    /// <summary>The graphic's material; null for the canvas's default material.</summary>
    public virtual Material? Material
    {
        get => _material;
        set
        {
            if (ReferenceEquals(_material, value))
                return;
            _material = value;
            MarkMaterialDirty();
        }
    }

    /// <summary>The texture for vertices with <see cref="UiFill.Texture"/>.</summary>
    protected internal virtual Texture? MainTexture => null;

    /// <summary>The nearest canvas above, if any.</summary>
    public Canvas? Canvas
    {
        get
        {
            if (!_isCanvasCached)
            {
                _canvas = Canvas.Of(Transform);
                _isCanvasCached = true;
            }
            return _canvas;
        }
    }

    /// <summary>Index in the drawing order of the canvas; -1 while it isn't drawn.</summary>
    public int Depth { get; internal set; } = -1;

    /// <summary>Whether the graphic can reuse its mesh when it is enabled again.</summary>
    internal virtual bool KeepsMesh => false;

    /// <summary>Whether the graphic is aligned to whole pixels, which keeps text sharp.</summary>
    internal virtual bool KeepsToPixels => false;

    /// <summary>Fades to another tint within some seconds of real time.</summary>
    public void FadeTint(Color target, float seconds)
    {
        if (seconds <= 0f)
            Tint = target;
        else
            TintFades.Start(this, target, seconds);
    }

    /// <summary>Marks the layouts that depend on the graphic's size for an update.</summary>
    public virtual void MarkLayoutDirty()
    {
        if (IsActiveAndEnabled)
            UiLayout.MarkDirty(UiRect);
    }

    public virtual void MarkVerticesDirty()
    {
        _isMeshStale = true;
        UiUpdate.Enqueue(this);
    }

    public virtual void MarkMaterialDirty()
    {
        if (IsActiveAndEnabled)
            Canvas.MarkChanged(Transform);
    }

    /// <summary>Rebuilds the mesh immediately instead of at the end of the frame.</summary>
    public void RebuildNow()
    {
        _isMeshStale = true;
        Rebuild();
    }

    internal void Rebuild()
    {
        if (!_isMeshStale)
            return;
        _isMeshStale = false;
        _meshRect = UiRect.Rect;
        Mesh.Clear();
        FillMesh(Mesh);
        if (SceneObject.MayHave(ComponentTraits.MeshHook))
            RunHooks();
        Canvas.MarkContentChanged(Transform);
    }

    /// <summary>Returns whether a pointer at a local point hits the graphic.</summary>
    protected internal virtual bool IsHit(Vector2 localPoint)
    {
        Rect rect = UiRect.Rect;
        return localPoint.X >= rect.XMin && localPoint.X <= rect.XMax && localPoint.Y >= rect.YMin && localPoint.Y <= rect.YMax;
    }

    protected virtual void FillMesh(UiMesh mesh) => mesh.AddQuad(UiRect.Rect, default, _color, UiFill.Plain);

    protected override void OnEnable()
    {
        _isCanvasCached = false;
        _isMeshStale |= !KeepsMesh || _meshRect != UiRect.Rect || HasHook();
        if (_isMeshStale)
            UiUpdate.Enqueue(this);
        MarkLayoutDirty();
        Canvas.MarkChanged(Transform);
    }

    protected override void OnDisable()
    {
        TintFades.Stop(this);
        Depth = -1;
        UiLayout.MarkDirty(UiRect);
        Canvas.MarkChanged(Transform);
    }

    protected override void OnParentChanged() => OnCanvasChanged();

    protected internal override void OnCanvasChanged()
    {
        _isCanvasCached = false;
        if (IsActiveAndEnabled)
            Canvas.MarkChanged(Transform);
    }

    protected internal override void OnRectChanged()
    {
        MarkVerticesDirty();
        if (!UiLayout.IsArranging)
            MarkLayoutDirty();
    }

    private void RunHooks()
    {
        List<Component> components = SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is IMeshHook hook && components[i].Enabled)
                hook.ModifyMesh(Mesh);
    }

    /// <summary>Returns whether another component can modify the mesh. Such a mesh is rebuilt each time the graphic is enabled.</summary>
    private bool HasHook()
    {
        if (!SceneObject.MayHave(ComponentTraits.MeshHook))
            return false;
        List<Component> components = SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is IMeshHook or IGlyphHook)
                return true;
        return false;
    }

    internal void ApplyTint(Color value)
    {
        if (_tint.Equals(value))
            return;
        _tint = value;
        Canvas.MarkContentChanged(Transform);
    }
}

/// <summary>Runs the fades between tints.</summary>
internal static class TintFades
{
    private struct Fade
    {
        public Graphic Graphic;
        public Color From;
        public Color To;
        public float Age;
        public float Seconds;
    }

    private static readonly List<Fade> _fades = [];

    public static void Start(Graphic graphic, Color target, float seconds)
    {
        Stop(graphic);
        if (graphic.Tint.Equals(target))
            return;
        _fades.Add(
            new Fade
            {
                Graphic = graphic,
                From = graphic.Tint,
                To = target,
                Seconds = seconds,
            }
        );
    }

    public static void Stop(Graphic graphic)
    {
        for (int i = _fades.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_fades[i].Graphic, graphic))
                _fades.RemoveAt(i);
    }

    public static void Run()
    {
        for (int i = _fades.Count - 1; i >= 0; i--)
        {
            Fade fade = _fades[i];
            fade.Age += Clock.UnscaledFrameTime;
            bool isOver = fade.Age >= fade.Seconds;
            fade.Graphic.ApplyTint(isOver ? fade.To : Color.Lerp(fade.From, fade.To, fade.Age / fade.Seconds));
            if (isOver)
                _fades.RemoveAt(i);
            else
                _fades[i] = fade;
        }
    }

    public static void Clear() => _fades.Clear();
}
