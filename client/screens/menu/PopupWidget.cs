using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

public enum PopupType
{
    Achievement = 0,
    EliteLeague = 1,
    EliteLeagueLeaderboard = 2,
    EliteLeagueReward = 3,
    GPEventReward = 4,
    LeagueInfos = 5,
    PlayerProfile = 6,
    RateMe = 7,
    Shop = 8,
    Targeting = 9,
    TeamShop = 10,
    WhatsNew = 11,
    Undefined = 12,
    Esport2020Explanation = 13,
}

/// <summary>
/// A panel above the main menu. Closing it only hides <see cref="_modalPanel"/>, because <see cref="PopupManager"/> doesn't find inactive objects.
/// </summary>
public class PopupWidget : BaseUIHandler
{
    /// <summary>Whether the popup uses the manager's stack.</summary>
    [Authored]
    internal bool _handledByPopupManager = true;

    /// <summary>Whether the menu's page, navigation bar and header remain visible behind the popup.</summary>
    [Authored]
    internal bool _showCommonUI;

    /// <summary>Higher priorities are shown above lower ones.</summary>
    [Authored]
    internal int _popupPriority;

    [Authored]
    internal PopupType _type = PopupType.Undefined;

    [Authored]
    internal SceneObject _modalPanel = null!;

    private PopupWidget? _previousPopup;
    private bool _isOpen;

    /// <summary>The control that was selected before another popup covered this one.</summary>
    private SceneObject? _selectedBefore;
    private Listeners<Action> _showPopupEvent;
    private Listeners<Action> _hidePopupEvent;

    /// <summary>Raised each time the popup becomes visible.</summary>
    public event Action ShowPopupEvent
    {
        add => _showPopupEvent.Add(value);
        remove => _showPopupEvent.Remove(value);
    }

    /// <summary>Raised when the popup is closed or covered by another one.</summary>
    public event Action HidePopupEvent
    {
        add => _hidePopupEvent.Add(value);
        remove => _hidePopupEvent.Remove(value);
    }

    public PopupType Type => _type;
    public int PopupPriority => _popupPriority;
    public bool ShowCommonUI => _showCommonUI;
    public SceneObject ModalPanel => _modalPanel;
    public PopupWidget? PreviousPopup => _previousPopup;

    /// <summary>Whether the popup is visible or covered by another one.</summary>
    public bool IsOpen => _isOpen;

    private PopupManager? Manager => _handledByPopupManager ? PopupManager.TryGetInstance : null;

    public void SetPreviousPopup(PopupWidget? popup) => _previousPopup = popup;

    /// <summary>Queues a popup that the player hasn't requested. More important popups are shown first.</summary>
    public void ShowQueued(ModalWindowOrder order) => ShowQueued(order, Show);

    /// <param name="show">Fills and shows the popup, or leaves it closed.</param>
    public void ShowQueued(ModalWindowOrder order, Action show) => new QueuedPopup(this, order, show).Enqueue();

    public virtual void Show()
    {
        if (!_isOpen)
        {
            _isOpen = true;
            OnOpened();
        }
        _modalPanel.SetActive(true);
        // Push the context before the manager hides the menu, so that the menu can store its selection.
        if (MenuContext is null)
            MenuContext.MenuContextManager.PushContext(new PopupMenuContext(this) { LastSelectable = _selectedBefore });
        Manager?.ShowPopup(this);
        if (!_modalPanel.ActiveInHierarchy)
            return;
        _showPopupEvent.Alive?.Invoke();
    }

    public virtual void Hide()
    {
        if (_modalPanel != null)
            _modalPanel.SetActive(false);
        Manager?.RemovePopup(this);
        _isOpen = Manager?.Contains(this) ?? false;
        _selectedBefore = _isOpen ? MenuContext?.LastSelectable : null;
        // Leave the context after the menu has been shown again, so that the previous selection can be restored.
        MenuContext?.Leave();
        _hidePopupEvent.Alive?.Invoke();
    }

    /// <summary>Called for the back key or its gamepad button.</summary>
    public virtual void OnBack() => Hide();

    /// <summary>
    /// Called when the popup opens. Not called when it reappears after another popup covered it, so that the player's input is kept.
    /// </summary>
    protected virtual void OnOpened() { }

    protected override void OnDestroy()
    {
        _modalPanel = null!;
        _previousPopup = null;
        _selectedBefore = null;
        _showPopupEvent = default;
        _hidePopupEvent = default;
        base.OnDestroy();
    }
}

/// <summary>The context of a popup until it's closed or covered.</summary>
public sealed class PopupMenuContext(PopupWidget popup) : MenuContext(popup, null, DEFAULT_FLAGS | ContextFlags.Modal)
{
    public override void SetupHelpBar() =>
        Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => popup.OnBack();
}
