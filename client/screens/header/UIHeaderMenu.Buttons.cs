using Zorvik.Inputs;

namespace Zorvik.UI;

// The back button, and the preventers: objects that disable the header's other buttons while they are registered.
public sealed partial class UIHeaderMenu
{
    private readonly Preventer<object> _buttonPreventer = new();
    private bool _shouldDisplayBackButton;

    /// <summary>Whether to show back buttons. Keyboards and gamepads have a key for going back.</summary>
    private static bool NeedsButtons => InputManager.IsTouchActive || InputManager.IsPointing;

    private bool ShouldDisplayMapButton =>
        NeedsButtons
        && HasDisplayFlag(_currentFlags, DisplayFlags.SwapBackForMap)
        && MenuContext.MenuContextManager.GetLastContext()?.ShouldShowMapButton() == true;

    public void ShouldDisplayBackButton(bool display)
    {
        _shouldDisplayBackButton = display;
        UpdateBackButton();
    }

    public bool IsBackButtonShown() => _backButtonSlide != null && _backButtonSlide.State is TranslationState.End or TranslationState.ToEnd;

    public void AddButtonPreventer(object preventer)
    {
        bool wasFree = _buttonPreventer.IsEmpty();
        _buttonPreventer.Add(preventer);
        if (wasFree)
            EnableButtons(false);
    }

    public void RemoveButtonPreventer(object preventer)
    {
        bool wasFree = _buttonPreventer.IsEmpty();
        _buttonPreventer.Remove(preventer);
        if (!wasFree && _buttonPreventer.IsEmpty())
            EnableButtons(true);
    }

    /// <summary>Returns whether the buttons can be used. They can't while a preventer is registered.</summary>
    public bool CanUse() => _buttonPreventer.IsEmpty();

    // Bound to both buttons that lead back.
    public void OnBackButtonPressed()
    {
        ModalWindowQueue.Instance.IgnoreClicksBriefly();
        if (MenuContext.MenuContextManager.GetLastContext() is not MapUIMenuContext)
            MenuContext.MenuContextManager.Back();
        else if (CanUse())
            MapUIMenuContext.LeaveMap();
    }

    private void OnTouchActiveChanged(bool isTouchActive)
    {
        if (_panelOptions != null)
            _panelOptions.Alpha = isTouchActive ? 1f : DisabledAlpha;
        UpdateBackButton();
    }

    private void OnPointingChanged(bool isPointing) => UpdateBackButton();

    private void UpdateBackButton()
    {
        bool leadsToMap = ShouldDisplayMapButton;
        bool isShown = leadsToMap || (_shouldDisplayBackButton && NeedsButtons);
        Set(_buttonGoBack, isShown && !leadsToMap);
        Set(_buttonGoBackMap, isShown && leadsToMap);
        if (_backButtonSlide == null)
            return;
        if (isShown)
            _backButtonSlide.Play();
        else
            _backButtonSlide.PlayBack();

        // A button that is sliding out must stay visible.
        void Set(Button? button, bool isUsable)
        {
            if (button == null)
                return;
            if (isShown || _backButtonSlide == null)
                button.SceneObject.SetActive(isUsable);
            button.Interactable = isUsable;
        }
    }

    private void EnableButtons(bool enable)
    {
        ReadOnlySpan<Button?> buttons =
        [
            _buttonSocial,
            _buttonAchievement,
            _buttonParameters,
            _buttonPlusDollars,
            _buttonPlusGold,
            _buttonPlayerPanel,
        ];
        foreach (Button? button in buttons)
            if (button != null)
                button.Interactable = enable;
        SetMissionsButton(enable && HasMissions);
    }
}
