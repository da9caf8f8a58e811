using Zorvik.Kivo.Tools;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>How the game is driven, and in which unit speeds are shown.</summary>
public sealed class RaceOptionPanel : OptionPanel
{
    [Authored] internal DropDown _speedUnit = null!;
    [Authored] internal DropDown _drivingAids = null!;
    [Authored] internal Toggle _racingLine = null!;
    [Authored] internal UIControlsMenu _controlsMenu = null!;

    /// <summary>In the order of the drop-down, and what they are called there.</summary>
    private static readonly (AssistancesProfile.Mode Mode, string Text)[] _aids =
    [
        (AssistancesProfile.Mode.Off, "OPTIONS_AIDS_OFF"), (AssistancesProfile.Mode.Veteran, "OPTIONS_AIDS_FEW"),
        (AssistancesProfile.Mode.Expert, "OPTIONS_AIDS_SOME"), (AssistancesProfile.Mode.Pro, "OPTIONS_AIDS_MANY"),
        (AssistancesProfile.Mode.Novice, "OPTIONS_AIDS_MOST"),
    ];

    // Bound to the button.
    public void ShowControls()
    {
        if (ParentMenu is { } menu) _controlsMenu.Open(menu);
    }

    /// <summary>Bound to the drop-down, which lists the units in their order.</summary>
    public void OnSpeedUnitChosen(int index)
    {
        if (PreferencesProfile is { } preferences) preferences.SpeedUnitValue = (SpeedUnit)index;
    }

    /// <summary>Also in the race that waits.</summary>
    public void OnRacingLineToggleChanged(bool isShown)
    {
        if (GameManager.TryGetInstance is not { } game) return;
        if (game.PlayerProfile is { } player) player.SettingsProfile.ShowRacingLine = isShown;
        (game.CurrentGameMode as IRaceMode)?.EnableAllRacingLines(isShown);
    }

    /// <summary>Also for the race that waits.</summary>
    public void OnDrivingAidsChosen(int index)
    {
        StoredPrefsHelper.SetInt(KivoConstants.ASSISTANCE_MODE_KEY, (int)_aids[index].Mode);
        GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.RaiseAnyAssistanceChanged();
    }

    public override void InitializePanel()
    {
        _speedUnit.SetWithoutTelling((int)LocalizationTools.PlayersSpeedUnit);
        _racingLine.SetWithoutTelling(GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ShowRacingLine != false);
        _drivingAids.Options = [.. _aids.Select(static aid => new DropDownOption(LocalizationTools.GetText(aid.Text)))];
        int mode = StoredPrefsHelper.TryGetInt(KivoConstants.ASSISTANCE_MODE_KEY, out int stored) ? stored : (int)AssistancesProfile.Mode.Novice;
        _drivingAids.SetWithoutTelling(Math.Max(Array.FindIndex(_aids, aid => (int)aid.Mode == mode), 0));
    }

    public override SceneObject GetFirstSelectable() => _speedUnit.SceneObject;
}
