using Social;
using Zorvik.Kivo.Tutorial;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Asks for confirmation before quitting. For new players, the back key doesn't open this popup.</summary>
public sealed class QuitGamePopup : Component
{
    [Authored]
    internal SceneObject _root = null!;

    /// <summary>Warns that the game also ends for guests.</summary>
    [Authored]
    internal SceneObject _guestsWarning = null!;

    public bool IsOpen => _root.ActiveSelf;

    public void Show()
    {
        if (!TutorialManager.IsPlayerInTutorialLeague())
            Open();
    }

    // Bound to the button of the header.
    public void Open()
    {
        if (IsOpen)
            return;
        _guestsWarning.SetActive(Club.HasGuests);
        _root.SetActive(true);
        if (_root.GetComponent<BaseUIHandler>() is { } screen)
            MenuContext.MenuContextManager.PushContext(new QuitGameMenuContext(screen, this));
    }

    public void Hide()
    {
        _root.GetComponent<BaseUIHandler>()?.MenuContext?.Leave();
        _root.SetActive(false);
    }

    // Bound to the buttons.

    public void OnCancel() => Hide();

    public void OnConfirm() => NetworkErrorHelper.QuitGame();

    protected override void OnFirstFrame() => _root.SetActive(false);
}

/// <summary>The context of the popup. Going back continues the game.</summary>
public sealed class QuitGameMenuContext(BaseUIHandler handler, QuitGamePopup popup)
    : MenuContext(handler, null, DEFAULT_FLAGS | ContextFlags.Modal)
{
    public override void SetupHelpBar() =>
        Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => popup.Hide();
}
