namespace Zorvik.TrackNetwork;

/// <summary>
/// The life cycle of a track and its components. They are plain stored objects outside the scene; a container in the scene forwards the engine's
/// events.
/// </summary>
public interface IComponent
{
    void Update()
    {
    }

    void Wake()
    {
    }

    void Start()
    {
    }

    void OnEnable()
    {
    }

    void OnDisable()
    {
    }

    void OnCreate()
    {
    }

    void OnDestroy()
    {
    }

    void OnLevelLoaded()
    {
    }

    void Reload()
    {
    }

    void OnDrawDebug()
    {
    }

    void OnEditorScene()
    {
    }

    void OnAttachToContainer(ComponentContainer container)
    {
    }
}
