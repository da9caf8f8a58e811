namespace Engine;

/// <summary>Says how much room it needs. Negative answers mean "no opinion".</summary>
public interface ILayoutMeasured
{
    /// <summary>Works the sizes of one axis out; what lies below has done so before.</summary>
    void Measure(UiAxis axis);

    float GetMinSize(UiAxis axis);
    float GetPreferredSize(UiAxis axis);

    /// <summary>The element's share of room that is left over.</summary>
    float GetFlexibleSize(UiAxis axis);

    /// <summary>The highest one on an object has the say.</summary>
    int LayoutPriority { get; }
}

/// <summary>Sets sizes and places, of its children or of itself.</summary>
public interface ILayoutArranger
{
    /// <summary>Whether the element arranges its children, so that their needs concern it.</summary>
    bool ArrangesChildren { get; }

    void Arrange(UiAxis axis);
}

/// <summary>Leaves its object out of the parent's layout.</summary>
public interface ILayoutIgnorer
{
    bool IgnoresLayout { get; }
}

/// <summary>
/// Measures and arranges what was marked: first all widths, then all heights, since text needs its width to know its height.
/// </summary>
public static class UiLayout
{
    private static readonly List<UiRect> _dirty = [];
    private static readonly HashSet<UiRect> _isDirty = [];
    private static readonly Comparison<UiRect> _byDepth = static (a, b) => DepthOf(a).CompareTo(DepthOf(b));
    private static readonly Action<UiRect> _rebuild = RebuildNow;
    private static List<UiRect> _working = [];

    internal static bool IsDirty => _dirty.Count > 0;

    /// <summary>Sizes that change now are the layout's own work and ask for no other.</summary>
    internal static bool IsArranging { get; private set; }

    /// <summary>Lays this rectangle out before the next picture, with all around it that depend on its size.</summary>
    public static void MarkDirty(UiRect rect)
    {
        if (RootOf(rect) is { } root && _isDirty.Add(root)) _dirty.Add(root);
    }

    /// <summary>Lays one rectangle and all below it out inside this call.</summary>
    public static void RebuildNow(UiRect rect)
    {
        bool isInside = IsArranging;
        IsArranging = true;
        try
        {
            Measure(rect, UiAxis.Horizontal);
            Arrange(rect, UiAxis.Horizontal);
            Measure(rect, UiAxis.Vertical);
            Arrange(rect, UiAxis.Vertical);
        }
        finally
        {
            IsArranging = isInside;
        }
    }

    /// <summary>Brings every canvas up to date inside this call, meshes included.</summary>
    public static void RebuildAllNow() => UiUpdate.Run();

    public static float MinSize(UiRect rect, UiAxis axis) => Ask(rect, axis, static (element, side) => element.GetMinSize(side), 0f);
    public static float PreferredSize(UiRect rect, UiAxis axis) =>
        MathF.Max(MinSize(rect, axis), Ask(rect, axis, static (element, side) => element.GetPreferredSize(side), 0f));
    public static float FlexibleSize(UiRect rect, UiAxis axis) =>
        Ask(rect, axis, static (element, side) => element.GetFlexibleSize(side), 0f);

    internal static void Run()
    {
        // Arranging may mark more, as a fitter does whose own size changed; those settle in this frame too, within reason.
        for (int round = 0; round < 4 && _dirty.Count > 0; round++)
        {
            _working.AddRange(_dirty);
            _dirty.Clear();
            _isDirty.Clear();
            if (_working.Count > 1) _working.Sort(_byDepth);
            for (int i = 0; i < _working.Count; i++)
            {
                UiRect root = _working[i];
                if (root != null && root.SceneObject.ActiveInHierarchy) Guard.Run(root, _rebuild);
            }
            _working.Clear();
        }
    }

    internal static void Clear()
    {
        _dirty.Clear();
        _isDirty.Clear();
    }

    /// <summary>The highest rectangle whose layout depends on this one; none when nothing here takes part in a layout.</summary>
    private static UiRect? RootOf(UiRect rect)
    {
        UiRect root = rect;
        bool isArranged = HasArranger(rect, needsChildren: false);
        while (root.Parent is UiRect parent && HasArranger(parent, needsChildren: true))
        {
            root = parent;
            isArranged = true;
        }
        return isArranged ? root : null;
    }

    private static bool HasArranger(UiRect rect, bool needsChildren)
    {
        if (!rect.SceneObject.MayHave(ComponentTraits.LayoutArranger)) return false;
        List<Component> components = rect.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is ILayoutArranger arranger && components[i].Enabled && (!needsChildren || arranger.ArrangesChildren))
                return true;
        return false;
    }

    private static void Measure(UiRect rect, UiAxis axis)
    {
        if (!rect.SceneObject.ActiveInHierarchy) return;
        for (int i = 0; i < rect.ChildCount; i++)
            if (rect.GetChild(i) is UiRect child) Measure(child, axis);
        if (!rect.SceneObject.MayHave(ComponentTraits.LayoutMeasured)) return;
        List<Component> components = rect.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is ILayoutMeasured element && components[i].Enabled) element.Measure(axis);
    }

    private static void Arrange(UiRect rect, UiAxis axis)
    {
        if (!rect.SceneObject.ActiveInHierarchy) return;
        if (rect.SceneObject.MayHave(ComponentTraits.LayoutArranger))
        {
            // Whoever sizes the object itself goes first: its children share what that leaves.
            ArrangeBy(rect, axis, arrangesChildren: false);
            ArrangeBy(rect, axis, arrangesChildren: true);
        }
        for (int i = 0; i < rect.ChildCount; i++)
            if (rect.GetChild(i) is UiRect child) Arrange(child, axis);
    }

    private static void ArrangeBy(UiRect rect, UiAxis axis, bool arrangesChildren)
    {
        List<Component> components = rect.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is ILayoutArranger arranger && arranger.ArrangesChildren == arrangesChildren && components[i].Enabled) arranger.Arrange(axis);
    }

    private static float Ask(UiRect rect, UiAxis axis, Func<ILayoutMeasured, UiAxis, float> question, float otherwise)
    {
        float answer = otherwise;
        if (!rect.SceneObject.MayHave(ComponentTraits.LayoutMeasured)) return answer;
        int highest = int.MinValue;
        List<Component> components = rect.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
        {
            if (components[i] is not ILayoutMeasured element || !components[i].Enabled || element.LayoutPriority < highest) continue;
            float size = question(element, axis);
            if (size < 0f) continue;
            if (element.LayoutPriority > highest) answer = size;
            else answer = MathF.Max(answer, size);
            highest = element.LayoutPriority;
        }
        return answer;
    }

    private static int DepthOf(UiRect rect)
    {
        int depth = 0;
        for (Transform? at = rect.Parent; at is not null; at = at.Parent) depth++;
        return depth;
    }
}
