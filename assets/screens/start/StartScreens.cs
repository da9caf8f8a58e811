using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The screens before the main menu: the terms of use, and the message that the game saves automatically.</summary>
internal sealed class StartScreens : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        content.Scene(SceneNames.TermsOfUse, Terms());
        content.Scene(SceneNames.SavegameExplanatory, SavingExplained());
    }

    private static SceneObject Terms()
    {
        SceneObject level = LevelRoot.Make<EULAGameMode>(SceneNames.TermsOfUse);
        Canvas screen = LevelRoot.Screen(level);
        LoadingPictures.ShowAll(screen);
        var terms = screen.SceneObject.AddComponent<EULAPanel>();
        terms._cameraRender = LevelRoot.PlainCamera(level);
        terms._loader = UiKit.Spinner(screen).At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f).SceneObject;

        UiRect page = UiKit.Box(screen, "Terms").Fill();
        page.SceneObject.AddComponent<CanvasGroup>();
        var window = new WindowFrame(page, "EULA_TITLE", height: 640f);
        terms._text = window.Content.Body();
        terms._eulaText1 = new LocalizedString("EULA_TEXT_1");
        terms._eulaText2 = new LocalizedString("EULA_TEXT_2");
        window.AddAnswer(terms.OnPrivacyPolicyPressed).WithText("EULA_PRIVACY");
        // The accept button isn't preselected, so that players don't accept by accident.
        window.SelectFirst(window.AddAnswer(terms.OnTermsOfServiceButtonPressed).WithText("EULA_READ_ALL"));
        window.AddAnswer(terms.AcceptTermAndConditions, isMain: true).WithText("EULA_ACCEPT");
        terms._panel = page.SceneObject;
        return level;
    }

    private static SceneObject SavingExplained()
    {
        SceneObject level = LevelRoot.Make<SavegameExplanatory>(SceneNames.SavegameExplanatory);
        LevelRoot.PlainCamera(level);
        UiKit.Backdrop(LevelRoot.Screen(level));
        level.AddComponent<SavegameExplanatoryLevel>();
        return level;
    }
}
