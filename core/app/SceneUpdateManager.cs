/// <summary>The hidden object whose frame update drives the services outside the scenes.</summary>
public sealed class SceneUpdateManager : Component
{
    private static SceneUpdateManager? _instance;

    // Replaced as a whole, so that a frame in progress keeps its handlers.
    private static Action[] _updateEvent = [];

    /// <summary>Raised each frame. Subscribing a handler again only moves it to the end.</summary>
    public static event Action UpdateEvent
    {
        add => _updateEvent = [.. _updateEvent.Where(handler => handler != value), value];
        remove => _updateEvent = [.. _updateEvent.Where(handler => handler != value)];
    }

    private static void StaticConstructor()
    {
        if (!GameLoop.IsRunning)
            return;
        var holder = new SceneObject("UpdateManager") { HideFlags = HideFlags.HideInHierarchy, Tag = DontSave.TagName };
        holder.AddComponent<SceneUpdateManager>();
        KeepAcrossScenes(holder);
    }

    protected override void OnWake()
    {
        if (_instance != null)
        {
            Log.Warning("UpdateManager already present");
            Destroy(_instance.SceneObject);
        }
        _instance = this;
    }

    protected override void OnFrame()
    {
        if (!ReferenceEquals(_instance, this))
            return;
        foreach (Action handler in _updateEvent)
        {
            try
            {
                handler();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(_instance, this))
            _instance = null;
    }
}
