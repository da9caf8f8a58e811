/// <summary>Pages of tools for developers, shown over the running game. The back-quote key opens and closes the desk.</summary>
public sealed partial class DeveloperDesk : Component
{
    /// <summary>Above everything that players see.</summary>
    public const int SortingOrder = 20000;

    private const float RefreshSeconds = 0.25f;
    private const int PagesInRow = 4;

    private static readonly Vector2 _position = new(20f, -20f);
    private static readonly Vector2 _size = new(580f, 660f);

    private readonly (string Name, Action<DeveloperWindow> Fill)[] _pages;
    private SceneObject? _screen;
    private DeveloperWindow _window = null!;
    private float _sinceRefresh;
    private int _page;
    private bool _isStale;

    public DeveloperDesk() =>
        _pages = [
            ("Game", FillGame),
            ("Player", FillPlayer),
            ("Grands prix", FillEvents),
            ("Race", FillRace),
            ("Devices", FillDevices),
            ("Network", FillNetwork),
            ("Memory", FillMemory),
        ];

    public bool IsOpen
    {
        get => _screen != null;
        set
        {
            if (value == IsOpen)
                return;
            if (value)
                Open();
            else
                Close();
        }
    }

    /// <summary>Opens a page in the next frame.</summary>
    public void ShowPage(string name)
    {
        _page = Array.FindIndex(_pages, page => page.Name == name);
        IsOpen = true;
        _isStale = true;
    }

    protected override void OnFrame()
    {
        if (Keyboard.WasPressed(Key.BackQuote) && !Keyboard.IsTyping)
            IsOpen = !IsOpen;
        if (!IsOpen)
            return;
        if (_isStale)
            Fill();
        _sinceRefresh += Clock.UnscaledFrameTime;
        if (_sinceRefresh < RefreshSeconds)
            return;
        _sinceRefresh = 0f;
        _window.Refresh();
    }

    protected override void OnDisable() => IsOpen = false;

    private void Open()
    {
        _screen = DeveloperOverlay.Open(nameof(DeveloperDesk));
        _screen.Transform.SetParent(Transform, keepWorldPlace: false);
        _screen.GetComponent<Canvas>()!.SortingOrder = SortingOrder;
        _window = new DeveloperWindow(_screen, "Tools", _position, _size);
        _isStale = true;
    }

    private void Close()
    {
        CloseEvents();
        _memory?.HideTree();
        _memory = null;
        Destroy(_screen);
        _screen = null;
    }

    private void Fill()
    {
        _isStale = false;
        CloseEvents();
        _memory?.HideTree();
        _window.Clear();
        _window.Buttons(
            PagesInRow,
            [.. _pages.Select(page => (page == _pages[_page] ? $"[{page.Name}]" : page.Name, (Action)(() => ShowPage(page.Name))))]
        );
        _pages[_page].Fill(_window);
    }

    /// <summary>Returns a toggle that adds or removes a tool as a child of the desk.</summary>
    private (string, bool, Action<bool>) Switch<T>(string name, Action<T>? prepare = null)
        where T : Component, new()
    {
        return (name, GetComponentInChildren<T>() is not null, SetActive);

        void SetActive(bool isActive)
        {
            if (isActive)
                Add(name, prepare);
            else if (GetComponentInChildren<T>() is { } former)
                Destroy(former.SceneObject);
        }
    }

    private T Add<T>(string name, Action<T>? prepare = null)
        where T : Component, new()
    {
        var holder = new SceneObject(name);
        holder.SetActive(false);
        holder.Transform.SetParent(Transform, keepWorldPlace: false);
        T tool = holder.AddComponent<T>();
        prepare?.Invoke(tool);
        holder.SetActive(true);
        return tool;
    }
}
