namespace Engine;

/// <summary>Reports the sizes that an element needs. Negative values mean "not specified".</summary>
public interface ILayoutMeasured
{
    /// <summary>Calculates the sizes on one axis. Children are measured first.</summary>
    void Measure(UiAxis axis);

    float GetMinSize(UiAxis axis);
    float GetPreferredSize(UiAxis axis);

    /// <summary>Returns the element's share of surplus space.</summary>
    float GetFlexibleSize(UiAxis axis);

    /// <summary>The component with the highest priority determines the object's size.</summary>
    int LayoutPriority { get; }
}

/// <summary>Sets sizes and positions, of its children or of its own rectangle.</summary>
public interface ILayoutArranger
{
    /// <summary>Whether the element arranges its children instead of its own rectangle.</summary>
    bool ArrangesChildren { get; }

    void Arrange(UiAxis axis);
}

/// <summary>Can exclude its object from the parent's layout.</summary>
public interface ILayoutIgnorer
{
    bool IgnoresLayout { get; }
}

/// <summary>Measures and arranges changed layouts. Widths come before heights, because the height of text depends on its width.</summary>
public static class UiLayout
{
    private static readonly List<UiRect> _dirty = [];
    private static readonly HashSet<UiRect> _isDirty = [];
    private static readonly Comparison<UiRect> _byDepth = static (a, b) => DepthOf(a).CompareTo(DepthOf(b));
    private static readonly Action<UiRect> _rebuild = RebuildNow;
    private static List<UiRect> _working = [];

    internal static bool IsDirty => _dirty.Count > 0;

    /// <summary>Whether a layout is running. Size changes don't trigger another one then.</summary>
    internal static bool IsArranging { get; private set; }

    /// <summary>Updates the layout of a rectangle before the next frame is drawn.</summary>
    public static void MarkDirty(UiRect rect)
    {
        if (RootOf(rect) is { } root && _isDirty.Add(root))
            _dirty.Add(root);
    }

    /// <summary>Updates the layout of a rectangle and everything below it immediately.</summary>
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

    /// <summary>Updates all canvases immediately, including meshes.</summary>
    public static void RebuildAllNow() => UiUpdate.Run();

    public static float MinSize(UiRect rect, UiAxis axis) => GetSize(rect, axis, static (element, side) => element.GetMinSize(side), 0f);

    public static float PreferredSize(UiRect rect, UiAxis axis) =>
        MathF.Max(MinSize(rect, axis), GetSize(rect, axis, static (element, side) => element.GetPreferredSize(side), 0f));

    public static float FlexibleSize(UiRect rect, UiAxis axis) =>
        GetSize(rect, axis, static (element, side) => element.GetFlexibleSize(side), 0f);

    internal static void Run()
    {
        // Arranging may mark more layouts. The next round updates them.
        for (int round = 0; round < 4 && _dirty.Count > 0; round++)
        {
            _working.AddRange(_dirty);
            _dirty.Clear();
            _isDirty.Clear();
            if (_working.Count > 1)
                _working.Sort(_byDepth);
            for (int i = 0; i < _working.Count; i++)
            {
                UiRect root = _working[i];
                if (root != null && root.SceneObject.ActiveInHierarchy)
                    Guard.Run(root, _rebuild);
            }
            _working.Clear();
        }
    }

    internal static void Clear()
    {
        _dirty.Clear();
        _isDirty.Clear();
    }

    /// <summary>Returns the highest rectangle whose layout depends on this one; null if there is no layout.</summary>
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
        if (!rect.SceneObject.MayHave(ComponentTraits.LayoutArranger))
            return false;
        List<Component> components = rect.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
        {
            if (components[i] is not ILayoutArranger arranger || !components[i].Enabled)
                continue;
            if (!needsChildren || arranger.ArrangesChildren)
                return true;
        }
        return false;
    }

    private static void Measure(UiRect rect, UiAxis axis)
    {
        if (!rect.SceneObject.ActiveInHierarchy)
            return;
        for (int i = 0; i < rect.ChildCount; i++)
            if (rect.GetChild(i) is UiRect child)
                Measure(child, axis);
        if (!rect.SceneObject.MayHave(ComponentTraits.LayoutMeasured))
            return;
        List<Component> components = rect.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is ILayoutMeasured element && components[i].Enabled)
                element.Measure(axis);
    }

    private static void Arrange(UiRect rect, UiAxis axis)
    {
        if (!rect.SceneObject.ActiveInHierarchy)
            return;
        if (rect.SceneObject.MayHave(ComponentTraits.LayoutArranger))
        {
            // Components that size the object itself come first, because its children share that space.
            ArrangeBy(rect, axis, arrangesChildren: false);
            ArrangeBy(rect, axis, arrangesChildren: true);
        }
        for (int i = 0; i < rect.ChildCount; i++)
            if (rect.GetChild(i) is UiRect child)
                Arrange(child, axis);
    }

    private static void ArrangeBy(UiRect rect, UiAxis axis, bool arrangesChildren)
    {
        List<Component> components = rect.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is ILayoutArranger arranger && arranger.ArrangesChildren == arrangesChildren && components[i].Enabled)
                arranger.Arrange(axis);
    }

    private static float GetSize(UiRect rect, UiAxis axis, Func<ILayoutMeasured, UiAxis, float> question, float otherwise)
    {
        float answer = otherwise;
        if (!rect.SceneObject.MayHave(ComponentTraits.LayoutMeasured))
            return answer;
        int highest = int.MinValue;
        List<Component> components = rect.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
        {
            if (components[i] is not ILayoutMeasured element || !components[i].Enabled || element.LayoutPriority < highest)
                continue;
            float size = question(element, axis);
            if (size < 0f)
                continue;
            if (element.LayoutPriority > highest)
                answer = size;
            else
                answer = MathF.Max(answer, size);
            highest = element.LayoutPriority;
        }
        return answer;
    }

    private static int DepthOf(UiRect rect)
    {
        int depth = 0;
        for (Transform? at = rect.Parent; at is not null; at = at.Parent)
            depth++;
        return depth;
    }
}
