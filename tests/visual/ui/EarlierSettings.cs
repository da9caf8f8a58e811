using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>Terms of use that have to be accepted before anything else.</summary>
internal sealed class TermsToAccept : GameScreen
{
    public override string Shows => "An earlier way to ask for the terms of use: both links open their pages";

    protected override void Show()
    {
        LanguageManager.Instance.PrepareLanguage();
        var menu = UiKit.Root<UIToSMenu>("Terms");
        (menu._defaultBehaviourOnEnable, menu._contextLess) = (MenuEnableBehaviour.Hide, true);
        var dialog = new DialogFrame(menu, 1100f);
        dialog.Title.Says("EULA_TITLE");
        dialog.Answer(menu.OnCGUButtonPressed).Says("EULA_TITLE");
        dialog.Answer(menu.OnPersonalDataButtonPressed).Says("EULA_PRIVACY");
        dialog.Answer(menu.OnAcceptButtonPressed, isMain: true).Says("COMMON_CONFIRM");
        menu.Transform.SetParent(Place, keepWorldPlace: false);
        menu.DisplayToSMenu(menu.Hide);
    }
}

/// <summary>An earlier overlay of the race's display.</summary>
internal sealed class GivingUp : GameScreen
{
    public override string Shows => "An earlier overlay over a race: it gives up, or goes";

    protected override void Show()
    {
        LanguageManager.Instance.PrepareLanguage();
        UiRect place = UiKit.Box(Place, "Overlay").Fill();
        place.SceneObject.SetActive(false);
        var menu = place.SceneObject.AddComponent<UISettingsMenu>();
        var side = new SideFrame(menu, "PAUSE_PARAMETERS");
        side.Button("PAUSE_GIVE_UP", menu.GiveUp);
        side.Button("COMMON_BACK", menu.Hide, isMain: true);
        menu.Show();
    }
}
