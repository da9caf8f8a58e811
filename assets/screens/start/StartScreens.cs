using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The modes that come before the game itself: the terms of use, and a word on how the game saves.</summary>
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
        UiKit.Backdrop(screen);
        var terms = screen.SceneObject.AddComponent<EULAPanel>();
        terms._cameraRender = LevelRoot.PlainCamera(level);
        terms._loader = UiKit.Spinner(screen).At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f).SceneObject;

        Image panel = UiKit.Panel(screen, UiStyle.Panel, throwsShadow: true, name: "Terms").At(UiAnchor.MiddleCenter, 0f, 0f, 1240f, 640f);
        panel.SceneObject.AddComponent<CanvasGroup>();
        UiKit.Shape(panel, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, 72f, -64f, 12f, 76f).Slant = UiStyle.Slant;
        UiKit.Text(panel, new TypeStyle(UiStyle.Display, 68f), "").At(UiAnchor.TopLeft, 112f, -56f, 1050f, 92f).Says("EULA_TITLE");
        terms._text = UiKit.Paragraph(panel, new TypeStyle(UiStyle.Body, 29f)).At(UiAnchor.TopLeft, 72f, -184f, 1096f, 300f);
        (terms._eulaText1, terms._eulaText2) = (new LocalizedString("EULA_TEXT_1"), new LocalizedString("EULA_TEXT_2"));
        Button accept = UiKit.Button(panel, "", isMain: true).At(UiAnchor.BottomRight, -72f, 60f, 360f, UiStyle.ButtonHeight);
        accept.Says("EULA_ACCEPT").Clicked.Bind(terms.AcceptTermAndConditions);
        panel.SceneObject.AddComponent<FocusKeeper>()._main = accept;
        AddLink(panel, "EULA_READ_ALL", 72f, terms.OnTermsOfServiceButtonPressed);
        AddLink(panel, "EULA_PRIVACY", 400f, terms.OnPrivacyPolicyPressed);
        terms._panel = panel.SceneObject;
        return level;
    }

    private static void AddLink(Image panel, string text, float x, Action pressed) =>
        UiKit.Button(panel, "").At(UiAnchor.BottomLeft, x, 66f, 304f, 64f).Says(text).Clicked.Bind(pressed);

    private static SceneObject SavingExplained()
    {
        SceneObject level = LevelRoot.Make<SavegameExplanatory>(SceneNames.SavegameExplanatory);
        LevelRoot.PlainCamera(level);
        UiKit.Backdrop(LevelRoot.Screen(level));
        level.AddComponent<SavegameExplanatoryLevel>();
        return level;
    }
}
