using Zorvik.Inputs;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Something that can be closed with the back button.</summary>
public interface IBackButtonUser
{
    void OnBackButtonClicked();
}

/// <summary>
/// The back button of the main menu. It closes the panel that was opened last. If no panel is open, the back key asks whether to quit.
/// </summary>
public sealed class BackButton : Singleton<BackButton>
{
    [Authored]
    internal SceneObject _buttonUI = null!;

    /// <summary>Hidden while the button is visible.</summary>
    [Authored]
    internal SceneObject?[] _toHideDuringDisplay = [];

    [Authored]
    internal QuitGamePopup? _quitGamePopup;

    private readonly List<IBackButtonUser> _usersStack = [];
    private Button? _button;

    /// <summary>0 if the player can go back, 1 if not. Negative values count up to 0, one per frame.</summary>
    private int _isEnabled;
    private Listeners<Action> _backButtonPressedEvent;

    public event Action BackButtonPressedEvent
    {
        add => _backButtonPressedEvent.Add(value);
        remove => _backButtonPressedEvent.Remove(value);
    }

    public bool HasUsers => _usersStack.Count > 0;

    public void RegisterUser(IBackButtonUser user)
    {
        if (_usersStack.Count == 0)
            ShowButton();
        _usersStack.Add(user);
    }

    public void UnregisterUser(IBackButtonUser user)
    {
        _usersStack.Remove(user);
        if (_usersStack.Count == 0)
            HideButton();
    }

    public void ShowButton() => Display(true);

    public void HideButton() => Display(false);

    /// <summary>Enables or disables going back. Enabling takes two frames, so that one press of the key doesn't go back twice.</summary>
    public void Enable(bool enable) => _isEnabled = enable ? -2 : 1;

    /// <summary>Disables going back and closes the dialog for quitting, because the menu is about to be destroyed.</summary>
    public void DisableAndCloseDialog()
    {
        Enable(false);
        if (_quitGamePopup is { IsOpen: true } question)
            question.Hide();
    }

    public void EnableButton() => _button!.Enabled = true;

    public void DisableButton() => _button!.Enabled = false;

    /// <summary>Bound to the button. Closes an open popup before any panel.</summary>
    public void OnClick()
    {
        ModalWindowQueue.Instance.IgnoreClicksBriefly();
        if (PopupManager.TryGetInstance?.CurrentPopupWidget is { ModalPanel.ActiveInHierarchy: true } popup)
            popup.OnBack();
        else
            PerformBack();
    }

    public void PerformBack()
    {
        if (_isEnabled != 0)
            return;
        if (_usersStack.Count > 0)
        {
            IBackButtonUser user = _usersStack[^1];
            _usersStack.RemoveAt(_usersStack.Count - 1);
            user.OnBackButtonClicked();
        }
        else
            Logger.LogWarning(nameof(BackButton), "Something went wrong, no panel to remove");
        _backButtonPressedEvent.Alive?.Invoke();
    }

    protected override void Initialize()
    {
        _button = _buttonUI.GetComponent<Button>();
        HideButton();
    }

    protected override void OnFrame()
    {
        if (_isEnabled < 0)
            _isEnabled++;
        if (_isEnabled != 0)
            return;
        bool asksToQuit = _usersStack.Count == 0;
        if (asksToQuit && (_quitGamePopup == null || GameManager.TryGetInstance?.CurrentGameMode is not Common.MainMenu.MainMenu))
            return;
        // While a dialog or loading indicator is open, the back key doesn't affect the panels.
        if (MenuContext.MenuContextManager.HasModalMenuContextSet || !ZorvikStandaloneInputModule.TryConsumeBack())
            return;
        if (asksToQuit)
            _quitGamePopup!.Show();
        else
            PerformBack();
    }

    protected override void OnDestroy()
    {
        _usersStack.Clear();
        base.OnDestroy();
    }

    private void Display(bool isShown)
    {
        _buttonUI.SetActive(isShown);
        foreach (SceneObject? other in _toHideDuringDisplay)
            if (other != null)
                other.SetActive(!isShown);
        HelpBarHelpers.RefreshHelpBar();
    }
}
