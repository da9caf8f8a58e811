using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>Settings for selecting objects with keys or a gamepad, and for highlighting them.</summary>
internal sealed class NavigationSettings : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        content.Resource(
            FocusableNavigationSettings.NavigationSettingsUIFilename,
            new FocusableNavigationSettings { Name = FocusableNavigationSettings.NavigationSettingsUIFilename }
        );
        // _distanceScoreBaseUnit is the square of the distance at which the distance score is 1.
        content.Resource(
            FocusableNavigationSettings.NavigationSettingsWorldFilename,
            new FocusableNavigationSettings
            {
                Name = FocusableNavigationSettings.NavigationSettingsWorldFilename,
                _distanceScoreBaseUnit = 100f,
            }
        );
        content.Resource(
            FocusableGlowSettings.GlowSettingsFilename,
            new FocusableGlowSettings { Name = FocusableGlowSettings.GlowSettingsFilename }
        );
        string[] expanders =
        [
            SelectableExpanderSettings.SelectableExpanderSettingsFilename,
            SelectableExpanderSettings.DaridIconExpanderSettingsFilename,
        ];
        foreach (string name in expanders)
            content.Resource(name, new SelectableExpanderSettings { Name = name });
    }
}
