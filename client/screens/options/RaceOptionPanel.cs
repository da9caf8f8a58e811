using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>How the game is driven, and in which unit speeds are shown.</summary>
public sealed class RaceOptionPanel : OptionPanel
{
    [Authored] internal DropDown _speedUnit = null!;
    [Authored] internal UIControlsMenu _controlsMenu = null!;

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

    public override void InitializePanel() => _speedUnit.SetWithoutTelling((int)LocalizationTools.PlayersSpeedUnit);

    public override SceneObject GetFirstSelectable() => _speedUnit.SceneObject;
}
