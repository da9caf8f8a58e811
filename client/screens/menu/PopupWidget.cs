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
/// A panel over the main menu. Its own object stays active, so that the manager finds it; what is shown and hidden is the modal panel.
/// </summary>
public class PopupWidget : BaseUIHandler
{
    /// <summary>Waits for others, or covers them.</summary>
    [Authored] internal bool _handledByPopupManager = true;

    /// <summary>Panel, bar and header stay in sight behind it.</summary>
    [Authored] internal bool _showCommonUI;

    /// <summary>Higher ones lie above.</summary>
    [Authored] internal int _popupPriority;
    [Authored] internal PopupType _type = PopupType.Undefined;
    [Authored] internal SceneObject _modalPanel = null!;

    private PopupWidget? _previousPopup;
    private bool _isOpen;

    /// <summary>While another popup covers this one.</summary>
    private SceneObject? _selectedBefore;
    private Listeners<Action> _showPopupEvent, _hidePopupEvent;

    /// <summary>The popup is in sight, for the first time or again.</summary>
    public event Action ShowPopupEvent { add => _showPopupEvent.Add(value); remove => _showPopupEvent.Remove(value); }

    /// <summary>Closed, or covered by another popup.</summary>
    public event Action HidePopupEvent { add => _hidePopupEvent.Add(value); remove => _hidePopupEvent.Remove(value); }

    public PopupType Type => _type;
    public int PopupPriority => _popupPriority;
    public bool ShowCommonUI => _showCommonUI;
    public SceneObject ModalPanel => _modalPanel;
    public PopupWidget? PreviousPopup => _previousPopup;

    /// <summary>The popup is in sight or covered by another.</summary>
    public bool IsOpen => _isOpen;

    private PopupManager? Manager => _handledByPopupManager ? PopupManager.TryGetInstance : null;

    public void SetPreviousPopup(PopupWidget? popup) => _previousPopup = popup;

    /// <summary>For a popup that comes by itself: it waits until the screen is free and weightier things have been told.</summary>
    public void ShowQueued(ModalWindowOrder order) => ShowQueued(order, Show);

    /// <param name="show">Fills and shows the popup when its turn has come. If it leaves it closed, the next one follows.</param>
    public void ShowQueued(ModalWindowOrder order, Action show) => new QueuedPopup(this, order, show).Enqueue();

    public virtual void Show()
    {
        if (!_isOpen)
        {
            _isOpen = true;
            OnOpened();
        }
        _modalPanel.SetActive(true);
        // The menu notes what is selected while that is still there.
        if (MenuContext is null) MenuContext.MenuContextManager.PushContext(new PopupMenuContext(this) { LastSelectable = _selectedBefore });
        Manager?.ShowPopup(this);
        if (!_modalPanel.ActiveInHierarchy) return;
        _showPopupEvent.Alive?.Invoke();
    }

    public virtual void Hide()
    {
        if (_modalPanel != null) _modalPanel.SetActive(false);
        Manager?.RemovePopup(this);
        _isOpen = Manager?.Contains(this) ?? false;
        _selectedBefore = _isOpen ? MenuContext?.LastSelectable : null;
        // What was selected below is back by now.
        MenuContext?.Leave();
        _hidePopupEvent.Alive?.Invoke();
    }

    /// <summary>The back key, or its button on a gamepad.</summary>
    public virtual void OnBack() => Hide();

    /// <summary>
    /// The place to fill the popup. One that was only covered by another isn't opened anew, so what the player has typed stays.
    /// </summary>
    protected virtual void OnOpened()
    {
    }

    protected override void OnDestroy()
    {
        (_modalPanel, _previousPopup, _selectedBefore) = (null!, null, null);
        (_showPopupEvent, _hidePopupEvent) = (default, default);
        base.OnDestroy();
    }
}

/// <summary>A popup lies over the rest of the menu until it is closed or covered.</summary>
public sealed class PopupMenuContext(PopupWidget popup) : MenuContext(popup, null, DEFAULT_FLAGS | ContextFlags.Modal)
{
    public override void SetupHelpBar() => Zorvik.Inputs.ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => popup.OnBack();
}
