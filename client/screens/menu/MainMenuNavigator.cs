namespace Zorvik.Kivo.MainMenu.UI;

public enum MainMenuPage
{
    Custo = 0,
    Event = 1,
    RnD = 2,
    Duel = 3,
    Single = 4,
    Shop = 5,

    /// <summary>Missions.</summary>
    Challenges = 6,
    PlayerStats = 7,
    GameOptions = 8,
    Achievements = 9,
    AssistsSettings = 10,
    RndInventory = 11,
    LeagueInfos = 12,
    Undefined = 13,
}

/// <summary>Colours of the badges on the pages' buttons.</summary>
[Storable]
public struct NotificationColors(Color red, Color orange, Color yellow, Color green)
{
    [Authored]
    internal Color _red = red;

    [Authored]
    internal Color _orange = orange;

    [Authored]
    internal Color _yellow = yellow;

    [Authored]
    internal Color _green = green;

    public readonly Color Red => _red;
    public readonly Color Orange => _orange;
    public readonly Color Yellow => _yellow;
    public readonly Color Green => _green;
    public readonly Color Default => _red;
}

/// <summary>The navigation bar with the pages. Pressing the button of the open page triggers the page's main action.</summary>
public sealed class MainMenuNavigator : Singleton<MainMenuNavigator>
{
    [Authored]
    internal UIMainMenu _mainMenu = null!;

    /// <summary>
    /// Parent of the buttons. Must not have an automatic layout, because the button with the focus becomes the last child, which is drawn in front of
    /// the others.
    /// </summary>
    [Authored]
    internal UiRect _grid = null!;

    [Authored]
    internal MainMenuNavigatorButton _defaultFocusButton = null!;

    // Scale of a button without the focus, and with it. Only X is used. Must be set, because the default values are sizes instead of scales.
    [Authored]
    internal Vector2 _buttonNormalSize = new(250f, 130f);

    [Authored]
    internal Vector2 _buttonExpandSize = new(300f, 155f);

    [Authored]
    internal NotificationColors _notificationColors;

    [Authored]
    internal Color _buttonHighlightColor = Color.Red;

    [Authored]
    internal Color _buttonHighlightTextColor = Color.White;

    [Authored]
    internal Color _buttonDefaultColor = new(0.5f, 0.5f, 0.5f);

    [Authored]
    internal Color _buttonDefaultTextColor = Color.Black;

    private readonly List<MainMenuNavigatorButton> _buttons = [];
    private MainMenuNavigatorButton? _focusedButton;
    private MainMenuNavigatorButton? _lastFocusedButton;
    private Listeners<Action<MainMenuNavigatorButton?>> _changeFocusEvent;

    public event Action<MainMenuNavigatorButton?> ChangeFocusEvent
    {
        add => _changeFocusEvent.Add(value);
        remove => _changeFocusEvent.Remove(value);
    }

    public MainMenuNavigatorButton? FocusedButton => _focusedButton.Alive;
    public MainMenuNavigatorButton? LastFocusedButton => _lastFocusedButton.Alive;
    public Vector2 ButtonNormalSize => _buttonNormalSize;
    public Vector2 ButtonExpandSize => _buttonExpandSize;
    public NotificationColors NotificationColors => _notificationColors;
    public Color ButtonHighlightColor => _buttonHighlightColor;
    public Color ButtonHighlightTextColor => _buttonHighlightTextColor;
    public Color ButtonDefaultColor => _buttonDefaultColor;
    public Color ButtonDefaultTextColor => _buttonDefaultTextColor;

    public IEnumerable<MainMenuPanel> Pages => _buttons.Select(static button => button.PreviewPanel).OfType<MainMenuPanel>().Distinct();

    public bool HasPage(MainMenuPage page) => FindButton(page) is not null;

    /// <summary>Returns the button of a page. Throws if the page isn't on the bar.</summary>
    public MainMenuNavigatorButton GetButton(MainMenuPage page) =>
        FindButton(page) ?? throw new NotImplementedException($"The menu has no page {page}");

    public void SwapNavigatorFocus(MainMenuNavigatorButton button)
    {
        if (FocusedButton is { } focused)
        {
            if (ReferenceEquals(focused, button))
                button.OpenAction.Invoke();
            if (focused.Page == button.Page)
                return;
            focused.UnFocus();
            focused.HidePreview();
        }
        Focus(button);
    }

    /// <summary>Opens a page, or triggers its main action if it is already open. Does nothing if the page isn't on the bar.</summary>
    public void SwapNavigatorFocus(MainMenuPage page)
    {
        if (_buttons.Find(button => button.Page == page) is { } found)
            SwapNavigatorFocus(found);
    }

    /// <summary>Returns the button of the next or previous page that isn't locked, or null.</summary>
    public MainMenuNavigatorButton? FindNeighbour(bool next)
    {
        int step = next ? 1 : -1;
        for (int at = _buttons.IndexOf(_focusedButton!) + step; at >= 0 && at < _buttons.Count; at += step)
            if (_buttons[at].IsInteractable)
                return _buttons[at];
        return null;
    }

    /// <summary>Closes the open page.</summary>
    public void UnFocus()
    {
        if (FocusedButton is not { } focused)
            return;
        focused.UnFocus();
        focused.HidePreview();
        _focusedButton = null;
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    /// <param name="pages">null locks all pages.</param>
    public void LockAllPagesExcept(IReadOnlyCollection<MainMenuPage>? pages)
    {
        foreach (MainMenuNavigatorButton button in _buttons)
            if (pages?.Contains(button.Page) != true)
                button.Lock();
    }

    public void UnlockAllPagesExcept(IReadOnlyCollection<MainMenuPage>? pages)
    {
        foreach (MainMenuNavigatorButton button in _buttons)
            if (pages?.Contains(button.Page) != true)
                button.Unlock();
    }

    protected override void Initialize()
    {
        foreach (Transform child in _grid)
            if (child.GetComponent<MainMenuNavigatorButton>() is { } button)
                _buttons.Add(button);
        foreach (MainMenuNavigatorButton button in _buttons)
        {
            button.Initialize(this);
            button.Button!.Clicked.AddListener(() => SwapNavigatorFocus(button));
        }
        _lastFocusedButton = _defaultFocusButton;
        Focus(_defaultFocusButton);
    }

    protected override void OnDestroy()
    {
        _buttons.Clear();
        _changeFocusEvent = default;
        _focusedButton = null;
        base.OnDestroy();
    }

    private MainMenuNavigatorButton? FindButton(MainMenuPage page)
    {
        foreach (MainMenuNavigatorButton button in _buttons)
            if (button.Page == page)
                return button;
        return null;
    }

    private void Focus(MainMenuNavigatorButton button)
    {
        _focusedButton = button;
        button.Focus();
        _changeFocusEvent.Alive?.Invoke(button);
        _lastFocusedButton = button;
    }
}
