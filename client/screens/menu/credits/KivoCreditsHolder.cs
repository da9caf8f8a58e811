using Zorvik.Common.Camera;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.UI.Credits;

/// <summary>Shows the credits instead of the settings, with cinematics of the player's car behind them.</summary>
public sealed class KivoCreditsHolder : Component
{
    [Authored]
    internal OrbitCamera? _orbitCamera;

    [Authored]
    internal SettingsMenuPanel _settingsMenuPanel = null!;

    [Authored]
    internal BaseUIHandler _creditsContainer = null!;

    [Authored]
    internal SceneObject[] _objectsToDisable = [];

    /// <summary>Whether each object was active before the credits were opened. null while the credits are closed.</summary>
    private bool[]? _objectsStates;

    // Bound to the buttons.

    public void Show()
    {
        if (_objectsStates is not null)
            return;
        _objectsStates = Array.ConvertAll(_objectsToDisable, static hidden => hidden.ActiveSelf);
        foreach (SceneObject hidden in _objectsToDisable)
            hidden.SetActive(false);
        if (_orbitCamera != null)
            _orbitCamera.ForceActivateAttractMode();
        _creditsContainer.SceneObject.SetActive(true);
        MenuContext.MenuContextManager.PushContext(new CreditsMenuContext(_creditsContainer, this));
    }

    /// <summary>Returns to the settings page from which the credits were opened.</summary>
    public void Hide()
    {
        if (_objectsStates is not { } states)
            return;
        _objectsStates = null;
        _creditsContainer.SceneObject.SetActive(false);
        if (_orbitCamera != null)
            _orbitCamera.ForceDeactivateAttractMode();
        for (int i = 0; i < states.Length; i++)
            _objectsToDisable[i].SetActive(states[i]);
        _settingsMenuPanel.ShowPanel(SettingsMenuCategory.PreferencesTab);
        // Leave the context last, so that the previous selection can be restored.
        _creditsContainer.MenuContext?.Leave();
    }
}

/// <summary>The context of the credits. Going back closes them.</summary>
public sealed class CreditsMenuContext(BaseUIHandler handler, KivoCreditsHolder credits)
    : MenuContext(handler, null, DEFAULT_FLAGS | ContextFlags.Modal)
{
    public override void SetupHelpBar() =>
        Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => credits.Hide();
}
