using Vehicle;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;

namespace Zorvik.UI;

/// <summary>Options for driving and for the display in races. Changes take effect immediately, also in a paused race.</summary>
public sealed class RacePanel : OptionPanel
{
    [Authored]
    internal ButtonToggle _ghostName = null!;

    [Authored]
    internal ButtonToggle _kmh = null!;

    [Authored]
    internal ButtonToggle _mph = null!;

    [Authored]
    internal ButtonToggle _batterySaving = null!;

    // Only set in menus that have these controls.
    [Authored]
    internal ButtonToggle? _racingLine;

    [Authored]
    internal Button? _controlsButton;

    [Authored]
    internal Button? _assistancesButton;

    [Authored]
    internal UIControlsMenu? _controlsMenu;

    [Authored]
    internal IUIAssistancesMenu? _assistancesMenuTemplate;

    /// <summary>Contains the option to save energy.</summary>
    [Authored]
    internal UiRect? _panelBatteryEnergy;

    private IUIAssistancesMenu? _assistancesMenu;
    private Listeners<Action<ISubMenu>> _subMenuEnterEvent;
    private Listeners<Action<ISubMenu>> _subMenuExitEvent;
    private bool _shouldSaveProfile;

    public event Action<ISubMenu> OnEnterSubMenu
    {
        add => _subMenuEnterEvent.Add(value);
        remove => _subMenuEnterEvent.Remove(value);
    }

    public event Action<ISubMenu> OnExitSubMenu
    {
        add => _subMenuExitEvent.Add(value);
        remove => _subMenuExitEvent.Remove(value);
    }

    public static ISettingsProfile? SettingsProfile => GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile;

    private (ButtonToggle? Toggle, Action<bool> Changed)[] Handlers =>
        [
            (_racingLine, OnRacingLineToggleChanged),
            (_ghostName, OnGhostNameToggleChanged),
            (_kmh, OnKmhToggleChanged),
            (_mph, OnMphToggleChanged),
            (_batterySaving, OnBatterySavingToggleChanged),
        ];

    public override void InitializePanel()
    {
        base.InitializePanel();
        _shouldSaveProfile = false;
        bool isMetric = PreferencesProfile?.SpeedUnitValue != SpeedUnit.MPH;
        Begin(_kmh, isMetric);
        Begin(_mph, !isMetric);
        Begin(_batterySaving, PreferencesProfile?.UseBatteryEconomy == true);
        Begin(_racingLine, SettingsProfile?.ShowRacingLine != false);
        Begin(_ghostName, SettingsProfile?.ShowGhostNames != false);
        foreach ((ButtonToggle? toggle, Action<bool> changed) in Handlers)
            toggle?.ValueChanged.AddListener(changed);
        if (ParentMenu is { Transform.Parent: { } place })
        {
            _controlsMenu?.Load(place);
            if (_assistancesMenuTemplate is { } template)
                _assistancesMenu = Clone(template, place);
        }
        if (_panelBatteryEnergy != null)
            _panelBatteryEnergy.SceneObject.SetActive(!DeviceHelper.IsSwitch());
    }

    public override void TerminatePanel()
    {
        base.TerminatePanel();
        foreach ((ButtonToggle? toggle, Action<bool> changed) in Handlers)
            toggle?.ValueChanged.RemoveListener(changed);
        if (_shouldSaveProfile)
            StoredPrefsHelper.Save();
        _shouldSaveProfile = false;
        _controlsMenu?.Unload();
        if (_assistancesMenu != null)
            Destroy(_assistancesMenu.SceneObject);
        _assistancesMenu = null;
    }

    public override SceneObject? GetFirstSelectable()
    {
        ReadOnlySpan<Button?> buttons = [_controlsButton, _assistancesButton];
        foreach (Button? button in buttons)
            if (button is { IsActiveAndEnabled: true } && button.IsInteractable())
                return button.SceneObject;
        return (_racingLine ?? _ghostName).SceneObject;
    }

    public void OnRacingLineToggleChanged(bool isShown)
    {
        _shouldSaveProfile = true;
        (GameManager.TryGetInstance?.CurrentGameMode as IRaceMode)?.EnableAllRacingLines(isShown);
        if (SettingsProfile is not { } settings)
            return;
        settings.ShowRacingLine = isShown;
        // The draw mode None would keep the line hidden, so replace it.
        if (isShown && settings is KivoSettingsProfile { RacingLineDrawMode: RacingLineDrawMode.None })
        {
            StoredPrefsHelper.SetInt(KivoConstants.RACING_LINE_DRAW_MODE_KEY, (int)RacingLineDrawMode.Colored3d);
            ((KivoSettingsProfile)settings).GetAssistsAndControls();
        }
    }

    public void OnGhostNameToggleChanged(bool isShown)
    {
        _shouldSaveProfile = true;
        if (SettingsProfile is { } settings)
            settings.ShowGhostNames = isShown;
        RaceARManager.TryGetInstance?.ToggleNicknamesActivation(isShown);
    }

    public void OnKmhToggleChanged(bool isOn) => ChooseUnit(SpeedUnit.KMH, isOn);

    public void OnMphToggleChanged(bool isOn) => ChooseUnit(SpeedUnit.MPH, isOn);

    public void OnBatterySavingToggleChanged(bool isOn)
    {
        _shouldSaveProfile = true;
        if (PreferencesProfile is { } preferences)
            preferences.UseBatteryEconomy = isOn;
    }

    // Bound to the buttons.

    public void OnAssistancesButtonPressed()
    {
        if (_assistancesMenu is not { } menu)
            return;
        ShowSubMenu(menu);
        MenuContextContainer.Instance.MenuContextManager.PushContext(new AssistanceUIMenuContext(menu, ParentMenu?.MenuContext));
    }

    public void OnControlsButtonPressed()
    {
        if (_controlsMenu?.Internal is not { } menu)
        {
            Logger.LogError(nameof(RacePanel), "Control Menu not loaded");
            return;
        }
        ShowSubMenu(menu);
        MenuContextContainer.Instance.MenuContextManager.PushContext(new ControlUIMenuContext(menu, ParentMenu?.MenuContext));
    }

    protected override void OnDestroy()
    {
        _subMenuEnterEvent = default;
        _subMenuExitEvent = default;
        base.OnDestroy();
    }

    /// <summary>Sets the toggle without raising its event.</summary>
    private static void Begin(ButtonToggle? toggle, bool isOn)
    {
        if (toggle is null)
            return;
        toggle.SetWithoutNotify(isOn);
        toggle.SetStartValue(isOn);
    }

    private void ChooseUnit(SpeedUnit unit, bool isOn)
    {
        _shouldSaveProfile = true;
        if (isOn && PreferencesProfile is { } preferences)
            preferences.SpeedUnitValue = unit;
    }

    private void ShowSubMenu(ISubMenu menu)
    {
        UIHeaderFinder.TryGetInstance?.Header?.Hide();
        menu.SubMenuHid += OnSubMenuHid;
        menu.Show(ParentMenu);
        _subMenuEnterEvent.Alive?.Invoke(menu);
    }

    private void OnSubMenuHid(ISubMenu menu)
    {
        menu.SubMenuHid -= OnSubMenuHid;
        UIHeaderFinder.TryGetInstance?.Header?.Show();
        _shouldSaveProfile = true;
        _subMenuExitEvent.Alive?.Invoke(menu);
    }
}
