namespace Engine;

/// <summary>Base class of components on a <see cref="UiRect"/>. Adds a rectangle to objects that have none.</summary>
public abstract class UiBehaviour : Component
{
    public UiRect UiRect => (UiRect)Transform;

    internal override void Attach(SceneObject sceneObject)
    {
        base.Attach(sceneObject);
        if (sceneObject.Transform is not UiRect _)
            sceneObject.Join(new UiRect());
    }

    /// <summary>Calls a hook on the behaviours of an active object.</summary>
    internal static void Notify(SceneObject target, Action<UiBehaviour> hook)
    {
        if (!target.ActiveInHierarchy)
            return;
        List<Component> components = target.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is UiBehaviour behaviour)
                Guard.Run(behaviour, hook);
    }

    /// <summary>Calls a hook on the behaviours of all active objects at and below the root.</summary>
    internal static void NotifyTree(SceneObject root, Action<UiBehaviour> hook)
    {
        if (!root.ActiveInHierarchy)
            return;
        Notify(root, hook);
        for (int i = 0; i < root.Transform.ChildCount; i++)
            NotifyTree(root.Transform.GetChild(i).SceneObject, hook);
    }

    /// <summary>Called when the size or the pivot of the rectangle has changed.</summary>
    protected internal virtual void OnRectChanged() { }

    /// <summary>Called when a canvas group on this object or above was added, removed or changed. Changes of its opacity don't count.</summary>
    protected internal virtual void OnCanvasGroupChanged() { }

    /// <summary>Called when a canvas on this object or above was added, removed or changed.</summary>
    protected internal virtual void OnCanvasChanged() { }
}
