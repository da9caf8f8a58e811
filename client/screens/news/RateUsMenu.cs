using Support;

namespace Zorvik.UI;

/// <summary>Asks for the player's opinion of the game and opens the page where they can rate it.</summary>
public sealed class RateUsMenu : Singleton<RateUsMenu>, IModalWindow
{
    public enum ButtonClicked
    {
        Close = 0,
        RateUs = 1,
        ReportIssue = 2,
    }

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Image _blackScreen = null!;

    // Only loaded while the window is shown.
    [Authored]
    internal string _backgroundResourceName = "RateUs_Background";

    [Authored]
    internal string _blackScreenResourceName = "RateUs_BlackScreen";

    private ButtonClicked _buttonClicked;
    private Listeners<Action<RateUsMenu>> _windowOpenedEvent;
    private Listeners<Action> _playerRatedUsEvent;
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    public event Action<RateUsMenu> WindowOpenedEvent
    {
        add => _windowOpenedEvent.Add(value);
        remove => _windowOpenedEvent.Remove(value);
    }

    /// <summary>Raised when the game's page has been opened.</summary>
    public event Action PlayerRatedUsEvent
    {
        add => _playerRatedUsEvent.Add(value);
        remove => _playerRatedUsEvent.Remove(value);
    }

    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    /// <summary>The button that was pressed last. Reset to Close when the window has closed.</summary>
    public ButtonClicked ButtonCliked => _buttonClicked;

    private BaseUIHandler? Handler => GetComponent<BaseUIHandler>();

    public void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 1);

    public void Show()
    {
        _background.Sprite = Resources.Load<Sprite>(_backgroundResourceName);
        _blackScreen.Sprite = Resources.Load<Sprite>(_blackScreenResourceName);
        SceneObject.EnableChildren(true);
        if (Handler is { } handler)
            MenuContext.MenuContextManager.PushContext(new RateUsMenuContext(handler, this, null, MenuContext.ContextFlags.Modal));
        _windowOpenedEvent.Alive?.Invoke(this);
    }

    public void Hide()
    {
        SceneObject.EnableChildren(false);
        Handler?.MenuContext?.Leave();
        _windowClosedEvent.Alive?.Invoke(this);
        _buttonClicked = ButtonClicked.Close;
        _background.Sprite = null;
        _blackScreen.Sprite = null;
    }

    // Bound to the buttons.

    public void OnCloseButtonClicked() => Hide();

    public void OnRateUsButtonClicked() => OpenNativeRateUs();

    public void OnReportIssueButtonClicked()
    {
        SupportGameplayManager.ShowConversation();
        _buttonClicked = ButtonClicked.ReportIssue;
    }

    /// <summary>Opens the page for ratings. Returns false if the game has none.</summary>
    public bool OpenNativeRateUs()
    {
        if (!GamePage.Open())
            return false;
        _playerRatedUsEvent.Alive?.Invoke();
        _buttonClicked = ButtonClicked.RateUs;
        return true;
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnEnable() => Hide();
}

/// <summary>Going back closes the window.</summary>
public sealed class RateUsMenuContext(
    BaseUIHandler handler,
    RateUsMenu rateUsMenu,
    MenuContext? ownerContext,
    MenuContext.ContextFlags flags
) : MenuContext(handler, ownerContext, flags)
{
    private RateUsMenu? _rateUsMenu = rateUsMenu;

    public override void Destroy()
    {
        _rateUsMenu = null;
        base.Destroy();
    }

    protected override void _OnEscape(EventData? data)
    {
        if (_rateUsMenu != null)
            _rateUsMenu.Hide();
        base._OnEscape(data);
    }

    protected override void _OnCancel(EventData? data) => _OnEscape(data);
}
