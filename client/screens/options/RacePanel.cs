using Zorvik.Common.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>How the game is driven, and what races show. Each choice counts at once, also in the race that waits.</summary>
public sealed class RacePanel : OptionPanel
{
    [Authored] internal ButtonToggle _racingLine = null!, _ghostName = null!, _kmh = null!, _mph = null!, _batterySaving = null!;

    /// <summary>The whole row.</summary>
    [Authored(Optional = true)] internal UiRect? _panelBatteryEnergy;
    [Authored(Optional = true)] internal DropDown? _drivingAids;
    [Authored] internal Button _controlsButton = null!;
    [Authored] internal UIControlsMenu _controlsMenu = null!;

    /// <summary>In the order of the drop-down, and what they are called there.</summary>
    private static readonly (AssistancesProfile.Mode Mode, string Text)[] _aids =
    [
        (AssistancesProfile.Mode.Off, "OPTIONS_AIDS_OFF"), (AssistancesProfile.Mode.Veteran, "OPTIONS_AIDS_FEW"),
        (AssistancesProfile.Mode.Expert, "OPTIONS_AIDS_SOME"), (AssistancesProfile.Mode.Pro, "OPTIONS_AIDS_MANY"),
        (AssistancesProfile.Mode.Novice, "OPTIONS_AIDS_MOST"),
    ];

    private Listeners<Action<ISubMenu>> _subMenuEnterEvent, _subMenuExitEvent;
    private bool _shouldSaveProfile;

    public event Action<ISubMenu> OnEnterSubMenu { add => _subMenuEnterEvent.Add(value); remove => _subMenuEnterEvent.Remove(value); }
    public event Action<ISubMenu> OnExitSubMenu { add => _subMenuExitEvent.Add(value); remove => _subMenuExitEvent.Remove(value); }

    public static ISettingsProfile? SettingsProfile => GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile;

    private (ButtonToggle Toggle, Action<bool> Changed)[] Handlers =>
    [
        (_racingLine, OnRacingLineToggleChanged), (_ghostName, OnGhostNameToggleChanged), (_kmh, OnKmhToggleChanged), (_mph, OnMphToggleChanged),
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
        foreach ((ButtonToggle toggle, Action<bool> changed) in Handlers) toggle.ValueChanged.AddListener(changed);
        if (ParentMenu is { Transform.Parent: { } place }) _controlsMenu.Load(place);
        if (_panelBatteryEnergy != null) _panelBatteryEnergy!.SceneObject.SetActive(!DeviceHelper.IsSwitch());
        ShowDrivingAids();
    }

    public override void TerminatePanel()
    {
        base.TerminatePanel();
        foreach ((ButtonToggle toggle, Action<bool> changed) in Handlers) toggle.ValueChanged.RemoveListener(changed);
        if (_shouldSaveProfile) StoredPrefsHelper.Save();
        _shouldSaveProfile = false;
        _controlsMenu.Unload();
    }

    public override SceneObject GetFirstSelectable() =>
        (_controlsButton.IsActiveAndEnabled && _controlsButton.IsInteractable() ? _controlsButton : (Selectable)_racingLine).SceneObject;

    public void OnRacingLineToggleChanged(bool isShown)
    {
        _shouldSaveProfile = true;
        (GameManager.TryGetInstance?.CurrentGameMode as IRaceMode)?.EnableAllRacingLines(isShown);
        if (SettingsProfile is { } settings) settings.ShowRacingLine = isShown;
    }

    public void OnGhostNameToggleChanged(bool isShown)
    {
        _shouldSaveProfile = true;
        if (SettingsProfile is { } settings) settings.ShowGhostNames = isShown;
        RaceARManager.TryGetInstance?.ToggleNicknamesActivation(isShown);
    }

    public void OnKmhToggleChanged(bool isOn) => ChooseUnit(SpeedUnit.KMH, isOn);
    public void OnMphToggleChanged(bool isOn) => ChooseUnit(SpeedUnit.MPH, isOn);

    public void OnBatterySavingToggleChanged(bool isOn)
    {
        _shouldSaveProfile = true;
        if (PreferencesProfile is { } preferences) preferences.UseBatteryEconomy = isOn;
    }

    /// <summary>Bound to the drop-down.</summary>
    public void OnDrivingAidsChosen(int index)
    {
        _shouldSaveProfile = true;
        StoredPrefsHelper.SetInt(KivoConstants.ASSISTANCE_MODE_KEY, (int)_aids[index].Mode);
        SettingsProfile?.RaiseAnyAssistanceChanged();
    }

    /// <summary>Bound to the button.</summary>
    public void OnControlsButtonPressed()
    {
        if (_controlsMenu.Internal is not { } menu)
        {
            Logger.LogError(nameof(RacePanel), "Control Menu not loaded");
            return;
        }
        ShowSubMenu(menu);
        MenuContextContainer.Instance.MenuContextManager.PushContext(new ControlUIMenuContext(menu, ParentMenu?.MenuContext));
    }

    protected override void OnDestroy()
    {
        (_subMenuEnterEvent, _subMenuExitEvent) = (default, default);
        base.OnDestroy();
    }

    /// <summary>Nobody is told.</summary>
    private static void Begin(ButtonToggle toggle, bool isOn)
    {
        toggle.SetWithoutTelling(isOn);
        toggle.SetStartValue(isOn);
    }

    private void ShowDrivingAids()
    {
        if (_drivingAids is not { } aids) return;
        aids.Options = [.. _aids.Select(static aid => new DropDownOption(LocalizationTools.GetText(aid.Text)))];
        int mode = StoredPrefsHelper.TryGetInt(KivoConstants.ASSISTANCE_MODE_KEY, out int stored) ? stored : (int)AssistancesProfile.Mode.Novice;
        aids.SetWithoutTelling(Math.Max(Array.FindIndex(_aids, aid => (int)aid.Mode == mode), 0));
    }

    private void ChooseUnit(SpeedUnit unit, bool isOn)
    {
        _shouldSaveProfile = true;
        if (isOn && PreferencesProfile is { } preferences) preferences.SpeedUnitValue = unit;
    }

    private void ShowSubMenu(ISubMenu menu)
    {
        menu.SubMenuHid += OnSubMenuHid;
        menu.Show(ParentMenu);
        _subMenuEnterEvent.Alive?.Invoke(menu);
    }

    private void OnSubMenuHid(ISubMenu menu)
    {
        menu.SubMenuHid -= OnSubMenuHid;
        _shouldSaveProfile = true;
        _subMenuExitEvent.Alive?.Invoke(menu);
    }
}
