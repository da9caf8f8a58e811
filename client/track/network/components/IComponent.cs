namespace Zorvik.TrackNetwork;

/// <summary>
/// The life of a track and of everything that works on it. These are plain stored objects outside any scene; a container in the scene
/// passes the engine's hooks on to them.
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
