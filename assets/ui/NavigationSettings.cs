using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>Settings with which keys and gamepads find the next object in a direction, on screens and in the world.</summary>
internal sealed class NavigationSettings : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        content.Resource(FocusableNavigationSettings.NavigationSettingsUIFilename,
            new FocusableNavigationSettings { Name = FocusableNavigationSettings.NavigationSettingsUIFilename });
        // Objects in the world are far apart, so the direction matters more than the distance.
        content.Resource(FocusableNavigationSettings.NavigationSettingsWorldFilename,
            new FocusableNavigationSettings
            {
                Name = FocusableNavigationSettings.NavigationSettingsWorldFilename, _distanceScoreBaseUnit = 100f,
            });
        content.Resource(FocusableGlowSettings.GlowSettingsFilename,
            new FocusableGlowSettings { Name = FocusableGlowSettings.GlowSettingsFilename });
        foreach (string name in new[] { SelectableExpanderSettings.SelectableExpanderSettingsFilename, SelectableExpanderSettings.DaridIconExpanderSettingsFilename })
            content.Resource(name, new SelectableExpanderSettings { Name = name });
    }
}
