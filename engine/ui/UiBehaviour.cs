namespace Engine;

/// <summary>The base of all components that stand on a rectangle of the user interface. An object without one gets it.</summary>
public abstract class UiBehaviour : Component
{
    public UiRect UiRect => (UiRect)Transform;

    internal override void Attach(SceneObject sceneObject)
    {
        base.Attach(sceneObject);
        if (sceneObject.Transform is not UiRect _) sceneObject.Join(new UiRect());
    }

    /// <summary>Calls a hook on the behaviours of one active object.</summary>
    internal static void Tell(SceneObject target, Action<UiBehaviour> hook)
    {
        if (!target.ActiveInHierarchy) return;
        List<Component> components = target.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is UiBehaviour behaviour) Guard.Run(behaviour, hook);
    }

    /// <summary>Calls a hook on the behaviours of an object and all below it.</summary>
    internal static void TellBelow(SceneObject root, Action<UiBehaviour> hook)
    {
        if (!root.ActiveInHierarchy) return;
        Tell(root, hook);
        for (int i = 0; i < root.Transform.ChildCount; i++) TellBelow(root.Transform.GetChild(i).SceneObject, hook);
    }

    /// <summary>The rectangle got another size or pivot.</summary>
    protected internal virtual void OnRectChanged()
    {
    }

    /// <summary>A canvas group here or above came, went or changed what it allows.</summary>
    protected internal virtual void OnCanvasGroupChanged()
    {
    }

    /// <summary>The nearest canvas above came, went or changed.</summary>
    protected internal virtual void OnCanvasChanged()
    {
    }
}
