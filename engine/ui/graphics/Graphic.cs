namespace Engine;

/// <summary>Changes what a graphic filled its mesh with, before it is drawn.</summary>
public interface IMeshHook
{
    void ModifyMesh(UiMesh mesh);
}

/// <summary>
/// Something visible on a canvas. It fills its own mesh, by default with a plain rectangle.
/// Heirs may fill none and still catch pointers.
/// </summary>
public abstract partial class Graphic : UiBehaviour
{
    [Authored] internal Color _color = Color.White;
    [Authored] internal bool _catchesPointers;
    [Authored(Optional = true)] internal Material? _material;

    private Canvas? _canvas;
    private bool _isCanvasKnown;
    private bool _isMeshStale = true;

    /// <summary>The rectangle that the mesh was made for.</summary>
    private Rect _filled;

    /// <summary>Stands in the list of those that get their meshes at the end of the frame.</summary>
    internal bool IsAwaited { get; set; }
    private Color _tint = Color.White;

    internal UiMesh Mesh { get; } = new();

    /// <summary>The graphic's own colour. Controls tint it and groups fade it without touching this.</summary>
    public virtual Color Color
    {
        get => _color;
        set
        {
            if (_color.Equals(value)) return;
            _color = value;
            MarkVerticesDirty();
        }
    }

    /// <summary>The colour with which a control multiplies the graphic's own to show its state.</summary>
    public Color Tint
    {
        get => _tint;
        set
        {
            TintFades.Stop(this);
            ApplyTint(value);
        }
    }

    /// <summary>Whether pointers stop here instead of reaching what lies behind. The rectangle counts, at any opacity.</summary>
    public bool CatchesPointers
    {
        get => _catchesPointers;
        set => _catchesPointers = value;
    }

    /// <summary>The material of the graphic; none means the canvas's usual one.</summary>
    public virtual Material? Material
    {
        get => _material;
        set
        {
            if (ReferenceEquals(_material, value)) return;
            _material = value;
            MarkMaterialDirty();
        }
    }

    /// <summary>The picture that vertices with <see cref="UiFill.Picture"/> show.</summary>
    protected internal virtual Texture? MainTexture => null;

    /// <summary>The nearest canvas above, if any.</summary>
    public Canvas? Canvas
    {
        get
        {
            if (!_isCanvasKnown)
            {
                _canvas = Canvas.Of(Transform);
                _isCanvasKnown = true;
            }
            return _canvas;
        }
    }

    /// <summary>Place in the drawing order of its canvas; -1 while it isn't drawn.</summary>
    public int Depth { get; internal set; } = -1;

    /// <summary>
    /// Whether everything that the mesh shows tells of its changes also while the graphic sleeps. Then it has the same mesh when it wakes.
    /// </summary>
    internal virtual bool KeepsMesh => false;

    /// <summary>Text keeps to whole pixels, so that it stays sharp.</summary>
    internal virtual bool KeepsToPixels => false;

    /// <summary>Goes over to another tint in some seconds of real time.</summary>
    public void FadeTint(Color target, float seconds)
    {
        if (seconds <= 0f) Tint = target;
        else TintFades.Start(this, target, seconds);
    }

    /// <summary>The size that it would like may have changed.</summary>
    public virtual void MarkLayoutDirty()
    {
        if (IsActiveAndEnabled) UiLayout.MarkDirty(UiRect);
    }

    public virtual void MarkVerticesDirty()
    {
        _isMeshStale = true;
        UiUpdate.Await(this);
    }

    public virtual void MarkMaterialDirty()
    {
        if (IsActiveAndEnabled) Canvas.MarkChanged(Transform);
    }

    /// <summary>Fills the mesh inside this call instead of at the end of the frame.</summary>
    public void RebuildNow()
    {
        _isMeshStale = true;
        Rebuild();
    }

    internal void Rebuild()
    {
        if (!_isMeshStale) return;
        _isMeshStale = false;
        _filled = UiRect.Rect;
        Mesh.Clear();
        FillMesh(Mesh);
        if (SceneObject.MayHave(ComponentTraits.MeshHook)) RunHooks();
        Canvas.MarkContentChanged(Transform);
    }

    /// <summary>Whether a pointer at a point of the rectangle's plane hits.</summary>
    protected internal virtual bool IsHit(Vector2 localPoint)
    {
        Rect rect = UiRect.Rect;
        return localPoint.X >= rect.XMin && localPoint.X <= rect.XMax && localPoint.Y >= rect.YMin && localPoint.Y <= rect.YMax;
    }

    protected virtual void FillMesh(UiMesh mesh) => mesh.AddQuad(UiRect.Rect, default, _color, UiFill.Plain);

    protected override void OnEnable()
    {
        _isCanvasKnown = false;
        _isMeshStale |= !KeepsMesh || _filled != UiRect.Rect || HasHook();
        if (_isMeshStale) UiUpdate.Await(this);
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
        _isCanvasKnown = false;
        if (IsActiveAndEnabled) Canvas.MarkChanged(Transform);
    }

    protected internal override void OnRectChanged()
    {
        MarkVerticesDirty();
        if (!UiLayout.IsArranging) MarkLayoutDirty();
    }

    private void RunHooks()
    {
        List<Component> components = SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is IMeshHook hook && components[i].Enabled) hook.ModifyMesh(Mesh);
    }

    /// <summary>Hooks may have changed in its sleep.</summary>
    private bool HasHook()
    {
        if (!SceneObject.MayHave(ComponentTraits.MeshHook)) return false;
        List<Component> components = SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is IMeshHook or IGlyphHook) return true;
        return false;
    }

    internal void ApplyTint(Color value)
    {
        if (_tint.Equals(value)) return;
        _tint = value;
        Canvas.MarkContentChanged(Transform);
    }
}

/// <summary>Tints on their way to another colour.</summary>
internal static class TintFades
{
    private struct Fade
    {
        public Graphic Graphic;
        public Color From, To;
        public float Age, Seconds;
    }

    private static readonly List<Fade> _fades = [];

    public static void Start(Graphic graphic, Color target, float seconds)
    {
        Stop(graphic);
        if (graphic.Tint.Equals(target)) return;
        _fades.Add(new Fade { Graphic = graphic, From = graphic.Tint, To = target, Seconds = seconds });
    }

    public static void Stop(Graphic graphic)
    {
        for (int i = _fades.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_fades[i].Graphic, graphic)) _fades.RemoveAt(i);
    }

    public static void Run()
    {
        for (int i = _fades.Count - 1; i >= 0; i--)
        {
            Fade fade = _fades[i];
            fade.Age += Clock.UnscaledFrameTime;
            bool isOver = fade.Age >= fade.Seconds;
            fade.Graphic.ApplyTint(isOver ? fade.To : Color.Lerp(fade.From, fade.To, fade.Age / fade.Seconds));
            if (isOver) _fades.RemoveAt(i);
            else _fades[i] = fade;
        }
    }

    public static void Clear() => _fades.Clear();
}
