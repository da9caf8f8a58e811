namespace Engine;

/// <summary>Controls the opacity and the interaction of its object and everything below it.</summary>
public sealed class CanvasGroup : UiBehaviour
{
    [Authored]
    internal float _alpha = 1f;

    [Authored]
    internal bool _interactable = true;

    [Authored]
    internal bool _blocksRays = true;

    [Authored]
    internal bool _ignoresParents;

    /// <summary>The group's own opacity, from 0 to 1.</summary>
    public float Alpha
    {
        get => _alpha;
        set => _alpha = Maths.Clamp01(value);
    }

    /// <summary>Whether the group allows its controls to be used.</summary>
    public bool Interactable
    {
        get => _interactable;
        set => Set(ref _interactable, value);
    }

    /// <summary>Whether the group allows its graphics to block pointers.</summary>
    public bool BlocksRays
    {
        get => _blocksRays;
        set => Set(ref _blocksRays, value);
    }

    /// <summary>Whether the groups above are ignored.</summary>
    public bool IgnoresParents
    {
        get => _ignoresParents;
        set => Set(ref _ignoresParents, value);
    }

    /// <summary>Returns whether the groups at and above an object allow its controls to be used.</summary>
    public static bool AllowsInteraction(Transform transform)
    {
        for (Transform? at = transform; at is not null; at = at.Parent)
        {
            if (Of(at) is not { } group)
                continue;
            if (!group._interactable)
                return false;
            if (group._ignoresParents)
                return true;
        }
        return true;
    }

    /// <summary>Returns whether the groups at and above an object allow its graphics to block pointers.</summary>
    public static bool AllowsRays(Transform transform)
    {
        for (Transform? at = transform; at is not null; at = at.Parent)
        {
            if (Of(at) is not { } group)
                continue;
            if (!group._blocksRays)
                return false;
            if (group._ignoresParents)
                return true;
        }
        return true;
    }

    /// <summary>Returns the enabled group on this object itself.</summary>
    internal static CanvasGroup? Of(Transform transform)
    {
        if (!transform.SceneObject.MayHave(ComponentTraits.CanvasGroup))
            return null;
        List<Component> components = transform.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is CanvasGroup { Enabled: true } group)
                return group;
        return null;
    }

    protected override void OnEnable() => NotifyChanged();

    protected override void OnDisable() => NotifyChanged();

    private void Set(ref bool field, bool value)
    {
        if (field == value)
            return;
        field = value;
        if (IsActiveAndEnabled)
            NotifyChanged();
    }

    private void NotifyChanged()
    {
        Canvas.MarkChanged(Transform);
        NotifyTree(SceneObject, static behaviour => behaviour.OnCanvasGroupChanged());
    }
}
