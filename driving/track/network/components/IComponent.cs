namespace Zorvik.TrackNetwork;

/// <summary>The life cycle of a track and its components. A <see cref="ComponentContainer"/> forwards the scene's events to them.</summary>
public interface IComponent
{
    void Update() { }

    void Wake() { }

    void Start() { }

    void OnEnable() { }

    void OnDisable() { }

    void OnCreate() { }

    void OnDestroy() { }

    void OnLevelLoaded() { }

    void Reload() { }

    void OnDrawDebug() { }

    void OnEditorScene() { }

    void OnAttachToContainer(ComponentContainer container) { }
}
