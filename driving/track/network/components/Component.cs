/*
 * Gives the events of a track component empty virtual bodies, so that a derived class overrides
 * only those it reacts to; unlike Composite, it has no children to forward them to.
 */
namespace Zorvik.TrackNetwork;

/// <summary>A track component that contains no other components.</summary>
public abstract class Component : IComponent
{
    public virtual void Update() { }

    public virtual void Wake() { }

    public virtual void Start() { }

    public virtual void OnEnable() { }

    public virtual void OnDisable() { }

    public virtual void OnCreate() { }

    public virtual void OnDestroy() { }

    public virtual void OnLevelLoaded() { }

    public virtual void Reload() { }

    public virtual void OnDrawDebug() { }

    public virtual void OnEditorScene() { }

    public virtual void OnAttachToContainer(ComponentContainer container) { }
}
