using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>Switches the unit of speeds.</summary>
public sealed class KivoUIGameParametersMenu : Component
{
    [Authored]
    internal Button? _buttonSpeedDisplay;

    [Authored]
    internal LocalizedRichText? _speedUnitLabel;

    private static PreferencesProfile? Preferences => GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile;

    public void ToggleSpeedUnit()
    {
        if (Preferences is not { } preferences)
            return;
        preferences.SpeedUnitValue = preferences.SpeedUnitValue == SpeedUnit.KMH ? SpeedUnit.MPH : SpeedUnit.KMH;
        ShowUnit();
    }

    protected override void OnEnable()
    {
        ShowUnit();
        _buttonSpeedDisplay?.Clicked.AddListener(ToggleSpeedUnit);
    }

    protected override void OnDisable() => _buttonSpeedDisplay?.Clicked.RemoveListener(ToggleSpeedUnit);

    private void ShowUnit()
    {
        if (_buttonSpeedDisplay != null && Preferences is { } preferences)
            _speedUnitLabel?.SetUniqueId($"MENUOPTIONS_SPEED_DISPLAY_{preferences.SpeedUnitValue}");
    }
}
