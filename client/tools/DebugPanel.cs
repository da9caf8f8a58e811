/// <summary>A window for developers that is open while its component is enabled.</summary>
public abstract class DebugPanel : Component
{
    private const float RefreshSeconds = 0.25f;

    /// <summary>The position to the right of the <see cref="DeveloperDesk"/>.</summary>
    internal static readonly Vector2 Position = new(620f, -20f);

    private static readonly Vector2 _size = new(640f, 620f);

    private SceneObject? _screen;
    private DeveloperWindow _window = null!;
    private float _sinceRefresh;

    /// <summary>
    /// Runs on each enabling, after a new window has been created, so it has to add the whole
    /// content every time.
    /// </summary>
    private protected abstract void Fill(DeveloperWindow window);

    protected override void OnEnable()
    {
        _screen = DeveloperOverlay.Open(GetType().Name);
        _screen.Transform.SetParent(Transform, keepWorldPlace: false);
        _screen.GetComponent<Canvas>()!.SortingOrder = DeveloperDesk.SortingOrder - 2;
        _window = new DeveloperWindow(_screen, GetType().Name, Position, _size);
        Fill(_window);
    }

    protected override void OnFrame()
    {
        _sinceRefresh += Clock.UnscaledFrameTime;
        if (_sinceRefresh < RefreshSeconds)
            return;
        // Drops any excess time, so refreshes are at least 0.25 seconds apart. With frames of 0.1
        // seconds, every third frame refreshes, at 0.3.
        _sinceRefresh = 0f;
        _window.Refresh();
    }

    /// <summary>
    /// Destroys the whole screen, as OnEnable builds another one next time.
    /// </summary>
    protected override void OnDisable() => Destroy(_screen);
}
