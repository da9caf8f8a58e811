using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class Canvas
{
    /// <summary>A graphic in drawing order. Group and Clip are the indices of its innermost group and mask, or -1.</summary>
    private struct Entry
    {
        public Graphic Graphic;
        public int Group;
        public int Clip;
        public int Moves;
    }

    private struct Group
    {
        public CanvasGroup Source;
        public int Above;

        // Own is the group's own opacity at the last check. Alpha includes the groups above.
        public float Own;
        public float Alpha;
    }

    private struct Clip
    {
        public RectMask Source;
        public int Above;
        public Rect Area;
    }

    private readonly List<Entry> _entries = [];
    private readonly List<Group> _groups = [];
    private readonly List<Clip> _clips = [];
    private readonly UiBatches _batches = new();
    private int _moves;
    private bool _isStructureStale = true;
    private bool _isContentStale = true;

    internal UiBatches Batches => _batches;

    /// <summary>Whether the canvas is drawn separately, not as part of the canvas above.</summary>
    internal bool DrawsItself => _overridesSorting || IsRoot;

    /// <summary>Makes the canvas of an object collect its graphics, groups and masks again.</summary>
    internal static void MarkChanged(Transform at)
    {
        if (GetDrawingCanvas(at) is { } canvas)
            canvas._isStructureStale = true;
    }

    /// <summary>Makes an object's canvas rebuild its batches, for example after a graphic has changed colour.</summary>
    internal static void MarkContentChanged(Transform at)
    {
        if (GetDrawingCanvas(at) is { } canvas)
            canvas._isContentStale = true;
    }

    private static Canvas? GetDrawingCanvas(Transform at)
    {
        Canvas? canvas = Of(at);
        while (canvas is not null && !canvas.DrawsItself)
            canvas = canvas.Above;
        return canvas;
    }

    /// <summary>Rebuilds the batches if anything has changed.</summary>
    private void Build()
    {
        if (_isStructureStale)
            Collect();
        if (!HasGroupAlphaChanged() && !_isContentStale && !HasMoved())
            return;
        _isContentStale = false;
        for (int i = 0; i < _groups.Count; i++)
        {
            Group group = _groups[i];
            group.Alpha = group.Own * (group.Above >= 0 && !group.Source.IgnoresParents ? _groups[group.Above].Alpha : 1f);
            _groups[i] = group;
        }
        Matrix4x4 toCanvas = Transform.WorldToLocal;
        for (int i = 0; i < _clips.Count; i++)
        {
            Clip clip = _clips[i];
            clip.Area = AreaOf(clip.Source.UiRect, toCanvas);
            if (clip.Above >= 0)
                clip.Area = Intersect(clip.Area, _clips[clip.Above].Area);
            _clips[i] = clip;
        }

        _batches.Begin();
        Canvas root = Root;
        bool hasPixels = root._mode != CanvasMode.World;
        Matrix4x4 toPixels = hasPixels ? root.ToPixels * Transform.LocalToWorld : default;
        for (int i = 0; i < _entries.Count; i++)
        {
            Entry entry = _entries[i];
            Graphic graphic = entry.Graphic;
            // An Afterimage keeps inactive text visible. Rebuild this text here, because its glyphs may have moved on the glyph sheet.
            if (graphic is TextGraphic { IsActiveAndEnabled: false, KeepsMesh: false })
                graphic.RebuildNow();
            float alpha = entry.Group >= 0 ? _groups[entry.Group].Alpha : 1f;
            if (alpha <= 0f || graphic.Mesh.IndexCount == 0)
                continue;
            Rect? area = entry.Clip >= 0 ? _clips[entry.Clip].Area : null;
            if (area is { } cut && (cut.Width <= 0f || cut.Height <= 0f))
                continue;
            Matrix4x4 matrix = toCanvas * graphic.Transform.LocalToWorld;
            if (hasPixels && graphic.KeepsToPixels)
            {
                Vector3 place = toPixels.MultiplyPoint3x4(matrix.Position);
                matrix.M03 += (MathF.Round(place.X) - place.X) / toPixels.M00;
                matrix.M13 += (MathF.Round(place.Y) - place.Y) / toPixels.M11;
            }
            _batches.Add(graphic, matrix, graphic.Tint * new Color(1f, 1f, 1f, alpha), area);
        }
        _batches.End();
    }

    /// <summary>
    /// Returns whether the opacity of a group has changed. Each canvas checks this itself, because a group can contain several canvases.
    /// </summary>
    private bool HasGroupAlphaChanged()
    {
        bool any = false;
        foreach (ref Group group in CollectionsMarshal.AsSpan(_groups))
        {
            if (group.Own == group.Source.Alpha)
                continue;
            group.Own = group.Source.Alpha;
            any = true;
        }
        return any;
    }

    /// <summary>Returns whether a graphic has moved on the canvas, or the canvas has moved on its root canvas, since the last call.</summary>
    private bool HasMoved()
    {
        int own = Transform.Version;
        int moves = own - Root.Transform.Version;
        // After a nested canvas has moved, its graphics must be aligned with the screen's pixels again.
        bool any = moves != _moves;
        _moves = moves;
        Span<Entry> entries = CollectionsMarshal.AsSpan(_entries);
        for (int i = 0; i < entries.Length; i++)
        {
            moves = entries[i].Graphic.Transform.Version - own;
            if (entries[i].Moves == moves)
                continue;
            entries[i].Moves = moves;
            any = true;
        }
        return any;
    }

    private void Collect()
    {
        _isStructureStale = false;
        _isContentStale = true;
        _entries.Clear();
        _groups.Clear();
        _clips.Clear();
        Collect(Transform, OuterGroups(), -1);
        HasMoved();
    }

    /// <summary>Adds the groups around the canvas, because they also fade nested canvases. Returns the index of the innermost group, or -1.</summary>
    private int OuterGroups()
    {
        int group = -1;
        AddAbove(Transform.Parent);
        return group;

        void AddAbove(Transform? at)
        {
            if (at is null)
                return;
            AddAbove(at.Parent);
            if (CanvasGroup.Of(at) is { } source)
                group = AddGroup(source, group);
        }
    }

    private int AddGroup(CanvasGroup source, int above)
    {
        _groups.Add(
            new Group
            {
                Source = source,
                Above = above,
                Own = -1f,
            }
        );
        return _groups.Count - 1;
    }

    private void Collect(Transform at, int group, int clip)
    {
        List<Component> components = at.SceneObject.Components;
        Graphic? graphic = null;
        RectMask? mask = null;
        for (int i = 1; i < components.Count; i++)
        {
            Component component = components[i];
            if (!component.Enabled)
                continue;
            switch (component)
            {
                case Graphic found:
                    graphic = found;
                    break;
                case CanvasGroup found:
                    group = AddGroup(found, group);
                    break;
                case RectMask found:
                    mask = found;
                    break;
                case Canvas nested when !ReferenceEquals(nested, this) && nested._overridesSorting:
                    return;
            }
        }
        if (graphic is not null)
        {
            graphic.Depth = _entries.Count;
            _entries.Add(
                new Entry
                {
                    Graphic = graphic,
                    Group = group,
                    Clip = clip,
                    Moves = int.MinValue,
                }
            );
        }
        if (mask is not null)
        {
            _clips.Add(new Clip { Source = mask, Above = clip });
            clip = _clips.Count - 1;
        }
        for (int i = 0; i < at.ChildCount; i++)
        {
            Transform child = at.GetChild(i);
            if (child.SceneObject.ActiveSelf || Afterimage.IsShownAt(child.SceneObject))
                Collect(child, group, clip);
        }
    }

    /// <summary>Adds the graphics that a pointer would hit, front to back.</summary>
    internal void CollectHits(Vector2 screenPoint, List<PointerHit> hits)
    {
        if (_isStructureStale)
            Collect();
        Camera? camera = Mode == CanvasMode.Overlay ? null : Camera;
        for (int i = _entries.Count - 1; i >= 0; i--)
        {
            Graphic graphic = _entries[i].Graphic;
            if (!graphic.BlocksPointers || !graphic.IsActiveAndEnabled)
                continue;
            if (!UiPoint.TryToLocal(graphic.UiRect, screenPoint, camera, out Vector2 local, out float distance) || !graphic.IsHit(local))
                continue;
            if (graphic.Canvas is not { } nearest || nearest.GetComponent<GraphicRaycaster>() is not { IsActiveAndEnabled: true } source)
                continue;
            if (!CanvasGroup.AllowsRays(graphic.Transform) || IsCutOff(_entries[i].Clip, screenPoint, camera))
                continue;
            hits.Add(
                new PointerHit
                {
                    Target = graphic.SceneObject,
                    Source = source,
                    ScreenPosition = screenPoint,
                    WorldPosition = graphic.Transform.TransformPoint(local),
                    Distance = distance,
                }
            );
        }
    }

    private bool IsCutOff(int clip, Vector2 screenPoint, Camera? camera)
    {
        for (; clip >= 0; clip = _clips[clip].Above)
            if (!UiPoint.IsInside(_clips[clip].Source.UiRect, screenPoint, camera))
                return true;
        return false;
    }

    private static Rect AreaOf(UiRect rect, in Matrix4x4 toCanvas)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        Vector3 low = toCanvas.MultiplyPoint3x4(corners[0]);
        Vector3 high = low;
        for (int i = 1; i < 4; i++)
        {
            Vector3 corner = toCanvas.MultiplyPoint3x4(corners[i]);
            low = Vector3.Min(low, corner);
            high = Vector3.Max(high, corner);
        }
        return Rect.FromMinMax(low.X, low.Y, high.X, high.Y);
    }

    private static Rect Intersect(Rect a, Rect b)
    {
        float xMin = MathF.Max(a.XMin, b.XMin);
        float yMin = MathF.Max(a.YMin, b.YMin);
        return Rect.FromMinMax(xMin, yMin, MathF.Max(xMin, MathF.Min(a.XMax, b.XMax)), MathF.Max(yMin, MathF.Min(a.YMax, b.YMax)));
    }
}
