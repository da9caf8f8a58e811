/*
 * Opens the credits on top of a settings menu that has been built for them, since the credits page
 * needs that menu.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;

namespace Zorvik.Visual;

/// <summary>The credits, which scroll automatically.</summary>
internal sealed class Credits : GameScreen
{
    public override string Shows => "the credits, which scroll up and down automatically";

    protected override void Show()
    {
        // The language comes first, so that the pages made below find their texts.
        LanguageManager.Instance.PrepareLanguage();
        SettingsMenuPanel settings = SettingsPages.Make(null!, out _);
        settings.Transform.SetParent(Place, keepWorldPlace: false);
        settings.SceneObject.SetActive(true);
        settings.ShowPanel(SettingsMenuCategory.PreferencesTab);
        CreditsPage.Add(Place, null, settings).Show();
    }
}
